// The parts of a running battle that scripts can reach.
#include <gmock/gmock.h>

#include "game/scene/GameScene.h"
#include "tests/support/MotelTest.h"

namespace game {
namespace {

// Drives a match from Lua and compares what scripts see with the text expected. Says turns the
// results of a snippet into one string, so a table of snippets and answers can be checked in a
// single loop. The hooks go in before the scene loads, because they note things that happen during
// loading. Values shared between calls are Lua globals and outlive the snippet that set them.
class BattleScripts : public MotelTest {
 protected:
  // The snippet runs inside a function of its own, so it needs a return to say anything. The count
  // in all.n keeps nils at the end, which a plain length may lose: returning nil twice gives "nil
  // nil".
  std::string Says(const std::string& text) {
    return Lua("local all = table.pack((function() " + text +
               " end)()); for i = 1, all.n do all[i] = tostring(all[i]) end; return table.concat(all, ' ')")
        .As<std::string>();
  }
};

TEST_F(BattleScripts, ReachItsMapItsThingsAndItsFigures) {
  Lua(R"(heard = {}
         for _, id in ipairs{PVPSceneCheck.SceneMapReady, PVPSceneCheck.NodeCollisionReady} do
           Bus.Listen(id, function() table.insert(heard, id) end)
         end
         replace(SceneGoods, "SetMap", function(self, map) setMap = map; self.map = map end))");
  GameScene::scene()->ToScene(GameSceneID::PVP_Fuel_Hsp);
  WaitForScene(GameSceneID::PVP_Fuel_Hsp);
  // ResetSearch is replaced only once the scene stands, so searched comes from a call made in the
  // half second that follows.
  Lua(R"(contexts = Contexts.sharedInstance()
         monster, player = contexts.monster:GetEntities()[1], contexts.player:GetEntities()[1]
         replace(PVPSceneMap, "ResetSearch", function(self) searched = self end))");
  RunSeconds(0.5);

  // The order matters, as the cases share one Lua state: ThingCheck has to be nil in one case
  // before the next assigns it.
  const std::pair<const char*, const char*> cases[] = {
      {"return table.unpack(heard)", "51029 51030"},
      {"return setMap == PVPSceneMap.map, searched == PVPSceneMap.map", "true true"},
      {"return GameServices.sharedInstance():GetService('IInputService').map == PVPSceneMap.map", "true"},
      {"local all = GameServices.sharedInstance(); return all:GetService('InputService') ~= nil, "
       "all:GetService('LiveService') ~= nil and all:GetService('ILiveService') == all:GetService('LiveService'), "
       "all:GetService('IDoorService')",
       "true true nil"},
      {"return SceneGoods.goods.ThingCheck, SceneGoods.goods.loader('DataCenter', 'nowhere')", "nil nil"},
      {"SceneGoods.goods.ThingCheck = function(thing) return thing.id == 3 end; "
       "return SceneGoods.goods.ThingCheck({id = 3}), SceneGoods.goods.ThingCheck({id = 4})",
       "true false"},
      {"return monster.body:CanMove({1e9, 0, 0}), monster.view.value:CanMove({1e9, 0, 0})", "false false"},
      {"local figure = monster.view.value; figure:UpdateTame(); figure.stateTime = 2; "
       "return figure.stateTime == monster.body.stateTime, figure.quadTrans == monster.body.quadTrans",
       "true true"},
      {"return player.view.value, monster.view.value", "ViewPlayer ViewMonster"},
      {"local thing = SceneGoods.goods:AddThingStatePVP(1, GoodsType.ThingSpecial, {}, {0, 0, 1}); "
       "thing.tspvp.TriggerEnter:Add(print); return thing.tspvp",
       "TSPVP_Trigger"},
      {"local working = BehaviorWorking(); working:SetStateNode({0.5}, {function() fired = true end}); "
       "working.stateTime = 1; working:ExecuteStateNode(); return fired",
       "true"},
  };
  for (const auto& [text, answer] : cases) EXPECT_EQ(Says(text), answer) << text;

  // The two hooks are removed before the listener is tried. It counts its calls in ready, and
  // setting isReady once must give 1.
  Lua(R"(replace(PVPSceneMap, "ResetSearch", nil)
         replace(SceneGoods, "SetMap", nil)
         function onReady(entity) ready = (ready or 0) + 1 end
         flag = contexts.game:CreateEntity()
         flag:AddReadyListener(onReady)
         flag.isReady = true)");
  RunSeconds(0.5);
  // The same function value has to be passed for removal as for adding, which is why onReady is a
  // global.
  EXPECT_EQ(Says("flag:RemoveReadyListener(onReady); return ready, flag.hasReadyListener"), "1 false");
}

}  // namespace
}  // namespace game
