// How the services are started.
#pragma once

#include <chrono>
#include <cstdint>
#include <filesystem>
#include <optional>
#include <string>
#include <vector>

namespace services {

// How fast matches go.
struct MatchPace {
  std::chrono::milliseconds tick{66};           // between two frames
  std::chrono::milliseconds company{7000};      // robots leave the seats free for so long after the latest arrival…
  std::chrono::milliseconds longestWait{9000};  // …or after the room's opening
  std::chrono::milliseconds loading{20000};     // then the match begins without those who are slower
};

// So many a second, and after a pause so many at once. Of a client's requests, what comes faster waits, and nobody else
// with it.
struct TalkPace {
  double aSecond = 60, atOnce = 300;
};

struct Options {
  std::filesystem::path home{};               // gets settings.json for the game, and a folder "services"
  std::filesystem::path content{};            // by default the package beside the program
  double speed = 1;                           // seconds of the game in a real one; 0 leaves time to SkipTime
  std::optional<int64_t> now{};               // the time at the start; by default the machine's
  std::vector<std::string> gameMasters{};     // the names that may use "gm." routes
  std::optional<uint32_t> seed{};             // with one, new accounts have the same luck in every run
  std::string firstMotel = "NewAccount";      // the file of content/Services that new accounts are made from
  bool tutorial = true;                       // new accounts begin with it; if not, it counts as finished
  std::chrono::milliseconds patience{20000};  // with a client that is slow to say what it wants
  TalkPace talk{};
  int mostLines = 100;                               // that an address may keep at each server
  TalkPace newcomers{.aSecond = 0.1, .atOnce = 50};  // new motels for the names that an address makes up
  MatchPace matches{};
};

}  // namespace services
