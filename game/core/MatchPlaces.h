// kMatchPlaces is the one list of the places where matches are played. A new place is a row here.
#pragma once

#include <algorithm>
#include <iterator>

#include "game/core/GameSceneID.h"

namespace game {

// MatchFamily says by which rules a match is played; see IDExtensions.
enum class MatchFamily { Pharos, Fuel, Plumbum, ZPharos };

struct MatchPlace {
  GameSceneID scene{};
  MatchFamily family{};
  int mission = 0;
  int spawns = 1;  // players and robots together
};

inline constexpr MatchPlace kMatchPlaces[] = {
    {GameSceneID::PVP_Plumbum_Pak, MatchFamily::Plumbum, 6000, 2},
    {GameSceneID::PVP_Pharos_Wsl, MatchFamily::Pharos, 1000, 16},
    {GameSceneID::PVP_Pharos_Tns, MatchFamily::Pharos, 3000, 4},
    {GameSceneID::PVP_Pharos_Sgl, MatchFamily::Pharos, 4000, 1},
    {GameSceneID::PVP_Fuel_Hsp, MatchFamily::Fuel, 5001, 4},
    {GameSceneID::PVP_Fuel_Gbg, MatchFamily::Fuel, 5002, 4},
    {GameSceneID::PVP_Fuel_Smk, MatchFamily::Fuel, 5003, 4},
    {GameSceneID::PVP_Pharos_whf, MatchFamily::ZPharos, 8001, 8},
    {GameSceneID::PVP_Fuel_Cave, MatchFamily::Fuel, 5004, 4},
};

template <class Key>
constexpr const MatchPlace* FindMatchPlaceBy(Key MatchPlace::*field, Key key) {
  const auto found = std::ranges::find(kMatchPlaces, key, field);
  return found == std::end(kMatchPlaces) ? nullptr : &*found;
}

// FindMatchPlace returns null for a scene that no portal leads to.
constexpr const MatchPlace* FindMatchPlace(GameSceneID scene) {
  return FindMatchPlaceBy(&MatchPlace::scene, scene);
}
constexpr const MatchPlace* FindMatchPlaceOf(int mission) {
  return FindMatchPlaceBy(&MatchPlace::mission, mission);
}

}  // namespace game
