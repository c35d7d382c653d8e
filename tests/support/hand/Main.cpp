// The program `hand`: it reads a line, carries out its commands, and prints "-- 12.5 s" when it has done so.
#include <fmt/core.h>
#include <poll.h>
#include <unistd.h>

#include <functional>
#include <iostream>
#include <map>

#include "tests/support/hand/Hand.h"
#include "tests/support/hand/StandingClock.h"

namespace {

using engine::StandingClock;
using game::HandOptions;
using namespace std::chrono_literals;

constexpr const char* kUsage =
    R"(usage: hand --home FOLDER [--size 1280x720] [--lang en] [--motel GrownMotel] [--tutorial no]
            [--touch yes] [--fps 10] [--gm NAME] [--join HOME]     then a line of commands, such as: go 5; read
)";

// Each switch takes one value, which its function writes into the options. Every --gm adds a name,
// while any other switch given twice keeps its last value.
const std::map<std::string_view, void (*)(HandOptions&, const std::string&)> kSwitches{
    {"--home", [](HandOptions& options, const std::string& value) { options.home = value; }},
    {"--join", [](HandOptions& options, const std::string& value) { options.host = value; }},
    {"--lang", [](HandOptions& options, const std::string& value) { options.language = value; }},
    {"--motel", [](HandOptions& options, const std::string& value) { options.motel = value; }},
    {"--tutorial", [](HandOptions& options, const std::string& value) { options.tutorial = value != "no"; }},
    {"--touch", [](HandOptions& options, const std::string& value) { options.touch = value != "no"; }},
    {"--fps",
     [](HandOptions& options, const std::string& value) {
       // std::stoi throws std::invalid_argument if the value does not begin with a number, so such
       // input ends in main's handler, like a value below 1.
       options.framesPerSecond = std::stoi(value);
       if (options.framesPerSecond < 1) throw std::invalid_argument("a second has at least one frame");
     }},
    {"--gm", [](HandOptions& options, const std::string& value) { options.gameMasters.push_back(value); }},
    {"--size",
     [](HandOptions& options, const std::string& value) {
       if (std::sscanf(value.c_str(), "%dx%d", &options.width, &options.height) != 2)
         throw std::invalid_argument("a size is written like 1280x720");
     }},
};

HandOptions Parse(char** words) {
  HandOptions options;
  // The words end with a null pointer, as argv does. They are taken in pairs, and the check of
  // words[1] keeps the step of two from passing that end: a lone --fps in last place shows the
  // usage.
  for (; *words; words += 2) {
    const auto known = kSwitches.find(*words);
    if (known == kSwitches.end() || !words[1]) throw std::invalid_argument(kUsage);
    known->second(options, words[1]);
  }
  if (options.home.empty()) throw std::invalid_argument(kUsage);
  return options;
}

bool HasLine() {
  const std::chrono::milliseconds patience = StandingClock::IsResting() ? StandingClock::kRestingPause : 2ms;
  pollfd input{.fd = STDIN_FILENO, .events = POLLIN, .revents = 0};
  // std::cin may already hold a further line in its buffer, where poll cannot see it, so the
  // buffer is asked first. Poll is also nonzero once the input has ended; std::getline then fails,
  // which ends the loop in main.
  return std::cin.rdbuf()->in_avail() > 0 || poll(&input, 1, int(patience.count())) != 0;
}

}  // namespace

int main(int, char** words) {
  // std::cin gets a buffer of its own this way, which HasLine asks. It must happen before the
  // first input.
  std::ios::sync_with_stdio(false);
  try {
    game::Hand hand(Parse(words + 1));
    std::string line = "go 3";  // until the game asks for a name
    while (hand.Obey(line)) {
      while (!HasLine()) hand.KeepUp();
      if (!std::getline(std::cin, line)) break;
    }
    return EXIT_SUCCESS;
  } catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return EXIT_FAILURE;
  }
}
