#include "presentation/models/avatars.h"

#include "platform/ground/description/class_registration.h"
#include "presentation/models/visible_animator.h"

using namespace platform;
using namespace LC_Helper;

PLATFORM_CLASS(RD_Avatar_3DUnit)
PLATFORM_CLASS(RD_Avatar_ChangeModelWhenDead)
PLATFORM_CLASS(RD_Avatar_ShapeShiftModel)
PLATFORM_CLASS(RD_Avatar_SimpleModel)
PLATFORM_CLASS(RD_Avatar_Empty)

// ---- Friend or enemy

void RD_Avatar_3DUnit::CreateVisibleData(FactionType eFactionType) {
  _initVisible(m_kVisibleData_Friend);
  _initVisible(m_kVisibleData_Enemy);
  const bool bFriend = IsInFactionGroup(eFactionType, FGT_FRIEND);
  _switch(m_kVisibleData_Friend, bFriend);
  _switch(m_kVisibleData_Enemy, !bFriend);
  m_kValidVisibleData = bFriend ? m_kVisibleData_Friend : m_kVisibleData_Enemy;
}

// ---- Alive or dead

void RD_Avatar_ChangeModelWhenDead::ReUse() {
  m_kValidVisibleData = nullptr;
  m_bHideAvatar = false;
  m_bIsLoadingAvatar = false;
}

void RD_Avatar_ChangeModelWhenDead::CreateVisibleData(FactionType eFactionType) {
  DestoryVisibleData();
  RD_Avatar_Base::CreateVisibleData(eFactionType);
  _initVisible(m_kVisibleData_Live);
  m_bDead = false;
  m_kDeadModel.Load(*this, m_kVisibleDataName_Dead, [this](SceneObject* kModel) { _onLoad(kModel); });
  m_bIsLoadingAvatar = m_kDeadModel.IsLoading();
}

void RD_Avatar_ChangeModelWhenDead::_onLoad(SceneObject* kModel) {
  m_bIsLoadingAvatar = false;
  if (!kModel) return RD_Helper::LogErrorOnce("Can't Alloc VisibleData ", m_kVisibleDataName_Dead);
  m_kVisibleData_Dead = kModel->find<RD_VisibleBase>();
  if (!m_kVisibleData_Dead) {
    RD_Helper::LogErrorOnce("Can't Create VisibleData ", kModel->name);
    return m_kDeadModel.Release();
  }
  kModel->placeUnder(m_kVisibleData_Live ? m_kVisibleData_Live->object().parent() : &object());
  RD_Helper::ResetTransformLocal(*kModel);
  m_kVisibleData_Dead->Init();

  ChangeAvatar(m_bDead ? AET_DEAD : AET_BORN);
  if (m_bHideAvatar) HideVisibleData();
}

void RD_Avatar_ChangeModelWhenDead::DestoryVisibleData() {
  if (m_kValidVisibleData == m_kVisibleData_Dead) m_kValidVisibleData = nullptr;
  m_kVisibleData_Dead = nullptr;
  m_kDeadModel.Release();
  m_bIsLoadingAvatar = false;
}

void RD_Avatar_ChangeModelWhenDead::HideVisibleData() {
  RD_Avatar_Base::HideVisibleData();
  m_bHideAvatar = true;
}

void RD_Avatar_ChangeModelWhenDead::ShowVisibleData() {
  const bool bNothingToShow = m_bDead && !m_kVisibleData_Dead;
  if (bNothingToShow) m_bHideAvatar = false;
  else RD_Avatar_Base::ShowVisibleData();
}

void RD_Avatar_ChangeModelWhenDead::ChangeAvatar(AvatarType eAvatarType) {
  if (eAvatarType == AET_SHAPESHIFT) return;
  m_bDead = eAvatarType == AET_DEAD;
  _switch(m_kVisibleData_Live, !m_bDead);
  _switch(m_kVisibleData_Dead, m_bDead);
  m_kValidVisibleData = m_bDead && m_kVisibleData_Dead ? m_kVisibleData_Dead : m_kVisibleData_Live;
}

// ---- Two shapes

void RD_Avatar_ShapeShiftModel::CreateVisibleData(FactionType eFactionType) {
  RD_Avatar_Base::CreateVisibleData(eFactionType);
  _initVisible(m_kVisibleData_Default);
  _initVisible(m_kVisibleData_ShapeShift);
}

void RD_Avatar_ShapeShiftModel::ChangeAvatar(AvatarType eAvatarType) {
  if (eAvatarType == AET_DEAD) return;
  const bool bShifted = eAvatarType == AET_SHAPESHIFT;
  _switch(m_kVisibleData_Default, !bShifted);
  _switch(m_kVisibleData_ShapeShift, bShifted);
  m_kValidVisibleData = bShifted ? m_kVisibleData_ShapeShift : m_kVisibleData_Default;
}

// ---- One model

void RD_Avatar_SimpleModel::CreateVisibleData(FactionType eFactionType) {
  RD_Avatar_Base::CreateVisibleData(eFactionType);
  _initVisible(m_kVisibleData_SimpleModel);
}
