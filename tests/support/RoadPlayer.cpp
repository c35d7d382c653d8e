/*
 * Moves the hero through a stop by feeding keys and steering, and reads the scene to decide what
 * comes next. The queries build on one another: People finds the characters, Foes keeps those that
 * can attack, and Chasers those that are after the hero, which is what fighting, treatment and
 * sprinting go by. Looting has a memory of its own: LookAround must fill the list of boxes before
 * NextBox picks one and Loot works it off. SendAFoe goes beyond input, as it puts a new character
 * into the scene.
 */
#include "tests/support/RoadPlayer.h"

#include "engine/input/Input.h"
#include "engine/scene/Template.h"
#include "engine/scene/World.h"
#include "tests/support/engine/Player.h"

namespace game::offline {
namespace {

using ui::Player;

// A careful Loot breaks off when a chaser is within kAlert. Fight looks 2 further, up to 7.
constexpr float kStrikingDistance = 1.9f, kAlert = 5;

// Both functions look the hero up at each call, because this constant outlives a scene and its
// hero.
const OnFoot kHero{
    .place = [] { return RoadPlayer::Hero().Position(); },
    .wayTo = [](Vec3 to) { return NavMesh::Active()->FindPath(RoadPlayer::Hero().Position(), to).value().corners; }};

float DistanceTo(const Object& thing) {
  return GroundDistance(thing.Position(), RoadPlayer::Hero().Position());
}

}  // namespace

std::vector<NPCOfflineView*> RoadPlayer::People(std::string_view kind) {
  std::vector<NPCOfflineView*> people;
  for (const Ref<OffLineCharactorView>& view : LNPCGlobalInfo::Manager()._ListView) {
    auto* npc = dynamic_cast<NPCOfflineView*>(view.Get());
    if (npc && npc->Owner().IsActive() && npc->Owner().name.starts_with(kind)) people.push_back(npc);
  }
  return people;
}

std::vector<Ref<NPCOfflineView>> RoadPlayer::Foes() {
  std::vector<Ref<NPCOfflineView>> foes;
  for (NPCOfflineView* npc : People())
    if (!npc->IsDead() && npc->Numbers().dmg > 0 && npc->battleData.battleType == NPCBattleType::Active)
      foes.push_back(npc);
  return foes;
}

std::vector<Ref<NPCOfflineView>> RoadPlayer::Chasers(float within) {
  auto chasers = Foes();
  std::erase_if(chasers, [within](const auto& foe) {
    return foe->battleData.target != &Hero() || DistanceTo(foe->Owner()) > within;
  });
  std::ranges::sort(chasers, {}, [](const auto& foe) { return DistanceTo(foe->Owner()); });
  return chasers;
}

bool RoadPlayer::IsOver() {
  return Hero().IsDead() || OffLineScene::Current()->IsClosed();
}

bool RoadPlayer::IsLosing() {
  constexpr float kEnough[] = {0, 0.3f, 0.5f, 0.75f};  // by the number of chasers
  // The last entry also stands for more than three chasers. With two of them within 8, the hero is
  // losing below half his health; with none, the limit of 0 keeps him from losing.
  return Hero().HpRate() < kEnough[std::min(Chasers(8).size(), std::size(kEnough) - 1)];
}

bool RoadPlayer::WalkTo(Vec3 goal, FunctionRef<bool()> arrived) {
  return kHero.WalkTo(goal, arrived);
}

bool RoadPlayer::WalkTo(Vec3 goal, float near) {
  return WalkTo(goal, [&] { return GroundDistance(Hero().Position(), goal) < near; });
}

bool RoadPlayer::Search(BoxCollectionUnit& box) {
  if (!WalkTo(box.Point(), 1.3f)) return false;
  Player::Press(Key::E);
  return OnFoot::Await([] { return Hero().Doing() == Behaviour::SearchList; }, 5);
}

bool RoadPlayer::GoIn(SearchDoorObj& door) {
  if (!WalkTo(door.Owner().Position(), 0.8f)) return false;
  Player::Press(Key::E);
  const bool inside = OnFoot::Await([] { return Hero().Doing() == Behaviour::OpenDoorList; }, 5);
  OnFoot::Live(0.5);
  return inside;
}

void RoadPlayer::AimAt(Vec3 place) {
  kHero.AimAt(place);
}

void RoadPlayer::Fight() {
  for (auto foes = Chasers(kAlert + 2); !foes.empty() && !IsOver() && !IsLosing(); foes = Chasers(kAlert + 2)) {
    if (Hero().Doing() == Behaviour::SearchList) Player::Press(Key::Space);
    const Object& foe = foes[0]->Owner();
    AimAt(foe.Position());
    // The hero closes in between 1.1 and 3.5, and otherwise stands still. At 3 he walks without
    // striking, at 1.5 he does both, and at 1 he only strikes.
    OnFoot::Steer(DistanceTo(foe) > 1.1f && DistanceTo(foe) < 3.5f ? foe.Position() - Hero().Position() : Vec3{});
    Input::FeedKey(Key::Mouse0, DistanceTo(foe) < kStrikingDistance);
    OnFoot::Live(2 * kStride);
  }
  // The loop can end in mid-step with the button held down, so both are let go here.
  OnFoot::Steer({});
  Input::FeedKey(Key::Mouse0, false);
}

void RoadPlayer::TreatHero() {
  if (Hero().HpRate() > 0.65f || !Chasers(9).empty()) return;
  Player::Press(Key::Alpha4);
  OnFoot::Live(2.5);
}

void RoadPlayer::RunForTheExit() {
  bool sprints = true;
  (void)WalkTo(World::Current().FindByName("Exit")->Position(), [&] {
    // Two limits keep him from switching at every step: a sprint lasts until vit is down to 5, and
    // the next one starts only above 40. At 20 he goes on with whatever he was doing.
    sprints = Hero().Numbers().vit > (sprints ? 5 : 40);
    Input::FeedKey(Key::LeftShift, sprints && !Chasers(8).empty());
    return IsOver();
  });
  Input::FeedKey(Key::LeftShift, false);
}

bool RoadPlayer::LetHeroDie() {
  constexpr int kMostFoes = 10;
  // In each round the hero walks up to the nearest foe until it targets him, then waits until he
  // is dead or nobody within 20 is after him. He does not strike back.
  for (int foe = 0; foe < kMostFoes && !IsOver(); ++foe) {
    if (Foes().empty()) SendAFoe();
    const auto foes = Foes();
    const auto nearest = std::ranges::min_element(foes, {}, [](const auto& npc) { return DistanceTo(npc->Owner()); });
    const Ref<NPCOfflineView> killer = *nearest;
    (void)WalkTo(killer->Position(), [&] { return IsOver() || !killer || killer->battleData.target == &Hero(); });
    (void)OnFoot::Await([&] { return IsOver() || Chasers(20).empty(); }, 120);
  }
  return Hero().IsDead();
}

NPCOfflineView& RoadPlayer::SendAFoe() {
  const auto beside = NavMesh::Active()->Nearest(Hero().Position() + Vec3{2, 0, 0});
  Object& foe = Copy(*LoadTemplate("Scene/Road/People/warden"), beside.value().position, {});
  OnFoot::Live(kStride);
  return *foe.Get<NPCOfflineView>();
}

void RoadPlayer::LookAround() {
  looted = 0;
  // The counts are kept by address, so an old one could otherwise pass to a new box at the same
  // place in memory.
  tries_.clear();
  boxes_ = OffLineScene::Current()->goods;
  std::erase_if(boxes_, [](const Ref<Object>& box) { return !box || box->name == "Bricks" || box->name == "Safe"; });
}

Ref<Object> RoadPlayer::NextBox(bool careful) {
  const std::vector<Ref<NPCOfflineView>> foes = Foes();
  std::erase(boxes_, nullptr);
  // Effort is a distance with penalties. A box 12 away, tried once and with one foe within 7,
  // costs 12 + 10 + 25 = 47 if careful, and 22 if not.
  const auto effort = [&](const Ref<Object>& box) {
    const auto guards = std::ranges::count_if(
        foes, [&](const auto& foe) { return GroundDistance(foe->Position(), box->Position()) < 7; });
    const float distance = DistanceTo(*box) + 10 * float(tries_[box.Get()]);
    return !careful ? distance : distance + 25 * float(guards) + (box->name == "Hamper" ? 60 : 0);
  };
  const auto next = std::ranges::min_element(boxes_, {}, effort);
  return next == boxes_.end() ? nullptr : *next;
}

void RoadPlayer::Loot(const Ref<Object>& box, bool careful) {
  const auto isDisturbed = [&] { return IsOver() || !box || (careful && !Chasers(kAlert).empty()); };
  // The seventh attempt gives the box up without counting it as looted. Until then, a failed
  // attempt leaves it in the list, where its count makes NextBox favour others.
  if (++tries_[box.Get()] > 6) return void(std::erase(boxes_, box));
  // The place is copied because the box may vanish while the hero is walking.
  const Vec3 place = box->Position();
  (void)WalkTo(place, [&] { return isDisturbed() || GroundDistance(Hero().Position(), place) < 1.3f; });
  if (isDisturbed()) return;
  if (box->Get<BoxCollectionUnit>()->IsWorthSearching()) {  // false if another character has emptied the box
    Player::Press(Key::E);
    (void)OnFoot::Await([&] { return isDisturbed() || Hero().Doing() == Behaviour::SearchList; }, 6);
    if (Hero().Doing() != Behaviour::SearchList) return;
    Player::Press(Key::Space);
    OnFoot::Live(0.1);
  }
  std::erase(boxes_, box);
  ++looted;
}

}  // namespace game::offline
