// Facility has what differs between the five kinds of building that can be strengthened.
#pragma once

#include "game/data/tables/TxT.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/framework/MessageIds.h"
#include "game/framework/ui/WindowID.h"

namespace game {

struct Facility {
  struct Messages {
    MsgId open = 0, updateEnter = 0, updateStrengthen = 0, updateMain = 0;
  };

  struct Words {
    TxT title{}, state{}, mainButton{}, strengthenTitle{};
    TxT effect1{}, effect2{};  // effect2 is empty if there is only one effect
    TxT effectValue = TxT::build_strengthen_EffectTimes;
    TxT mainButtonInUse{};  // empty if it says the same as `mainButton`
  };

  BuildType type{};
  WindowID strengthenWindow{};
  std::optional<WindowID> mainWindow{};
  Messages messages{};
  Words words{};

  static const Facility* Of(BuildType type);
};

}  // namespace game
