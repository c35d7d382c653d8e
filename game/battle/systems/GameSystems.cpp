/*
 * Fixes the order in which the systems of a battle run, as nested lists whose sequence is the
 * order. Frame control comes first because it hands out the commands; then come the prediction,
 * the monsters and the truth, and then the lag check, which needs the pose that the truth has just
 * written. Within a pass, behaviours come before motion, since they may still change the command
 * that the motion systems carry out. In the truth, position comes before oil and containers, so
 * reach is judged from where the player now stands. Both passes list their behaviours in the same
 * order; keep them alike, or prediction and truth may settle one command differently.
 */
#include "game/battle/systems/GameSystems.h"

#include "game/battle/monsters/MonsterSystems.h"
#include "game/battle/systems/Combat.h"
#include "game/battle/systems/FrameSystems.h"
#include "game/battle/systems/Handwork.h"
#include "game/battle/systems/Looting.h"
#include "game/battle/systems/Movement.h"
#include "game/battle/systems/Strategy.h"
#include "game/battle/systems/ViewSystems.h"

namespace game {
namespace {

// The order of Children is the order of running. A FeatureOf is built from the contexts alone,
// just as a system is, so one list can stand as a child in another.
template <class... Children>
struct FeatureOf : Feature {
  explicit FeatureOf(Contexts& contexts) { Add<Children...>(contexts); }
};

// The first system that owns a state handles its entry or exit. So the systems for what happens to a player (death,
// stun, a fall, a flinch) come before those for what the player does.
using OPBehaviorSystems =
    FeatureOf<OPDeadSystem, OPStunSystem, OPLayDownSystem, OPHurtSystem, OPListItemSystem, OPPickItemSystem,
              OPUseItemSystem, OPChangeWeaponSystem, OPComposeSystem, OPRepairSystem, OPSetTrapSystem,
              OPThrowStoneSystem, OPAttackSystem, OPDefenceSystem, OPMoveSystem, OPIdleSystem>;
using OPMotionSystems = FeatureOf<OPPositionSystem, OPRotationSystem, OPJoggingSystem, OPVitRecoverSystem,
                                  OPAtkSkillCdSystem, OPThrowStoneCdSystem>;
using PredictionSystems = FeatureOf<OPStrategySystem, OPRequestSystem, OPBehaviorSystems, OPMotionSystems>;

using TSBehaviorSystems =
    FeatureOf<TSDeadSystem, TSStunSystem, TSLayDownSystem, TSHurtSystem, TSListItemSystem, TSPickItemSystem,
              TSUseItemSystem, TSChangeWeaponSystem, TSComposeSystem, TSRepairSystem, TSSetTrapSystem,
              TSThrowStoneSystem, TSAttackSystem, TSDefenceSystem, TSMoveSystem, TSIdleSystem>;
using TSMotionSystems =
    FeatureOf<TSPositionSystem, TSRotationSystem, TsUseOilSystem, TSDropItemSystem, TSNoAttackCdSystem,
              TsUseRecoveHpSystem, TsUseRecoverVitSystem, TSGetListItemSystem, TSGetTargetListItemSystem,
              TSJoggingSystem, TSVitRecoverSystem, TSAtkSkillCdSystem, TSThrowStoneCdSystem>;
using ReconciliationSystems = FeatureOf<TSStrategySystem, TSRequestSystem, TSBehaviorSystems, TSMotionSystems>;

// TruthSystems are the monsters' minds.
using TruthSystems = FeatureOf<MonsLiveSystem, MonsDeadSystem, MonsAISearchSystem, MonsAIGetTargetSystem,
                               MonsAITakeFoodSystem, MonsAITameSystem>;

using FrameControlSystems = FeatureOf<FrameOperateSystem, FrameSyncSystem, FrameDestroySystem>;
using TruthUnreality = FeatureOf<PredictionSystems, TruthSystems, ReconciliationSystems>;
using LagCompensationSystems = FeatureOf<LagRecordSystem, LagContrastSystem>;
using GameServerSystem = FeatureOf<FrameControlSystems, TruthUnreality, LagCompensationSystems>;

using EventSystems = FeatureOf<ReadyEventSystem, ViewAnimEventSystem, ViewAnimSpeedEventSystem,
                               ViewEquipBodyIdEventSystem, ViewEquipHandIdEventSystem, ViewEquipHeadIdEventSystem,
                               ViewWeaponBagIdEventSystem, ViewWeaponUseIdEventSystem>;
using GameSceneSystems = FeatureOf<ScenePlayerSystem, SceneMonsterSystem>;

}  // namespace

GameSystems::GameSystems(Contexts& contexts) {
  HOOK_NEW(contexts);
  // The view and scene systems follow the game logic, so they run after both passes and the lag
  // check.
  Add<GameServerSystem, EventSystems, GameSceneSystems>(contexts);
}

}  // namespace game
