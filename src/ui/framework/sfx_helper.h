// The sounds of the interface by kind.
#pragma once

#include <boost/describe.hpp>

// Screens name a sound by its kind, and the table in sfx_helper.cpp decides what is heard. A kind
// needs a row there to sound.
class UI_SFXHelper {
public:
  // The values count up from 0, so SET_UI_PAGE_HIDE_1 is 5 and SET_UI_SELECT_1 is 25. A kind put
  // in the middle shifts the numbers of those after it.
  enum SFXEffectType : int {
    SET_UI_PAGE_SHOW_1,
    SET_UI_PAGE_SHOW_2,
    SET_UI_PAGE_SHOW_3,
    SET_UI_PAGE_SHOW_4,
    SET_UI_PAGE_SHOW_5,
    SET_UI_PAGE_HIDE_1,
    SET_UI_PAGE_HIDE_2,
    SET_UI_PAGE_HIDE_3,
    SET_UI_PAGE_HIDE_4,
    SET_UI_PAGE_HIDE_5,
    SET_UI_NOTE_SHOW_1,
    SET_UI_NOTE_SHOW_2,
    SET_UI_NOTE_SHOW_3,
    SET_UI_NOTE_SHOW_4,
    SET_UI_NOTE_SHOW_5,
    SET_UI_NOTE_HIDE_1,
    SET_UI_NOTE_HIDE_2,
    SET_UI_NOTE_HIDE_3,
    SET_UI_NOTE_HIDE_4,
    SET_UI_NOTE_HIDE_5,
    SET_UI_BUTTON_CLICK_1,
    SET_UI_BUTTON_CLICK_2,
    SET_UI_BUTTON_CLICK_3,
    SET_UI_BUTTON_CLICK_4,
    SET_UI_BUTTON_CLICK_5,
    SET_UI_SELECT_1
  };
  // Boost.Describe knows just the enumerators listed here, so a new kind must be added to the enum
  // and to this list.
  BOOST_DESCRIBE_NESTED_ENUM(SFXEffectType, SET_UI_PAGE_SHOW_1, SET_UI_PAGE_SHOW_2, SET_UI_PAGE_SHOW_3,
                             SET_UI_PAGE_SHOW_4, SET_UI_PAGE_SHOW_5, SET_UI_PAGE_HIDE_1, SET_UI_PAGE_HIDE_2,
                             SET_UI_PAGE_HIDE_3, SET_UI_PAGE_HIDE_4, SET_UI_PAGE_HIDE_5, SET_UI_NOTE_SHOW_1,
                             SET_UI_NOTE_SHOW_2, SET_UI_NOTE_SHOW_3, SET_UI_NOTE_SHOW_4, SET_UI_NOTE_SHOW_5,
                             SET_UI_NOTE_HIDE_1, SET_UI_NOTE_HIDE_2, SET_UI_NOTE_HIDE_3, SET_UI_NOTE_HIDE_4,
                             SET_UI_NOTE_HIDE_5, SET_UI_BUTTON_CLICK_1, SET_UI_BUTTON_CLICK_2, SET_UI_BUTTON_CLICK_3,
                             SET_UI_BUTTON_CLICK_4, SET_UI_BUTTON_CLICK_5, SET_UI_SELECT_1)

  static void PlaySFXEffect(SFXEffectType eEffectType);  // drops it when enough copies play already
};
