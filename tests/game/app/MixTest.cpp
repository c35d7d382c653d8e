// What reaches the speakers, measured: every scene is as loud as it should be, and nothing is so loud that it is
// distorted. All at the volume that the player finds.
#include "engine/assets/Resources.h"
#include "engine/scene/Scenes.h"
#include "game/audio/AudioController.h"
#include "services/account/Mailbox.h"
#include "tests/support/NightTest.h"
#include "tests/support/RoadPlayer.h"
#include "tests/support/engine/Recorder.h"

namespace game {
namespace {

using ui::Player;

constexpr double kFrame = 1.0 / 30;

void ExpectMix(const std::string& scene, double lufs) {
  constexpr double kTolerance = 3, kHighestPeak = -1;
  const Loudness heard = PerWorld<Recorder>().End("mix-" + scene);
  std::cout << fmt::format("{}: {:.1f} LUFS, its peak is {:.1f} dBFS\n", scene, heard.lufs, heard.peak);
  EXPECT_NEAR(heard.lufs, lufs, kTolerance) << scene;
  EXPECT_LT(heard.peak, kHighestPeak) << scene;
}

class MixAtHome : public NightTest {
 protected:
  MixAtHome() {
    Quit();  // what began before the recorder was there would not be heard
    PerWorld<Recorder>();
    Launch();
    SignIn();
  }
};

TEST_F(MixAtHome, TheYardIsCalmAndTheEndOfALostNightIsNoBang) {
  Recorder& recorder = PerWorld<Recorder>();
  RunSeconds(3, kFrame);
  recorder.Begin();
  RunSeconds(60, kFrame);
  ExpectMix("day", -23);

  OnServer([](services::Player& player) {
    player.account.resource.food = player.account.resource.fuel = 0;
    player.account.day.dayCount = 9;
  });
  recorder.Begin();
  ReachDusk();
  RunSeconds(10, kFrame);
  HaveSupper("CostHope");
  RunSeconds(5, kFrame);
  ExpectMix("dusk", -21);

  Player::Click("StartOKButton");
  Await("the night", [] { return model::Player().dayType == DayType::Night; });
  recorder.Begin();
  while (Units().Standing(BuildType::DefenseDoor)) RunFrames(1, kFrame);
  ExpectMix("night", -18);
  recorder.Begin();
  while (Units().stage == NightStage::Fight) RunFrames(1, kFrame);
  RunSeconds(5, kFrame);
  ExpectMix("lost-night", -18);
}

TEST_F(MixAtHome, NewsRingsAndWindowsOpenAndCloseSoftly) {
  const auto isHeard = [](const char* sound) {
    const auto clip = engine::Resources::Load<AudioClip>(std::string("AudioClips/Sound/") + sound);
    const std::vector<AudioSource*> sources = AudioController::Instance().Owner().GetAllBelow<AudioSource>();
    return std::ranges::count(sources, clip, &AudioSource::clip) == 1;
  };
  RunSeconds(5);
  ASSERT_FALSE(isHeard("notice"));
  OnServer([](services::Player& player) { SendMail(player, 1001); });
  Await("the bell", [&] { return isHeard("notice"); });
  Player::Click("StoreBtn");
  AwaitWindow(WindowID::Store);
  RunFrames();
  EXPECT_TRUE(isHeard("window_open"));
  EXPECT_FALSE(isHeard("window_close"));
  RunSeconds(1);
  Player::Click("StoreView/CloseBtn");
  EXPECT_TRUE(isHeard("window_close"));
}

class MixOutside : public WorldTest, protected offline::RoadPlayer {
 protected:
  void Enter(const std::string& scene) {
    RestartWorld();
    PerWorld<Recorder>();
    Random::Seed(7);
    Scenes::Load(scene);
    RunSeconds(5, kFrame);
    PerWorld<Recorder>().Begin();
  }
};

TEST_F(MixOutside, EachPlaceIsHeardAboveItsMusic) {
  for (const char* place : {"PVE021", "PVE026", "Hospital", "Beach"}) {
    Enter(place);
    RunSeconds(30, kFrame);
    ExpectMix(place, -21);
  }
}

// He fights until he is badly hurt, and then lets himself be killed.
TEST_F(MixOutside, NoBlowOfAFightIsDistorted) {
  Enter("PVE024");
  (void)WalkTo(Foes()[0]->Position(), [] { return !Chasers(5).empty(); });
  PerWorld<Recorder>().Begin();
  Fight();
  EXPECT_TRUE(LetHimselfBeKilled());
  ExpectMix("fight", -19);
}

}  // namespace
}  // namespace game
