// Hand plays the real game by single commands, for players who think more slowly than the game runs: between two
// commands, the game and its servers stand still. tests/README.md says how to use it.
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

  // Obey carries out a line of commands, separated by semicolons. False if the game has ended.
  bool Obey(const std::string& line);
  // KeepUp lets the time pass by which another game has advanced their common clock.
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
