// How each request record is sent, and the list that makes them known to scripts.
#include "game/net/requests/Requests.h"

#include "game/app/GameSceneID.h"
#include "game/net/requests/AccountRequests.h"
#include "game/net/requests/ArmRequests.h"
#include "game/net/requests/BuildingRequests.h"
#include "game/net/requests/DayRequests.h"
#include "game/net/requests/ExpeditionRequests.h"
#include "game/net/requests/FacilityRequests.h"
#include "game/net/requests/HeroRequests.h"
#include "game/net/requests/SampleRequests.h"

// The common case: every field, to the record's own route.
#define SENDS(Record, Method)    \
  bool Record::Method() const {  \
    HOOK(&Record::Method, this); \
    return Send(*this);          \
  }

namespace game {

// The second argument must be the method's name exactly as the record's header declares it.
// DungeonPutItemRequest and DungeonRemoveRequest therefore pass Requset, and correcting the
// spelling here alone would break the build. A record whose route depends on an argument cannot
// use the macro and is written out further down.
SENDS(PBOverdraftRequest, Request)
SENDS(ReceiveGasRequset, Request)
SENDS(AliveDayRequest, Request)
SENDS(ShopsRequest, Request)
SENDS(SeekSalvationRequest, Request)
SENDS(HelpSalvation, Request)

SENDS(ArmEquipEnhanceRequest, Request)
SENDS(ArmEquipUpgradeRequest, Request)
SENDS(ArmEquipUsePartRequest, Request)
SENDS(ArmEquipRemovePartRequest, Request)
SENDS(BadgeEnhanceRequest, Request)

SENDS(BuildConstructionRequest, Request)
SENDS(MoveConstructionRequest, Request)
SENDS(RepairBuilding, Request)
SENDS(DefenseDoorRequest, Request)

SENDS(DayAndNightRequest, Request)
SENDS(ClearHistoryRequest, Request)

SENDS(CarUpdateRequest, Request)
SENDS(DungeonStartRequest, Request)
SENDS(DungeonStartFightRequest, Request)
SENDS(DungeonFinishFightRequest, Request)
SENDS(DungeonPutItemRequest, Requset)
SENDS(DungeonRemoveRequest, Requset)
SENDS(DungeonUpdateRequest, Request)
SENDS(DungeonFinishRequest, Request)
SENDS(DungeonSingleStartRequest, Request)
SENDS(DungeonSingleFinishRequest, Request)
SENDS(PVE_IslandStartRequest, Request)
SENDS(PVE_IslandFinishRequest, Request)

SENDS(EnhanceConstructionRequest, Request)
SENDS(EnhanceUpgradeConstructionRequest, Request)
SENDS(PlantAddSeedsRequest, Request)
SENDS(PlantSeedStartRequest, Request)
SENDS(CookRequest, Request)
SENDS(ProduceDrug, Request)
SENDS(TowerCoreRequest, Request)

SENDS(HeroStatusRequest, Request)
SENDS(UsePropRequest, Request)
SENDS(RecoveryHungerRequest, Request)
SENDS(StartOfflineTrainRequest, Request)
SENDS(PauseOfflineTrainRequest, Request)
SENDS(ResumeOfflineTrainRequest, Request)
SENDS(OemHandlerStartRequest, Request)
SENDS(OemHandlerPauseRequest, Request)
SENDS(OemHandlerResumeRequest, Request)

bool AppointedPersonRequest::Request(BuildState job) const {
  HOOK(&AppointedPersonRequest::Request, this, job);
  // The body is built by hand because the same two values go to one of three routes, chosen by the
  // job.
  JsonObject body;
  body.Add("buildingGUID", buildingGUID);
  // Without items the key is left out of the message altogether, rather than sent as an empty
  // value.
  if (items) body.Add("items", *items);
  // The job picks the route and the handler of the reply together. Repairing, for example, sends
  // to logic.buildHandler.repaire, and the answer goes to UpdateRepaireOK.
  switch (job) {
    case BuildState::LevelUping:
      return NetRequest::Request({"logic.buildHandler.upgrade", "UpdateUpgradeOK"}, body);
    case BuildState::Repairing:
      return NetRequest::Request({"logic.buildHandler.repaire", "UpdateRepaireOK"}, body);
    case BuildState::Tearing:
      return NetRequest::Request({"logic.buildHandler.tear", "UpdateTearOK"}, body);
    // Any other state, BuildState::Building among them, has no route here: nothing is sent and the
    // caller gets false.
    default:
      return false;
  }
}

// Asks the server whether a timed job is finished. Only Building and Tearing can be asked about,
// and each overrides the route and the reply handler of the common Send and marks the request
// quiet. Unlike AppointedPersonRequest, it has no case for LevelUping or Repairing.
bool BuildTimeCheckRequest::Request(BuildState job) const {
  HOOK(&BuildTimeCheckRequest::Request, this, job);
  if (job == BuildState::Building)
    return Send(*this, {.route = "logic.buildHandler.buildOK", .back = "BuildTimeCheckBuilding", .quiet = true});
  if (job == BuildState::Tearing)
    return Send(*this, {.route = "logic.buildHandler.tearOK", .back = "BuildTimeCheckTearing", .quiet = true});
  // Reached for every job but the two above, so false can also mean that nothing was sent.
  return false;
}

bool HeartbeatRequest::Request(int scene) const {
  HOOK(&HeartbeatRequest::Request, this, scene);
  // The scene is tested first, so in any scene but PVE_Fuel_Beh the call sends nothing and returns
  // false. A caller cannot tell that from a Send that returned false.
  return scene == int(GameSceneID::PVE_Fuel_Beh) && Send(*this);
}

// A SENDS line only defines how a record is sent. A new record must also be named here before
// scripts can use it, and so must the records with a Request written by hand, such as
// AppointedPersonRequest and HeartbeatRequest.
void RegisterRequestTypes(TypeTable& types) {
  types
      .Add<PBOverdraftRequest, ReceiveGasRequset, AliveDayRequest, ShopsRequest, SeekSalvationRequest, HelpSalvation>();
  types.Add<ArmEquipEnhanceRequest, ArmEquipUpgradeRequest, ArmEquipUsePartRequest, ArmEquipRemovePartRequest,
            BadgeEnhanceRequest>();
  types.Add<BuildConstructionRequest, MoveConstructionRequest, AppointedPersonRequest, BuildTimeCheckRequest,
            RepairBuilding, DefenseDoorRequest>();
  types.Add<DayAndNightRequest, ClearHistoryRequest>();
  types.Add<CarUpdateRequest, DungeonStartRequest, DungeonStartFightRequest, DungeonFinishFightRequest,
            DungeonPutItemRequest, DungeonRemoveRequest, DungeonUpdateRequest, DungeonFinishRequest,
            DungeonSingleStartRequest, DungeonSingleFinishRequest, PVE_IslandStartRequest, HeartbeatRequest,
            PVE_IslandFinishRequest>();
  types.Add<EnhanceConstructionRequest, EnhanceUpgradeConstructionRequest, PlantAddSeedsRequest, PlantSeedStartRequest,
            CookRequest, ProduceDrug, TowerCoreRequest>();
  // HeroStatus is the one name in this group that has no Request method above; it is listed for
  // its type alone.
  types.Add<HeroStatusRequest, UsePropRequest, RecoveryHungerRequest, StartOfflineTrainRequest,
            PauseOfflineTrainRequest, ResumeOfflineTrainRequest, OemHandlerStartRequest, OemHandlerPauseRequest,
            OemHandlerResumeRequest, HeroStatus>();
  // This record's Request is defined beside its reply handler, in SampleRequests.cpp.
  types.Add<NetMessageSampleRequest>();
}

}  // namespace game
