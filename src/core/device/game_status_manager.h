// Frame rate, memory and number of units, for the debug console and the status overlay.
#pragma once

class UT_GameStatusManager {
public:
  static UT_GameStatusManager* Instance();
  void Init();
  void UpdateLogic();

  int CurrentFPS() const { return m_iCurrentFPS; }
  int CurrentMemory_Managed() const { return m_iCurrentMemeory_Managed; }  // millions of bytes
  int CurrentMemory_Total() const { return m_iCurrentMemeory_Total; }
  int CurrentMemory_Unused() const { return m_iCurrentMemeory_Unused; }
  int CurrentMiscInfo_UnitCount() const { return m_iCurrentMiscInfo_UnitCount; }

private:
  void _updateFPS();
  void _updateMemory();

  int m_iCurrentFPS = 0;
  float m_fFPSUpdateInterval = 1;
  float m_fFPSAccumTime = 0;
  int m_iFPSAccumFrames = 0;
  float m_fFPSTimeLeft = 0;
  int m_iCurrentMemeory_Managed = 0;
  int m_iCurrentMemeory_Total = 0;
  int m_iCurrentMemeory_Unused = 0;
  int m_iCurrentMiscInfo_UnitCount = 0;
};
