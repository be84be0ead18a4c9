// The base of a list cell that shows a unit type and how many of it some record holds.
#pragma once

#include "ui/framework/ui_base.h"
#include "ui/framework/watch.h"
#include "ui/framework/widgets/emblem.h"

class UI_CountedUnit : public UI_Watching {
public:
  platform::Ref<UI_Emblem> m_kEmblem;
  platform::Ref<platform::Label> m_kText_UnitCount;
  BOOST_DESCRIBE_CLASS(UI_CountedUnit, (UI_Watching), (m_kEmblem, m_kText_UnitCount), (), ())

protected:
  // The count follows that type's change counter. A type without its unit or formula row is logged, and not drawn.
  void _showUnit(int iUnitTypeID, LC_SemaphoreManager::SemaphoreTag eCounter);
  virtual int64_t _count() const = 0;

  int m_iUnitTypeID = 0;

private:
  void _refreshUI() override { m_kText_UnitCount->text = std::to_string(_count()); }
};
