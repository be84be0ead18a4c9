/*
 * Carries out the interface's shared effects and adjustments: scale pops, shakes, text shine and
 * dissolves, then canvas cameras, places, grid sizes and the look of pictures. The functions keep
 * no state of their own and write straight to the object, widget or material they are given. Each
 * effect first ends the motions on its target, then sets a known start value and starts the new
 * motion. An empty UI_Node makes a call do nothing. Animations of whole screens are passed on to
 * the screen that UI_Manager holds.
 */
#include "ui/framework/ui_helper.h"

#include "maps/world/world_manager.h"
#include "platform/ground/description/class_registration.h"
#include "platform/picture/camera.h"
#include "platform/picture/material.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/pointer.h"
#include "ui/framework/ui_manager.h"

using namespace platform;

PLATFORM_CLASS(UI_Helper)
PLATFORM_ENUM(UISpaceType)

float UI_Helper::PlayUISystemAnimation(UIType eUISysType, AnimationName eAnimName, float fDelay) {
  const UI_Manager* kManager = UI_Manager::Instance();
  // A screen that is not loaded is not loaded for this: the result is then 0, as it is without a
  // manager.
  UI_Base* kUI = kManager ? kManager->GetUISystem(eUISysType) : nullptr;
  return kUI ? kUI->PlayAnimation(eAnimName, fDelay) : 0;
}

// ---- Motions

namespace {

struct Pop {
  // The scale a pop-in begins at; a reversed pop ignores it and begins at full size.
  Vec3 kStart;
  Axis eMain, eSide;
  bool bAllSides;
};

// The sides spring open in half the time, while the main axis takes all of it.
MotionRef PlayPop(UI_Node kNode, const Pop& kPop, bool bReverse, float fLength, float fDelay) {
  if (!kNode) return {};
  SceneObject& kObject = *kNode.Get();
  // A motion left running would go on writing the scale against the new ones. Ending it can leave
  // any scale behind, so the start value is set next.
  killMotions(kObject);
  kObject.setScale(bReverse ? Vec3{1, 1, 1} : kPop.kStart);
  // Only the main axis shrinks to 0; the other axes stay at 1.
  if (bReverse) return scaleAxisTo(kObject, kPop.eMain, 0, fLength).delay(fDelay).ease(Ease::InElastic, 0.5f, -0.25f);

  // With a length of 0.4 the sides take 0.2. Their motion is not returned, so whatever a caller
  // changes on the result leaves them as they are.
  const float fHalf = fLength * 0.5f;
  MotionRef kSides = kPop.bAllSides ? scaleTo(kObject, 1, fHalf) : scaleAxisTo(kObject, kPop.eSide, 1, fHalf);
  kSides.delay(fDelay).ease(Ease::OutElastic, 1, -0.2f);
  return scaleAxisTo(kObject, kPop.eMain, 1, fLength).delay(fDelay).ease(Ease::OutElastic, 0.5f, -0.25f);
}

}  // namespace

MotionRef UI_Helper::Tween_ScaleYAnim_Default(UI_Node kNode, bool bReverse, float fAnimLength, float fDelayTime) {
  return PlayPop(kNode, {{0.6f, 0, 1}, Axis::Y, Axis::X, false}, bReverse, fAnimLength, fDelayTime);
}
MotionRef UI_Helper::Tween_ScaleXAnim_Default(UI_Node kNode, bool bReverse, float fAnimLength, float fDelayTime) {
  return PlayPop(kNode, {{0, 0.6f, 1}, Axis::X, Axis::Y, false}, bReverse, fAnimLength, fDelayTime);
}
MotionRef UI_Helper::Tween_ScaleAnim_Default(UI_Node kNode, bool bReverse, float fAnimLength, float fDelayTime) {
  return PlayPop(kNode, {{0.6f, 0, 0.6f}, Axis::Y, Axis::X, true}, bReverse, fAnimLength, fDelayTime);
}

void UI_Helper::Tween_Shake(UI_Node kNode, float fStrength) {
  if (!kNode) return;
  killMotions(*kNode.Get());
  kNode->setScale({1, 1, 1});
  shakeScale(*kNode.Get(), 1, fStrength);
}

void UI_Helper::Tween_TextAnim_Shine(Label& kUIText, float fAnimLength, float fShineWidth, float fShineRoughness) {
  // Motions hang on the material, not on the label. The old one has to be stopped before the label
  // gets a new material, or it could no longer be reached from here.
  Tween_TextAnim_Shine_Stop(kUIText);
  kUIText.material = Material::make("C3/UI_TextShine");
  kUIText.material->set("_ShineWidth", fShineWidth);
  kUIText.material->set("_ShineRoughness", fShineRoughness);
  // The loop has no end of its own; it runs until Tween_TextAnim_Shine_Stop.
  numberTo(kUIText.material, "_ShineLocation", 1, fAnimLength).loop(Loop::Restart);
}

void UI_Helper::Tween_TextAnim_Shine_Stop(Label& kUIText) {
  if (kUIText.material) killMotions(kUIText.material);
}

void UI_Helper::Tween_ResetUIDissolve(Visual& kImage, bool bReverse) {
  if (!kImage.material) return;
  killMotions(kImage.material);
  // This is the start value of the matching dissolve: 0 for one that runs up to 1, and 1 for a
  // reversed one that runs down to 0.
  kImage.material->set("_DissolveAmount", bReverse ? 1.0f : 0.0f);
}

MotionRef UI_Helper::Tween_UIDissolve(Visual& kImage, float fAnimLength, bool bReverse) {
  if (!kImage.material) return {};
  // Ends a dissolve that is still running and returns to the start value, so the full range is
  // covered even after an interruption.
  Tween_ResetUIDissolve(kImage, bReverse);
  return numberTo(kImage.material, "_DissolveAmount", bReverse ? 0 : 1, fAnimLength);
}

// ---- Camera and pointer

void UI_Helper::InitCameraSpaceUI(UI_Node kCanvas) {
  const LC_WorldManager* kWorld = LC_WorldManager::Instance();  // tool scenes have none
  Canvas* kOwn = kCanvas ? kCanvas->find<Canvas>() : nullptr;
  if (kOwn && kWorld) kOwn->setCamera(kWorld->m_kUICamera);
}

bool UI_Helper::IsInUICameraRect(Vec3 kScreenPos, bool bStrict) {
  // The borders count as inside: not strict, x = -400 still passes and -401 does not. The z part
  // is not looked at.
  const float fMargin = bStrict ? 0 : 400;
  return kScreenPos.x >= -fMargin && kScreenPos.x <= interfaceSize.x + fMargin && kScreenPos.y >= -fMargin &&
         kScreenPos.y <= interfaceSize.y + fMargin;
}

bool UI_Helper::IsPointerOverUIObject() { return pointerOverInterface(); }

// ---- Places

void UI_Helper::ResetAnchorPosX(UI_Node kNode, float fX) {
  if (WidgetRect* kRect = kNode ? rectOf(*kNode.Get()) : nullptr) kRect->place.x = fX;
}

void UI_Helper::ResetAnchorPosY(UI_Node kNode, float fY) {
  if (WidgetRect* kRect = kNode ? rectOf(*kNode.Get()) : nullptr) kRect->place.y = fY;
}

void UI_Helper::ResetAnchorMinMax(UI_Node kNode, Vec2 kAnchorMin, Vec2 kAnchorMax) {
  WidgetRect* kRect = kNode ? rectOf(*kNode.Get()) : nullptr;
  if (!kRect) return;
  // Read before the anchors change, because moving them can shift the object.
  const Vec3 kPlace = kNode->worldPosition();
  kRect->anchorLow = kAnchorMin;
  kRect->anchorHigh = kAnchorMax;
  kNode->setWorldPosition(kPlace);
}

void UI_Helper::ResetGridSize(CellGrid& targetGrid, bool bHorizontal, int itemCount, float sizeOffset) {
  SceneObject& kObject = targetGrid.object();
  WidgetRect* kRect = rectOf(kObject);
  if (!kRect) return;
  // Three cells of 100 with gaps of 10 and an offset of 20 give 300 + 20 + 20 = 340.
  const auto length = [=](float fCell, float fGap) {
    return static_cast<float>(itemCount) * fCell + static_cast<float>(itemCount - 1) * fGap + sizeOffset;
  };
  Vec2 kSize = kRect->size();
  Vec3 kPlace = kObject.position();
  if (bHorizontal) {
    kSize.x = length(targetGrid.cell.x, targetGrid.spacing.x);
    // Half the new length, so 340 puts the grid at 170. For a rect centred on its position the
    // leading edge thus stays at 0 however many items there are; the vertical case does the same
    // downwards.
    kPlace.x = kSize.x * 0.5f;
  } else {
    kSize.y = length(targetGrid.cell.y, targetGrid.spacing.y);
    kPlace.y = -kSize.y * 0.5f;
  }
  kRect->setSize(kSize);
  kObject.setPosition(kPlace);
}

// ---- Objects and pictures

void UI_Helper::SetActive(UI_Node kNode, bool state) {
  if (kNode) kNode->switchTo(state);
}

void UI_Helper::SetSprite(Picture& kImage, SpriteRef kSprite) {
  // The test has to come before the move below, which may leave kSprite empty.
  kImage.enable(kSprite != nullptr);  // without a sprite it would be a white plate
  kImage.sprite = std::move(kSprite);
}

// Switching grey off sets the default colour and does not bring back a tint the picture had
// before.
void UI_Helper::SetImageGrey(Visual& kImg, bool bGrey) { kImg.color = bGrey ? Color{0.5f, 0.5f, 0.5f, 1} : Color{}; }

void UI_Helper::SetImagesColor(const std::vector<Ref<Picture>>& kImages, Color kColor) {
  for (const auto& kImage : kImages)
    if (kImage) kImage->color = kColor;
}
