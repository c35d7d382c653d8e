// Plays the real game by single commands, for whoever thinks more slowly than it runs: between two of them the game and
// its servers stand still. tests/README.md has the recipe.
#pragma once

#include <optional>
#include <string>

#include "engine/scene/World.h"
#include "services/Services.h"
#include "tests/support/hand/Options.h"

namespace game {

class Hand {
 public:
  explicit Hand(const HandOptions& options);
  ~Hand();

  // A line of commands, with semicolons between them. False if it was the last one.
  bool Obey(const std::string& line);
  // What another game has meanwhile let pass on the clock that both share.
  void KeepUp();

  // For the commands.
  void GoOn(double seconds);
  void LookAway(double seconds);
  void Quit() { hasQuit_ = true; }
  services::Services& Servers() { return servers_.value(); }
  bool IsGuest() const { return !servers_; }
  void KeepLinesDown(bool down) { linesAreDown_ = down; }

 private:
  void Do(const std::string& command);
  void PassTime();
  void ShowComplaint(const engine::LogLine& line);

  std::optional<services::Services> servers_;
  engine::World world_;
  double startedAt_ = 0;
  bool isKeepingUp_ = false;
  bool linesAreDown_ = false;
  bool hasQuit_ = false;
};

}  // namespace game
