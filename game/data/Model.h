// Short ways to the records of the player's model; include beside it only the records you read.
// The model is made anew at every sign-in, so ask again each time instead of keeping the reference.
#pragma once

namespace game {

class AchievementInfo;
class AliveDaysInfo;
class ArmInfo;
class BuildingsInfo;
class DepotInfo;
class DispelInfo;
class DungeonInfo;
class EmailInfo;
class EmblemInfo;
class HeroEatPillInfo;
class HerosInfo;
class LoginInfo;
class MarchMissionInfo;
class MessageCenterInfo;
class NightResultInfo;
class PlayerInfo;
class PortalInfo;
class RelayInfo;
class ShopInfo;
class TowerProduceInfo;
class TrainInfo;

namespace model {

LoginInfo& Login();
PlayerInfo& Player();
RelayInfo& Relay();
EmailInfo& Mail();
AchievementInfo& Achievements();
MessageCenterInfo& Messages();
AliveDaysInfo& AliveDays();

BuildingsInfo& Buildings();
DispelInfo& Dispel();
NightResultInfo& NightResult();
TowerProduceInfo& Tower();

DepotInfo& Depot();
ShopInfo& Shops();
ArmInfo& Arms();
EmblemInfo& Emblems();

HerosInfo& Heroes();
HeroEatPillInfo& HeroLimits();
TrainInfo& Trains();

MarchMissionInfo& Missions();
PortalInfo& Portal();
DungeonInfo& Dungeon();

}  // namespace model
}  // namespace game
