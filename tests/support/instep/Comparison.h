// Comparison is what GameTest::InStep checks: the game's model against what the server would push at a sign-in, and the
// open windows against the model. A feature adds its section in a file of its own in this folder:
//
//   IN_STEP(Hens) {
//     step.Record("the coop", WriteNested(model::Coop()), step.Told("OnUpdateCoop", "/coop"), {"leftTime"});
//   }
#pragma once

#include "engine/core/Json.h"
#include "game/Common.h"
#include "game/data/Model.h"
#include "services/Telling.h"

namespace game {

class UIPanel;

class Comparison {
 public:
  using Keys = std::vector<std::string>;
  using Section = void (*)(Comparison&);

  static bool List(const char* name, Section section);  // before main starts
  // Differences returns one line for each difference.
  static std::vector<std::string> Differences(services::Telling told);

  // UserInfo and Told return the value at a path, such as "/day/dayCount", in the user info or in the last push of that
  // name. They throw if there is none.
  json::value UserInfo(std::string_view path) const;
  json::value Told(std::string_view push, std::string_view path) const;
  bool WasTold(std::string_view push) const;

  // `held` is the game's value, `due` the server's. Numbers are equal whatever their type.
  void Equal(const std::string& what, const json::value& held, const json::value& due);
  // Record compares the keys that both have, at any depth. Ignore countdowns: each side runs its own.
  void Record(const std::string& what, const json::value& held, const json::value& due, const Keys& ignored = {});
  // Records compares two lists in any order; records belong together if the values of `identity` are equal.
  void Records(const std::string& what, const json::value& held, const json::value& due, const Keys& identity,
               const Keys& ignored = {});

 private:
  explicit Comparison(services::Telling told) : told_(std::move(told)) {}

  services::Telling told_;
  std::vector<std::string> differences_;
};

// Said holds the texts of a window and which buttons are lit, by their place in the window. All running times count as
// equal.
using Said = std::map<std::string, std::string>;
Said WhatIsSaid(const Object& window);
std::vector<std::string> WhatDiffers(Said before, const Said& after);  // a line for each place

// WhatIsOutdated returns what a window shows differently once it has been filled anew; OutdatedWindows does so for all
// open windows.
std::vector<std::string> WhatIsOutdated(UIPanel& window);
std::vector<std::string> OutdatedWindows();

}  // namespace game

#define IN_STEP(Name)                                                                          \
  static void Compare##Name(Comparison& step);                                                 \
  [[maybe_unused]] static const bool kCompared##Name = Comparison::List(#Name, Compare##Name); \
  static void Compare##Name(Comparison& step)
