// The motel's templates have what its code looks for, and leave room to work.
#include "engine/assets/Resources.h"
#include "engine/navigation/NavGrid.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/Model.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvases.h"
#include "game/Common.h"
#include "game/Game.h"
#include "game/base/hud/Headroom.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Outings.h"
#include "game/framework/ui/UIWindows.h"
#include "game/input/camera/SceneCamera.h"
#include "tests/support/MotelTest.h"

namespace game {
namespace {

class MotelArtTest : public WorldTest {
 protected:
  // ExpectNothingMissing draws the whole scene for a moment, so that every model, clip, material and sound is loaded.
  void ExpectNothingMissing() {
    RunFrames(10);
    PerWorld<Graphics>().Collect(Object::Create("Eye").Add<Camera>());
    RunFrames();
    EXPECT_EQ(TakeComplaints(), std::vector<std::string>{});
  }

  static void CheckBuilding(const BuildingFix& type, const std::string& prefab) {
    SCOPED_TRACE(prefab);
    Object* building = CopyTemplate("Scene/Build/" + type.Prefab + "/" + prefab);
    ASSERT_TRUE(building);
    const Bounds reach = building->Get<Collider>()->WorldBounds();
    const Bounds body = building->FindChild("Body")->Get<Collider>()->WorldBounds();
    EXPECT_LT(body.Size().x, float(type.RangeX) + 0.6f);
    EXPECT_LT(body.Size().z, float(type.RangeZ) + 0.6f);

    for (int i = 0; i < 4; ++i) {
      const Object* point = building->FindChild(fmt::format("WorkPoint{}", i));
      ASSERT_TRUE(point && point->ChildCount() == 1);
      const Vec3 knee = point->Position() + Vec3{0, 0.5f, 0};
      EXPECT_TRUE(reach.Contains(knee));
      EXPECT_FALSE(body.Contains(knee));
    }
    for (const EnumMember& state : TypeOf<BuildState>().members) {
      Object* look = building->FindChild("BuildState/" + std::string(state.name));
      ASSERT_TRUE(look) << state.name;
      look->SetActive(true);
    }
  }
};

TEST_F(MotelArtTest, EveryTypeAndLevelOfBuildingHasAFittingTemplate) {
  StaticData& tables = StaticData::Current();
  for (const auto& [id, type] : tables.AllStaticFix<BuildingFix>()) {
    EXPECT_NE(EnumName(BuildType(id)), std::to_string(id)) << "ENUM(BuildType, …) lacks the " << type->BuildingName;
    CheckBuilding(*type, type->Prefab);
  }
  for (const auto& [id, level] : tables.AllStaticFix<BuildingLvFix>())
    CheckBuilding(*tables.StaticFix<BuildingFix>(level->BuildingId), level->Prefab);
  ExpectNothingMissing();
}

TEST_F(MotelArtTest, FiguresEffectsAndTheBackdropAreComplete) {
  for (const char* path : {"Scene/Backdrop", "Scene/Build/Node/Node_Square", "Goods/Special/PVEPortal/PvePortal"})
    EXPECT_TRUE(CopyTemplate(path)) << path;
  for (const std::string& path : Resources::Names("Character", ".json")) EXPECT_TRUE(CopyTemplate(path)) << path;
  ExpectNothingMissing();
}

TEST_F(MotelTest, AStatesSootComesAndGoesWithIt) {
  BuildCell& pump = CellOf(BuildType::WaterPump);
  const Color& tint = pump.Owner().FindChild("Body")->Get<Model>()->colour;
  for (const auto& [state, sooty] :
       {std::pair{BuildState::Destroy, true}, {BuildState::Broken, true}, {BuildState::Normal, false}}) {
    pump.SetState(state);
    RunFrames();
    EXPECT_EQ(tint.r < 1, sooty);
  }
}

TEST_F(MotelTest, TheOffersSignStaysClearOfTheOldManAndItsMarkGoesWithIt) {
  const Vec3 start = OldMan().Position();
  OldMan().SetPosition(CellOf(BuildType::CrushMachine).Owner().Position() + Vec3{-1, 0, 3});
  RunSeconds(3);
  ASSERT_TRUE(world.FindByName("PlotMark(Clone)"));
  const Vec3 head = UIWindows::WorldToCanvasPoint(OldMan().Position() + Vec3{0, 1.75f, 0});
  EXPECT_GT(world.FindByName("InteractTarget")->Position().y, head.y);
  BuildScene& motel = *BuildScene::Current();
  motel.camera()->followTarget = &CellOf(BuildType::CrushMachine).Owner();
  RunFrames(2);
  EXPECT_FALSE(world.FindByName("InteractTarget")) << "the camera is elsewhere, as at night";
  motel.camera()->followTarget = motel.oldMan;
  RunFrames(2);
  EXPECT_TRUE(world.FindByName("InteractTarget"));
  OldMan().SetPosition(start);
  RunSeconds(0.2);
  EXPECT_FALSE(world.FindByName("PlotMark(Clone)"));
}

TEST_F(MotelTest, NothingCanBeBuiltOnSceneryAndNoBuildingStartsThere) {
  const BuildSceneMap& map = *Motel().buildMap;
  for (const auto& [guid, building] : model::Buildings().allBuildings) {
    BuildCell& cell = *BuildCell::Of(*building);
    if (!StaticData::Current().StaticFix<BuildingFix>(building->buildingID)->CanBeMoved) continue;
    cell.Release();
    const auto [center, width, depth] = cell.TurnedFootprint();
    EXPECT_TRUE(Motel().buildMap->ShowNodeState(center, width, depth, false)) << EnumName(cell.buildingID);
  }

  Conjure(BuildType::Desk, {19, 15});  // on the camp fire, where an old account may have one
  ClearTheYard();
  RunFrames(2);
  for (int x = map.buildSpaceMin.x; x <= map.buildSpaceMax.x; ++x) {
    for (int z = map.buildSpaceMin.y; z <= map.buildSpaceMax.y; ++z) {
      const Vec3 knee = map.GetNodeGrid({x, z})->nodePosition + Vec3{0, 0.6f, 0};
      if (Physics::OverlapSphere(knee, 0.25f, {.triggers = false, .movers = false}).empty()) continue;
      EXPECT_FALSE(Motel().buildMap->ShowNodeState({x, z}, {}, {}, false)) << x << ", " << z;
    }
  }

  // Portals that open later count, too: the player must not be able to build on their places before.
  for (const auto& [number, portal] : StaticData::Current().AllStaticFix<PVEPortalFix>()) {
    const Vec3 fromCorner = Vec3{float(portal->PosX), 0, float(portal->PosZ)} - map.GetNodeGrid({0, 0})->nodePosition;
    EXPECT_FALSE(Motel().buildMap->ShowNodeState({int(fromCorner.x), int(fromCorner.z)}, {}, {}, false)) << number;
  }
}

TEST_F(MotelTest, TheAvatarIsSeenWhereverItStandsAndSoIsMuchOfTheYard) {
  std::vector<ui::Area> plates;
  for (const HudPlate* plate : UIWindows::canvas()->Owner().GetAllBelow<HudPlate>())
    if (ui::IsShown(plate->Owner())) plates.push_back(ui::Rectangle::Of(plate->Owner()).ScreenArea());
  ASSERT_GT(plates.size(), 10u);
  const ui::Area picture{{}, ui::ScreenSize()};
  const auto placeOf = [](Vec3 point) {
    const Vec3 pixel = UIWindows::WorldToCanvasPoint(point);
    return Vec2{pixel.x, pixel.y};
  };
  const auto standAt = [](Vec3 place) {
    OldMan().SetPosition(place);
    Motel().camera()->SetFollowTarget(&OldMan(), true);
  };

  const NavGrid& land = *NavGrid::Active();
  std::string hidden;
  for (float x = 21; x <= 79; x += 0.5f) {
    for (float z = 30; z <= 70; z += 0.5f) {
      if (!land.IsFree({x, 0, z})) continue;
      standAt({x, 0, z});
      const Vec2 feet = placeOf({x, 0, z}), head = placeOf({x, 1.8f, z});
      const ui::Area man{{feet.x - 20, feet.y - 20}, {head.x + 20, head.y}};
      if (man.Within(picture).Size() != man.Size() ||
          std::ranges::any_of(plates, [&man](const ui::Area& plate) { return !plate.Within(man).IsEmpty(); }))
        hidden += fmt::format("{},{} ", x, z);
    }
  }
  EXPECT_EQ(hidden, "");

  const struct {
    Vec3 place;
    int percent;
  } cases[] = {{{50, 0, 50}, 70}, {{22, 0, 31}, 55}, {{78, 0, 31}, 50}, {{72, 0, 68}, 25}};
  for (const auto& [place, percent] : cases) {
    standAt(place);
    int cells = 0;
    for (int i = 0; i < 58 * 40; ++i)
      cells += picture.Contains(placeOf(Motel().buildMap->GetNodeGrid({i / 40, i % 40})->nodePosition));
    EXPECT_GE(cells * 100 / (58 * 40), percent) << place.x << ", " << place.z;
  }
}

}  // namespace
}  // namespace game
