#include "battle/units/buffs/buff.h"

#include "battle/units/actor/actor.h"
#include "battle/units/buffs/buff_kinds.h"
#include "core/debug/debug.h"
#include "core/helpers/manager.h"
#include "core/shared/time_manager.h"
#include "core/tables/cell_text.h"
#include "core/tables/game_data.h"
#include "presentation/effects/gfx_manager.h"
#include "presentation/models/visible.h"

namespace {

constexpr float GFX_RADIUS = 0.1f;  // of the unit that a buff's effect is drawn for

std::shared_ptr<LC_BuffBase> MakeBuff(std::string_view kProtoType) {
  if (kProtoType == "ChangeAttribute") return std::make_shared<LC_Buff_ChangeAttribute>();
  if (kProtoType == "SetSkillBuffFlag") return std::make_shared<LC_Buff_SetSkillBuffFlag>();
  if (kProtoType == "Dot") return std::make_shared<LC_Buff_Dot>();
  if (kProtoType == "ShapeShift") return std::make_shared<LC_Buff_ShapeShift>();
  if (kProtoType == "RecoverHP") return std::make_shared<LC_Buff_RecoverHP>();
  return nullptr;
}

}  // namespace

LC_BuffManager* LC_BuffManager::Instance() { return TheManager<LC_BuffManager>(); }

std::shared_ptr<LC_BuffBase> LC_BuffManager::CreateBuff(int iBuffTypeID) {
  const LC_BuffBase::Row* kRow = Tables().m_kCSVBuffConfig.NeedEntry(iBuffTypeID, "Can't Find Buff Config ");
  if (!kRow) return nullptr;
  std::vector<std::shared_ptr<LC_BuffBase>>& kMade = m_kMadeBuffs[iBuffTypeID];
  for (const std::shared_ptr<LC_BuffBase>& kBuff : kMade)
    if (kBuff.use_count() == 1) return kBuff;

  std::shared_ptr<LC_BuffBase> kBuff = MakeBuff(kRow->_kProtoType);
  if (kBuff && kBuff->InitLogic(*kRow)) return kMade.emplace_back(std::move(kBuff));
  GS_Debug::LogError("Can't Create Buff ", iBuffTypeID);
  return nullptr;
}

bool LC_BuffBase::InitLogic(const Row& kRow) {
  m_iID = kRow._iID;
  m_iConfig_BuffType = kRow._iBuffType;
  m_iConfig_BuffLevel = kRow._iLevel;
  m_kConfig_BuffIconPath = kRow._kIconPath;
  _initGfx(kRow._kGfxConfig);
  return true;
}

void LC_BuffBase::_initGfx(const std::string& kGfxConfig) {
  m_kConfig_GfxResName = m_kConfig_GfxBindNode = LC_Helper::INVALID_STRING;
  if (kGfxConfig == LC_Helper::INVALID_STRING) return;
  const std::vector<std::string> kParts = UT_Helper::ParseStringList(kGfxConfig);
  if (kParts.size() != 3) {
    GS_Debug::LogError("Buff Gfx Config Error ", m_iID);
    return;
  }
  m_kConfig_GfxResName = kParts[0];
  m_kConfig_GfxBindNode = kParts[1];
  m_iConfig_GfxLifeTime = UT_Math::ParseInt(kParts[2]);
}

void LC_BuffBase::StartLogic(LC_Actor_Unit& kBuffOwner, uint32_t uiAttacherUnitID, float fTotalLifeTime) {
  m_uiAttacherUnitID = uiAttacherUnitID;
  m_fTotalLifeTime = fTotalLifeTime;
  m_fStartLifeTime = UT_TimeManager::ProcessTime();
  m_bCanDelete = false;
  _attachGfx(kBuffOwner);
}

// A model that is out of view now gets none, also when it is seen later.
void LC_BuffBase::_attachGfx(const LC_Actor_Unit& kBuffOwner) {
  RD_VisibleBase* kVisible = kBuffOwner.GetVisibleData();
  if (!kVisible || m_kConfig_GfxResName == LC_Helper::INVALID_STRING) return;
  RD_GfxManager::RD_GfxAttachedConfig kConfig;
  kConfig.m_kGfxResName = m_kConfig_GfxResName;
  kConfig.m_kDummyNodeName = m_kConfig_GfxBindNode;
  kConfig.m_uiAttachMode = RD_Helper::AM_BIND | RD_Helper::AM_ROTATE | RD_Helper::AM_TRANSLATE;
  kConfig.m_fGfxLifeTime = static_cast<float>(m_iConfig_GfxLifeTime);
  kConfig.m_eGfxAnimationName = AnimationName::GFX_1;
  kConfig.m_fScale = kBuffOwner.Radius() / GFX_RADIUS;
  m_iActiveGfxID = kVisible->AttachGfx(kConfig, nullptr);
}

void LC_BuffBase::UpdateLogic(LC_Actor_Unit&, double fCurrentTime) {
  if (m_fTotalLifeTime >= 0 && fCurrentTime >= m_fStartLifeTime + m_fTotalLifeTime) m_bCanDelete = true;
}

void LC_BuffBase::EndLogic(LC_Actor_Unit&) {
  if (m_iActiveGfxID > 0) RD_GfxManager::Instance()->UnRegisterGfx(m_iActiveGfxID);
  m_iActiveGfxID = 0;
}

// One that has run out and is still carried lives on as well.
void LC_BuffBase::AddBuffLifeTime(float fLifeTime) {
  const double fNow = UT_TimeManager::ProcessTime();
  if (fLifeTime <= m_fTotalLifeTime - (fNow - m_fStartLifeTime)) return;
  m_fTotalLifeTime = fLifeTime;
  m_fStartLifeTime = fNow;
  m_bCanDelete = false;
}
