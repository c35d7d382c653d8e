// LoggerHelper swaps two lists, so that another thread holds the lock for one append and the main thread for one swap a
// frame.
#include "game/core/LoggerHelper.h"

#include "game/Common.h"
#include "game/core/Logger.h"

namespace game::scriptframe {
namespace {

// These are globals, because other threads cannot reach what belongs to a world.
std::mutex queueLock;
std::vector<LoggerHelper::log_info> backList;

const bool kLoggerHelperExposed = script::Expose<&LoggerHelper::LogToMainThread>();

}  // namespace

void LoggerHelper::Init() {
  HOOK(&LoggerHelper::Init, this);
  CallAfter(1, Act<&LoggerHelper::CheckReport>(this), 1);
}

void LoggerHelper::CheckReport() {
  HOOK(&LoggerHelper::CheckReport, this);
  Logger::CheckReportError();
}

// LogToMainThread has no hook, because a script must not run on another thread.
void LoggerHelper::LogToMainThread(LOG_TYPE type, std::string msg) {
  const std::lock_guard guard(queueLock);
  backList.push_back({type, std::move(msg)});
}

void LoggerHelper::OnFrame() {
  HOOK_OVER(&LoggerHelper::OnFrame, Component::OnFrame, this);
  {
    const std::lock_guard guard(queueLock);
    backList.swap(frontList_);
  }
  for (const log_info& line : frontList_) {
    if (line.type == LOG_TYPE::LOG_ERR)
      Logger::LogError(line.msg);
    else
      Logger::Log(line.msg);
  }
  frontList_.clear();
}

void LoggerHelper::Dispose() {
  HOOK(&LoggerHelper::Dispose, this);
  const std::lock_guard guard(queueLock);
  backList.clear();
  frontList_.clear();
}

}  // namespace game::scriptframe
