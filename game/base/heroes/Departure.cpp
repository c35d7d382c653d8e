#include "game/base/heroes/Departure.h"

#include "game/base/work/HeroFacts.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/outings/RelayInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/ConfigExtensions.h"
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

TxT Departure::WhyNobodyGoes() {
  return SecondsToSetOut() <= 0 ? TxT::pve_out_too_late : IsCarInPieces() ? TxT::pve_car_in_working : TxT::null_null;
}

int Departure::SecondsToSetOut() {
  return ConfigExtensions::Value<int>(Config::PVEOutLatestTime) - model::Player().currTime;
}

// The server does not say when work on the car begins. But the car's building has the job, or a hero is on the way to
// it.
bool Departure::IsCarInPieces() {
  const CarData& car = model::Dungeon().carData;
  const auto building = model::Buildings().Find(car.CarGUID);
  return car.IsWork() || (building && (building->inTaskWork || !building->progressDict.Empty()));
}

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
