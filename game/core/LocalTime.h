// LocalTimeText writes the present moment by the player's calendar, for log lines and file names.
#pragma once

#include <ctime>
#include <string>

#include "engine/core/Clock.h"

namespace game {

// `pattern` is one of strftime.
inline std::string LocalTimeText(const char* pattern = "%Y-%m-%d %H:%M:%S") {
  const auto now = std::time_t(engine::Clock::WallTime());
  std::tm local{};
  char text[64];
  return {text, std::strftime(text, sizeof text, pattern, localtime_r(&now, &local))};
}

}  // namespace game
