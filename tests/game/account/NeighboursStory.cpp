// Two games at the same services, each with its own player. The second runs in a process of its own: it is this very
// program, told by the environment to play the other's part.
#include <spawn.h>
#include <sys/wait.h>

#include "game/data/depot/Stock.h"
#include "tests/game/account/Market.h"

extern char** environ;

namespace game {
namespace {

using ui::Player;

constexpr const char* kWhere = "MARROWICK_NEIGHBOURS_HOME";
constexpr double kPatience = 120;  // both games may have to share one core

void Say(const std::string& line) {
  Player::Type("InputField", line);
  Player::Press(Key::Return);
}

class NeighboursStory : public Market {
 protected:
  NeighboursStory() {
    OnServer(eve.userID, [](services::Player& player) { player.account.resource.food = 500; });
    setenv(kWhere, home.c_str(), 1);
    const char* arguments[] = {"neighbour", "--gtest_filter=OtherMotel.*", "--gtest_also_run_disabled_tests", nullptr};
    if (posix_spawn(&neighbour_, "/proc/self/exe", nullptr, nullptr, const_cast<char**>(arguments), environ) != 0)
      throw std::runtime_error("the neighbour cannot come");
  }
  ~NeighboursStory() override {
    if (neighbour_ > 0) kill(neighbour_, SIGKILL), waitpid(neighbour_, nullptr, 0);
  }

  bool HasNeighbourFinishedWell() {
    int status = 0;
    if (!WaitUntil([&] { return waitpid(neighbour_, &status, WNOHANG) == neighbour_; }, kPatience)) return false;
    neighbour_ = 0;
    return WIFEXITED(status) && WEXITSTATUS(status) == 0;
  }

 private:
  pid_t neighbour_ = 0;
};

TEST_F(NeighboursStory, TheyChatAndOneRelievesTheOther) {
  OpenRelief();
  Player::Click("salvationBtn");
  ASSERT_TRUE(WaitUntil([] { return model::Player().isSalvation; }));
  Player::Click("ShowStringCloseBtn");
  Player::Click("CloseBtn");

  Player::Click("ChatBtn");
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("Is anybody there?"); }, kPatience));
  Say("Yes. <size=90>Hungry</size>.");
  const int before = Stock::Count(IdentityValueType::Food);
  ASSERT_TRUE(WaitUntil([=] { return Stock::Count(IdentityValueType::Food) > before; }, kPatience));
  Player::Click("ChatPanel/CloseBtn");
  EXPECT_TRUE(HasNeighbourFinishedWell());

  OpenRelief();
  EXPECT_TRUE(Player::Sees("Eve")) << "who has helped";
  Player::Click("CloseBtn");
  Player::Click("RankBtn");
  Player::Click("PveToggle");
  Player::Click("RenownBtn");
  EXPECT_TRUE(WaitUntil([] { return Player::Sees("Eve") && Player::Sees("Tester"); }));
  Player::Click("RankPanel/ClosePanel");
  EXPECT_TRUE(InStep());
}

class OtherMotel : public GameTest {
 protected:
  OtherMotel() {
    servers.reset();
    const auto settings = std::filesystem::path(std::getenv(kWhere)) / "settings.json";
    std::filesystem::copy_file(settings, home / "settings.json", std::filesystem::copy_options::overwrite_existing);
  }
};

TEST_F(OtherMotel, DISABLED_PlaysEvesPart) {
  Launch();
  SignIn("Eve");
  Player::Click("ChatBtn");
  Say("Is anybody there?");
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("Yes. <size=90>Hungry</size>."); }, kPatience));
  Player::Click("ChatPanel/CloseBtn");

  Market::StepUpToTheTower();
  RunSeconds(0.5, 0.05);
  Market::ClickThroughToRelief();
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("Tester"); }));
  Player::Click("'Tester'/FundingBtn");
  ASSERT_TRUE(WaitUntil([] { return Player::Sees("Help is on its way"); }));
}

}  // namespace
}  // namespace game
