// The screens that open over the main map, and a game in which to play them. What holds for all of them is tested and
// measured for each row of the table: a new screen adds its row.
#pragma once

#include "harness/fight_run.h"

#include <span>

struct MapScreenRun;

struct MapScreenRow {
  const char* name;  // of its tests, pictures and benchmarks
  UIType type;
  void (*open)(MapScreenRun&);          // as the player or the game does it
  const char* close = "m_kNode_Close";  // the object below the screen that the player taps to leave
  const char* leadsAway = nullptr;      // one that changes the scene, if there is any
};
std::span<const MapScreenRow> mapScreens();
inline void PrintTo(const MapScreenRow& kRow, std::ostream* kOut) { *kOut << kRow.name; }

// The tutorials are over and all buttons of the menu stand; the player still owns what a new one does.
struct MapScreenRun : FightRun {
  explicit MapScreenRun(Show eShow = Show::Nothing);
  static void setCash(int iCashType, uint64_t ulAmount);
  void ownEverything();  // late in the game: all formulas, items and lands, a full troop, wounded, a seasoned hero

  void tapMenuButton(UIType eScreen);
  void doubleTap(Vec2 kAt);
  static bool isShown(UIType eScreen) { return UI_Manager::Instance()->IsShowUISystem(eScreen); }
  bool menuStands() const;
  bool tells(std::string_view kMessage);  // waits for it to appear

  // By its row; both wait until all is at rest.
  template<class T> T& open(UIType eScreen) { return *open(eScreen).object().find<T>(); }
  UI_Base& open(UIType eScreen);
  void close(UIType eScreen);
  SceneObject& closeButton(UIType eScreen) const;

  static SceneObject* below(const SceneObject& kRoot, std::string_view kName);  // the first that is on, at any depth
};
