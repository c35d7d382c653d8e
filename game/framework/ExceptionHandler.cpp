// How ExceptionHandler writes a record, in four lines. A failed write is logged as a plain error, so it cannot lead to
// another record.
#include "game/framework/ExceptionHandler.h"

#include "engine/core/Files.h"
#include "engine/scene/World.h"
#include "game/Common.h"
#include "game/core/LocalTime.h"

namespace game {

void ExceptionHandler::OnCreated() {
  HOOK_OVER(&ExceptionHandler::OnCreated, Component::OnCreated, this);
  logpath = Files::Cache();
  logfile.clear();
  Log::Received().Add(Act<&ExceptionHandler::Handler>(this));
}

void ExceptionHandler::Handler(const LogLine& line) {
  HOOK(&ExceptionHandler::Handler, this, line);
  if (line.level != LogLevel::Exception && line.level != LogLevel::Assert) return;
  if (logfile.empty()) logfile = Files::Path(logpath) / LocalTimeText("%Y_%m_%d.log");

  std::error_code ignored;
  if (std::filesystem::is_directory(logpath, ignored)) {
    const char* type = line.level == LogLevel::Assert ? "Assert" : "Exception";
    Files::Append(logfile, fmt::format("[time]:{}\r\n[type]:{}\r\n[exception message]:{}\r\n[stack trace]:{}\r\n",
                                       LocalTimeText(), type, line.text, line.stack));
  }
  if (IsQuitWhenException) World::Current().RequestQuit(1);
}

TYPES(ExceptionHandler);

}  // namespace game
