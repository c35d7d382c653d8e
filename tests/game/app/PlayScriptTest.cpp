// The script ./play, by which players start the game.
#include <gmock/gmock.h>

#include "tests/support/GameTest.h"

namespace game {
namespace {

struct PlayScriptTest : GameTest {
  // Join returns what the script says before it gives up, because there is no such build.
  std::string Join() {
    const Files::Path script = std::filesystem::canonical(content).parent_path() / "play";
    const std::string command = fmt::format("PRESET=none '{}' --join --home '{}' 2>&1", script.string(), home.string());
    const std::unique_ptr<FILE, int (*)(FILE*)> output(popen(command.c_str(), "r"), pclose);
    std::string said;
    for (int byte; (byte = fgetc(output.get())) != EOF;) said += char(byte);
    return said;
  }
};

TEST_F(PlayScriptTest, JoiningAHomeWithoutARunningGameSaysSo) {
  const auto toldSo = testing::HasSubstr("no game is running in " + home.string());
  EXPECT_THAT(Join(), testing::AllOf(testing::HasSubstr("failed"), testing::Not(toldSo)));
  servers.reset();
  EXPECT_THAT(Join(), toldSo);
}

}  // namespace
}  // namespace game
