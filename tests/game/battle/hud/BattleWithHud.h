// BattleWithHud is the fixture of a shown battle with its windows in view.
#pragma once

#include "game/core/GlobalConfig.h"
#include "game/framework/MsgCenter.h"
#include "tests/game/battle/views/ShownBattle.h"

namespace game {

class BattleWithHud : public ShownBattle {
 protected:
  // These places are in the arena.
  static constexpr Vec3 kCrate{3, 0, 15}, kStall{18, 0, 15}, kDoor{22, 0, 15}, kStone{4, 0, 12}, kAxe{13, 0, 12},
      kLair{10, 0, 3}, kExit{1, 0, 1};

  void Visit(const std::string& scene) {
    Enter(scene);
    UIWindows::CutCanvas(false);
    RunFrames(2);
  }

  void VisitArena(bool withMonsters = false) {
    std::string plan = ArenaPlan(GameSceneID::PVP_Fuel_Hsp, withMonsters);
    plan.replace(plan.find("p..e"), 1, "j");
    AddContent("Plans/Battles/Hospital.txt", plan);
    Visit("Hospital");
  }

  template <class View>
  static View& Window(WindowID id) {
    return dynamic_cast<View&>(*Ref<IWindow>(UIWindows::Loaded(id)));
  }

  template <class... A>
  static void Post(MsgId id, const A&... values) {
    MsgCenter::SendMsgEasy(id, values...);
  }
};

}  // namespace game
