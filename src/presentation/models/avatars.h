// The kinds of avatar.
#pragma once

#include "presentation/models/avatar.h"
#include "presentation/models/pooled_model.h"
#include "presentation/models/visible.h"

// One model for friends and one for all others.
class RD_Avatar_3DUnit : public RD_Avatar_Base {
public:
  RD_VisibleBase* GetVisibleData() const override { return m_kValidVisibleData; }
  void ReUse() override { m_kValidVisibleData = nullptr; }
  void CreateVisibleData(LC_Helper::FactionType eFactionType) override;

  platform::Ref<RD_VisibleBase> m_kVisibleData_Friend, m_kVisibleData_Enemy;
  BOOST_DESCRIBE_CLASS(RD_Avatar_3DUnit, (RD_Avatar_Base), (m_kVisibleData_Friend, m_kVisibleData_Enemy), (), ())

private:
  platform::Ref<RD_VisibleBase> m_kValidVisibleData;
};

// At death a small pooled model takes the place of the living one, so that corpses stay cheap. It loads in the
// background; a unit that dies before it is there shows nothing until it arrives.
class RD_Avatar_ChangeModelWhenDead : public RD_Avatar_Base {
public:
  RD_VisibleBase* GetVisibleData() const override { return m_kValidVisibleData; }
  void ReUse() override;
  void CreateVisibleData(LC_Helper::FactionType eFactionType) override;
  void DestoryVisibleData() override;
  void HideVisibleData() override;
  void ShowVisibleData() override;
  void ChangeAvatar(AvatarType eAvatarType) override;

  platform::Ref<RD_VisibleBase> m_kVisibleData_Live;
  std::string m_kVisibleDataName_Dead = "VisibleData_Common_Dead_Mini";
  BOOST_DESCRIBE_CLASS(RD_Avatar_ChangeModelWhenDead, (RD_Avatar_Base), (m_kVisibleData_Live, m_kVisibleDataName_Dead),
                       (), ())

private:
  void _onLoad(platform::SceneObject* kModel);

  platform::Ref<RD_VisibleBase> m_kValidVisibleData, m_kVisibleData_Dead;
  RD_PooledModel m_kDeadModel;
  bool m_bDead = false;  // the look last asked for
};

// Has no visible before the first ChangeAvatar, and dies in the shape that it has.
class RD_Avatar_ShapeShiftModel : public RD_Avatar_Base {
public:
  RD_VisibleBase* GetVisibleData() const override { return m_kValidVisibleData; }
  void ReUse() override { m_kValidVisibleData = nullptr; }
  void CreateVisibleData(LC_Helper::FactionType eFactionType) override;
  void ChangeAvatar(AvatarType eAvatarType) override;

  platform::Ref<RD_VisibleBase> m_kVisibleData_Default, m_kVisibleData_ShapeShift;
  BOOST_DESCRIBE_CLASS(RD_Avatar_ShapeShiftModel, (RD_Avatar_Base), (m_kVisibleData_Default, m_kVisibleData_ShapeShift),
                       (), ())

private:
  platform::Ref<RD_VisibleBase> m_kValidVisibleData;
};

class RD_Avatar_SimpleModel : public RD_Avatar_Base {
public:
  RD_VisibleBase* GetVisibleData() const override { return m_kVisibleData_SimpleModel; }
  void CreateVisibleData(LC_Helper::FactionType eFactionType) override;

  platform::Ref<RD_VisibleBase> m_kVisibleData_SimpleModel;
  BOOST_DESCRIBE_CLASS(RD_Avatar_SimpleModel, (RD_Avatar_Base), (m_kVisibleData_SimpleModel), (), ())
};

class RD_Avatar_Empty : public RD_Avatar_Base {
public:
  RD_VisibleBase* GetVisibleData() const override { return nullptr; }
  void CreateVisibleData(LC_Helper::FactionType) override {}
  BOOST_DESCRIBE_CLASS(RD_Avatar_Empty, (RD_Avatar_Base), (), (), ())
};
