#include "tests/support/Sweep.h"

#include "engine/core/Files.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvases.h"
#include "game/data/tables/StaticData.h"
#include "game/framework/ui/UIPanel.h"
#include "tests/support/GameTest.h"
#include "tests/support/Inspection.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

std::vector<WindowID>& SweptWindows() {
  static std::vector<WindowID> windows;
  return windows;
}

// Long enough for every entrance.
void LetSettle() {
  for (int frame = 0; frame < 5; ++frame) World::Current().Frame(0.1);
}

}  // namespace

bool Sweeper::List(WindowID window, const char* name, const char* file, int line, Factory make) {
  SweptWindows().push_back(window);
  std::string area = std::filesystem::path(file).stem();
  area.erase(area.rfind("Sweep"));
  for (const char* language : {"en", "zh"}) {
    testing::RegisterTest("WindowSweep", fmt::format("{}_{}_{}", area, name, language).c_str(), nullptr, nullptr, file,
                          line, [make, entry = Entry{window, name, language}] { return make(entry); });
  }
  return true;
}

const std::vector<WindowID>& Sweeper::Listed() {
  return SweptWindows();
}

Sweeper::Sweeper(Entry entry) : entry_(std::move(entry)) {
  GameTest::usualLanguage = entry_.language;
}

Sweeper::~Sweeper() {
  GameTest::usualLanguage.clear();
}

void Sweeper::Begin(bool gameHasStarted) {
  Log::Received().Add([missing = missingTexts_](const LogLine& line) {
    if (line.text.starts_with("there is no text ")) missing->push_back(line.text);
  });
  if (gameHasStarted || !InChinese()) return;
  StaticData::Current().translator = [](const std::string& block, const std::string& path) {
    return Files::ReadText(Files::Package() / (block + "_ZH_CN") /
                           std::filesystem::path(path).replace_extension("json"));
  };
  StaticData::Current().ResetLang();
}

void Sweeper::Look(const std::string& state) {
  LetSettle();
  const std::string name = fmt::format("{}{}{}_{}", entry_.name, state.empty() ? "" : "_", state, entry_.language);
  KeepShot(name);
  auto* window = dynamic_cast<UIPanel*>(UIWindows::Loaded(entry_.window));
  ASSERT_TRUE(window && ui::IsShown(window->Owner())) << name << " is not shown";

  std::vector<std::string> findings = Inspect(window->Owner(), InChinese());
  for (std::string& line : std::exchange(*missingTexts_, {})) findings.push_back(std::move(line));
  for (const std::string& finding : findings) {
    const auto covers = [&](const std::string& excuse) { return finding.find(excuse) != finding.npos; };
    if (std::none_of(excuses_.begin(), excuses_.end(), covers)) ADD_FAILURE() << name << ": " << finding;
  }
}

}  // namespace game
