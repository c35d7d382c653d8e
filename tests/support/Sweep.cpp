/*
 * Registers a test for each window and language, and turns whatever is wrong with the shown window
 * into test failures. List runs while static objects are set up; later, each test calls Begin,
 * brings its window up and calls Look. FollowTheServers then changes the player's data on the
 * server and compares the window that stayed open with the same window opened again. Findings from
 * Look and from that comparison pass through the same excuses, and texts missing from the tables
 * are gathered by a log listener until the next Look collects them.
 */
#include "tests/support/Sweep.h"

#include "engine/core/Files.h"
#include "engine/scene/World.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/text/SmallPrint.h"
#include "engine/ui/visuals/Text.h"
#include "game/core/LevelScene.h"
#include "game/data/Model.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Account.h"
#include "game/framework/ui/UIPanel.h"
#include "game/net/NetClient.h"
#include "services/Services.h"
#include "services/account/Mailbox.h"
#include "services/motel/DayClock.h"
#include "services/motel/Heroes.h"
#include "services/motel/Jobs.h"
#include "services/motel/Notices.h"
#include "services/outings/Outings.h"
#include "services/production/Armoury.h"
#include "tests/support/GameTest.h"
#include "tests/support/Inspection.h"
#include "tests/support/KeyWatch.h"
#include "tests/support/Opening.h"
#include "tests/support/engine/Shots.h"
#include "tests/support/instep/Comparison.h"

namespace game {
namespace {

// The list is made on first use, because List is called from the static initialisers of other
// files, whose order is not fixed.
std::vector<WindowID>& SweptWindows() {
  static std::vector<WindowID> windows;
  return windows;
}

// LetSettle waits long enough for every entrance animation.
void LetSettle() {
  // Five frames of 0.1 make half a second.
  for (int frame = 0; frame < 5; ++frame) World::Current().Frame(0.1);
}

// InspectInLargerPrint looks for what only a phone's larger print brings about. Meanwhile the game stands still.
std::vector<std::string> InspectInLargerPrint(Object& window, bool inChinese) {
  const auto writeIn = [&window](float size) {
    PerWorld<ui::SmallPrint>().size = size;
    // The texts are marked as changed so that they are laid out in the new size while LetSettle
    // runs.
    for (ui::Text* text : window.GetAllBelow<ui::Text>()) text->Box().MarkChanged();
    LetSettle();
  };
  const float usual = PerWorld<ui::SmallPrint>().size;
  // The pace is put back as it was found, since a test may have set its own.
  const float pace = Clock::TimeScale();
  Clock::SetTimeScale(0);
  writeIn(ui::SmallPrint::kOnPhones);
  std::vector<std::string> findings = Inspect(window, inChinese);
  writeIn(usual);
  Clock::SetTimeScale(pace);
  return findings;
}

// ChangeWhatThereIsToShow leaves out what is under way, and what no push tells of.
void ChangeWhatThereIsToShow(services::Player& player) {
  using namespace services;
  // The loop walks a copy, because Give changes the player's items.
  for (const Stack& stack : std::vector(player.account.items)) player.Give({ItemType(stack.itemType), stack.itemID, 5});
  // Two thirds are paid, rounded down: of 100, 66 go and 34 stay.
  for (const auto currency : {Water, Fuel, Pb}) player.Pay(currency(player.Count(currency(0)) * 2 / 3));
  player.Give(Food(37));
  player.Give(Score(11));
  GiveArm(player, game::ArmWeaponType::Defense, 2002, game::ArmRareType::Blue);
  Notify(player, Notice::DogBack, {}, Shown::InTheLog);
  constexpr int kWelcome = 1001, kFirstGoal = 1001;
  SendMail(player, kWelcome);
  const auto& goal = player.design.Get<AchievementFixData>(kFirstGoal);
  // The report carries the goal's whole amount, so that it is reached at once.
  player.Report({.what = goal.counts, .id = goal.countsID, .amount = goal.achieveCount, .type = goal.countsType});
  const Hero& traveller = player.account.heroes.back();  // not the first, which many windows select by themselves
  if (CheckFree(player, &traveller) == Code::Ok) {
    SendOut(player, traveller, int(GameSceneID::PVP_Pharos_Tns), 120);
    player.Push("OnJoinPvp", {{"heroGUID", traveller.heroGUID}});
  }
  for (const Hero& hero : player.account.heroes) {
    GrowthOf(player, hero).radiation += 13;
    for (const ActivityType rationed : {ActivityType::Train, ActivityType::Read, ActivityType::OutCout})
      ++player.ActivityOf(hero.heroGUID, rationed).accumulated;
  }
  player.Push("OnUpdateHeros", {{"heros", HeroRecords(player)}});
  player.PushActivities();
  for (Building& building : player.account.buildings) {
    const auto isThere = [&](const auto& timer) { return timer.buildingGUID == building.buildingGUID; };
    if (!building.Finished() || std::ranges::any_of(player.account.timers, isThere)) continue;
    // A quarter of the health is lost, but at least 1 is left: 100 becomes 75, and 1 stays 1
    // although 1 * 3 / 4 is 0.
    building.curHp = std::max(1, building.curHp * 3 / 4);
    player.Push("OnQuickRepaireOK", player.WithStock({{"building", WriteNested(building)}}));
  }
  // The new day is pushed last, because FollowTheServers takes the change of day as the sign that
  // the pushes have arrived.
  ++player.account.day.dayCount;
  player.Push("OnUpdateDay", DayMessage(player));
}

}  // namespace

bool Sweeper::List(WindowID window, const char* name, const char* file, int line, Factory make) {
  SweptWindows().push_back(window);
  std::string area = std::filesystem::path(file).stem();
  // ConstructionSweep.cpp gives the area Construction. A file without "Sweep" in its name would
  // make erase throw.
  area.erase(area.rfind("Sweep"));
  for (const char* language : {"en", "zh"}) {
    // GoogleTest wants one fixture class per suite and takes it from the factory's return type. As
    // make returns a plain testing::Test*, windows with different fixtures can share WindowSweep.
    testing::RegisterTest("WindowSweep", fmt::format("{}_{}_{}", area, name, language).c_str(), nullptr, nullptr, file,
                          line, [make, entry = Entry{window, name, language}] { return make(entry); });
  }
  // The value only lets SWEEP call List from a constant's initialiser.
  return true;
}

const std::vector<WindowID>& Sweeper::Listed() {
  return SweptWindows();
}

Sweeper::Sweeper(Entry entry) : entry_(std::move(entry)) {
  // Sweeper is built before the fixture and destroyed after it, so the language holds for the
  // fixture's whole life.
  GameTest::usualLanguage = entry_.language;
}

Sweeper::~Sweeper() {
  GameTest::usualLanguage.clear();
}

void Sweeper::Begin(bool gameHasStarted) {
  // The listener shares ownership of the list, so it may outlive this sweeper.
  Log::Received().Add([missing = missingTexts_](const LogLine& line) {
    if (line.text.starts_with("there is no text ")) missing->push_back(line.text);
  });
  if (gameHasStarted && IsFollowed()) {
    UIWindows::ReadyWindow(entry_.window);
    Opening::Of(dynamic_cast<UIPanel&>(*UIWindows::Loaded(entry_.window)));
  }
  if (gameHasStarted || !InChinese()) return;
  StaticData::Current().translator = [](const std::string& block, const std::string& path) {
    return Files::ReadText(Files::Package() / (block + "_ZH_CN") /
                           std::filesystem::path(path).replace_extension("json"));
  };
  // The translator has to be in place before the language is reset.
  StaticData::Current().ResetLang();
}

void Sweeper::Look(const std::string& state) {
  LetSettle();
  const std::string name = fmt::format("{}{}{}_{}", entry_.name, state.empty() ? "" : "_", state, entry_.language);
  KeepShot(name);
  auto* window = dynamic_cast<UIPanel*>(UIWindows::Loaded(entry_.window));
  // This failure is fatal, so TestBody goes on to neither another Look nor FollowTheServers.
  ASSERT_TRUE(window && ui::IsShown(window->Owner())) << name << " is not shown";

  std::vector<std::string> findings = Inspect(window->Owner(), InChinese());
  for (const std::string& finding : InspectInLargerPrint(window->Owner(), InChinese()))
    findings.push_back("in a phone's print: " + finding);
  // Taken after both inspections, so that texts they asked for are included, and emptied so that
  // the next Look does not report them again.
  for (std::string& line : std::exchange(*missingTexts_, {})) findings.push_back(std::move(line));
  for (const std::string& difference : WhatIsOutdated(*window)) findings.push_back("filled anew: " + difference);
  for (const std::string& button : DeafButtons()) findings.push_back("Enter does not press " + button);
  for (const std::string& finding : findings) {
    if (!IsExcused(finding)) ADD_FAILURE() << name << ": " << finding;
  }
}

bool Sweeper::IsExcused(const std::string& finding) const {
  // An excuse is matched against the whole finding with its prefix, so it can be limited to "in a
  // phone's print". An empty one would accept everything.
  return std::ranges::any_of(excuses_, [&](const std::string& excuse) { return finding.find(excuse) != finding.npos; });
}

bool Sweeper::IsFollowed() const {
  return !InChinese() && LevelScene::id() == int(GameSceneID::Main_Motel);
}

void Sweeper::FollowTheServers(services::Services& servers, Patience await) {
  auto* window = dynamic_cast<UIPanel*>(UIWindows::Loaded(entry_.window));
  if (!IsFollowed() || !window) return;
  const auto openAgain = [window] {
    Opening::Of(*window).Repeat();
    LetSettle();
  };
  const auto letAnswersCome = [&] {
    for (int once = 0; once < 4; ++once) LetSettle();  // some windows send their request only after a second
    (void)await([] { return NetClient::GetInstance(NetClientType::GameServer).WaitingCount() == 0; });
    LetSettle();
  };
  openAgain();  // so that nothing is selected
  // The day is read before the change, or the wait below would have nothing to compare with.
  const int day = model::Player().currDays;
  servers.WithPlayer(model::Login().UserID, ChangeWhatThereIsToShow);
  (void)await([day] { return model::Player().currDays != day; });
  letAnswersCome();

  // Running values, such as the number of a night's monsters, must not change between the two looks.
  Clock::SetTimeScale(0);
  const Said open = WhatIsSaid(window->Owner());
  openAgain();
  std::vector<std::string> differences = WhatDiffers(open, WhatIsSaid(window->Owner()));
  Clock::SetTimeScale(1);
  // A window that was just opened again may still be waiting for an answer. It gets a second
  // chance with the clock running, and is compared with the same first look.
  if (!differences.empty()) {
    letAnswersCome();
    differences = WhatDiffers(open, WhatIsSaid(window->Owner()));
  }
  for (const std::string& difference : differences) {
    const std::string finding = "opened again: " + difference;
    if (!IsExcused(finding)) ADD_FAILURE() << entry_.name << ", " << finding;
  }
}

}  // namespace game
