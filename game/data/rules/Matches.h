// What the game, its server and the relay must agree on about matches: the events, and the properties by which the
// players of a room know one another. MatchPlaces.h has the places.
#pragma once

#include <vector>

#include "game/core/MatchPlaces.h"

namespace game {

enum class RelayEvent { Command = 32, Frames, Start, PlayerEnd, TimeOver = 37, GameOver, Ready };
ENUM(RelayEvent, Command, Frames, Start, PlayerEnd, TimeOver, GameOver, Ready)

// What a player publishes in the room. The relay alone writes Prop, EquipProps, Train and BioLevel.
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

inline constexpr int kRobotActors = 90000;         // the first robot is the next one
inline constexpr int kMostReportedRadiation = 99;  // at 100 he would be dead

// How one participant's match ended, in the order in which the report numbers the values from 1.
struct MatchEnd {
  enum Reason { kKilled = 1, kLeft = 2, kEscaped = 3, kTimeOver = 4 };  // the relay's own word for the last

  int actorNr = 0, reason = 0, killer = 0, liveTime = 0, resource = 0, kill = 0, score = 0, rank = 0;
  std::vector<int> items{};  // kind, id, count, kind, …
  int water = 0, food = 0, fuel = 0, radiation = 0, frameNum = 0, pb = 0, renown = 0, gas = 0;
  FIELDS(MatchEnd, actorNr, reason, killer, liveTime, resource, kill, score, rank, items, water, food, fuel, radiation,
         frameNum, pb, renown, gas)

  bool operator==(const MatchEnd&) const = default;
};

}  // namespace game
