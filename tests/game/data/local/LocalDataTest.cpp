// The data that stays on the device: the small store and the settings.
#include <signal.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "engine/core/Preferences.h"
#include "game/data/local/LocalStorage.h"
#include "game/data/local/PrefSetting.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

using LocalDataTest = WorldTest;

// Destroying the instance makes the next access build a new one from the disk, as a fresh start of
// the game would.
LocalStorage& Reopened() {
  LocalStorage::Destroy();
  return LocalStorage::GetInstance();
}

// WriteAndDieAfter writes in a process of its own, which is killed as soon as `bytes` of the file are on the disk.
void WriteAndDieAfter(rlim_t bytes, const std::string& key, const std::string& value) {
  const pid_t writer = fork();
  ASSERT_GE(writer, 0);
  // The child must not get back into the test runner, so it leaves with _exit, which also skips
  // the exit handlers inherited from the parent.
  if (writer == 0) {
    // A write beyond the limit raises SIGXFSZ. The handler turns that into SIGKILL, which cannot
    // be caught, so no destructor or cleanup gets a chance to tidy up the file.
    const rlimit limit{bytes, bytes};
    setrlimit(RLIMIT_FSIZE, &limit);
    signal(SIGXFSZ, [](int) { raise(SIGKILL); });
    LocalStorage::GetInstance().SetValue(key, value);
    LocalStorage::GetInstance().Write();
    _exit(0);
  }
  int status = 0;
  waitpid(writer, &status, 0);
  // A child that reaches _exit was not cut short, and the test would then prove nothing.
  ASSERT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) << "the write was to be cut short";
}

TEST_F(LocalDataTest, TheStoreSurvivesAKillInTheMiddleOfAWrite) {
  LocalStorage::GetInstance().SetValue("token", "kept");
  LocalStorage::GetInstance().Write();

  // The value alone has 100,000 characters, so each limit, even the last, falls before the end of
  // the file.
  for (rlim_t bytes : {0, 1, 4096, 99'999}) {
    WriteAndDieAfter(bytes, "token", std::string(100'000, 'x'));
    EXPECT_EQ(Reopened().GetValue("token", "lost"), "kept") << "killed after " << bytes;
  }
  // What the killed writers left behind must not stand in the way of a later complete write.
  LocalStorage::GetInstance().SetValue("token", "next");
  LocalStorage::GetInstance().Write();
  EXPECT_EQ(Reopened().GetValue("token", "lost"), "next");
}

TEST_F(LocalDataTest, AWriteKeepsTheKeysOfEarlierRuns) {
  Reopened().SetValue("old", "");
  LocalStorage::GetInstance().Write();
  // A store opened anew has to read the old keys before it writes, since the file is replaced by
  // what the store holds.
  Reopened().SetValue("new", "2");
  LocalStorage::GetInstance().Write();
  // Neither Close nor Clean may take keys from the file.
  LocalStorage::GetInstance().Close();
  LocalStorage::GetInstance().Clean();

  EXPECT_EQ(Reopened().GetValue("old", "lost"), "");
  EXPECT_EQ(Reopened().GetValue("new", "lost"), "2");
  EXPECT_TRUE(TakeComplaints().empty());
}

TEST_F(LocalDataTest, AnUnreadableFileIsLoggedAndChangesNothing) {
  LocalStorage& store = LocalStorage::GetInstance();
  store.SetValue("key", "value");
  // None of these is a complete JSON object; "[1]" is valid JSON of the wrong kind. Each failed
  // load logs one complaint and leaves the values in memory as they were.
  for (const char* text : {"", "[1]", "{\"key\":"}) {
    Files::Replace(store.GetDBFile(), text);
    store.Load();
    EXPECT_EQ(store.GetValue("key", "lost"), "value");
    EXPECT_EQ(TakeComplaints().size(), 1u);
  }
}

TEST_F(LocalDataTest, SettingsKeepTheirRangesAndOnlySavedChanges) {
  PrefSetting& settings = PrefSetting::PS();
  settings.Set_V_Main(1);
  // The volume goes from 0 to 1, and a value outside is ignored, not clamped. NaN is tried as well
  // because every ordered comparison with it is false, so a test for "too low or too high" alone
  // would let it in.
  for (float bad : {1.01f, -0.01f, std::nanf("")}) settings.Set_V_Main(bad);
  settings.Set_Q_Shadow(2);
  // Just outside the range of 1 to 3.
  for (int bad : {0, 4}) settings.Set_Q_Shadow(bad);
  settings.Save();
  // Read from the file at once, without closing anything, to show that Save itself reaches the
  // disk.
  const auto written = TryParseJson(*Files::ReadText(Files::Persistent() / "preferences.json"));
  EXPECT_EQ(written->at("q_shadow"), 2) << "it would be lost if the terminal were closed now";

  // Not saved, so the Load further down brings the 1 back.
  settings.Set_G_Advice(2);
  // The picture defaults belong to the world, so Reset takes 3 and 1 from here and not from fixed
  // numbers.
  PerWorld<PictureDefaults>() = {.texture = 3, .shadow = 1};
  settings.Reset();
  EXPECT_EQ(std::tuple(settings.V_Main(), settings.Q_Texture(), settings.Q_Shadow()), std::tuple(0.7f, 3, 1));
  // Written past the setter, which is the only place where a range is checked.
  Preferences::SetInt("q_texture", 7);
  settings.Load();
  EXPECT_EQ(settings.V_Main(), 1);
  EXPECT_EQ(settings.Q_Shadow(), 2);
  EXPECT_EQ(settings.G_Advice(), 1);
  EXPECT_EQ(settings.Q_Texture(), 7) << "what is stored is trusted";
}

}  // namespace
}  // namespace game
