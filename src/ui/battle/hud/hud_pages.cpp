#include "ui/battle/hud/hud_pages.h"

#include "maps/fight/challenges.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "presentation/audio/effect_sound.h"
#include "ui/battle/shown_logic.h"
#include "ui/framework/ui_helper.h"

using namespace platform;

PLATFORM_CLASS(UI_Page_MapLogic_Effect)
PLATFORM_CLASS(UI_Page_MapLogic_Challenge_Push)

// ---- Effects

void UI_Page_MapLogic_Effect::_switchTo(bool bOn) {
  UI_Helper::SetActive(this, bOn);
  for (const auto& kEffect : {m_kNativeGfx_EffectFightStart, m_kNativeGfx_EffectFightWin, m_kNativeGfx_EffectFightLose})
    kEffect->stop();
}

void UI_Page_MapLogic_Effect::PlayEffect(EffectType eEffectType) {
  const auto Play = [](std::string_view kSound, Emitter& kEffect) {
    PlayEffectSound(kSound);
    kEffect.play();
  };
  switch (eEffectType) {
    case ET_FIGHT_START: return Play("UE_Fight_Start", *m_kNativeGfx_EffectFightStart);
    case ET_FIGHT_WIN: return Play("UE_Firework", *m_kNativeGfx_EffectFightWin);
    case ET_FIGHT_LOSE: return Play("UE_Rain_1", *m_kNativeGfx_EffectFightLose);
  }
}

// ---- Money

void UI_Page_MapLogic_Challenge_Push::Show() { UI_Helper::SetActive(this, true); }
void UI_Page_MapLogic_Challenge_Push::Hide() { UI_Helper::SetActive(this, false); }

void UI_Page_MapLogic_Challenge_Push::frame() {
  if (!m_kTimer_Update.IsExpire()) return;
  if (const auto* kPush = ShownMapLogic<LC_MapLogic_Challenge_Push>())
    m_kText_ChallengePush_Energy->text = toText(kPush->Money());
}
