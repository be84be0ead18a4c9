// Small figures that stroll about for the look of it. They walk and stand by turns, for 5 to 14 seconds each, face
// where they go and mirror their flat model to match. Each works only while its own kind of scene is shown.
#pragma once

#include "platform/ground/objects/scene_object.h"
#include "presentation/models/pooled_model.h"

namespace platform {
class AuthoredMotion;
class SpriteSequence;
}  // namespace platform
class RD_VisibleBase;
class UT_LinePath;

class RD_InhabitantBase : public platform::Component {
public:
  platform::Ref<platform::SceneObject> m_kMovingNode;
  BOOST_DESCRIBE_CLASS(RD_InhabitantBase, (platform::Component), (m_kMovingNode), (), ())

protected:
  void _startStateTime();
  bool _isStateOver() const;
  void _stroll(RD_VisibleBase& kVisible, bool bWalking);  // facing, animation and mirroring of this frame

  platform::Vec3 m_kLastMovePosition;

private:
  double m_fInhabitantStateStartTime = 0;
  float m_fInhabitantChangetStateTime = 0;
};

// Back and forth on a path of the login scene.
class RD_Login_Inhabitant : public RD_InhabitantBase {
public:
  enum InhabitantStateType : int { IST_IDLE, IST_WALK };

  void firstFrame() override;
  void frame() override;

  platform::Ref<UT_LinePath> m_kMovePath;
  float m_fMoveSpeed = 0.5f;        // units a second
  float m_fStickTerrainHeight = 0;  // above the path
  platform::Ref<RD_VisibleBase> m_kVisibleData;
  InhabitantStateType m_eInhabitantStateType = IST_IDLE;
  BOOST_DESCRIBE_CLASS(RD_Login_Inhabitant, (RD_InhabitantBase),
                       (m_kMovePath, m_fMoveSpeed, m_fStickTerrainHeight, m_kVisibleData), (), ())

private:
  void _setState(InhabitantStateType eState);
  void _walk(float fSeconds);

  float m_fMoveLinePercent = 0;
  float m_fMoveLinePercentSpeed = 0;  // below 0 on the way back
};

// In a freed area of the main map, with a pooled model. It sits above its moving node, which carries the path and is
// hidden until the first walk.
class RD_WorldArea_Inhabitant : public RD_InhabitantBase {
public:
  enum InhabitantStateType : int { IST_NONE, IST_IDLE, IST_WALK };

  void Init();
  void UnInit() { UnLoadAvatar(); }
  void LoadAvatar();  // nothing while one loads, and after a failure until the next Init
  void UnLoadAvatar();
  bool AvatarLoaded() const { return m_bAvatarLoaded; }
  void frame() override;

  platform::Ref<platform::AuthoredMotion> m_kMovePath;
  std::string m_kMoveingAvatarResName;
  InhabitantStateType m_eInhabitantStateType = IST_NONE;
  BOOST_DESCRIBE_CLASS(RD_WorldArea_Inhabitant, (RD_InhabitantBase), (m_kMovePath, m_kMoveingAvatarResName), (), ())

private:
  void _setState(InhabitantStateType eState);
  void _onLoad(platform::SceneObject* kModel);

  RD_PooledModel m_kModel;
  platform::Ref<RD_VisibleBase> m_kMovingVisibleData;
  bool m_bAvatarLoaded = false, m_bLoadFailed = false;
};

// Mirrors a flat model by itself, while its root heads to the left of the picture.
class UT_2DFlip_SkeletonAnimation : public platform::Component {
public:
  void frame() override;

  platform::Ref<platform::SceneObject> m_kRootNode;
  platform::Ref<platform::SpriteSequence> m_kSkeletonAnimation;
  BOOST_DESCRIBE_CLASS(UT_2DFlip_SkeletonAnimation, (platform::Component), (m_kRootNode, m_kSkeletonAnimation), (), ())
};
