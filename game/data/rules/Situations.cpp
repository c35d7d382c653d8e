/*
 * Maps each situation to one fixed row of answers, without state or side effects. Situations that
 * share a row are stacked as cases, and a value outside the enumeration ends in an exception.
 */
#include "game/data/rules/Situations.h"

#include <stdexcept>

namespace game {
namespace {

constexpr TxT kQuit = TxT::menu_exitConfirm, kGoOn = TxT::menu_backGame, kGoHome = TxT::menu_backMotel;
constexpr TxT kQuitTheStory{10524}, kQuitTheLessonsOuting{10525}, kQuitTheWatch{16051}, kQuitAndLoseTheBag{20012};
constexpr TxT kQuitTheOuting{21714}, kQuitTheDrive{21716};

}  // namespace

// The switch has no default, so that the compiler reports a new Doing without a row.
Answers AnswersFor(Doing doing) {
  using enum Unseen;
  using enum NoLine;
  using enum BagThen;
  // These names make the rows readable, because the constructor takes its arguments by position.
  // The two flags have the same type, as do the two texts at the end, so swapping them would still
  // compile.
  constexpr bool kIsSafe = false, kIsDangerous = true, kForGood = true, kForNow = false;
  switch (doing) {
    case Doing::Between:
      return {GoesOn, GoesUnnoticed, kIsSafe, NoBag, kForNow, kQuit, kGoOn};
    case Doing::SigningIn:
      return {GoesOn, AsksToSignIn, kIsSafe, NoBag, kForNow, kQuit, kGoOn};
    case Doing::Prologue:
      return {StandsStill, PlaysOn, kIsSafe, NoBag, kForNow, kQuitTheStory, kGoOn};
    case Doing::Lesson:
      return {StandsStill, PlaysOn, kIsSafe, NoBag, kForNow, kQuit, kGoOn};
    case Doing::LessonsOuting:
      return {StandsStill, PlaysOn, kIsDangerous, NoBag, kForNow, kQuitTheLessonsOuting, kGoHome};
    // This is the only row that sleeps.
    case Doing::Day:
    case Doing::Supper:
    case Doing::Morning:
      return {Sleeps, AsksToSignIn, kIsSafe, NoBag, kForNow, kQuit, kGoOn};
    // There is no bag to lose here, yet quitting is final.
    case Doing::Watch:
      return {GoesOn, PlaysOn, kIsDangerous, NoBag, kForGood, kQuitTheWatch, kGoOn};
    case Doing::AtThePortal:
      return {GoesOn, GoesUnnoticed, kIsSafe, NoBag, kForNow, kQuit, kGoOn};
    // Only here is the bag lost. Once the match has ended, the next row applies: no danger, no
    // bag, and the plain question.
    case Doing::Match:
      return {GoesOn, GoesUnnoticed, kIsDangerous, IsLost, kForGood, kQuitAndLoseTheBag, kGoHome};
    case Doing::MatchsEnd:
      return {GoesOn, GoesUnnoticed, kIsSafe, NoBag, kForNow, kQuit, kGoHome};
    // The bag stays on this machine, so quitting is not final despite the danger.
    case Doing::Island:
    case Doing::Stop:
      return {StandsStill, PlaysOn, kIsDangerous, StaysHere, kForNow, kQuitTheOuting, kGoHome};
    case Doing::DrivesStop:
      return {StandsStill, PlaysOn, kIsDangerous, StaysHere, kForNow, kQuitTheDrive, kGoHome};
    // The question is the same as at a drive's stop, but here nothing is dangerous and no bag is
    // at stake.
    case Doing::RoadMap:
      return {StandsStill, PlaysOn, kIsSafe, NoBag, kForNow, kQuitTheDrive, kGoHome};
    case Doing::WayHome:
      return {GoesOn, AsksToSignIn, kIsSafe, NoBag, kForNow, kQuit, kGoHome};
  }
  // Only a number cast to Doing that matches no case gets here.
  throw std::invalid_argument("nobody can be in the middle of that");
}

}  // namespace game
