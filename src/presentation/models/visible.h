// A visible gives a unit, a map object or a model in a screen its look. The game's logic never touches drawables or
// clips: it asks the visible to play an animation by name and to attach effects. A visible passes every request on to
// its sub-visibles.
//
// Its owner calls Init for each use and sets the callbacks afterwards, then UpdateRender for as long as it shows it.
// Each change of animation resets the pose of the visible's own object, so nobody else may place, turn or scale that.
#pragma once

#include "platform/motion/clip_player.h"
#include "presentation/animation/animation_base.h"
#include "presentation/effects/gfx_manager.h"
#include "presentation/models/tint.h"

#include <functional>
#include <optional>

class RD_VisibleBase : public platform::Component {
public:
  using BeginPlayAnim = std::function<void(AnimationName eAnimName)>;
  using AnimTranslate = std::function<void(platform::Vec3 kTranslate, float fPhase)>;
  using AnimScale = std::function<void(platform::Vec3 kScale)>;
  using AnimRotation = std::function<void(platform::Vec3 kRotation)>;  // degrees

  virtual bool InView() const { return false; }
  virtual void Init();
  virtual bool HaveAnimation(AnimationName) const { return false; }
  virtual RD_AnimationBase* GetAnimation(AnimationName) const { return nullptr; }
  virtual float GetAnimationLength(AnimationName) const { return 0; }
  virtual void AddAnimation(const RD_AnimationBase&) {}
  virtual void RemoveAnimation(AnimationName) {}
  virtual void PlayAnimation(AnimationName eAnimationName, bool bForce);  // forced, the current one begins anew
  virtual void UpdateRender();
  virtual void Flip2DMode(bool bFlip);

  // Gives the effect's id in the registry, or 0. An effect that the caller brings is only placed, and stays its own.
  virtual int AttachGfx(const RD_GfxManager::RD_GfxAttachedConfig&, RD_Gfx* = nullptr) { return 0; }
  virtual platform::SceneObject* GetDummyNode(std::string_view) { return nullptr; }
  virtual platform::SceneObject* GetHeadNode() const { return nullptr; }  // none when it has no child "head"

  AnimationName GetCurrentAnimaionName() const { return m_eCurrentPlayAnimationName; }  // MAX_COUNT: none yet
  RD_AnimationBase* GetCurrentAnimation() const { return m_kAnimationMap.Find(m_eCurrentPlayAnimationName); }
  int GetAnimationCount() const { return m_kAnimationMap.Count(); }
  RD_TintColorData* GetTintColorData() { return m_kTintColorData ? &*m_kTintColorData : nullptr; }

  BeginPlayAnim m_kBeginPlayAnimCallBack;
  AnimTranslate m_kAnimTranslateCallBack;
  AnimScale m_kAnimScaleCallBack;
  AnimRotation m_kAnimRotationCallBack;
  RD_AnimationPlayConfig m_kAnimationPlayConfig;

  platform::MayBeNone<platform::Drawable> m_kTint3DMesh;
  bool m_bAlwaysShowAnimation = false;                              // also off the screen
  platform::MayBeNone<platform::SpriteSequence> m_kSkeletonRender;  // what Flip2DMode mirrors
  std::vector<platform::Ref<RD_VisibleBase>> m_kSubVisibleDataList;
  BOOST_DESCRIBE_CLASS(RD_VisibleBase, (platform::Component),
                       (m_kTint3DMesh, m_bAlwaysShowAnimation, m_kSkeletonRender, m_kSubVisibleDataList), (), ())

protected:
  RD_AnimationMap m_kAnimationMap;

private:
  bool _initTint();
  void _changeAnimation(AnimationName eTarget);

  AnimationName m_eCurrentPlayAnimationName = AnimationName::MAX_COUNT;
  std::optional<RD_TintColorData> m_kTintColorData;
};
