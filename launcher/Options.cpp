#include "launcher/Options.h"

#include <fmt/format.h>

#include <charconv>
#include <limits>
#include <stdexcept>

namespace launcher {
namespace {

template <class T>
T Number(std::string_view text, T least, T most = std::numeric_limits<T>::max()) {
  T value{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (error == std::errc() && end == text.data() + text.size() && value >= least && value <= most) return value;
  throw std::invalid_argument(fmt::format("\"{}\" is not a number from {} to {}", text, least, most));
}

engine::Window::Size SizeFrom(std::string_view text) {
  constexpr int kShortestSide = 64, kLongestSide = 8192;
  const size_t cross = text.find('x');
  if (cross == text.npos) throw std::invalid_argument("a size is written like 1280x720");
  return {Number(text.substr(0, cross), kShortestSide, kLongestSide),
          Number(text.substr(cross + 1), kShortestSide, kLongestSide)};
}

using Text = std::string_view;

struct Switch {
  Text name;
  Text value;  // placeholder of the value in the help; empty if the option takes none
  Text purpose;
  void (*apply)(Options&, Text);
};

constexpr Switch kSwitches[] = {
    {"--size", "WxH", "the size of the window", [](Options& o, Text v) { o.size = SizeFrom(v); }},
    {"--lang", "CODE", "the language: en or zh", [](Options& o, Text v) { o.language = v; }},
    {"--touch", "", "the phone's controls instead of the keys", [](Options& o, Text) { o.touch = true; }},
    {"--verbose", "", "print the whole log, as --run does", [](Options& o, Text) { o.verbose = true; }},
    {"--seed", "N", "the same chance in every run", [](Options& o, Text v) { o.seed = Number<uint64_t>(v, 0); }},
    {"--frames", "N", "quit after N frames", [](Options& o, Text v) { o.frames = Number<int64_t>(v, 1); }},
    {"--screenshot", "FILE", "save the last frame as PNG", [](Options& o, Text v) { o.screenshot = v; }},
    {"--run", "FILE.lua", "run a script once the game's own have started", [](Options& o, Text v) { o.script = v; }},
    {"--fast", "", "let the game, but not its servers, run as fast as it can", [](Options& o, Text) { o.fast = true; }},
    {"--home", "FOLDER", "where settings and downloads are kept", [](Options& o, Text v) { o.home = v; }},
    {"--package", "FOLDER", "run from packed bundles instead of loose content",
     [](Options& o, Text v) { o.package = v; }},
    {"--scene", "NAME", "show one scene of content/Scenes, without the game", [](Options& o, Text v) { o.scene = v; }},
    {"--help", "", "this text", [](Options& o, Text) { o.help = true; }},
};

const Switch& FindSwitch(Text name) {
  for (const Switch& known : kSwitches)
    if (known.name == name) return known;
  throw std::invalid_argument(fmt::format("there is no switch {}", name));
}

}  // namespace

Options ParseOptions(std::span<char* const> arguments) {
  Options options;
  for (size_t i = 0; i < arguments.size(); ++i) {
    const Switch& given = FindSwitch(arguments[i]);
    const bool takesValue = !given.value.empty();
    if (takesValue && ++i == arguments.size())
      throw std::invalid_argument(fmt::format("{} needs a value: {}", given.name, given.value));
    given.apply(options, takesValue ? arguments[i] : "");
  }
  if (!options.script.empty() && !options.scene.empty())
    throw std::invalid_argument("--run needs the game, which --scene leaves out");
  return options;
}

std::string Usage() {
  std::string text = "Marrowick. All switches also work without a screen.\n\n";
  for (const Switch& known : kSwitches)
    text += fmt::format("  {:<20}{}\n", fmt::format("{} {}", known.name, known.value), known.purpose);
  return text;
}

}  // namespace launcher
