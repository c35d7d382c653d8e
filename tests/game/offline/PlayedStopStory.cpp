// Whole runs, played by somebody with a bat and a plan, and by somebody who sees only boxes. What is changed in a plan
// or in the people's figures must leave every stop winnable, and none harmless.
#include "engine/input/Input.h"
#include "game/data/Model.h"
#include "game/data/expeditions/DungeonInfo.h"
#include "game/data/rules/Fighting.h"
#include "game/data/tables/rows/ArmTypes.h"
#include "tests/support/StopTest.h"

namespace game::offline {
namespace {

using ui::Player;

struct PlayedStop {
  const char* scene;
  int stopOfTheTrip;  // the later, the stronger everybody is
  double waitsFor = 0;

  friend void PrintTo(const PlayedStop& stop, std::ostream* out) { *out << stop.scene; }
};

class PlayedStopStory : public StopTest, public testing::WithParamInterface<PlayedStop> {
 protected:
  static constexpr int kBat = 1001, kGames = 3;
  static constexpr float kStrikingDistance = 1.9f, kAlert = 5, kLongestRun = 400;

  void Arrive(int game) {
    RestartWorld();
    StaticData& tables = StaticData::Current();
    rules::Attributes attributes = rules::BornWith(*tables.StaticFix<BioLevelFix>(1), *tables.StaticFix<RoleFix>(1001));
    rules::PutOn(attributes, rules::AbilitiesOf(*tables.StaticFix<WeaponCommonFix>(kBat), {.value1Percent = 90}));
    DungeonInfo& expedition = model::Dungeon();
    expedition.StartDungeon("trip");
    expedition.isSingle = false;
    expedition.pointData.pointID = GetParam().stopOfTheTrip - 1;
    expedition.heroNet = std::make_shared<DungeonHeroNet>();
    expedition.heroNet->RoleId = 1001;
    expedition.heroNet->InitAttribute(rules::InAFight(attributes, 0), RoleControl::Manual);
    expedition.heroNet->InitEquip({{"bat", kBat, int(ArmWeaponType::Weapon), int(ArmRareType::White), 100}});
    Enter(GetParam().scene);
    Random::Seed(game);
    exit_ = world.FindByName("Exit")->Position();
    boxes_ = OffLineScene::Current()->goods;
    std::erase_if(boxes_, [](const Ref<Object>& box) { return box->name == "Bricks" || box->name == "Safe"; });
  }

  static bool IsOver() { return Hero().IsDead() || OffLineScene::Current()->IsClosed(); }
  static float DistanceTo(const Object& thing) { return GroundDistance(thing.Position(), Hero().Position()); }

  static std::vector<Ref<NPCOfflineView>> Foes() {
    std::vector<Ref<NPCOfflineView>> foes;
    for (NPCOfflineView* npc : People())
      if (!npc->IsDead() && npc->Numbers().dmg > 0 && npc->battleData.battleType == NPCBattleType::Active)
        foes.push_back(npc);
    return foes;
  }

  // The nearest first.
  static std::vector<Ref<NPCOfflineView>> Chasers(float within) {
    auto chasers = Foes();
    std::erase_if(chasers, [within](const auto& foe) {
      return foe->battleData.target != &Hero() || DistanceTo(foe->Owner()) > within;
    });
    std::ranges::sort(chasers, {}, [](const auto& foe) { return DistanceTo(foe->Owner()); });
    return chasers;
  }

  static bool IsLosing() {
    constexpr float kEnough[] = {0, 0.3f, 0.5f, 0.75f};  // by the number of those who are after him
    return Hero().HpRate() < kEnough[std::min(Chasers(8).size(), std::size(kEnough) - 1)];
  }

  void Fight() {
    for (auto foes = Chasers(kAlert + 2); !foes.empty() && !IsOver() && !IsLosing(); foes = Chasers(kAlert + 2)) {
      if (Hero().Doing() == Behaviour::SearchList) Player::Press(Key::Space);
      const Object& foe = foes[0]->Owner();
      AimAt(foe.Position());
      Steer(DistanceTo(foe) > 1.1f && DistanceTo(foe) < 3.5f ? foe.Position() - Hero().Position() : Vec3{});
      Input::FeedKey(Key::Mouse0, DistanceTo(foe) < kStrikingDistance);
      RunFrames(2, kStride);
    }
    Steer({});
    Input::FeedKey(Key::Mouse0, false);
  }

  void TreatHimself() {
    if (Hero().HpRate() > 0.65f || !Chasers(9).empty()) return;
    Player::Press(Key::Alpha4);
    RunSeconds(2.5, kStride);
  }

  // In sprints, as his breath allows.
  void RunForTheCar() {
    bool sprints = true;
    (void)WalkTo(exit_, [&] {
      sprints = Hero().Numbers().vit > (sprints ? 5 : 40);
      Input::FeedKey(Key::LeftShift, sprints && !Chasers(8).empty());
      return IsOver();
    });
    Input::FeedKey(Key::LeftShift, false);
  }

  // Near, and if he has any sense, not among enemies.
  Ref<Object> NextBox(bool careful) {
    const std::vector<Ref<NPCOfflineView>> foes = Foes();
    std::erase(boxes_, nullptr);
    const auto effort = [&](const Ref<Object>& box) {
      const auto guards = std::ranges::count_if(
          foes, [&](const auto& foe) { return GroundDistance(foe->Position(), box->Position()) < 7; });
      const float distance = DistanceTo(*box) + 10 * float(tries_[box.Get()]);
      return !careful ? distance : distance + 25 * float(guards) + (box->name == "Hamper" ? 60 : 0);
    };
    const auto next = std::ranges::min_element(boxes_, {}, effort);
    return next == boxes_.end() ? nullptr : *next;
  }

  void Loot(const Ref<Object>& box, bool careful) {
    const auto isDisturbed = [&] { return IsOver() || !box || (careful && !Chasers(kAlert).empty()); };
    if (++tries_[box.Get()] > 6) return void(std::erase(boxes_, box));
    const Vec3 place = box->Position();
    (void)WalkTo(place, [&] { return isDisturbed() || GroundDistance(Hero().Position(), place) < 1.3f; });
    if (isDisturbed()) return;
    Player::Press(Key::E);
    (void)RunUntil([&] { return isDisturbed() || Hero().Doing() == Behaviour::SearchList; }, 6);
    if (Hero().Doing() != Behaviour::SearchList) return;
    Player::Press(Key::Space);
    RunFrames(3);
    std::erase(boxes_, box);
    ++looted_;
  }

  // True if he gets home.
  bool Play(bool careful) {
    const float start = Clock::Time();
    looted_ = 0;
    tries_.clear();
    if (careful) RunSeconds(GetParam().waitsFor, kStride);
    while (!IsOver() && Clock::Time() < start + kLongestRun) {
      if (careful) Fight();
      if (careful) TreatHimself();
      const Ref<Object> box = NextBox(careful);
      if (!box || (careful && (IsLosing() || Hero().HpRate() < 0.4f)))
        RunForTheCar();
      else
        Loot(box, careful);
    }
    Input::FeedReleaseOfAll();
    TakeComplaints();  // nobody answers his report
    return !Hero().IsDead() && OffLineScene::Current()->IsClosed();
  }

  int looted_ = 0;

 private:
  Vec3 exit_;
  std::vector<Ref<Object>> boxes_;
  std::map<const Object*, int> tries_;
};

TEST_P(PlayedStopStory, SomeCareBringsHimHomeWithMostOfTheLoot) {
  int wins = 0;
  for (int game = 0; game < kGames; ++game) {
    Arrive(game);
    wins += Play(true) && looted_ >= 7;
  }
  EXPECT_GE(wins, kGames - 1);
}

TEST_P(PlayedStopStory, WhoMindsNobodyDies) {
  int deaths = 0;
  for (int game = 0; game < kGames; ++game) {
    Arrive(game);
    deaths += !Play(false);
  }
  EXPECT_GE(deaths, 1);
}

INSTANTIATE_TEST_SUITE_P(StopStory, PlayedStopStory,
                         testing::Values(PlayedStop{"Forest_01", 1}, PlayedStop{"PVE021", 1}, PlayedStop{"PVE022", 2},
                                         PlayedStop{"PVE023", 3}, PlayedStop{"PVE024", 4}, PlayedStop{"PVE025", 5},
                                         PlayedStop{"PVE026", 5, 70}),
                         [](const auto& stop) { return std::string(stop.param.scene); });

}  // namespace
}  // namespace game::offline
