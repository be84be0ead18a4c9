/*
 * Runs the life of one piece of loot, from lying on the ground to being picked. Init clears it,
 * SetDropContent gives it something to pay and starts its clock, and UpdateLogic picks it once its
 * rest is over. Picking sets m_bPicked, which CanDelete reports to whoever clears the drops away.
 */
#include "maps/drops/drop.h"

#include "maps/logic/map_logic_base.h"
#include "platform/battlefield/collider.h"
#include "platform/ground/basics/random.h"
#include "platform/ground/description/class_registration.h"
#include "platform/picture/camera.h"
#include "presentation/audio/audio_manager.h"
#include "presentation/audio/effect_sound.h"
#include "presentation/render_helper.h"
#include "ui/battle/hud/map_logic_hud.h"
#include "ui/framework/ui_manager.h"
#include "ui/framework/widgets/content_cells.h"

using namespace platform;

PLATFORM_CLASS(LC_Drop)

namespace {
constexpr float SECONDS_BETWEEN_CHECKS = 0.2f;
constexpr float SHORTEST_REST = 3, LONGEST_REST = 5;  // seconds
constexpr int MOST_PICK_SOUNDS = 3, MOST_LANDING_SOUNDS = 10;
}  // namespace

void LC_Drop::Init() {
  m_eLogicObjectType = LC_Helper::LC_DROP;
  m_kDropContent = nullptr;
  m_kTimer_Update.Init(SECONDS_BETWEEN_CHECKS);
  m_bPicked = false;
}

void LC_Drop::SetDropContent(ContentVector kContent) {
  m_kDropContent = std::move(kContent);
  if (m_kUICom_DropContent) m_kUICom_DropContent->SetData(m_kDropContent);
  m_fDropStartTime = UT_TimeManager::ProcessTime();
  // Set at process time 100 with a rest of 4 drawn, the drop is due once the time passes 104.
  m_fPickDropTime = gameRandom().real(SHORTEST_REST, LONGEST_REST);
}

void LC_Drop::UpdateLogic() {
  if (m_kTimer_Update.IsExpire() && UT_TimeManager::ProcessTime() > m_fDropStartTime + m_fPickDropTime)
    StandAlone_PickDrop(/*bShowEffect=*/true);
}

void LC_Drop::StandAlone_PickDrop(bool bShowEffect) {
  // The flag is set before the content is looked at, so a second call adds no second reward, and a
  // drop without content still counts as picked.
  if (std::exchange(m_bPicked, true) || !m_kDropContent) return;
  if (bShowEffect) _showPick();
  const LC_SceneManager* kScenes = LC_SceneManager::Instance();
  if (LC_MapLogicBase* kMapLogic = kScenes ? kScenes->GetCurrentShowSceneMapLogic() : nullptr)
    kMapLogic->AddPickedReward(m_kDropContent);
}

void LC_Drop::_showPick() const {
  PlayEffectSound("UE_Sold", MOST_PICK_SOUNDS);
  const Camera* kCamera = mainCamera();
  // The effect needs both the camera and the battle screen; without them the reward is still
  // added.
  auto* kBattle = LoadedScreen<UI_Sys_MapLogic>(UI_SYSTEM_MAPLOGIC);
  if (kCamera && kBattle)
    kBattle->PlayGatherResourceEffect(m_kDropContent, kCamera->toScreen(object().worldPosition()));
}

void LC_Drop::contactBegan(Collider& kOther) {
  // Contacts with anything but terrain, such as other drops, make no landing sound.
  if (kOther.object().layer != RD_Helper::SL_TERRAIN) return;
  AD_AudioManager::Instance()->Play3D(AD_AudioManager::ACT_SFX, "UE_Drop_Resource", /*fVolume=*/1, /*iLoop=*/1,
                                      MOST_LANDING_SOUNDS, nullptr, object().worldPosition(),
                                      LC_Helper::MAX_3D_AUDIO_DISTANCE);
}
