// DynamicData is the client's model of the player's state on the server: seven branches that own the records of one
// area each. This header pulls in every record; code that reads one or two of them includes Model.h instead.
#pragma once

#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/buildings/DispelInfo.h"
#include "game/data/buildings/NightResultInfo.h"
#include "game/data/buildings/TowerProduceInfo.h"
#include "game/data/depot/ArmInfo.h"
#include "game/data/depot/DepotInfo.h"
#include "game/data/depot/EmblemInfo.h"
#include "game/data/depot/RolePickItemData.h"
#include "game/data/depot/ShopInfo.h"
#include "game/data/heroes/HeroEatPillInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/heroes/TrainInfo.h"
#include "game/data/outings/DungeonInfo.h"
#include "game/data/outings/MarchMissionInfo.h"
#include "game/data/outings/PortalInfo.h"
#include "game/data/outings/RelayInfo.h"
#include "game/data/player/LoginInfo.h"
#include "game/data/player/OfflineHistoryNet.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/social/AchievementInfo.h"
#include "game/data/social/AliveDaysInfo.h"
#include "game/data/social/EmailInfo.h"
#include "game/data/social/MessageCenterInfo.h"
#include "game/data/social/RankInfo.h"

namespace game {

struct DynamicData;

struct NetClientData : Hookable {
  DynamicData* parent = nullptr;
  LoginInfo loginInfo;
  PlayerInfo playerInfo;
  RelayInfo relayInfo;
  EmailInfo emailInfo;
  AchievementInfo achievementInfo;
  MessageCenterInfo messageInfo;
  AliveDaysInfo aliveDayInfo;
  bool logStatisticShow = false;  // `historyNet` waits for the away report to show it
  OfflineHistoryNet historyNet;
  std::vector<std::string> unreadNews;  // GUIDs of what the server has told, and the player has not read yet

  void ClearFields();
  FIELDS(NetClientData, parent, loginInfo, playerInfo, relayInfo, emailInfo, achievementInfo, messageInfo, aliveDayInfo,
         logStatisticShow, historyNet, unreadNews)
};

struct NetBuildingsData : Hookable {
  DynamicData* parent = nullptr;
  BuildingsInfo buildingsInfo;
  DispelInfo dispelInfo;
  TrainInfo trainInfo;
  NightResultInfo nightResultInfo;
  TowerProduceInfo towerProduceInfo;

  void ClearFields();
  FIELDS(NetBuildingsData, parent, buildingsInfo, dispelInfo, trainInfo, nightResultInfo, towerProduceInfo)
};

struct NetDepotData : Hookable {
  DynamicData* parent = nullptr;
  DepotInfo depotInfo;
  ShopInfo shopInfo;
  ArmInfo armInfo;
  EmblemInfo emblemInfo;

  void ClearFields();
  FIELDS(NetDepotData, parent, depotInfo, shopInfo, armInfo, emblemInfo)
};

struct NetHeroData : Hookable {
  DynamicData* parent = nullptr;
  HerosInfo herosInfo;
  HeroEatPillInfo heroEatPillInfo;

  void ClearFields();
  FIELDS(NetHeroData, parent, herosInfo, heroEatPillInfo)
};

struct NetNoticeData : Hookable {
  DynamicData* parent = nullptr;
  RankInfo rankInfo;

  void ClearFields();
  FIELDS(NetNoticeData, parent, rankInfo)
};

struct NetMarchMissionData : Hookable {
  DynamicData* parent = nullptr;
  MarchMissionInfo missionInfo;
  PortalInfo portalInfo;

  void ClearFields();
  FIELDS(NetMarchMissionData, parent, missionInfo, portalInfo)
};

struct NetDungeonData : Hookable {
  DynamicData* parent = nullptr;
  DungeonInfo dungeonInfo;

  void ClearFields();
  FIELDS(NetDungeonData, parent, dungeonInfo)
};

struct DynamicData : Hookable {
  NetClientData netClient;
  NetBuildingsData netBuildings;
  NetDepotData netDepot;
  NetHeroData netHero;
  NetNoticeData netNotice;
  NetMarchMissionData netMarchMission;
  NetDungeonData netDungeonData;

  DynamicData();
  // ClearFields takes the records off the central timer. No value is reset, because a new sign-in makes a new model.
  void ClearFields();
  FIELDS(DynamicData, netClient, netBuildings, netDepot, netHero, netNotice, netMarchMission, netDungeonData)
};

}  // namespace game
