#include "ui/framework/widgets/tab.h"

#include "platform/ground/description/class_registration.h"
#include "ui/framework/widgets/custom_button.h"

using namespace platform;

PLATFORM_CLASS(UI_Tab::StateColors)
PLATFORM_CLASS(UI_Tab::ImageStateEntry)
PLATFORM_CLASS(UI_Tab::TextStateEntry)
PLATFORM_CLASS(UI_Tab)
PLATFORM_CLASS(UI_Tab_MultiResolution)
PLATFORM_CLASS(UI_Tab_Tipnote)
PLATFORM_CLASS(UI_TabGroup)

Color UI_Tab::StateColors::Of(TabState eState) const {
  return eState == UI_Helper::TS_INVALID  ? m_kInvalidColor
         : eState == UI_Helper::TS_SELECT ? m_kHighLightColor
                                          : m_kNormalColor;
}

void UI_Tab::_applyColors() {
  for (const ImageStateEntry& kEntry : m_kImageStateList)
    if (kEntry.m_kTargetImage) kEntry.m_kTargetImage->color = kEntry.Of(m_eCurrentState);
  for (const TextStateEntry& kEntry : m_kTextStateList)
    if (kEntry.m_kTargetText) kEntry.m_kTargetText->color = kEntry.Of(m_eCurrentState);
}

void UI_Tab::SetTabSelect(TabState eState) {
  m_eCurrentState = eState;
  _applyColors();
  if (eState != UI_Helper::TS_INVALID) SetTabSelect(eState == UI_Helper::TS_SELECT);
}

void UI_Tab::SetTabSelect(bool bSelect) {
  m_eCurrentState = bSelect ? UI_Helper::TS_SELECT : UI_Helper::TS_NORMAL;
  _applyColors();
  UI_Helper::SetActive(m_kTransform_SelectedFlag, bSelect);
  if (bSelect) _doSelectAnimation();
}

// A cell that waits for a second tap must not shrink away from under it: only its mark pops.
void UI_Tab::_doSelectAnimation() {
  auto* kButton = object().find<UI_Com_CustomButton>();
  const bool bStays = kButton && !kButton->onDoubleClick()->empty();
  UI_Helper::Tween_ScaleAnim_Default(bStays ? UI_Node(m_kTransform_SelectedFlag) : UI_Node(this), false, 0.5f, 0);
}

void UI_Tab::Tint(const Picture* kImage, Color kColor, float fDimmed) {
  ImageStateEntry* kEntry = GetImageStateEntry(kImage);
  if (!kEntry) return;
  kEntry->m_kHighLightColor = kColor;
  kEntry->m_kNormalColor = {kColor.r * fDimmed, kColor.g * fDimmed, kColor.b * fDimmed, 1};
  _applyColors();
}

UI_Tab::ImageStateEntry* UI_Tab::GetImageStateEntry(const Picture* kImage) {
  for (ImageStateEntry& kEntry : m_kImageStateList)
    if (kEntry.m_kTargetImage == kImage) return &kEntry;
  return nullptr;
}

UI_Tab::TextStateEntry* UI_Tab::GetTextStateEntry(const Label* kText) {
  for (TextStateEntry& kEntry : m_kTextStateList)
    if (kEntry.m_kTargetText == kText) return &kEntry;
  return nullptr;
}

void UI_Tab_MultiResolution::SetTabSelect(bool bSelect) {
  UI_Tab::SetTabSelect(bSelect);
  m_kTweener.kill();
  WidgetRect& kRect = *m_kRectTransform;
  m_kTweener = extentTo(kRect, bSelect ? m_kSelectResolution : m_kUnSelectResolution, 0.2f);
  m_kTweener.ease(Ease::OutBack).whenStep([&kRect] { layoutLater(kRect); });
}

void UI_Tab_Tipnote::SetTabSelect(bool bSelect) {
  UI_Tab::SetTabSelect(bSelect);
  killMotions(*m_kRectTransform);
  m_kRectTransform->object().setScale({1, 1, 1});
  placeTo(*m_kRectTransform, bSelect ? m_kSelectAnchorPos : m_kUnSelectAnchorPos, 0.5f).ease(Ease::OutElastic);
}

void UI_TabGroup::SetTabSelect(int iSelectedTabIdentifyID) {
  for (UI_Tab* kTab : object().findBelow<UI_Tab>())
    if (kTab->State() != UI_Helper::TS_INVALID) kTab->SetTabSelect(kTab->m_iIdentifyID == iSelectedTabIdentifyID);
}
