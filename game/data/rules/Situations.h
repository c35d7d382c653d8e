// AnswersFor says how the game behaves in each situation when the player minimizes the window, loses the connection or
// quits. Ask it with `AnswersFor(LevelScene::Here())` instead of comparing scene ids.
#pragma once

#include "game/core/Doing.h"
#include "game/data/tables/TxT.h"

namespace game {

// Unseen is what happens while the game is minimized, so that the player can neither see it nor act in it.
enum class Unseen {
  GoesOn,       // other players play on, or the situation is soon over
  StandsStill,  // frames and connection go on, time does not
  Sleeps,       // after a minute it is as if the game had been closed
};

// NoLine is what happens while the connection to the motel's server is lost. The game tries to reconnect in any case.
enum class NoLine {
  GoesUnnoticed,  // what the player does here uses another connection, or none
  PlaysOn,
  AsksToSignIn,  // after trying to reconnect for long enough
};

// BagThen is what becomes of the hero's bag if the player quits, or signs in on another machine.
enum class BagThen {
  NoBag,      // or it is at home already
  StaysHere,  // it comes home with the next sign-in on this machine
  IsLost,
};

struct Answers {
  constexpr Answers(Unseen unseen, NoLine noLine, bool isDangerous, BagThen bag, bool quitsForGood, TxT quit, TxT back)
      : unseen(unseen),
        noLine(noLine),
        isDangerous(isDangerous),
        bag(bag),
        quitsForGood(quitsForGood),
        quit(quit),
        back(back) {}

  Unseen unseen;
  NoLine noLine;
  bool isDangerous;  // heroes can be hurt: nothing that comes up by itself takes the mouse or the keys
  BagThen bag;
  bool quitsForGood;  // what quitting costs cannot be got back
  TxT quit;           // the question before quitting, in whichever way; it says what quitting costs
  TxT back;           // the menu's button that leads back to the game, or home
};

Answers AnswersFor(Doing doing);

}  // namespace game
