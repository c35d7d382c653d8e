/*
 * Sets up a single stop and arranges it for a test: who is there, where the hero stands and who
 * chases him. Enter comes first, because the other helpers work on the scene that it loads.
 */
#include "tests/support/StopTest.h"

#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Outings.h"
#include "game/offline/units/NpcUnitFactory.h"
#include "tests/support/KeyWatch.h"

namespace game::offline {

std::vector<std::string> StopTest::AllStops() {
  const World world;  // AllStops is called before any test has a world
  std::vector<std::string> stops;
  for (const auto& [id, stop] : StaticData::Current().AllStaticFix<OffLineSceneFix>()) stops.push_back(stop->SceneName);
  return stops;
}

void StopTest::Enter(const std::string& scene) {
  // A fixed seed, set before the scene loads, makes its random choices repeatable.
  Random::Seed(7);
  Scenes::Load(scene);
  PerWorld<KeyWatch>();
  RunFrames(5);
  // Without a stop, the complaints logged so far become the error's text, as they may tell why.
  if (!OffLineScene::Current()) throw std::runtime_error(fmt::format("{}", fmt::join(TakeComplaints(), "\n")));
}

BoxCollectionUnit& StopTest::Box(std::string_view kind) {
  for (const Ref<Object>& box : OffLineScene::Current()->goods)
    if (box && box->name.starts_with(kind)) return *box->Get<BoxCollectionUnit>();
  throw std::runtime_error(fmt::format("there is no box {}", kind));
}

void StopTest::SendAway(std::string_view butThisKind) {
  for (NPCOfflineView* npc : People())
    if (npc->Owner().name != butThisKind) Destroy(&npc->Owner());
  // The spawner goes too, or it could bring in new characters after the others have left.
  if (const auto* spawner = world.FindByType<NpcUnitFactory>()) Destroy(&spawner->Owner());
  RunFrames();
}

void StopTest::PutHero(Vec3 place) {
  Hero().m_Agent->Warp(place);
  RunSeconds(0.2);
}

NPCOfflineView& StopTest::AddChaser() {
  NPCOfflineView& foe = SendAFoe();
  if (!RunUntil([&] { return foe.IsAfter(Hero()); }, 1)) throw std::runtime_error("the foe does not chase the hero");
  return foe;
}

}  // namespace game::offline
