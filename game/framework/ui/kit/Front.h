// What lies in front of what. A window is its frame: the theme's Frame carries a WindowFrame, and so does the template
// of whatever else is left by Escape.
#pragma once

#include "game/Common.h"

namespace engine::ui {
class Button;
class Rectangle;
}  // namespace engine::ui

namespace game {

class UIPanel;

// For advisers, small talk, notes, banners: for whatever comes up unasked. While an open window, an aside of a higher
// rank or something to KeepClear lies where it stands, it is not seen; afterwards it is back. Its template says so:
//   "Aside": {"rank": 2}
class Aside : public Component {
 public:
  int rank = 0;
  FIELDS(Aside, rank)

  // Whoever has little time to speak waits for this. A place beside it is given in its own sizes: {0, -1} is below it.
  bool HasRoom(Vec2 beside = {}) const;

  void OnCreated() override;
  void OnDestroyed() override;
  void OnLate() override;
};

// For what no aside may cover, such as the thing that it explains.
class KeepClear : public Component {
 public:
  FIELDS(KeepClear)

  void OnCreated() override;
  void OnDestroyed() override;
};

namespace kit {

// The open window that lies above all others, or none. A script's windows do not count.
const UIPanel* WindowInFrontOfAllBut(const UIPanel& own);

// Whether it is drawn over the other.
bool LiesAbove(const Object& window, const Object& other);

// Who hears the keys is decided once a frame, before anybody asks for one: the window in front, and beside it the game,
// unless something covers that (`ui::Cover`). A cover that comes up also takes them from the field that he types into,
// until it has gone. What he still types before he looks up presses nothing.
void DecideWhoHearsKeys();

bool GameHearsKeys();
bool HearsKeys(const UIPanel& cover);  // true for the one that covers the game
bool MenuMayCome();                    // the pause menu; not over a window that wants an answer, nor a black screen

// The window, or the cover, within which Tab and the arrows go about; none on the main screen.
Object* WindowForKeys();

// What Escape does first of all. False if there is no open window, or if the one in front cannot be left.
bool LeaveFrontWindow();

// What Enter, Space and the key that takes offers do first of all: they press the amber button in front, or the red one
// if it has no amber one. What spends or cannot be undone is marked with "Enter again", and pressed the next time.
// False if there is none. The key for offers answers only what covers the game, and what it has opened itself.
struct YesKey {
  std::string caption{};
  bool takesOffers = false;
};
bool AnswerFrontWindow(const YesKey& key);
const Object* FrontAnswer();                                         // what Enter would press now, or none
void PressByKey(ui::Button& button, const std::string& keyCaption);  // the same for any other button
bool AsksAgain();                                                    // a button waits for its key to be pressed again
void ForgetMark();                                                   // something else has been pressed

// What digits do first of all: they press those on the keypad of the window in front, its `Digits_n`. False if it has
// none.
bool TypeInFrontWindow(int digit);

// For what the player must not miss: leaves all windows of the Normal layer that can be left, from the top down. The
// other leaves the settings, questions and a script's windows as well.
void LeaveWindows();
void LeaveEveryWindow();

// For a window's frame where somebody can be hurt meanwhile: into the corner that leaves the hero, his health and the
// thumbs' controls in view.
void LayBesideFight(ui::Rectangle& frame);

}  // namespace kit
}  // namespace game
