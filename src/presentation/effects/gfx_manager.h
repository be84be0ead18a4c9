// The registry of running effects. It plays them every 0.03 s, counts down the lives of those that have one, and takes
// them back. From its registration on an effect belongs to the registry: its user keeps only the id, which is never
// given out again and does no harm once the effect is gone.
//
// Most users want RD_Helper::ShowGfx, or AttachGfx of a visible.
#pragma once

#include "platform/ground/objects/reference.h"
#include "presentation/models/animation_name.h"
#include "presentation/render_helper.h"

#include <string>
#include <vector>

class RD_Gfx;

class RD_GfxManager {
public:
  struct RD_GFXRegisterData {
    int m_iGfxID = 0;
    platform::Ref<RD_Gfx> m_kGfx;  // a scene may take it along when it goes
    bool m_bAutoDestory = false;
    float m_fLifeTime = 0;  // seconds left
    float m_fPlaySpeed = 0;
    bool m_bPoolGfx = false;  // goes back to the pool in the end
  };

  // An effect at a node of a visible.
  struct RD_GfxAttachedConfig {
    bool HaveAttachMode(unsigned uiMode) const { return (m_uiAttachMode & uiMode) != 0; }
    void SetAttachMode(unsigned uiMode, bool bFlag) {
      m_uiAttachMode = bFlag ? m_uiAttachMode | uiMode : m_uiAttachMode & ~uiMode;
    }

    std::string m_kGfxResName{};
    std::string m_kDummyNodeName{};
    unsigned m_uiAttachMode = RD_Helper::AM_NONE;
    float m_fGfxLifeTime = 0;  // 0: until it is unregistered
    AnimationName m_eGfxAnimationName = AnimationName::NONE;
    float m_fPlaySpeed = 1;
    platform::Vec3 m_kTranslate{};  // along the effect's own axes
    platform::Quat m_kRotate{};     // about the world's axes
    float m_fScale = 1;
    BOOST_DESCRIBE_CLASS(RD_GfxAttachedConfig, (),
                         (m_kGfxResName, m_kDummyNodeName, m_uiAttachMode, m_fGfxLifeTime, m_eGfxAnimationName,
                          m_fPlaySpeed, m_kTranslate, m_kRotate, m_fScale),
                         (), ())
  };

  static RD_GfxManager* Instance();
  void Init();
  void Update();

  // The effect is active and plays its animation already.
  int RegisterGfx(RD_Gfx& kGfx, bool bAutoDestory, float fLifeTime, float fPlaySpeed, bool bPoolGfx);
  void UnRegisterGfx(int iGfxID);
  void UnRegisterAllGfxData();                          // but for the pooled ones
  RD_GFXRegisterData* FindGfxRegisterData(int iGfxID);  // none, or valid until the registry next changes
  int Count() const { return static_cast<int>(m_kGfxRegisterDataMap.size()); }

private:
  static bool _play(RD_GFXRegisterData& kData, float fSeconds);
  template<class Condition> void _unRegisterIf(Condition isOver);
  static void _takeBack(const RD_GFXRegisterData& kData);

  int m_iGfxID = 0;                                       // the last one given out
  std::vector<RD_GFXRegisterData> m_kGfxRegisterDataMap;  // by id; keeps its memory
  std::vector<RD_GFXRegisterData> m_kEnded;               // while they are taken back
  double m_fLastUpdateTime = 0;
};
