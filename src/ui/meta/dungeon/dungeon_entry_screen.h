// The question in front of a dungeon. Entering draws a difficulty around the strength of the player's troop and
// changes the scene, which takes the screen over from there.
#pragma once

#include "ui/framework/map_screen.h"

class UI_Sys_Dungeon : public UI_MapScreen {
public:
  void OnBtn_Enter();
  static int DrawDifficultID(int iMaxMC);  // made for half that strength up to one and a half times it

  BOOST_DESCRIBE_CLASS(UI_Sys_Dungeon, (UI_MapScreen), (OnBtn_Enter), (), ())

protected:
  UI_ScreenPlan _plan() const override;
  void _playShow(float fDelay) override;
  void _playHide(float fDelay) override;
  float _foldMap() override;
  void _unfoldMap() override;
};
