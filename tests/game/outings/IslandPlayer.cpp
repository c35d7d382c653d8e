/*
 * Finds ways, loot and monsters on the island and moves the hero by steering and keys, except
 * where a story asks for a shortcut. WalkTo is the core: it walks in legs and breaks one off to
 * fight or to close a list. Take and Cross choose a goal and say what counts as arriving, then
 * leave the rest to WalkTo. Monsters are looked up afresh for each decision, since they move
 * between frames. Run needs a living scene, so IsOver comes first wherever the outing may have
 * ended.
 */
#include "tests/game/outings/IslandPlayer.h"

#include "engine/input/Input.h"
#include "game/battle/entities/Contexts.h"
#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/goods/SceneGoods.h"
#include "game/battle/robots/Walking.h"
#include "game/battle/rules/MonsterService.h"
#include "game/framework/ui/UIWindows.h"
#include "tests/support/engine/Player.h"

namespace game {
namespace {

using ui::Player;

Vec3 OwnPlace() {
  return IslandPlayer::Run().player->Get<OPPositionComponent>().value.ToFloat();
}

struct Threat {
  Vec3 place;
  bool isWeak;
};

// Returns the living monsters, nearest first, and callers rely on that order when they read the
// first one. A tame monster counts only while it is in the state GetTarget.
std::vector<Threat> Monsters() {
  constexpr int kSkitter = 10001;
  std::vector<Threat> threats;
  MonsterService& monsters = Service<MonsterService>();
  for (const auto& [group, numbers] : monsters.spawnNumbers) {
    for (const int number : numbers) {
      // Must come before the lookup below, which dereferences the entity.
      if (monsters.MonsterDeadOrNull(number)) continue;
      MonsterEntity& monster = *Contexts::sharedInstance().monster.GetEntityWithNumber(number);
      const bool isPeaceful = monster.monsData().monsterType == MonsterType::Tame;
      if (isPeaceful && monster.monsState().nowState != MonsterAI::GetTarget) continue;
      threats.push_back({PositionOf(monster).ToFloat(), monster.monsData().monsterId == kSkitter});
    }
  }
  std::ranges::sort(threats, {}, [](const Threat& threat) { return Distance(threat.place, OwnPlace()); });
  return threats;
}

// Blocks the cells strictly inside the circle. A bow of 1 blocks the middle alone, and a bow of 2
// the 3 by 3 block around it, since 1 + 1 < 4 but 2 * 2 is not.
void Avoid(WalkMap& ground, Int2 middle, int bow) {
  for (int x = -bow; x <= bow; ++x)
    for (int y = -bow; y <= bow; ++y)
      if (const Int2 cell = middle + Int2{x, y}; x * x + y * y < bow * bow && ground.Contains(cell))
        ground.SetWalkable(cell, false);
}

// WayAcross may end at something solid, which blocks its own cell. It keeps away from strong monsters, or at least from
// those that are not in the way, and crosses no portal but the wanted one.
std::vector<Vec3> WayAcross(Vec3 goal) {
  const BattleWorld& world = IslandPlayer::Run().world();
  const PVPSceneMap& map = *world.map;
  const Int2 from = map.GetNodeOnMap(OwnPlace()), to = map.GetNodeOnMap(goal);
  // The widest berth is tried first. Each failure brings the way closer to strong monsters, and if
  // even a bow of 1 leaves no way, the result is empty.
  for (const int bow : {5, 3, 2, 1}) {
    WalkMap ground = OpenGround(map);
    for (const Threat& threat : Monsters())
      if (!threat.isWeak) Avoid(ground, map.GetNodeOnMap(threat.place), bow);
    for (const BattlePlace::Island& island : world.place->islands)
      if (Distance(island.departure, goal) > 1) Avoid(ground, map.GetNodeOnMap(island.departure), 2);
    // Both ends are opened again after all the blocking, because a monster near the hero or a
    // solid goal would otherwise leave no path at all.
    ground.SetWalkable(from, true);
    ground.SetWalkable(to, true);
    const std::vector<Int2> way = ground.FindPath(from, to);
    if (way.empty()) continue;
    std::vector<Vec3> corners;
    for (const Int2 corner : ground.Corners(way)) corners.push_back(map.GetNodeGrid(corner)->nodePosition);
    return corners;
  }
  return {};
}

float LengthOf(const std::vector<Vec3>& way) {
  float length = 0;
  for (size_t i = 1; i < way.size(); ++i) length += Distance(way[i - 1], way[i]);
  return length;
}

bool IsGuarded(Vec3 place, float within) {
  return std::ranges::any_of(
      Monsters(), [&](const Threat& threat) { return !threat.isWeak && Distance(threat.place, place) < within; });
}

// Nearest by the length of the walk, not as the crow flies. Things with a strong monster within 10
// are passed over, and null means that none is left.
ThingStatePVP* Nearest(GoodsType kind) {
  ThingStatePVP* nearest = nullptr;
  float least = std::numeric_limits<float>::max();
  for (const auto& state : IslandPlayer::Run().world().goods->allThingState) {
    auto* thing = dynamic_cast<ThingStatePVP*>(state.get());
    if (!thing || thing->goods.type != kind || IsGuarded(thing->quadTrans.position.ToFloat(), 10)) continue;
    const std::vector<Vec3> way = WayAcross(thing->quadTrans.position.ToFloat());
    // An empty way has length 0 and would win every comparison, so it is ruled out first.
    if (way.empty() || LengthOf(way) >= least) continue;
    least = LengthOf(way);
    nearest = thing;
  }
  return nearest;
}

bool IsListOpen() {
  return UIWindows::IsVisible(WindowID::RoleItemListPanel);
}

const OnFoot kIslander{.place = OwnPlace, .wayTo = WayAcross, .keepsToAWay = 0.5};

// Weak monsters are faster than the hero, strong ones slower. So the hero runs from a strong one, unless something is
// in the way.
bool MustFight(float within) {
  constexpr float kInTheWay = 1.3f;
  const std::vector<Threat> threats = Monsters();
  // Without monsters the distance equals `within`, so the test below fails before it reads the
  // first threat.
  const float distance = threats.empty() ? within : Distance(threats[0].place, OwnPlace());
  // Only the nearest monster counts. With `within` at 2.5, a weak one at 2 is fought if no strong
  // one is within 6, while one at 1.2 is fought regardless.
  return distance < within && threats[0].isWeak && (distance < kInTheWay || !IsGuarded(OwnPlace(), 6));
}

void Fight() {
  constexpr float kReach = 1.7f;
  OnFoot::Steer({});
  // The reach of 4 is wider than the 2.5 at which WalkTo breaks off, so a monster that steps back
  // a little does not end the fight.
  for (int blows = 0; blows < 200 && !IslandPlayer::IsOver() && MustFight(4); ++blows) {
    const Vec3 monster = Monsters()[0].place;
    kIslander.AimAt(monster);
    // Out of reach the button is fed as released, so the hero aims and waits for the monster to
    // come.
    Input::FeedKey(Key::Mouse0, Distance(monster, OwnPlace()) < kReach);
    OnFoot::Live(2 * OnFoot::kStride);
    if (IsListOpen()) Player::Press(Key::Space);
  }
  // The loop may end with the button down, and it would stay down on the walk.
  Input::FeedKey(Key::Mouse0, false);
}

}  // namespace

bool IslandPlayer::WalkTo(Vec3 goal, FunctionRef<bool()> arrived) {
  bool isThere = false;  // kept here, because the way home may end the outing a frame later
  const auto arrives = [&] { return isThere = isThere || (!IsOver() && arrived()); };
  for (int leg = 0; leg < 30 && !arrives() && !IsOver(); ++leg) {
    (void)kIslander.WalkTo(goal, [&] {
      if (arrives() || IsOver() || MustFight(2.5f) || IsListOpen()) return true;
      // The hero runs while a strong monster is within 8. The key is released after the leg,
      // before any fight.
      Input::FeedKey(Key::LeftShift, IsGuarded(OwnPlace(), 8));
      return false;
    });
    Input::FeedKey(Key::LeftShift, false);
    if (IsListOpen()) Player::Press(Key::Space);
    if (!arrives() && !IsOver()) Fight();
  }
  return arrives();
}

bool IslandPlayer::Take(GoodsType kind) {
  const Ref<ThingStatePVP> thing = IsOver() ? nullptr : Nearest(kind);
  if (!thing) return false;
  const Vec3 place = thing->quadTrans.position.ToFloat();
  // Being near is not enough: the prompt must be on screen too, or the key E would do nothing.
  const auto isOffered = [place] { return Distance(place, OwnPlace()) < 2 && Player::Find("Touch/Verb"); };
  if (!WalkTo(place, isOffered)) return false;
  Player::Press(Key::E);
  // The thing may vanish while the hero waits, which counts as taken. The wait can also end
  // because of a monster, so the outcome is checked afresh at the end.
  const auto isTaken = [&] { return !thing || !thing->IsWorthTaking(); };
  (void)OnFoot::Await([&] { return IsOver() || IsListOpen() || !thing || MustFight(2.5f); }, 8);
  if (IsListOpen()) Player::Press(Key::Space);
  OnFoot::Live(0.5);
  return isTaken();
}

bool IslandPlayer::Cross(size_t place) {
  const auto island = [](size_t which) -> const BattlePlace::Island& {
    return *std::ranges::find(Run().world().place->islands, Run().line[which], &BattlePlace::Island::name);
  };
  // In a line of 6, place 5 is the last. It has no next island to land on, so arriving there means
  // that the connection to the match has ended.
  const bool isLast = place + 1 == Run().line.size();
  const Vec3 landing = isLast ? Vec3{} : island(place + 1).landing.value();
  const bool crossed = WalkTo(island(place).departure, [&] {
    return isLast ? !Service<INetworkService>().IsConnected : (OwnPlace() - landing).Length() < 2;
  });
  OnFoot::Live(1);
  return crossed;
}

void IslandPlayer::MakeTough() {
  PlayerEntity& hero = *Run().player;
  hero.role().allRoleProps[Prop_PVP::HP].SetValue(0, 1'000'000, true);
  // Comes after the new maximum, so that the hero is filled up to it.
  hero.truth().currHp = hero.MaxHp();
}

bool IslandPlayer::LeaveByTheExit() {
  const BattlePlace::Island& last =
      *std::ranges::find(Run().world().place->islands, Run().exitName, &BattlePlace::Island::name);
  // Sets the hero down 3 short of the last departure. Both position components get the same point,
  // and Cross walks the rest.
  const FPVec3 pier = FPVec3::FromFloat(last.departure.Flat() - Vec3{3, 0, 0});
  Run().player->Get<OPPositionComponent>().value = pier;
  Run().player->Get<TSPositionComponent>().value = pier;
  return Cross(Run().line.size() - 1);
}

bool IslandPlayer::LetHeroDie() {
  for (int attempt = 0; attempt < 100 && !IsOver(); ++attempt) {
    const std::vector<Threat> monsters = Monsters();
    // Without monsters nobody can kill the hero, so waiting would be useless.
    if (monsters.empty()) return false;
    const Vec3 nearest = monsters[0].place;
    (void)kIslander.WalkTo(nearest, [&] { return IsOver() || Distance(nearest, OwnPlace()) < 1.5f; });
    OnFoot::Live(3);
  }
  // Also true if the outing ended in another way, since IsOver accepts a missing scene.
  return IsOver();
}

}  // namespace game
