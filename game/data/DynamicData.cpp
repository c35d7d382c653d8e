/*
 * The model wires its branches to itself when it is made. Clearing runs down the same tree, from
 * the model to a branch and from there to those of its records that have something to clear.
 */
#include "game/data/DynamicData.h"

#include "game/Common.h"

namespace game {

// The branches are members, so their parent pointers hold the address of this very object. A
// copied model would have branches that still point to the source; keep it in one place and share
// a pointer to it.
DynamicData::DynamicData() {
  HOOK_NEW();
  for (DynamicData** parent : {&netClient.parent, &netBuildings.parent, &netDepot.parent, &netHero.parent,
                               &netNotice.parent, &netMarchMission.parent, &netDungeonData.parent})
    *parent = this;
}

void DynamicData::ClearFields() {
  HOOK(&DynamicData::ClearFields, this);
  netClient.ClearFields();
  netBuildings.ClearFields();
  netDepot.ClearFields();
  netHero.ClearFields();
  netDungeonData.ClearFields();
  netMarchMission.ClearFields();
}

// Of this branch's records only the player's is cleared; the others keep their state until the
// model is destroyed.
void NetClientData::ClearFields() {
  HOOK(&NetClientData::ClearFields, this);
  playerInfo.ClearFields();
}

void NetBuildingsData::ClearFields() {
  HOOK(&NetBuildingsData::ClearFields, this);
  buildingsInfo.ClearFields();
  towerProduceInfo.ClearFields();
}

void NetDepotData::ClearFields() {
  HOOK(&NetDepotData::ClearFields, this);
  depotInfo.ClearFields();
  shopInfo.ClearFields();
  armInfo.ClearFields();
  emblemInfo.ClearFields();
}

void NetHeroData::ClearFields() {
  HOOK(&NetHeroData::ClearFields, this);
  heroEatPillInfo.ClearFields();
}

void NetNoticeData::ClearFields() {
  HOOK(&NetNoticeData::ClearFields, this);
}

void NetMarchMissionData::ClearFields() {
  HOOK(&NetMarchMissionData::ClearFields, this);
  missionInfo.ClearFields();
}

void NetDungeonData::ClearFields() {
  HOOK(&NetDungeonData::ClearFields, this);
}

TYPES(DynamicData, NetClientData, NetBuildingsData, NetDepotData, NetHeroData, NetNoticeData, NetMarchMissionData,
      NetDungeonData);

}  // namespace game
