#include "tests/support/StopTest.h"

#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "game/input/camera/ViewHeading.h"
#include "game/offline/units/NpcUnitFactory.h"

namespace game::offline {

void StopTest::Enter(const std::string& scene) {
  Random::Seed(7);
  Scenes::Load(scene);
  RunFrames(5);
  if (!OffLineScene::Current()) throw std::runtime_error(fmt::format("{}", fmt::join(TakeComplaints(), "\n")));
}

std::vector<NPCOfflineView*> StopTest::People(std::string_view kind) {
  std::vector<NPCOfflineView*> people;
  for (const Ref<OffLineCharactorView>& view : LNPCGlobalInfo::Manager()._ListView) {
    auto* npc = dynamic_cast<NPCOfflineView*>(view.Get());
    if (npc && npc->Owner().IsActive() && npc->Owner().name.starts_with(kind)) people.push_back(npc);
  }
  return people;
}

BoxCollectionUnit& StopTest::Box(std::string_view kind) {
  for (const Ref<Object>& box : OffLineScene::Current()->goods)
    if (box && box->name.starts_with(kind)) return *box->Get<BoxCollectionUnit>();
  throw std::runtime_error(fmt::format("there is no box {}", kind));
}

void StopTest::SendAway(std::string_view butThisKind) {
  for (NPCOfflineView* npc : People())
    if (npc->Owner().name != butThisKind) Destroy(&npc->Owner());
  if (const auto* spawner = world.FindByType<NpcUnitFactory>()) Destroy(&spawner->Owner());
  RunFrames();
}

void StopTest::PutHero(Vec3 place) {
  Hero().m_Agent->Warp(place);
  RunSeconds(0.2);
}

void StopTest::Steer(Vec3 way) {
  constexpr float kHalfwayBetweenKeys = 0.38f;
  const Vec3 onScreen = ViewHeading().Inverse() * way.Flat().Normalized();
  Input::FeedKey(Key::D, onScreen.x > kHalfwayBetweenKeys);
  Input::FeedKey(Key::A, onScreen.x < -kHalfwayBetweenKeys);
  Input::FeedKey(Key::W, onScreen.z > kHalfwayBetweenKeys);
  Input::FeedKey(Key::S, onScreen.z < -kHalfwayBetweenKeys);
}

bool StopTest::WalkTo(Vec3 goal, FunctionRef<bool()> arrived) {
  constexpr double kKeepsToAWay = 2;  // seconds; of two equal ways he must not choose anew at every step
  for (int plan = 0; plan < 30 && !arrived(); ++plan) {
    std::vector<Vec3> corners = NavMesh::Active()->FindPath(Hero().Position(), goal).value().corners;
    corners.push_back(goal);
    size_t next = 1;
    for (double walked = 0; walked < kKeepsToAWay && !arrived(); walked += kStride) {
      if (next + 1 < corners.size() && GroundDistance(corners[next], Hero().Position()) < 0.15f) ++next;
      // Eight directions cannot hit a corner exactly; without some wavering he might dither beside one for ever.
      Steer(Quat::Euler({0, 30 * float(std::sin(walked * 7)), 0}) * (corners[next] - Hero().Position()));
      RunFrames(1, kStride);
    }
  }
  Steer({});
  RunFrames(2);
  return arrived();
}

bool StopTest::WalkTo(Vec3 goal, float near) {
  return WalkTo(goal, [&] { return GroundDistance(Hero().Position(), goal) < near; });
}

bool StopTest::Search(BoxCollectionUnit& box) {
  if (!WalkTo(box.Point(), 1.3f)) return false;
  ui::Player::Press(Key::E);
  return RunUntil([] { return Hero().Doing() == Behaviour::SearchList; }, 5);
}

bool StopTest::GoIn(SearchDoorObj& door) {
  if (!WalkTo(door.Owner().Position(), 0.8f)) return false;
  ui::Player::Press(Key::E);
  const bool inside = RunUntil([] { return Hero().Doing() == Behaviour::OpenDoorList; }, 5);
  RunSeconds(0.5);
  return inside;
}

void StopTest::AimAt(Vec3 place) {
  const Vec3 hero = Camera::Main()->WorldToScreen(Hero().Position());
  const Vec3 way = ViewHeading().Inverse() * (place - Hero().Position()).Flat().Normalized() * 100;
  Input::FeedPointer({hero.x + way.x, hero.y + way.z});
}

}  // namespace game::offline
