// Options is the launcher's command line. The game itself has none.
#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>

#include "engine/platform/Window.h"

namespace launcher {

struct Options {
  std::optional<engine::Window::Size> size{};
  std::optional<uint64_t> seed{};
  std::optional<int64_t> frames{};
  std::string language{};
  std::string screenshot{};
  std::string script{};
  std::string home{};
  std::string package{};
  std::string scene{};
  bool fast = false;
  bool touch = false;
  bool verbose = false;
  bool help = false;

  bool IsUnattended() const { return frames || !script.empty(); }
};

// ParseOptions throws std::invalid_argument with a line for the player.
Options ParseOptions(std::span<char* const> arguments);
std::string Usage();

}  // namespace launcher
