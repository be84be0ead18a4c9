// Lets unit types fight each other on the skill editor's field, troop against troop, one match after the other. The
// troops stand for 2 s, then fight until one has no unit of its type left, or for 180 s. Its owner steps it once a
// second of game time. It takes the whole field, and its speed is the game's, which it leaves as it set it last.
//
// Two limits. The left side counts as the player's troop and so never uses its manual skills, while the right side
// does. And above speed 3 frames are so long that arrows miss and units think less often: scores hold for speed 1.
#pragma once

#include <array>
#include <vector>

class LC_SkillEditor_EmulatorProcess {
public:
  enum Mode : int {
    EM_FULL,  // every left type against every right one
    EM_FAST   // each pair of two different types once
  };
  enum ProcessStateType : int { PST_NONE, PST_PLAY, PST_PAUSE, PST_FINISH };
  using BySide = std::array<int, 2>;  // left, right

  struct EmulatorResult {
    static constexpr int BEST_SCORE = 4, TIME_OUT_SCORE = 10000;

    void ReUse() { *this = {}; }
    void ComputeFightResult();  // by the share of the winners that is left

    bool m_bFinish = false;
    int m_iFightScore = 0;                    // -4 to 4, as the left side sees it
    double m_fStartTime = 0, m_fEndTime = 0;  // game time; the start is the set-up's, then the fight's
    bool m_bStartTest = false;                // the set-up is over
    BySide m_aiUnitTypeIDs{}, m_aiUnitSpawnCount{}, m_aiUnitAliveCount{};
  };

  LC_SkillEditor_EmulatorProcess() { _reUse(); }
  LC_SkillEditor_EmulatorProcess(const LC_SkillEditor_EmulatorProcess&) = delete;

  Mode EmulatorMode() const { return m_eEmulatorMode; }
  void SetEmulatorMode(Mode eMode);  // ignored during a run
  bool IsRunning() const { return m_eCurrentStateType == PST_PLAY || m_eCurrentStateType == PST_PAUSE; }

  void Init(const std::vector<int>& iUnitTypeIDList_Side1, const std::vector<int>& iUnitTypeIDList_Side2,
            BySide aiAttributeLevels, BySide aiCapacityLevels);
  void Play(float fPlaySpeed);  // also after a pause
  void SetPlaySpeed(float fSpeed);
  void Pause();
  void Stop() { _reUse(); }  // plan and results are gone
  void UpdateLogic();

  const EmulatorResult* FindResult(int iUnitTypeID1, int iUnitTypeID2) const;
  int GetFinishResultCount() const;
  std::vector<int> LeftUnitTypeIDs() const;  // each once, in the order of the plan

  ProcessStateType m_eCurrentStateType = PST_NONE;
  std::vector<EmulatorResult> m_kEmulatorResultList;  // the plan
  EmulatorResult* m_kRunningResult = nullptr;         // in the plan; none between matches
  float m_fPlaySpeed = 1;

private:
  void _reUse();
  void _setProcessState(ProcessStateType eStateType);
  bool _isWanted(int iLeftTypeID, int iRightTypeID) const;
  bool _startEmulatorNextResult();  // false: all are finished
  void _updateSetUp();
  void _updateFight();

  Mode m_eEmulatorMode = EM_FULL;
  BySide m_aiUnitAttributeLevels{}, m_aiUnitCapacityLevels{};
};
