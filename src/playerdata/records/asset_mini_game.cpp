#include "playerdata/records/asset_mini_game.h"

#include "online/protocol/player_state.pb.h"
#include "platform/ground/description/class_registration.h"

PLATFORM_CLASS(LC_Asset_MiniGame)

void LC_Asset_MiniGame::ReUse() {
  m_iSacrifice_LuckValue = 0;
  m_iDice_LuckValue = 0;
  m_iDice_PlayPrice = 1;
  m_iDice_PlayReward = 3;
  m_iDice_PlayLeftCount = 10;
  m_uiDice_LastRefreshDay = 0;
  m_iSlotMachine_LuckValue = 0;
  m_iSlotMachine_PlayPrice = 0;
  m_kSlotMachine_Content.clear();
  m_iSlotMachine_PlayLeftCount = 10;
  m_uiSlotMachine_LastRefreshDay = 0;
}

void LC_Asset_MiniGame::SaveAssetToPB(Protocol::MG_AssetMiniGame_Data& kPB) const {
  kPB.set_sacrifice_luckvalue(m_iSacrifice_LuckValue);
  kPB.set_dice_luckvalue(m_iDice_LuckValue);
  kPB.set_dice_playprice(m_iDice_PlayPrice);
  kPB.set_dice_playreward(m_iDice_PlayReward);
  kPB.set_dice_playleftcount(m_iDice_PlayLeftCount);
  kPB.set_dice_lastrefreshday(m_uiDice_LastRefreshDay);
  kPB.set_slotmachine_luckvalue(m_iSlotMachine_LuckValue);
  kPB.set_slotmachine_playprice(m_iSlotMachine_PlayPrice);
  kPB.set_slotmachine_playleftcount(m_iSlotMachine_PlayLeftCount);
  kPB.set_slotmachine_lastrefreshday(m_uiSlotMachine_LastRefreshDay);
  for (const ContentVector& kContent : m_kSlotMachine_Content) *kPB.add_slotmachine_content() = *kContent;
}

void LC_Asset_MiniGame::LoadAssetFromPB(const Protocol::MG_AssetMiniGame_Data* kPB) {
  ReUse();
  if (!kPB) return;
  m_iSacrifice_LuckValue = kPB->sacrifice_luckvalue();
  m_iDice_LuckValue = kPB->dice_luckvalue();
  m_iDice_PlayPrice = kPB->dice_playprice();
  m_iDice_PlayReward = kPB->dice_playreward();
  m_iDice_PlayLeftCount = kPB->dice_playleftcount();
  m_uiDice_LastRefreshDay = kPB->dice_lastrefreshday();
  m_iSlotMachine_LuckValue = kPB->slotmachine_luckvalue();
  m_iSlotMachine_PlayPrice = kPB->slotmachine_playprice();
  m_iSlotMachine_PlayLeftCount = kPB->slotmachine_playleftcount();
  m_uiSlotMachine_LastRefreshDay = kPB->slotmachine_lastrefreshday();
  for (const auto& kContent : kPB->slotmachine_content())
    m_kSlotMachine_Content.push_back(std::make_shared<Protocol::ST_Vector4Int_PB>(kContent));
}
