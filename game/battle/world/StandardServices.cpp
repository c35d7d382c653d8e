// The services that every battle has, in the order in which they start.
#include "game/battle/goods/BonusService.h"
#include "game/battle/lockstep/Edges.h"
#include "game/battle/lockstep/FrameService.h"
#include "game/battle/lockstep/LagService.h"
#include "game/battle/rules/AttackService.h"
#include "game/battle/rules/Buffs.h"
#include "game/battle/rules/ComposeService.h"
#include "game/battle/rules/EquipService.h"
#include "game/battle/rules/FlyItemService.h"
#include "game/battle/rules/HpService.h"
#include "game/battle/rules/ItemService.h"
#include "game/battle/rules/LiveService.h"
#include "game/battle/rules/MonsterService.h"
#include "game/battle/rules/Noise.h"
#include "game/battle/rules/PlayerService.h"
#include "game/battle/rules/RandomService.h"
#include "game/battle/rules/ToolsService.h"

namespace game {
namespace {

// The fold over the comma operator runs from left to right, so the services are registered in
// exactly the order in which the template arguments name them.
template <class... S>
void AddEach(Services& services) {
  (services.AddService<S>(), ...);
}

}  // namespace

GameServices::GameServices() {
  HOOK_NEW();
  // Each class here is both key and implementation, so even IInputService and IViewService must be
  // default-constructible. A later AddService under one of these keys replaces the form made here
  // and keeps its place in the order. Moving a name in this list changes when its DoInit, DoAwake
  // and DoStart run.
  AddEach<LiveService, PlayerService, VitService, ItemService, HpService, EquipService, ComposeService, AttackService,
          SoundService, IInputService, FrameService, LagService, BonusService, NoiseService, PVPBuffService,
          FlyItemService, MonsterService, RandomService, ToolsService, IViewService, StateService>(*this);
}

}  // namespace game
