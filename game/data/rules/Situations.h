// What is right in the middle of what, whatever befalls the player: he minimizes the window, loses the line, or quits.
// Whoever needs to know asks here, and no scene by its id: `AnswersFor(LevelScene::Here())`.
#pragma once

#include "game/core/Doing.h"
#include "game/data/tables/TxT.h"

namespace game {

// While nobody can see the game, or act in it.
enum class Unseen {
  GoesOn,       // others play on, or it is soon over
  StandsStill,  // frames and line go on, time does not
  Sleeps,       // and after a minute it is as if the game had been closed
};

// While the line to the motel is lost. It is tried again in any case.
enum class NoLine {
  GoesUnnoticed,  // what he does goes by another line, or by none
  PlaysOn,
  AsksToSignIn,  // once it has been tried for long enough
};

struct Answers {
  constexpr Answers(Unseen unseen, NoLine noLine, bool isDangerous, bool losesBag, TxT quit, TxT back)
      : unseen(unseen), noLine(noLine), isDangerous(isDangerous), losesBag(losesBag), quit(quit), back(back) {}

  Unseen unseen;
  NoLine noLine;
  bool isDangerous;  // somebody can be hurt: nothing that comes unasked takes the mouse or the keys
  bool losesBag;     // if he quits
  TxT quit;          // the question, whichever way he quits; it says what that costs
  TxT back;          // the menu's way: on with it, or home
};

Answers AnswersFor(Doing doing);

}  // namespace game
