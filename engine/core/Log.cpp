/*
 * Prints log lines to stderr and queues them for listeners. Write does both under one lock, so the
 * console and the queue have the same order. Deliver takes the whole queue and raises the signal
 * that Received returns, once per line.
 */
#include "engine/core/Log.h"

#include <atomic>
#include <cstdio>
#include <mutex>
#include <vector>

#include "engine/core/PerWorld.h"
#include "engine/core/Signal.h"

namespace engine {
namespace {

// Programs without frames, such as the services, never call Deliver, so the waiting lines need a limit.
constexpr size_t kMostWaitingLines = 4096;

std::mutex lock;
std::vector<LogLine> waiting;
std::atomic<LogLevel> consoleLevel = LogLevel::Info;

struct Listeners {
  Signal<const LogLine&> received;
};

void Print(const LogLine& line) {
  // The level is the index here, so the order must match LogLevel.
  constexpr const char* kPrefixes[] = {"", "warning: ", "error: ", "assertion: ", "exception: "};
  const std::string place = line.stack.empty() ? "" : " (in " + line.stack + ")";
  std::fprintf(stderr, "%s%s%s\n", kPrefixes[int(line.level)], line.text.c_str(), place.c_str());
}

}  // namespace

void Log::Exception(std::string_view place, const std::exception& error) {
  Write(LogLevel::Exception, error.what(), std::string(place));
}

void Log::Write(LogLevel level, std::string text, std::string stack) {
  LogLine line{level, std::move(text), std::move(stack)};
  const std::lock_guard guard(lock);
  if (level >= consoleLevel.load()) Print(line);
  // When the queue is full, new lines miss the listeners but can still be printed.
  if (waiting.size() < kMostWaitingLines) waiting.push_back(std::move(line));
}

void Log::WriteFormatted(LogLevel level, fmt::string_view pattern, fmt::format_args arguments) {
  Write(level, fmt::vformat(pattern, arguments));
}

void Log::SetConsoleLevel(LogLevel level) {
  consoleLevel = level;
}

Signal<const LogLine&>& Log::Received() {
  return PerWorld<Listeners>().received;
}

void Log::Deliver() {
  std::vector<LogLine> lines;
  {
    const std::lock_guard guard(lock);
    // Listeners run after the lock is released, since one that logs would otherwise block on it.
    // Its line waits for the next Deliver.
    lines.swap(waiting);
  }
  if (Listeners* listeners = PerWorldIfMade<Listeners>())
    for (const LogLine& line : lines) listeners->received.Raise(line);
}

}  // namespace engine
