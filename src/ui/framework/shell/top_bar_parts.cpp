/*
 * Keeps a cash entry and the world clock up to date without help from the bar, once it has called
 * their Init. The entry polls a change counter, compares the owned amount with the one it last
 * showed, and tells the difference by label, sparks, sound and shine. The clock reads the world's
 * day and minute, and steps a small state machine that picks the clip for sun and moon. Their
 * PlayAnimation methods return the time to wait before the next part, not the length of their own
 * motion.
 */
#include "ui/framework/shell/top_bar_parts.h"

#include "core/shared/protocol_enums.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "platform/motion/widget_motions.h"
#include "platform/picture/material.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/audio/effect_sound.h"
#include "presentation/render_helper.h"
#include "ui/framework/color_platte.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/widgets/change_label.h"
#include "ui/framework/widgets/tooltip.h"

using namespace platform;

PLATFORM_CLASS(UI_Com_TopBar_CashEntry)
PLATFORM_CLASS(UI_Com_TopBar_Timer)

namespace {

constexpr float POP_SECONDS = 0.5f, SPARK_SECONDS = 1;
constexpr uint32_t MINUTES_OF_DAY = 24 * 60;

// Types without a case of their own share the metal sound.
std::string_view ChangeSound(int iCashType) {
  switch (iCashType) {
    case CT_SALT: return "UE_CashChange_Salt";
    case CT_SULFUR: return "UE_CashChange_Sulfur";
    case CT_ACID: return "UE_CashChange_Acid";
    case CT_COIN:
    case CT_CHALLENGE_COIN: return "UE_CashChange_Coin";
    default: return "UE_CashChange_Metal";
  }
}

}  // namespace

// ---- Cash

void UI_Com_TopBar_CashEntry::Init(int iCashType) {
  m_iCashType = iCashType;
  // Calling Init again replaces the semaphore and with it any lock taken on the old one.
  m_kSemaphore.emplace(LC_SemaphoreManager::ST_ASSET_CASH_ENTRY, iCashType);
  m_kTimer_Update.Init(0.2f);
  m_kImage_CashIcon->sprite = UI_Helper::GetVecTypeIcon(VT_CASH, iCashType);
  const Color kColor = UT_ColorPlatte::Instance()->GetVecTypeColor(VT_CASH, iCashType);
  if (m_kImage_CashIconBack) m_kImage_CashIconBack->color = kColor;
  if (m_kImage_ValueBack) m_kImage_ValueBack->color = kColor;
  // Without animation, or the first amount would be told as a gain from 0.
  RefreshUI(false);
}

void UI_Com_TopBar_CashEntry::frame() {
  // The order matters: before Init there is no semaphore to ask, and Check is called only once the
  // timer has run out.
  if (m_kSemaphore && m_kTimer_Update.IsExpire() && m_kSemaphore->Check()) RefreshUI(true);
}

void UI_Com_TopBar_CashEntry::RefreshUI(bool bPlayAnim) {
  const uint64_t ullCount = Player().m_kAsset_Cash.GetCash(m_iCashType);
  if (bPlayAnim && ullCount != m_ullCurrentCashCount) {
    // The unsigned difference wraps when cash is spent, and the cast brings the sign back: from 8
    // to 5 gives -3. The old amount is needed here, so it is overwritten only further down.
    if (m_kLabel_ChangeValue) _tellChange(static_cast<int64_t>(ullCount - m_ullCurrentCashCount));
    _sweepShine();
  } else if (m_kLabel_ChangeValue) {
    // A silent refresh, or one that finds the same amount, also ends a change still on display.
    killMotions(*m_kLabel_ChangeValue);
    m_kLabel_ChangeValue->text.clear();
  }
  m_ullCurrentCashCount = ullCount;
  m_kLabel_CashCount->text = UI_Helper::FormatCashString(ullCount);
}

void UI_Com_TopBar_CashEntry::_tellChange(int64_t iChange) {
  ShowChange(*m_kLabel_ChangeValue, iChange);
  // RefreshUI calls this only for a real difference, so below 1 means a loss.
  RD_Helper::ShowGfx(iChange < 1 ? "Fx_UI_CashSub" : "Fx_UI_CashAdd", {}, SPARK_SECONDS, m_kNode_GfxAchor_CashChage);
  PlayEffectSound(ChangeSound(m_iCashType), 3);
}

void UI_Com_TopBar_CashEntry::_sweepShine() {
  constexpr float WIDTH = 0.5f;
  if (m_kImage_CashIcon->material) killMotions(m_kImage_CashIcon->material);  // its end would cut this one short
  const MaterialRef kShine = Material::make("C3/UI_TextShine");
  kShine->set("_ShineWidth", WIDTH);
  kShine->set("_ShineRoughness", 0.8f);
  // The light starts half a unit before the icon and ends at 1.5, beyond its far edge, so it
  // enters and leaves out of sight. Afterwards the icon drops the material.
  kShine->set("_ShineLocation", -WIDTH);
  m_kImage_CashIcon->material = kShine;
  numberTo(kShine, "_ShineLocation", 1 + WIDTH, 2).whenDone([this] { m_kImage_CashIcon->material = nullptr; });
}

float UI_Com_TopBar_CashEntry::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  constexpr float HEIGHT = 100;
  if (eAnimationName != AnimationName::UI_SHOW && eAnimationName != AnimationName::UI_HIDE) return 0;
  const bool bShow = eAnimationName == AnimationName::UI_SHOW;
  SizeHint& kHint = *m_kCom_LayoutElement;
  // A width motion from an earlier call would otherwise keep writing over the values set below.
  killMotions(kHint);
  if (bShow) {
    // The place in the row opens at half width at once and springs to full after the delay: 50 to
    // 100 by default.
    kHint.preferred.x = m_fUIPreferredWidth * 0.5f;
    valueTo(
      kHint, [&kHint] { return kHint.preferred; }, [&kHint](Vec2 kSize) { kHint.preferred = kSize; },
      {m_fUIPreferredWidth, HEIGHT}, 0.3f)
      .delay(fDelay)
      .ease(Ease::OutElastic, 0.2f, -0.4f);
  } else {
    // A growth just stopped may have left any width. The full place is kept until the fold is
    // done, and only then halved.
    kHint.preferred.x = m_fUIPreferredWidth;
  }
  MotionRef kPop = UI_Helper::Tween_ScaleYAnim_Default(this, !bShow, POP_SECONDS, fDelay);
  // Tied to the start of the motion, so the note sounds after the delay and not at the call.
  if (bShow) kPop.whenStarted([] { UI_SFXHelper::PlaySFXEffect(UI_SFXHelper::SET_UI_NOTE_SHOW_1); });
  else kPop.whenDone([this] { m_kCom_LayoutElement->preferred.x = m_fUIPreferredWidth * 0.5f; });
  return 0.1f;
}

void UI_Com_TopBar_CashEntry::LockSemaphore(float fLockTime) {
  if (m_kSemaphore) m_kSemaphore->Lock(fLockTime);
}

void UI_Com_TopBar_CashEntry::UnLockSemaphore() {
  if (m_kSemaphore) m_kSemaphore->UnLock();
}

void UI_Com_TopBar_CashEntry::OnBtn_LongPress() { InspectContent(m_kImage_CashIcon->object(), VT_CASH, m_iCashType); }

// ---- The hour

namespace {

using Timer = UI_Com_TopBar_Timer;

// Dawn and dusk take five seconds: one light goes down for two, the other one comes up for three.
Timer::DayTimeType NextType(bool bDay, Timer::DayTimeType eNow, float fPassed) {
  // Going from night to day runs NIGHT_LOOP, NIGHT_HIDE, DAY_SHOW, DAY_LOOP, one step per call at
  // most. States that don't belong to this path, such as DTT_NONE or a half-finished DAY_HIDE, go
  // straight to the loop.
  constexpr float HIDE_SECONDS = 2, SHOW_SECONDS = 3;
  if (bDay) {
    if (eNow == Timer::DTT_NIGHT_LOOP) return Timer::DTT_NIGHT_HIDE;
    if (eNow == Timer::DTT_NIGHT_HIDE) return fPassed > HIDE_SECONDS ? Timer::DTT_DAY_SHOW : eNow;
    if (eNow == Timer::DTT_DAY_SHOW && fPassed <= SHOW_SECONDS) return eNow;
    return Timer::DTT_DAY_LOOP;
  }
  if (eNow == Timer::DTT_DAY_LOOP) return Timer::DTT_DAY_HIDE;
  if (eNow == Timer::DTT_DAY_HIDE) return fPassed > HIDE_SECONDS ? Timer::DTT_NIGHT_SHOW : eNow;
  if (eNow == Timer::DTT_NIGHT_SHOW && fPassed <= SHOW_SECONDS) return eNow;
  return Timer::DTT_NIGHT_LOOP;
}

// Indexed by DayTimeType, so the order must match. The first slot stands for DTT_NONE, which
// NextType never returns.
constexpr std::string_view CLIPS[] = {"",         "night_show", "night_update", "night_hide",
                                      "day_show", "day_update", "day_hide"};

}  // namespace

void UI_Com_TopBar_Timer::Init() {
  m_kTimer_Update.Init(1);
  // From DTT_NONE the first refresh goes directly to the fitting loop, with no dawn or dusk and no
  // sound.
  m_eCurrentDayTimeType = DTT_NONE;
  _refresh();
}

void UI_Com_TopBar_Timer::frame() {
  if (m_kTimer_Update.IsExpire()) _refresh();
}

void UI_Com_TopBar_Timer::_refresh() {
  const LC_Asset_WorldArea& kWorld = Player().m_kAsset_WorldArea;
  // An empty optional differs from any day, so the first refresh always writes the label.
  if (m_uiShownDay != kWorld.m_uiWorldDay) {
    m_uiShownDay = kWorld.m_uiWorldDay;
    m_kLabel_WorldDay->text = toText(kWorld.m_uiWorldDay);
  }
  const float fDayPart = static_cast<float>(kWorld.m_uiWorldDayTime) / static_cast<float>(MINUTES_OF_DAY);
  if (m_uiShownMinute != kWorld.m_uiWorldDayTime) {
    m_uiShownMinute = kWorld.m_uiWorldDayTime;
    // The world counts minutes and the formatter is given seconds: minute 390 becomes 23400.
    m_kLabel_WorldDayTime->text =
      UI_Helper::FormatTime(uint64_t{kWorld.m_uiWorldDayTime} * 60, 0, false, true, true, false);
    m_kImage_Back->color = m_kDayTime_DayColor.at(fDayPart);
  }
  // Both ends belong to the day: minute 360 gives 0.25 and minute 1080 gives 0.75, so it lasts
  // from 6:00 to 18:00.
  const bool bDay = fDayPart >= 0.25f && fDayPart <= 0.75f;
  // Asked at each refresh, even within the same minute, because the transitions run on process
  // time and not on the world's.
  _setDayTimeType(
    NextType(bDay, m_eCurrentDayTimeType, UT_TimeManager::ProcessTime() - m_fCurrentDayTimeTypeStartTime));
}

void UI_Com_TopBar_Timer::_setDayTimeType(DayTimeType eType) {
  // Restarting an unchanged state would jerk the clip back and reset the start time, so a
  // transition would never end.
  if (eType == m_eCurrentDayTimeType) return;
  m_eCurrentDayTimeType = eType;
  m_fCurrentDayTimeTypeStartTime = UT_TimeManager::ProcessTime();
  m_kSunAndMoon->restart(CLIPS[eType]);
  if (eType == DTT_NIGHT_SHOW) PlayEffectSound("UE_NightShow", 1);
  if (eType == DTT_DAY_SHOW) PlayEffectSound("UE_DayShow", 1);
}

float UI_Com_TopBar_Timer::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  if (eAnimationName != AnimationName::UI_SHOW && eAnimationName != AnimationName::UI_HIDE) return 0;
  UI_Helper::Tween_ScaleYAnim_Default(this, eAnimationName == AnimationName::UI_HIDE, POP_SECONDS, fDelay);
  // _playFunc adds this to its delay, so the counters follow while the clock is still popping.
  return 0.2f;
}
