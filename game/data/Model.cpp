/*
 * These shortcuts look the model up anew at each call and return a reference to a record inside
 * it. The first call makes the model if there is none, so even a mere read can create it. A
 * reference lasts only as long as its model: after GameData::Clear, one taken earlier belongs to
 * the old model, while a new call returns the record of a new one. Call again rather than store
 * the result, or keep the model with GameData::Held.
 */
#include "game/data/Model.h"

#include "game/data/DynamicData.h"
#include "game/data/GameData.h"

namespace game::model {

LoginInfo& Login() {
  return GameData::Dynamic().netClient.loginInfo;
}
PlayerInfo& Player() {
  return GameData::Dynamic().netClient.playerInfo;
}
RelayInfo& Relay() {
  return GameData::Dynamic().netClient.relayInfo;
}
EmailInfo& Mail() {
  return GameData::Dynamic().netClient.emailInfo;
}
AchievementInfo& Achievements() {
  return GameData::Dynamic().netClient.achievementInfo;
}
MessageCenterInfo& Messages() {
  return GameData::Dynamic().netClient.messageInfo;
}
AliveDaysInfo& AliveDays() {
  return GameData::Dynamic().netClient.aliveDayInfo;
}

BuildingsInfo& Buildings() {
  return GameData::Dynamic().netBuildings.buildingsInfo;
}
DispelInfo& Dispel() {
  return GameData::Dynamic().netBuildings.dispelInfo;
}
NightResultInfo& NightResult() {
  return GameData::Dynamic().netBuildings.nightResultInfo;
}
TowerProduceInfo& Tower() {
  return GameData::Dynamic().netBuildings.towerProduceInfo;
}

DepotInfo& Depot() {
  return GameData::Dynamic().netDepot.depotInfo;
}
ShopInfo& Shops() {
  return GameData::Dynamic().netDepot.shopInfo;
}
ArmInfo& Arms() {
  return GameData::Dynamic().netDepot.armInfo;
}
EmblemInfo& Emblems() {
  return GameData::Dynamic().netDepot.emblemInfo;
}

HerosInfo& Heroes() {
  return GameData::Dynamic().netHero.herosInfo;
}
HeroEatPillInfo& HeroLimits() {
  return GameData::Dynamic().netHero.heroEatPillInfo;
}
// Trains stands with the heroes here, but its record lives in the buildings branch.
TrainInfo& Trains() {
  return GameData::Dynamic().netBuildings.trainInfo;
}

MarchMissionInfo& Missions() {
  return GameData::Dynamic().netMarchMission.missionInfo;
}
PortalInfo& Portal() {
  return GameData::Dynamic().netMarchMission.portalInfo;
}
DungeonInfo& Dungeon() {
  return GameData::Dynamic().netDungeonData.dungeonInfo;
}

}  // namespace game::model
