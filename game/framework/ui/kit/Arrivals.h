// Arrivals are what comes up by itself at home: the result of a night, a haul, news. Each waits its turn, so the player
// sees one at a time, in the order of their ranks, and sees it again if anything but the player has closed it:
//   kit::Arrivals::HandIn({.rank = Rank::Haul, .id = news, .window = WindowID::GetItem, .read = sendReceipt});
//
// No turn is needed for what the player opens, for answers to a press, and for what covers nothing.
#pragma once

#include <functional>
#include <string>

#include "game/framework/ui/WindowID.h"

namespace game::kit {

enum class Rank { Night, Meeting, Absence, Haul, Notice, Goal };

struct Arrival {
  Rank rank = Rank::Notice;
  std::string id{};                 // if it has one, it takes the place of a waiting one with the same id
  std::function<bool()> holds{};    // false if it is out of date: then it is dropped, without a receipt
  std::function<bool()> isReady{};  // until it returns true, the arrival waits, and so do all whose turn comes later

  // Without a window, the message box tells it. `words` is asked when its turn comes; it returns "" if nothing is left
  // to tell. Before that, `passing` posts the notices that go by themselves.
  WindowID window = WindowID::MsgTip;
  std::function<std::string()> words{};
  std::function<void()> passing{};
  std::function<void()> open{};  // if the window needs more than to be opened
  bool isList = false;           // the window takes more of the kind while it is open

  std::function<void()> read{};  // the receipt: the player has closed it
};

struct Arrivals {
  static void HandIn(Arrival arrival);
  // OpenNow opens an arrival that must not wait. If the player is prevented from reading it, it waits like any other.
  static void OpenNow(Arrival arrival);
  // AreDue says whether one is open or about to come. The day's banner waits until all have been read: if they came
  // after it, they would stop a player who is already walking.
  static bool AreDue();
  // AwaitsResult says whether a night's result waits or is open.
  static bool AwaitsResult();
  // PutBack lets those wait again that have been closed in this frame, but not by the player.
  static void PutBack();
};

// MindArrivals runs once a frame, after RouteKeys.
void MindArrivals();

// kOnlyThatItHasEnded marks a box that only says that something has ended (UIPanel::IsAbout). News about the result
// replace such a box.
inline constexpr const char* kOnlyThatItHasEnded = "an end";

}  // namespace game::kit
