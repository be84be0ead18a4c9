// What the screens of the tools share. They are also used while the game's time stands still, so nothing here moves.
#pragma once

#include "ui/framework/widgets/tab.h"

#include <string>
#include <vector>

// Whole seconds with a colon before their last two digits: 5.7 is "0:06", 75.4 "0:75", 123.6 "1:24".
std::string FormatSeconds(float fSeconds);

// The grid's cells are destroyed. For each entry a copy of the template takes their place, and is filled.
template<class Cell, class Entries, class Fill>
void RebuildCells(platform::SceneObject& kGrid, const Cell& kTemplate, const Entries& kEntries, Fill kFill) {
  while (!kGrid.children().empty()) platform::destroy(*kGrid.children().back());
  for (const auto& kEntry : kEntries) {
    platform::SceneObject* kCopy = platform::copyObject(kTemplate.object(), &kGrid);
    if (!kCopy) continue;
    kCopy->switchTo(true);
    kFill(*kCopy->find<Cell>(), kEntry);
  }
}

// Does not pop when it is chosen.
class UI_Tab_Still : public UI_Tab {
protected:
  void _doSelectAnimation() override {}

  BOOST_DESCRIBE_CLASS(UI_Tab_Still, (UI_Tab), (), (), ())
};
