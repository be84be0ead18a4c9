// An avatar links a unit or a screen to its look. Its owner never holds a visible: it asks the avatar to create, show,
// hide and change it, and for the one in use. The kinds (avatars.h, interface_model.h) differ in which visible that is.
//
// An avatar lives as long as its object and goes through the pool with it: CreateVisibleData begins each use (not
// ReUse, which nothing in the game calls), DestoryVisibleData ends it.
#pragma once

#include "core/shared/shared_rules.h"
#include "platform/ground/objects/component.h"

#include <vector>

namespace platform {
class OutlineMarker;
}
class RD_VisibleBase;

class RD_Avatar_Base : public platform::Component {
public:
  enum AvatarType : int { AET_BORN, AET_DEAD, AET_SHAPESHIFT };
  BOOST_DESCRIBE_NESTED_ENUM(AvatarType, AET_BORN, AET_DEAD, AET_SHAPESHIFT)

  virtual RD_VisibleBase* GetVisibleData() const;  // the one in use; may be none
  virtual void ReUse() {}
  virtual void CreateVisibleData(LC_Helper::FactionType eFactionType);  // colours the outlines
  virtual void DestoryVisibleData() {}
  virtual void UpdateVisibleData();
  virtual void HideVisibleData();
  virtual void ShowVisibleData();
  virtual void ChangeAvatar(AvatarType) {}

  bool IsVisible() const;  // a visible is in use, and on in the scene
  platform::Collider* GetCollider() const;

  std::vector<platform::Ref<platform::OutlineMarker>> m_akOutlineEffects;
  bool m_bHideAvatar = false;  // set only by the kind with a dead model
  bool m_bIsLoadingAvatar = false;
  BOOST_DESCRIBE_CLASS(RD_Avatar_Base, (platform::Component), (m_akOutlineEffects), (), ())

protected:
  // Initialises an authored visible, and lets its curves move the visible in use.
  void _initVisible(RD_VisibleBase* kVisible);
  static void _switch(RD_VisibleBase* kVisible, bool bOn);
};
