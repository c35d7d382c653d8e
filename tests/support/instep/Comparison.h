// What GameTest::InStep compares: the game's model with what the server would tell at a sign-in, and what is shown with
// the model. A feature adds its section in a file of its own in this folder:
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
  // One line for each.
  static std::vector<std::string> Differences(services::Telling told);

  // What lies at a path, such as "/day/dayCount", in the user info or in the last push of that name. Throws if nothing
  // does.
  json::value UserInfo(std::string_view path) const;
  json::value Told(std::string_view push, std::string_view path) const;
  bool WasTold(std::string_view push) const;

  // The game's side comes first. Numbers are equal whatever their type.
  void Equal(const std::string& what, const json::value& held, const json::value& due);
  // Compares the keys that both have, at any depth. Ignore countdowns: each side runs its own.
  void Record(const std::string& what, const json::value& held, const json::value& due, const Keys& ignored = {});
  // Two lists in any order, whose records are known by the values of `identity`.
  void Records(const std::string& what, const json::value& held, const json::value& due, const Keys& identity,
               const Keys& ignored = {});

 private:
  explicit Comparison(services::Telling told) : told_(std::move(told)) {}

  services::Telling told_;
  std::vector<std::string> differences_;
};

// What the texts say and which buttons are lit, by the place in the window. All running times are alike.
using Said = std::map<std::string, std::string>;
Said WhatIsSaid(const Object& window);
std::vector<std::string> WhatDiffers(Said before, const Said& after);  // a line for each place

// What a window says otherwise once it has been filled anew, and all that are open.
std::vector<std::string> WhatIsOutdated(UIPanel& window);
std::vector<std::string> OutdatedWindows();

}  // namespace game

#define IN_STEP(Name)                                                                          \
  static void Compare##Name(Comparison& step);                                                 \
  [[maybe_unused]] static const bool kCompared##Name = Comparison::List(#Name, Compare##Name); \
  static void Compare##Name(Comparison& step)
