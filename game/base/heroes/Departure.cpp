#include "game/base/heroes/Departure.h"

#include "game/base/work/HeroFacts.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/outings/RelayInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/framework/MessageIds.h"
#include "game/framework/MsgCenter.h"
#include "game/net/requests/MatchRequests.h"

namespace game {
namespace {

// The hero stays away until the server has answered.
void LeaveTheLobby(int heroId) {
  model::Relay().isDisconnect = true;
  if (IWaitingRoom* room = Provided<IWaitingRoom>()) room->Disconnect();
  PvpPortalFinishRequest request;
  request.heroGUID = heroes::Record(heroId).heroGUID;
  request.Request();
}

}  // namespace

bool Departure::IsSolo(TaskType task) {
  return task == TaskType::PVETask || task == TaskType::OffLine || task == TaskType::OffLineMap;
}

IWaitingRoom::Seats Departure::Seats() {
  const IWaitingRoom* room = Provided<IWaitingRoom>();
  return room ? room->CountSeats() : IWaitingRoom::Seats{};
}

void Departure::Start(TaskType task, int heroId) {
  const bool cancelled = task == TaskType::OffLineMap && std::exchange(model::Dungeon().recordOfflineMapCancel, false);
  const bool tooLate = !model::Player().IsDay();
  IParkedDepartures* launcher = Provided<IParkedDepartures>();
  if (cancelled || tooLate || !launcher || !launcher->SendParked(task)) CallOff(task, heroId);
}

void Departure::CallOff(TaskType task, int heroId) {
  model::Relay().fare.reset();
  if (task == TaskType::PVPTask) return LeaveTheLobby(heroId);
  if (task == TaskType::OffLine) model::Dungeon().isSingle = false;
  if (task == TaskType::OffLineMap) model::Dungeon().isMap = false;
  if (task == TaskType::PVETask) {
    model::Relay().role_pvpe = false;
    model::Relay().roleId_pvpe = 0;
  }
  model::Heroes().StopNpcWork(heroId);
  MsgCenter::SendMsgEasy(NpcEvent::StopNpcWork, heroId);
  MsgCenter::SendMsgEasy(BuildObj::SetPortal, true);
}

}  // namespace game
