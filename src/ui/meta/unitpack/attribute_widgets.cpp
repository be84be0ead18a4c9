/*
 * Shows attribute, morale and change values, either at once or with an animated change. The
 * attribute and morale rows remember the last value they were given, so the change is worked out
 * here and callers pass just the new value. Each ends in its _tween_callback_ShowFixValue, called
 * directly or when the animation is over, which writes the final text from the stored members.
 */
#include "ui/meta/unitpack/attribute_widgets.h"

#include "core/shared/shared_rules.h"
#include "platform/ground/description/class_registration.h"
#include "ui/framework/sprite_manager.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/value_texts.h"
#include "ui/framework/widgets/change_label.h"

#include <utility>

using namespace platform;

PLATFORM_CLASS(UI_Com_UnitPack_UnitAttribute_ChartEntry)
PLATFORM_CLASS(UI_Com_UnitPack_UnitAttribute_GraphEntry)
PLATFORM_CLASS(UI_Com_UnitPack_UnitAttribute_Morale)
PLATFORM_CLASS(UI_Com_UnitPack_UnitEquip)
PLATFORM_CLASS(UI_Com_UnitPack_UnitPropertyChange)

namespace {

// A ceiling below 1 means the attribute is locked, and a grey lock then takes the place of its
// icon.
void ShowAttributeIcon(Picture& kImage, int iAttributeType, int iCeil) {
  const bool bLocked = iCeil < 1;
  kImage.sprite = bLocked ? UI_SpriteManager::Instance()->LoadAtlasSprite("MainUI", "icon_Lock")
                          : UI_Helper::GetUnitAttributeIcon(iAttributeType);
  UI_Helper::SetImageGrey(kImage, bLocked);
}

}  // namespace

// ---- Attributes

void UI_Com_UnitPack_UnitAttribute_ChartEntry::SetData(int iAttributeType, int iAttributeValue, int iAttributeValueCeil,
                                                       bool bPlayAnim) {
  // The exchange stores the new value and yields the old: after 40, a value of 55 gives a change
  // of 15. When the row passes to another unit, bPlayAnim should be false, or the difference
  // between the two units would show as a gain or loss.
  const int iChange = iAttributeValue - std::exchange(m_iLastAttributeValue, iAttributeValue);
  m_iAttributeValueCeil = iAttributeValueCeil;
  ShowAttributeIcon(*m_kImage_AttributeIcon, iAttributeType, iAttributeValueCeil);
  if (!bPlayAnim || iChange == 0 || iAttributeValueCeil < 1) return _tween_callback_ShowFixValue();
  // Emptied so that an old MAX does not stand beside the running change; the callback writes it
  // anew.
  m_kLabel_AttributeState->text.clear();
  ShowChangeInRow(*m_kLabel_AttributeValue, object(), iChange, [this] { _tween_callback_ShowFixValue(); });
}

void UI_Com_UnitPack_UnitAttribute_ChartEntry::_tween_callback_ShowFixValue() {
  // Ends a change that may still be running, since this is also reached directly from SetData.
  EndChangeInRow(*m_kLabel_AttributeValue, object());
  m_kLabel_AttributeValue->text = UI_Text::OutOf(m_iLastAttributeValue, m_iAttributeValueCeil);
  // The lock is tested first, because a value of 0 with a ceiling of 0 would otherwise count as
  // MAX.
  if (m_iAttributeValueCeil < 1) m_kLabel_AttributeState->text = "LOCK";
  else m_kLabel_AttributeState->text = m_iLastAttributeValue >= m_iAttributeValueCeil ? "MAX" : "";
}

void UI_Com_UnitPack_UnitAttribute_GraphEntry::SetData(int iAttributeType, int iAttributeValueCeil) {
  ShowAttributeIcon(*m_kImage_AttributeIcon, iAttributeType, iAttributeValueCeil);
}

// ---- Morale

void UI_Com_UnitPack_UnitAttribute_Morale::SetData(int iMoraleValue, bool bPlayAnim) {
  const int iChange = iMoraleValue - std::exchange(m_iLastMoraleValue, iMoraleValue);
  if (!bPlayAnim) return _tween_callback_ShowFixValue();
  // Unlike an attribute row, this writes nothing when an animated call brings no change. The first
  // call should therefore come without animation, so that the text and the face are set.
  if (iChange == 0) return;
  m_kText_MoraleState->text.clear();
  ShowChangeInRow(*m_kText_Morale, object(), iChange, [this] { _tween_callback_ShowFixValue(); });
}

void UI_Com_UnitPack_UnitAttribute_Morale::_tween_callback_ShowFixValue() {
  EndChangeInRow(*m_kText_Morale, object());
  m_kText_Morale->text = UI_Text::OutOf(m_iLastMoraleValue, LC_Helper::UNIT_MORALE_MAX_VALUE);
  m_kText_MoraleState->text = m_iLastMoraleValue >= LC_Helper::UNIT_MORALE_MAX_VALUE ? "MAX" : "";
  m_kImage_Emotion->sprite = UI_Helper::GetEmotionIcon(m_iLastMoraleValue);
}

// ---- The slot and the badge

void UI_Com_UnitPack_UnitEquip::OnDrop(PointerEvent&) { UI_Helper::SetActive(m_kDraggingNode, false); }

void UI_Com_UnitPack_UnitPropertyChange::SetData(int iChangeValue, bool bPlayAnim) {
  constexpr float fStepSeconds = 0.5f;
  constexpr Color kGain{0, 1, 0, 0}, kLoss{1, 0, 0, 0}, kNeither{1, 1, 1, 0};
  Label& kLabel = *m_kLabel_ChangeValue;
  EndChangeInRow(kLabel, *m_kImage_Back);
  // An animated gain of 5 reads "+5" and no change "+0", while a loss brings its own minus sign.
  // Without animation a gain has no plus.
  kLabel.text = (bPlayAnim && iChangeValue >= 0 ? "+" : "") + std::to_string(iChangeValue);
  if (!bPlayAnim) return;
  // These colours have an alpha of 0, so the label stays unseen until the fade below.
  kLabel.color = iChangeValue > 0 ? kGain : iChangeValue < 0 ? kLoss : kNeither;
  m_kImage_Back->setScale({0, 1, 1});
  // The back unfolds sideways for half a second, and then the label fades in for another half.
  MotionChain().then(scaleTo(*m_kImage_Back, 1, fStepSeconds)).then(fadeTo(kLabel, 1, fStepSeconds));
}
