// The sound that reaches the speakers, measured at the default volume: every scene has its intended loudness, and no
// sound is so loud that it is distorted.
#include "engine/assets/Resources.h"
#include "engine/scene/Scenes.h"
#include "game/audio/AudioController.h"
#include "game/battle/rules/PlayerService.h"
#include "game/battle/views/ViewPlayer.h"
#include "game/bundles/LocalManager.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/outings/island/PVEScene.h"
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

class MixTest : public NightTest {
 protected:
  MixTest() {
    Quit();  // the recorder would miss sounds that began before it
    PerWorld<Recorder>();
    Launch();
    SignIn();
  }
};

TEST_F(MixTest, TheYardIsCalmAndTheEndOfALostNightIsNoBang) {
  Recorder& recorder = PerWorld<Recorder>();
  RunSeconds(3, kFrame);
  recorder.Begin();
  RunSeconds(60, kFrame);
  ExpectMix("day", -23);

  OnServer([](services::Player& player) {
    player.account.resource.food = player.account.resource.fuel = 0;
    player.account.day.dayCount = 8;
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

TEST_F(MixTest, NewsRingsAndWindowsOpenAndCloseSoftly) {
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
  RunSeconds(0.5);
  EXPECT_FALSE(isHeard("normal_btn_onclick"));
  Player::Click("IntegralTgl");
  EXPECT_TRUE(isHeard("normal_btn_onclick")) << "a tab";
  RunSeconds(1);
  Player::Click("StoreView/CloseBtn");
  EXPECT_TRUE(isHeard("window_close"));
}

class OutdoorMixTest : public WorldTest, protected offline::RoadPlayer {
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

TEST_F(OutdoorMixTest, EachPlaceIsHeardAboveItsMusic) {
  for (const char* place : {"PVE021", "PVE026", "Hospital", "Beach"}) {
    Enter(place);
    RunSeconds(30, kFrame);
    ExpectMix(place, -21);
  }
}

TEST_F(OutdoorMixTest, EachPlaceHasItsMusicAndTheIslandsHaveSandUnderfoot) {
  const auto music = [] { return AudioController::Instance().BGMAudioSource->clip; };
  const auto clip = [](const char* name) {
    return engine::Resources::Load<AudioClip>(std::string("AudioClips/BGM/") + name);
  };
  // OffLineMapScene starts without its windows here, which is logged.
  for (const auto& [place, piece] : {std::pair{"OffLineMapScene", "BGM_Outing"}, {"PVE026", "BGM_Evening"}}) {
    Enter(place);
    EXPECT_EQ(music(), clip(piece)) << place;
  }
  Enter("Beach");
  EXPECT_EQ(music(), clip("BGM_SeaWave"));
  PVEScene& islands = *GameScene::Scene<PVEScene>();
  auto& hero = dynamic_cast<ViewPlayer&>(islands.player->view());
  const std::string sand = hero.soundPlayer->move_Run.clipName;
  hero.ChangeSound(islands.spawns.Values().at(1).at(0));  // as after passing a door
  EXPECT_NE(hero.soundPlayer->move_Run.clipName, sand);
  islands.CameraOpen(islands.spawns.Values().at(1).at(0));
  EXPECT_EQ(hero.soundPlayer->move_Run.clipName, sand);
}

TEST_F(OutdoorMixTest, WomenHaveTheirOwnVoicesInEveryLanguage) {
  const auto expect = [](const SoundPlayer& sound, int hero) {
    const bool isWoman = hero == 1001 || hero == 1002;
    EXPECT_EQ(sound.hurt.clipName.ends_with("_female"), isWoman) << hero;
    EXPECT_EQ(sound.move_Jogging.clipName.ends_with("_female"), isWoman) << hero;
  };
  for (const char* language : {"EN_US", "ZH_CN"}) {
    SCOPED_TRACE(language);
    const auto enter = [this, language](const char* scene) {
      RestartWorld();
      StaticData& tables = StaticData::Current();
      tables.Run(LocalManager::Instance().ResetLang(language));
      RunFrames(10);
      tables.ResetLang();
      Scenes::Load(scene);
      RunSeconds(1, kFrame);
    };
    enter("Hospital");
    ASSERT_EQ(StaticData::Current().StaticFix<RoleFix>(1001)->gender == "Female", language == std::string("EN_US"));
    for (PlayerEntity* player : AllPlayers())
      expect(*dynamic_cast<ViewPlayer&>(player->view()).soundPlayer, player->role().RoleId);
    enter("Forest_01");
    for (const int hero : {1001, 1002, 1003, 1004}) {
      DungeonHeroNet record;
      record.RoleId = hero;
      Hero().InitData(record);
      expect(*Hero().sound, hero);
    }
  }
}

// The hero fights, is badly hurt, and is killed.
TEST_F(OutdoorMixTest, NoBlowOfAFightIsDistorted) {
  Enter("PVE024");
  for (const auto& foe : Foes()) EXPECT_TRUE(foe->sound->weapon_Light.Clip()) << foe->Owner().name;
  (void)WalkTo(Foes()[0]->Position(), [] { return !Chasers(5).empty(); });
  PerWorld<Recorder>().Begin();
  Fight();
  const auto hearts = [] {
    const auto heartbeat = engine::Resources::Load<AudioClip>("AudioClips/Sound/heartbeat");
    return std::ranges::count_if(World::Current().FindAllByType<AudioSource>(), [&](const AudioSource* source) {
      return source->clip == heartbeat && source->IsPlaying();
    });
  };
  EXPECT_EQ(hearts(), 0);
  Hero().Numbers().hp = Hero().Numbers().maxHp / 4;
  for (int second = 0; second < 3; ++second) {
    RunSeconds(1, kFrame);
    EXPECT_EQ(hearts(), 1);
  }
  EXPECT_TRUE(LetHeroDie());
  RunFrames(2);
  EXPECT_EQ(hearts(), 0);
  ExpectMix("fight", -19);
}

}  // namespace
}  // namespace game
