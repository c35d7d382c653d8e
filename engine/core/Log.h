// Log takes lines with a level from any thread, and hands them to the console and to listeners on the main thread.
#pragma once

#include <fmt/core.h>

#include <exception>
#include <string>
#include <string_view>

namespace engine {

enum class LogLevel { Info, Warning, Error, Assert, Exception };

struct LogLine {
  LogLevel level = LogLevel::Info;
  std::string text{};
  std::string stack{};  // where it happened, as far as known
};

template <class... A>
class Signal;

class Log {
 public:
  // The patterns are those of fmt: Log::Warning("no template {}", path).
  template <class... A>
  static void Info(fmt::format_string<A...> pattern, A&&... arguments) {
    WriteFormatted(LogLevel::Info, pattern, fmt::make_format_args(arguments...));
  }
  template <class... A>
  static void Warning(fmt::format_string<A...> pattern, A&&... arguments) {
    WriteFormatted(LogLevel::Warning, pattern, fmt::make_format_args(arguments...));
  }
  template <class... A>
  static void Error(fmt::format_string<A...> pattern, A&&... arguments) {
    WriteFormatted(LogLevel::Error, pattern, fmt::make_format_args(arguments...));
  }
  static void Exception(std::string_view place, const std::exception& error);
  static void Write(LogLevel level, std::string text, std::string stack = {});

  // SetConsoleLevel sets the lowest level that is printed: Info by default. Listeners get all lines.
  static void SetConsoleLevel(LogLevel level);

  // Received is raised for every line in step 1 of the next frame, or by Deliver.
  static Signal<const LogLine&>& Received();
  static void Deliver();

 private:
  static void WriteFormatted(LogLevel level, fmt::string_view pattern, fmt::format_args arguments);
};

// Guarded runs a callback and logs its exception, so that other callbacks go on. It returns false if there was one.
template <class F>
bool Guarded(std::string_view place, F&& callback) {
  try {
    callback();
    return true;
  } catch (const std::exception& error) {
    Log::Exception(place, error);
    return false;
  }
}

}  // namespace engine
