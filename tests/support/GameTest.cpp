// GameTest starts and ends the game for a test, and leads it to the motel as a player does.
#include "tests/support/GameTest.h"

#include <fmt/ranges.h>

#include <cstdlib>
#include <thread>

#include "engine/scene/Scenes.h"
#include "engine/socket/SocketClient.h"
#include "game/app/SceneHelper.h"
#include "game/core/LevelScene.h"
#include "game/core/Logger.h"
#include "game/data/Model.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/net/NetBehaviour.h"
#include "game/net/NetClient.h"
#include "game/scriptframe/ScriptManager.h"
#include "tests/support/KeyWatch.h"
#include "tests/support/PriceWatch.h"
#include "tests/support/engine/Player.h"

namespace game {

GameTest::GameTest()
    : servers(new services::Services({.home = home,
                                      .content = content,
                                      .speed = 0,
                                      .gameMasters = {"Tess"},
                                      .seed = 7,
                                      .firstMotel = "GrownMotel"})) {
  Prepare();
}

GameTest::GameTest(const Files::Path& host) {
  std::filesystem::copy(host / "settings.json", home);
  Prepare();
}

GameTest::~GameTest() {
  EXPECT_EQ(TakeErrors(), std::vector<std::string>{}) << "the test has not taken these";
  KeepTracesOfFailure();
  RestartWorld();  // before the home is removed, because the game writes to it at its end
  servers.reset();
  std::filesystem::remove_all(home);
}

void GameTest::Prepare() {
  Files::SetHome(home);
  Logger::Reported().Add([reported = reported_](const std::string& text) { reported->push_back(text); });
}

void GameTest::Quit() {
  RestartWorld();
  Prepare();
}

void GameTest::Start(const StartOptions& options) {
  Files::SetPackage(package);
  StartOptions chosen = options;
  if (chosen.language.empty()) chosen.language = usualLanguage;
  if (const char* delay = std::getenv("SLOW_SERVERS"); delay && servers)
    servers->Faults().DelayLines(std::chrono::milliseconds(std::atoi(delay)));
  game::Start(chosen);
  PerWorld<KeyWatch>();
  PriceWatch::Begin(asksItself);
}

void GameTest::Launch(const StartOptions& options) {
  Start(options);
  WaitForScene(GameSceneID::Login);
}

void GameTest::SignIn(const std::string& name) {
  ui::Player::Type("InputUsername", name);
  ui::Player::Click("Login_Dev_c");
  WaitForScene(GameSceneID::Main_Motel);
  AwaitQuietLine();  // later answers would undo what a test changes in the model
}

void GameTest::WaitForScene(GameSceneID id) {
  const auto entered = [id] {
    const SceneHelper* loader = SceneHelper::Existing();
    return loader && !loader->IsSwitching() && LevelScene::id() == int(id) && model::Player().loadIsDone;
  };
  if (WaitUntil(entered)) return RunFrames();
  throw std::runtime_error(fmt::format("{} was not entered; the scene is {}. {}", EnumName(id), Scenes::ActiveName(),
                                       fmt::join(TakeErrors(), "\n")));
}

void GameTest::OnServer(const std::function<void(services::Player&)>& step) {
  servers->WithPlayer(model::Login().UserID, step);
}

void GameTest::DropLines() {
  std::vector<const NetClient*> open;
  for (const NetClientType type : {NetClientType::GameServer, NetClientType::Chat}) {
    if (!NetClient::IsHaveConnection(type)) continue;
    NetClient& line = NetClient::GetInstance(type);
    if (line.Status() == SocketState::Connected && line.IsLogined()) open.push_back(&line);
  }
  servers->DropLines();
  const auto hasNews = [](const NetClient* line) {
    return line->Status() != SocketState::Connected && line->MessageCount() > 0;
  };
  while (!std::ranges::all_of(open, hasNews)) std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

void GameTest::StartServicesForMatches() {
  servers.reset();
  servers.reset(new services::Services({.home = home,
                                        .content = content,
                                        .speed = 0,
                                        .seed = 7,
                                        .firstMotel = "GrownMotel",
                                        .matches = {.tick = std::chrono::milliseconds(int(66 / kMatchPace)),
                                                    .company = std::chrono::milliseconds(5000)}}));
}

bool GameTest::WaitInMatch(FunctionRef<bool()> condition, double seconds, FunctionRef<void()> inEachFrame) {
  using RealClock = std::chrono::steady_clock;
  const auto start = RealClock::now();
  const double worldEnd = Clock::RealTime() + seconds;
  for (auto last = start; !condition();) {
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
    const auto now = RealClock::now();
    RunFrames(1, std::min(std::chrono::duration<double>(now - last).count() * kMatchPace, 0.1));
    inEachFrame();
    if (now - start > std::chrono::duration<double>(seconds) && Clock::RealTime() > worldEnd) return false;
    last = now;
  }
  return true;
}

bool GameTest::IsLineQuiet() {
  const NetBehaviour* session = NetBehaviour::Instance();
  if (!session || session->IsSigningIn() || session->retry > 0 || !session->Unanswered().empty()) return false;
  NetClient& line = NetClient::GetInstance(NetClientType::GameServer);
  if (line.Status() != SocketState::Connected || !line.IsLogined()) return false;
  return line.WaitingCount() == 0 && line.MessageCount() == 0;  // in this order: answers move from first to second
}

void GameTest::Await(const std::string& what, FunctionRef<bool()> condition, double frame) {
  const auto awaitsServers = [] {
    if (!NetClient::IsHaveConnection(NetClientType::GameServer) || IsLineQuiet()) return false;
    const SocketState line = NetClient::GetInstance(NetClientType::GameServer).Status();
    return line == SocketState::Connecting || line == SocketState::Connected;
  };
  const auto holds = [&] {
    if (!condition() && !awaitsServers()) RunFrames(1, frame);
    return condition();
  };
  if (!WaitUntil(holds, 60)) throw std::runtime_error("waited in vain for " + what);
}

script::Value GameTest::Lua(const std::string& text) {
  return ScriptManager::Instance().GetLuaEnv()->Evaluate(text);
}

std::vector<std::string> GameTest::TakeErrors() {
  std::vector<std::string> errors = TakeComplaints();
  std::erase(errors, "被困住了");  // logged by monsters and robots that others surround
  for (std::string& text : std::exchange(*reported_, {})) errors.push_back(std::move(text));
  return errors;
}

}  // namespace game
