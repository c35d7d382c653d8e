// How Logger builds report lines and posts them: a batch at most every five seconds, and one upload at a time.
#include "game/core/Logger.h"

#include <fmt/format.h>

#include "engine/core/Device.h"
#include "engine/core/Format.h"
#include "engine/http/Http.h"
#include "engine/script/Machine.h"
#include "game/Common.h"
#include "game/core/LocalTime.h"
#include "game/core/LoggerHelper.h"
#include "game/core/URLSetting.h"

namespace game::scriptframe {
namespace {

// Time is counted in calls of CheckReportError, so these two limits are seconds only if it is
// called once a second.
constexpr int kSecondsPerBatch = 5;
constexpr int kLongestUploadSeconds = 30;
constexpr size_t kMostWaitingLines = 500;  // a script that fails in every frame must not fill the memory

struct Reports {
  Logger::Context client;
  Signal<const std::string&> reported;
  std::vector<std::string> errorList;
  std::shared_ptr<HttpRequest> upload;
  int counter = 0;  // seconds since the last batch
};

// The scripts' forms of the log functions take any values as patterns and arguments.
using script::Value;
using script::Values;

std::string TextOf(const Value& format, const Values& arguments) {
  std::vector<FormatArgument> texts;
  for (const Value& argument : arguments) texts.emplace_back(argument.ToString());
  // Without arguments the text is passed on as it is, so braces in a plain message stay untouched.
  return texts.empty() ? format.ToString() : FormatList(format.ToString(), texts);
}

void Log(const Value& format, const Values& arguments) {
  Logger::Log(TextOf(format, arguments));
}

void LogError(const Value& format, const Values& arguments) {
  Logger::LogError(TextOf(format, arguments));
}

void Assert(bool condition, const Value& format, const Values& arguments) {
  // The text is built only on failure, which spares passing checks the cost of formatting.
  if (!condition) Logger::Assert(false, TextOf(format, arguments));
}

void LogToMainThread(const Value& format, const Values& arguments) {
  Logger::LogToMainThread(TextOf(format, arguments));
}

void LogErrorToMainThread(const Value& format, const Values& arguments) {
  Logger::LogErrorToMainThread(TextOf(format, arguments));
}

const bool kLoggerExposed =
    script::Expose<&Log, &LogError, &Assert, &LogToMainThread, &LogErrorToMainThread, &Logger::Client,
                   &Logger::LogStackTrace, &Logger::AddError, &Logger::CheckReportError, &Logger::useMemory,
                   &Logger::Watch, &Logger::useTime>("Logger");

}  // namespace

Logger::Context& Logger::Client() {
  return PerWorld<Reports>().client;
}

Signal<const std::string&>& Logger::Reported() {
  return PerWorld<Reports>().reported;
}

std::string Logger::Filled(std::string_view format, fmt::format_args arguments) {
  try {
    return fmt::vformat(format, arguments);
  } catch (const fmt::format_error&) {
    // A bad pattern, such as one with a lone opening brace, is logged unfilled, so that a mistake
    // in a log call does not throw into its caller.
    return std::string(format);
  }
}

void Logger::WriteLine(const std::string& text) {
  // The text goes in as an argument, not as part of the pattern, so braces in it are not read as
  // fields.
  engine::Log::Info("{} -- {}", LocalTimeText(), text);
}

void Logger::Report(const std::string& message) {
  const Context& client = Client();
  // The queued line carries the client's details, while listeners of Reported get the bare
  // message. They are told even when the queue is full and the line is dropped.
  AddError(
      fmt::format("clientversion:{0} uid: {1} device:{2} ip:{3} platname:{4} platChannel:{5} scenename:{6} "
                  "debug_build_ver:{7} \n {8} ",
                  client.clientVerstion, client.loginUid, Device::Model() + "/" + Device::Id(), client.localIP,
                  client.platName, client.platChannel, client.sceneName, client.DEBUG_BUILD_VER, message));
  Reported().Raise(message);
}

void Logger::LogStackTrace(const std::string& text) {
  std::string message = text + "\r\n";
  // Adds one line for each calling script below the text, then reports the whole as a single
  // message.
  for (const std::string& call : script::CallingScripts()) message += call + "\r\n";
  Report(message);
}

void Logger::HandOver(bool error, std::string text) {
  using enum LoggerHelper::LOG_TYPE;
  LoggerHelper::LogToMainThread(error ? LOG_ERR : LOG, std::move(text));
}

void Logger::AddError(const std::string& text) {
  auto& lines = PerWorld<Reports>().errorList;
  // When 500 lines are waiting, later ones are dropped and the earliest kept.
  if (!text.empty() && lines.size() < kMostWaitingLines) lines.push_back(text);
}

void Logger::CheckReportError() {
  Reports& reports = PerWorld<Reports>();
  ++reports.counter;
  // A batch sets the counter back to 0, so it reaches 30 only while an upload is holding batches
  // back. An upload that ends at 7 is let go at once, and the next batch leaves at 10. One still
  // running at 30 is dropped, and because 30 is a multiple of 5 the same call sends the next
  // batch.
  if (reports.upload && (reports.upload->IsDone() || reports.counter >= kLongestUploadSeconds)) reports.upload.reset();
  if (reports.counter % kSecondsPerBatch == 0 && !reports.upload) DealWithReportError();
}

void Logger::DealWithReportError() {
  HOOK(&Logger::DealWithReportError);
  Reports& reports = PerWorld<Reports>();
  reports.counter = 0;
  std::string batch;
  // The exchange empties the queue before the post, so lines are sent at most once, and those
  // taken while no address is set are discarded.
  for (const std::string& line : std::exchange(reports.errorList, {})) batch += line + " | \n";
  SendToHttpSvr(batch);
}

// The report lines name the player and the device. Http sends them to other machines only encrypted.
void Logger::SendToHttpSvr(const std::string& text) {
  HOOK(&Logger::SendToHttpSvr, text);
  const std::string& address = URLSetting::Get().REPORT_ERROR_URL;
  // With nothing to send, no upload is stored, and the next batch is not held back.
  if (text.empty() || address.empty()) return;
  PerWorld<Reports>().upload = PerWorld<Http>().Post(address, text, {"Content-Type: text/plain; charset=utf-8"});
}

std::string Logger::useMemory() {
  // The shift by 20 divides by 1048576 and drops the remainder, so 5000000 is shown as 4.
  return fmt::format("{} mb", Device::AllocatedMemory() >> 20);
}

}  // namespace game::scriptframe
