// Options says how the services are started.
#pragma once

#include <chrono>
#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

namespace services {

// MatchPace holds the times of a match.
struct MatchPace {
  std::chrono::milliseconds tick{66};           // between two frames
  std::chrono::milliseconds company{7000};      // empty seats go to robots so long after the latest arrival…
  std::chrono::milliseconds longestWait{9000};  // …or after the room's opening
  std::chrono::milliseconds loading{20000};     // players who load for longer are not waited for
};

// TalkPace limits a client to `aSecond` requests a second, or `atOnce` after a pause. Requests beyond that wait, and
// delay no other client.
struct TalkPace {
  double aSecond = 60, atOnce = 300;
};

struct Options {
  std::filesystem::path home{};               // gets settings.json for the game, and a folder "services"
  std::filesystem::path content{};            // by default the package beside the program
  double speed = 1;                           // the game's seconds in a real one; at 0, only SkipTime moves time
  std::optional<int64_t> now{};               // the time at the start; by default the machine's
  std::vector<std::string> gameMasters{};     // the names of accounts that may use "gm." routes
  std::optional<uint32_t> seed{};             // if set, new accounts have the same luck in every run
  std::string firstMotel = "NewAccount";      // the file of content/Services that new accounts are made from
  bool tutorial = true;                       // new accounts begin with the tutorial; if false, it counts as finished
  std::chrono::milliseconds patience{20000};  // with a client that is slow to sign in or to send a request
  TalkPace talk{};
  int mostLines = 100;                               // of one address at each server
  TalkPace newcomers{.aSecond = 0.1, .atOnce = 50};  // new accounts made from one address
  MatchPace matches{};
};

}  // namespace services
