// RelayGameUtil is how the rest of the game talks to the room of a match, apart from its frames: what the player
// publishes, who the others are, and how the match ended for each.
#pragma once

#include "engine/relay/RelayClient.h"
#include "game/battle/world/BattleStage.h"
#include "game/data/rules/Matches.h"

namespace game {

class BattleWorld;
class HeroAttribute;
class RelayRoleNet;

struct RelayGameUtil {
  static constexpr int deafaultAndroidNr = kRobotActors;

  // The Set functions publish properties of this player. `equips` are the arms' GUIDs by the loadout's slot.
  static void SetPlayerRole(int roleID);
  static void SetPlayerRadiation(int value);
  static void SetReady(bool isReady);
  // SetPVP_Prop is for scripts; the relay takes these values from the game server.
  static void SetPVP_Prop(const Dictionary<int, float>& propDic);
  static void SetPlayerServer(const std::string& host, int port, const std::string& httpHost, int httpPort);
  static void SetPlayerEquips(const Dictionary<int, std::string>& equips);
  // SetOut publishes the hero and their equipment, and asks the game server to let the hero go.
  static void SetOut(const HeroAttribute& hero, GameSceneID scene, int playerCount,
                     const Dictionary<int, std::string>& equips);
  static void SetLoadEnd();

  static bool IsReady(const RelayPlayer& player);
  static std::vector<RelayPlayer> GetPlayerOrdered();
  static int RobotCount();
  // GetPlayerRoleNets returns the participants of the match that begins: the players, then the robots. Every client
  // draws the same spawn points from the same seed. It throws if the place has too few.
  static std::vector<std::shared_ptr<RelayRoleNet>> GetPlayerRoleNets(int randomSeed, GameSceneID gsid);

  static void OnLocalPlayerDead(const PlayerEndReport& report);
  static void OnLocalTimeOver(int frameNum);

  static void OnRoomExit();
  static void SetRoleJoinRoom(bool v);  // false tells the game server that the hero comes back
  static void SetDisconnect();

  static GameSceneID MissionIDToGSID(int mid);
  static int GSIDToMissionID(GameSceneID gsid);
};

}  // namespace game
