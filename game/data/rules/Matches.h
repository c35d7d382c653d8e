// What the game, its server and the relay must agree on about matches: the events, and the properties that the players
// of a room see of one another. The places are in MatchPlaces.h.
#pragma once

#include <vector>

#include "game/core/MatchPlaces.h"

namespace game {

enum class RelayEvent { Command = 32, Frames, Start, PlayerEnd, TimeOver = 37, GameOver, Ready };
ENUM(RelayEvent, Command, Frames, Start, PlayerEnd, TimeOver, GameOver, Ready)

// RoleProperties are what a player publishes in the room. Only the relay writes Prop, EquipProps, Train and BioLevel.
enum class RoleProperties {
  RoleId = 1,
  IsReady,
  LoadEnd,
  Host,
  Port,
  HttpPort,
  HttpHost,
  FightInitRadiation,
  Train,
  Prop,
  Equips,
  EquipProps,
  Pb,
  Radiation,
  BioLevel
};
ENUM(RoleProperties, RoleId, IsReady, LoadEnd, Host, Port, HttpPort, HttpHost, FightInitRadiation, Train, Prop, Equips,
     EquipProps, Pb, Radiation, BioLevel)

inline constexpr int kRobotActors = 90000;         // the first robot has the next number
inline constexpr int kMostReportedRadiation = 99;  // at 100 the hero would be dead

// MatchEnd says how one participant's match ended. The fields are in the order in which the report numbers its values
// from 1.
struct MatchEnd {
  enum Reason { kKilled = 1, kLeft = 2, kEscaped = 3, kTimeOver = 4 };  // only the relay reports kTimeOver

  int actorNr = 0, reason = 0, killer = 0, liveTime = 0, resource = 0, kill = 0, score = 0, rank = 0;
  std::vector<int> items{};  // kind, id, count, kind, …
  int water = 0, food = 0, fuel = 0, radiation = 0, frameNum = 0, pb = 0, renown = 0, gas = 0;
  FIELDS(MatchEnd, actorNr, reason, killer, liveTime, resource, kill, score, rank, items, water, food, fuel, radiation,
         frameNum, pb, renown, gas)

  bool operator==(const MatchEnd&) const = default;
};

}  // namespace game
