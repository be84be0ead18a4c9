// A projectile is a pooled object that a skill launches: a bullet, an arrow, a bomb, a beam or a trap. Its template
// says how it looks and flies, its launcher who shot it, at what, and which effects it brings to whom.
//
// It knows units only by their ids, so it flies on when its owner is gone, and then harms nobody. Once it needs
// deleting it does nothing more, and the manager returns it to the pool. ReUse and Init reset all that a kind keeps.
#pragma once

#include "battle/units/fog/fog_cover.h"
#include "platform/ground/basics/mathematics.h"
#include "platform/ground/objects/component.h"
#include "presentation/render_helper.h"

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

class LC_Actor_Unit;
class RD_Gfx;
class RD_ShapeHelperBase;

class LC_Projectile_Base : public platform::Component {
public:
  struct LogicData {
    void ReUse();

    uint32_t m_uiConfig_OwnerID = 0;
    float m_fConfig_MoveSpeed = 0;
    float m_fConfig_LifeTime = 0;  // 0 or less: no limit
    std::vector<uint32_t> m_kConfig_LockedTargetIDs;
    std::vector<platform::Vec3> m_kConfig_LockedLocations;
    std::vector<int> m_kConfig_SkillEffectIDs;
    std::vector<int> m_kConfig_UnitFilterIDs;  // without any, nobody can be hit
    double m_fRuntime_StartTime = 0;
  };

  virtual std::string_view GetDescript() const { return "投射物基类，不能直接使用"; }
  virtual bool NeedDelete() const { return m_bNeedDelete; }
  virtual void Init();
  virtual void ReUse();
  virtual void UpdateLogic(double fCurrentTime);
  virtual void OnLifeEnd() { m_bNeedDelete = true; }
  void UpdateFogCover();  // after it has moved: the fog hides all but the projectiles of the player's side

  platform::Vec3 GetFirstLockedLocation() const;  // the zero vector without one
  LC_Actor_Unit* GetFirstLockedTarget() const;

  std::string m_kAbstract;  // a note for whoever reads the template
  RD_Helper::ModelType m_eModelType = RD_Helper::VT_3D;
  LogicData m_kLogicData;

protected:
  // What a bursting kind has authored.
  struct Blast {
    std::string_view m_kKindName;
    const std::string& m_kGfxResName;
    std::span<const std::string> m_kAudioResNames;  // one of them is played
    platform::Ref<RD_ShapeHelperBase> m_kArea;
    int m_iMaxUnitCount;
    int m_iMaxSoundCount = USUAL_SOUND_COUNT;
  };
  static constexpr int USUAL_SOUND_COUNT = 3;  // copies of one sound at a time

  virtual bool _isInFog() const;
  LC_Actor_Unit* _owner() const;
  float _age() const;
  bool _hasOneTarget() const;  // logged when not
  bool _mayAffect(const LC_Actor_Unit& kUnit) const;
  void _directHit(LC_Actor_Unit& kUnit);  // nothing for a unit that it may not affect
  void _explode(const Blast& kBlast);     // without its effect nobody is harmed
  void _strikeAreas(const std::vector<platform::Ref<RD_ShapeHelperBase>>& kAreas, int iMaxUnitCount);
  bool _showBurst(const std::string& kGfxResName, std::span<const std::string> kAudioResNames,
                  int iMaxSoundCount = USUAL_SOUND_COUNT) const;
  static void _playOneOf(std::span<const std::string> kAudioResNames, int iMaxSoundCount = USUAL_SOUND_COUNT);
  static void _endGfx(RD_Gfx* kGfx);  // one of its own template, so that its next life can start it again

  // What a contact has touched.
  static bool _isGround(const platform::Collider& kOther);
  static bool _isObstacle(const platform::Collider& kOther);
  static LC_Actor_Unit* _livingUnit(const platform::Collider& kOther);
  LC_Actor_Unit* _victim(const platform::Collider& kOther) const;  // a living unit that it may affect

  bool m_bNeedDelete = false;

private:
  bool _isHiddenByFog() const { return !m_bOfFriend && _isInFog(); }

  bool m_bOfFriend = false;  // it may outlive its owner
  FogCover m_kFogCover;
  std::vector<platform::Ref<RD_ShapeHelperBase>> m_kBlastAreas;  // the blast's one area, as a list

  BOOST_DESCRIBE_CLASS(LC_Projectile_Base, (platform::Component), (m_kAbstract), (), ())
};

// All that a launcher says. The lists are copied by the launch.
struct ProjectileLaunch {
  // None when the pool has no such projectile.
  LC_Projectile_Base* Launch() const;
  LC_Projectile_Base* LaunchFrom(const platform::SceneObject& kSocket);

  std::string_view m_kResourceName;
  platform::Vec3 m_kPosition;
  platform::Quat m_kRotation;
  float m_fScale = 1;
  uint32_t m_uiOwnerID = 0;
  float m_fLifeTime = 0;
  float m_fMoveSpeed = 0;
  std::span<const platform::Vec3> m_kLocations;
  std::span<const uint32_t> m_kTargetIDs;
  std::span<const int> m_kEffectIDs;
  std::span<const int> m_kUnitFilterIDs;
};
