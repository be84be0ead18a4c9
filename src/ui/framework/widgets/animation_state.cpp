/*
 * Gathers the motions below its object once, at creation, and plays them by named group. Every
 * switch first rewinds all of them, also those that no group lists, so nothing of the former state
 * remains.
 */
#include "ui/framework/widgets/animation_state.h"

#include "platform/ground/description/class_registration.h"

PLATFORM_CLASS(UI_Com_AnimationState::DataEntry)
PLATFORM_CLASS(UI_Com_AnimationState)

void UI_Com_AnimationState::created() {
  for (platform::AuthoredMotion* kMotion : object().findBelow<platform::AuthoredMotion>())
    m_kAllAnimations.emplace_back(kMotion);
}

void UI_Com_AnimationState::_rewindAll() {
  for (const auto& kMotion : m_kAllAnimations)
    if (kMotion) kMotion->rewind();
}

void UI_Com_AnimationState::PlayAnimationState(std::string_view kStateTypeName) {
  if (kStateTypeName == m_kCurrentRunningAniamtionStateTypeName) return;
  _rewindAll();
  // Kept even if no entry has this name; then everything just stays rewound.
  m_kCurrentRunningAniamtionStateTypeName = kStateTypeName;
  for (const DataEntry& kEntry : m_kAnimationConfigList)
    if (kEntry.m_kStateTypeName == kStateTypeName)
      for (const auto& kMotion : kEntry.m_kTweensAnimationList)
        if (kMotion) kMotion->play();
}

void UI_Com_AnimationState::StopAllAnimation() {
  _rewindAll();
  // With the name cleared, the same state can be played again.
  m_kCurrentRunningAniamtionStateTypeName.clear();
}
