#include "launcher/Launcher.h"

#include <csignal>

#include "engine/audio/AudioOutput.h"
#include "engine/core/Device.h"
#include "engine/core/Files.h"
#include "engine/core/Random.h"
#include "engine/render/Graphics.h"
#include "engine/render/Screenshot.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/TypeTable.h"
#include "engine/script/Machine.h"
#include "game/Game.h"
#include "game/bundles/BundleSource.h"
#include "game/core/GlobalConfig.h"
#include "game/data/local/PrefSetting.h"
#include "launcher/SystemPicture.h"

namespace launcher {

using namespace engine;

namespace {

// DefaultsFor returns the picture settings of a new player. A desktop starts with shadows, and with as fine a picture
// as it can afford.
game::PictureDefaults DefaultsFor(const Window& window) {
  constexpr int kHardShadows = 2, kLow = 1, kMedium = 2, kHigh = 3;
  return {!window.IsOnScreen() ? kMedium : window.DrawsInSoftware() ? kLow : kHigh, kHardShadows};
}

void (*askToQuit)(int) = nullptr;

void EndScriptAndQuit(int signal) {
  script::Interrupt();
  askToQuit(signal);
  std::signal(signal, EndScriptAndQuit);  // SDL has put its own handler back
}

// LetSignalsEndScripts makes Ctrl+C and `kill` also end a script that hangs. SDL only asks the game to quit, and a game
// that hangs in a script would never notice.
void LetSignalsEndScripts() {
  for (const int signal : {SIGINT, SIGTERM}) {
    struct sigaction window {};
    sigaction(signal, nullptr, &window);
    if (window.sa_handler == SIG_DFL || window.sa_handler == SIG_IGN) continue;
    askToQuit = window.sa_handler;
    std::signal(signal, EndScriptAndQuit);
  }
}

}  // namespace

Launcher::Launcher(Options options) : options_(std::move(options)), window_("Marrowick", options_.size) {
  Files::SetHome(options_.home.empty() ? Window::UserFolder("marrowick") : options_.home);
  if (!options_.package.empty()) Files::SetPackage(std::filesystem::absolute(options_.package));
  PerWorld<game::PictureDefaults>() = DefaultsFor(window_);
  if (!options_.size) window_.RestoreLayout();
  game::GlobalConfig::Current().platform = options_.touch ? game::Platform::MOBILE : game::Platform::STANDALONE;
  if (!options_.verbose && options_.script.empty()) Log::SetConsoleLevel(LogLevel::Warning);
  Screenshot::NeedsContext().Add(Act<&Window::NeedContext>(&window_));
  if (options_.seed) Random::Seed(*options_.seed);
  // Without a screen nothing is drawn but the screenshot, because software drawing is slow.
  if (window_.IsOnScreen()) {
    PerWorld<AudioOutput>().OpenDevice();
    Device::SetAddressOpener(Act<&Window::OpenInBrowser>());
    if (window_.DrawsInSoftware()) {
      PerWorld<Graphics>().SetQuality(Quality::Thrifty());
      PerWorld<Graphics>().DrawInSoftware();
    }
    world_.At(Stage::Draw, Act<&Launcher::Show>(this));
  }
  window_.SetCloser(Act<&game::Close>());
  LetSignalsEndScripts();
  window_.PumpEvents();
  StartGame();
  if (const auto icon = window_.IsOnScreen() ? SystemPicture("UISprite/app-icon") : nullptr) window_.SetIcon(*icon);
}

int Launcher::Run() {
  while (!world_.QuitRequest() && (!options_.frames || Clock::FrameNumber() < *options_.frames)) {
    const double seconds = options_.fast ? 1.0 / Clock::TargetFrameRate() : pacer_.Wait(FrameRate());
    window_.PumpEvents();
    if (world_.QuitRequest()) break;  // a script that hangs in every frame would hang in this one, too
    world_.Frame(seconds);            // also the first frame of a pause, in which the sounds stop
    if (!options_.IsUnattended()) SleepWhilePaused();
  }
  window_.RememberSize();
  if (!options_.screenshot.empty() && !SaveScreenshot()) return EXIT_FAILURE;
  if (world_.QuitRequest()) return *world_.QuitRequest();
  if (!game::IsScriptUnfinished()) return EXIT_SUCCESS;
  Log::Error("the frames have run out before {} has ended", options_.script);
  return EXIT_FAILURE;
}

// FrameRate is high while the game loads: much of the loading takes one step a frame, and the player does not see the
// single frames of a loading screen. With --frames it stays normal, so that a number of frames always takes the same
// time.
int Launcher::FrameRate() const {
  constexpr int kWhileLoading = 1000;
  return game::IsLoading() && !options_.frames ? kWhileLoading : Clock::TargetFrameRate();
}

void Launcher::SleepWhilePaused() {
  while (world_.IsPaused() && !world_.QuitRequest()) {
    if (window_.WaitForEvents()) window_.Present(PerWorld<Graphics>().DrawFrame());
  }
}

void Launcher::StartGame() {
  TypeTable::AddListed();
  if (options_.scene.empty()) return game::Start({.language = options_.language, .script = options_.script});
  if (!options_.language.empty()) game::ChooseLanguage(options_.language);
  game::MountShippedBundles();
  if (!Scenes::Load(options_.scene)) throw std::invalid_argument("there is no scene " + options_.scene);
}

void Launcher::Show() {
  constexpr int kFastFramesPerPicture = 30;  // drawing takes much longer than the frame itself
  constexpr double kLoadingPause = 1.0 / 30;
  const bool loading = game::IsLoading();
  if (!world_.IsSeen()) return;
  if (options_.fast && Clock::FrameNumber() % kFastFramesPerPicture != 1) return;
  if (loading && Clock::RealTime() < shownAt_ + kLoadingPause) return;
  shownAt_ = Clock::RealTime();
  window_.SetWaitsForDisplay(!loading);
  FollowCursor();
  window_.Present(PerWorld<Graphics>().DrawFrame());
}

void Launcher::FollowCursor() {
  const float scale = window_.CursorScale();
  if (cursor_ == Input::Cursor() && cursorScale_ == scale) return;
  cursor_ = Input::Cursor();
  cursorScale_ = scale;
  window_.SetCursor(SystemPicture(cursor_.sprite, scale).get(), cursor_.hotspot * scale);
}

bool Launcher::SaveScreenshot() {
  window_.NeedContext();
  PerWorld<Graphics>().SetQuality({});
  return Screenshot::Save(options_.screenshot);
}

}  // namespace launcher
