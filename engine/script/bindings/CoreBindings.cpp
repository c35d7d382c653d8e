// CoreBindings exposes what scripts see of the clock, the log, signals, JSON, input and the device.
#include "engine/core/Clock.h"
#include "engine/core/Device.h"
#include "engine/core/Json.h"
#include "engine/core/Signal.h"
#include "engine/input/Input.h"
#include "engine/input/InputMethod.h"
#include "engine/script/Hook.h"

namespace engine::script {
namespace {

struct ForLog {
  static void Info(std::string text) { Log::Write(LogLevel::Info, std::move(text)); }
  static void Warning(std::string text) { Log::Write(LogLevel::Warning, std::move(text)); }
  static void Error(std::string text) { Log::Write(LogLevel::Error, std::move(text)); }
};

struct ForJson {
  static json::value Parse(std::string_view text) { return ParseJson(text); }
  static std::string Write(const json::value& value) { return ToJsonText(value); }
};

struct ForInput {
  static void FeedKey(Key key, bool down) { Input::FeedKey(key, down); }
};

template <class... A>
bool ExposeSignal() {
  return ExposeField(static_cast<Signal<A...>*>(nullptr));
}

const bool kCoreBindingsExposed[] = {
    Expose<&Clock::Delta, &Clock::Time, &Clock::UnscaledDelta, &Clock::RealTime, &Clock::WallTime, &Clock::FrameNumber,
           &Clock::TimeScale, &Clock::SetTimeScale>(),
    Expose<&ForLog::Info, &ForLog::Warning, &ForLog::Error>("Log"),
    Expose<&ForJson::Parse, &ForJson::Write>("Json"),
    Expose<&Device::Platform, &Device::LocalAddress, &Device::AllocatedMemory, &Device::ScreenWidth,
           &Device::ScreenHeight, &Device::IsOnWifi>(),
    Expose<&Input::IsHeld, &Input::WentDown, &Input::WentUp, &Input::AnyKeyWentDown, &Input::PointerPosition,
           &Input::FeedText, &Input::FeedPointer, &Input::FeedWheel>(),
    Expose<&ForInput::FeedKey>("Input"),
    Expose<&InputMethod::KeepOut>(),
    ExposeSignal<>(),
    ExposeSignal<bool>(),
    ExposeSignal<int>(),
    ExposeSignal<int, int>(),
    ExposeSignal<float>(),
    ExposeSignal<const std::string&>(),
};

}  // namespace
}  // namespace engine::script
