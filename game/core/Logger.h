// Logger is the script framework's log. Errors become report lines with the client's context, which are posted in
// batches to the report address. Patterns are positional: Logger::LogError("no scene {0}", id).
#pragma once

#include <fmt/core.h>

#include <string>
#include <string_view>

#include "engine/core/Signal.h"
#include "engine/core/Type.h"

namespace game {
namespace scriptframe {

class Logger {
 public:
  // Context is what every report line tells about the client. The updater and the scripts fill it in.
  struct Context {
    std::string clientVerstion;
    std::string loginUid;
    std::string localIP;
    std::string platName;
    std::string sceneName = "Launch";
    std::string DEBUG_BUILD_VER = "QEL_ALPHA_1";
    std::string platChannel = "outnet";
    FIELDS(Context, clientVerstion, loginUid, localIP, platName, sceneName, DEBUG_BUILD_VER, platChannel)
  };
  static Context& Client();

  // A pattern without arguments is written as it is.
  template <class... A>
  static void Log(std::string_view format, const A&... arguments) {
    WriteLine(Fill(format, arguments...));
  }
  template <class... A>
  static void LogError(std::string_view format, const A&... arguments) {
    Report(Fill(format, arguments...));
  }
  template <class... A>
  static void Assert(bool condition, std::string_view format, const A&... arguments) {
    if (!condition) Report("Assert failed! Message:\n" + Fill(format, arguments...));
  }
  static void LogStackTrace(const std::string& text);  // adds the stack of the calling scripts

  // These two may be called from any thread.
  template <class... A>
  static void LogToMainThread(std::string_view format, const A&... arguments) {
    HandOver(false, Fill(format, arguments...));
  }
  template <class... A>
  static void LogErrorToMainThread(std::string_view format, const A&... arguments) {
    HandOver(true, Fill(format, arguments...));
  }

  static void AddError(const std::string& text);
  // CheckReportError is called once a second and posts the batches.
  static void CheckReportError();

  static std::string useMemory();
  static void Watch() {}
  static int useTime() { return 0; }

  // Reported is raised with the message of every error. Errors are not in the engine's log; the console and tests
  // listen here.
  static engine::Signal<const std::string&>& Reported();

 private:
  template <class... A>
  static std::string Fill(std::string_view format, const A&... arguments) {
    return sizeof...(A) == 0 ? std::string(format) : Filled(format, fmt::make_format_args(arguments...));
  }
  static std::string Filled(std::string_view format, fmt::format_args arguments);
  static void WriteLine(const std::string& text);
  static void Report(const std::string& message);
  static void HandOver(bool error, std::string text);
  static void DealWithReportError();
  static void SendToHttpSvr(const std::string& text);
};

}  // namespace scriptframe

using scriptframe::Logger;

}  // namespace game
