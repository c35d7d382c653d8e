// ShownBattle is the fixture of a match's scene that starts by itself, as with ./play --scene, and is played by keys
// and pointer. The robots stand still, and the HUD is hidden.
#pragma once

#include <fmt/ranges.h>
#include <gmock/gmock.h>

#include "engine/render/Camera.h"
#include "engine/render/Lighting.h"
#include "engine/scene/Scenes.h"
#include "game/battle/input/InputService.h"
#include "game/battle/lockstep/LagService.h"
#include "game/battle/rules/PlayerService.h"
#include "game/battle/rules/ToolsService.h"
#include "game/battle/scene/PVPScene.h"
#include "game/battle/views/ViewService.h"
#include "game/framework/ui/UIWindows.h"
#include "tests/support/Battles.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/WorldTest.h"

namespace game {

class ShownBattle : public WorldTest {
 protected:
  // A complaint left over at the end fails the test. One that provokes complaints on purpose has
  // to take them itself before it ends.
  ~ShownBattle() override { EXPECT_THAT(TakeComplaints(), testing::IsEmpty()); }

  void Enter(const std::string& scene) {
    // Seeded before the scene loads, so that chance runs alike in each run.
    Random::Seed(5);
    // Scene, lockstep and launcher are tested in this order because each is reached through the
    // one before. The throw ends the test here, as own would still be null.
    if (!Scenes::Load(scene) ||
        !RunUntil([] { return Scene() && Scene()->lockstep && Scene()->lockstep->launcher.IsRunning; }))
      throw std::runtime_error(fmt::format("{} does not start: {}", scene, fmt::join(TakeComplaints(), "\n")));
    UIWindows::CutCanvas(true);
    for (PlayerEntity* player : AllPlayers()) {
      // This also stops the tree of the player's own hero. A test that wants a robot to move
      // enables its tree again.
      if (const auto* tree = player->Find<BehaviorComponent>()) tree->value->SetEnabled(false);
      player->role().allRoleProps[Prop_PVP::MOVE_SPEED].ReplaceValue(0, 4, true);
    }
    PerWorld<Lighting>().shadows = true;  // for the pictures
    own = Service<PlayerService>().mainPlayer.Get();
    RunSeconds(1);
  }

  // The plan has to be in place before Enter loads the scene that uses it.
  void EnterArena(bool withMonsters = false) {
    AddContent("Plans/Battles/Hospital.txt", ArenaPlan(GameSceneID::PVP_Fuel_Hsp, withMonsters));
    Enter("Hospital");
  }

  // Put also waits until the camera has arrived.
  void Put(PlayerEntity* player, FPVec3 position, FPVec3 facing = {0, 0, 1}) {
    // A place is kept by the body, the component, the grid, the lag service and the view. All are
    // set together, lest one of them draw the player back.
    PhysicScript& body = *player->truth().Phycis;
    body.quadTrans.position = player->Get<TSPositionComponent>().value = position;
    player->Get<TSRotationComponent>().value = facing;
    Service<ToolsService>().SyncNowGrid(body, position);
    Service<LagService>().UpdateExtraCmd(*player, {player->state(), position, facing});
    ViewOf(player).PortalPosition(position.ToFloat());
    // The own hero also has a prediction, a trigger and a camera, which would otherwise still
    // belong to the old place.
    if (player->isMain()) {
      Service<LagService>().ResetPrediction(*player);
      Input().ResetTrigger(BattleWorld::Current().map->GetNodeGridOnMap(position));
      Scene()->CameraOpen(player->truth().roomId);
    }
    RunSeconds(0.3);
  }

  void Hold(Key key, double seconds) {
    ui::Player::Hold(key, true);
    RunSeconds(seconds);
    ui::Player::Hold(key, false);
  }

  // The result holds only for the camera's present place, so point after Put and not before.
  static void PointAt(FPVec3 place) {
    const Vec3 point = Camera::Main()->WorldToScreen(place.ToFloat());
    ui::Player::MoveTo({point.x, point.y});
  }

  static PVPScene* Scene() { return LevelScene::Scene<PVPScene>(); }
  static InputService& Input() { return static_cast<InputService&>(Service<IInputService>()); }
  // Throws std::bad_cast if the player's view is of another type.
  static ViewPlayer& ViewOf(PlayerEntity* player) { return dynamic_cast<ViewPlayer&>(player->view()); }

  // Null until Enter has succeeded.
  PlayerEntity* own = nullptr;
};

}  // namespace game
