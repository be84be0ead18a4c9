#include "ui/battle/hero/skill_executor.h"

#include "battle/units/input/unit_selector.h"
#include "core/tables/game_data.h"
#include "platform/ground/basics/text.h"
#include "platform/ground/description/class_registration.h"
#include "platform/ground/system/log.h"
#include "platform/widgets/canvas.h"
#include "platform/widgets/controls.h"
#include "playerdata/records/asset_manager.h"
#include "presentation/audio/effect_sound.h"
#include "ui/framework/screen_motions.h"
#include "ui/framework/shell/interface_model.h"
#include "ui/framework/ui_helper.h"

using namespace platform;

PLATFORM_CLASS(UI_Sys_FightHeroSkillExecutor)

namespace {
constexpr Vec3 HERO_AWAY{-500, 0, 0};
constexpr int MOST_SOUNDS = 3;
}  // namespace

void UI_Sys_FightHeroSkillExecutor::OnShow() {
  UI_Base::OnShow();
  UI_Helper::InitCameraSpaceUI(m_kCanvas);
  _showHero();
  PlayAnimation(AnimationName::UI_SHOW, 0);
}

void UI_Sys_FightHeroSkillExecutor::_showHero() {
  const int iHeroTypeID = Player().m_kAsset_Hero.FightHeroTypeID();
  const auto* kRow = Tables().m_kCSVHeroConfig.GetEntryPtr(iHeroTypeID);
  if (!kRow) return logMessage(LogKind::error, "can't find hero config " + toText(iHeroTypeID));
  m_kAvatar->m_kVisibleResName = kRow->_kUIModelRes;
  m_kAvatar->CreateVisibleData(LC_Helper::FT_FRIEND_LOCAL);
}

void UI_Sys_FightHeroSkillExecutor::_tidyUp() { m_kAvatar->DestoryVisibleData(); }

float UI_Sys_FightHeroSkillExecutor::PlayAnimation(AnimationName eAnimationName, float fDelay) {
  m_bIsPlayAnimation = true;
  if (eAnimationName != AnimationName::UI_SHOW) return 0;
  FadeIn(*m_kCanvasGroup, 0.3f);
  UI_Helper::Tween_ScaleAnim_Default(m_kBtn_Close, /*bReverse*/ false, 0.3f, fDelay + 0.1f).whenDone([this] {
    m_bIsPlayAnimation = false;
  });
  killMotions(*m_kNode_AvatarRoot);
  m_kNode_AvatarRoot->object().setPosition(HERO_AWAY);
  placeAxisTo(*m_kNode_AvatarRoot, Axis::X, 0, 0.5f);
  return 0;
}

void UI_Sys_FightHeroSkillExecutor::OnButtonCancelExecute() {
  PlayEffectSound("UE_Cancel", MOST_SOUNDS);
  if (LC_UnitSelector* kSelector = LC_UnitSelector::Instance()) kSelector->CancelExecuteHeroSkill();
}
