/*
 * Finds a row of one fixed table of places by scene or by mission number, and returns null for a
 * key without a row.
 */
#include "game/data/rules/Matches.h"

#include <algorithm>
#include <iterator>

namespace game {
namespace {

// Keep scenes and missions unique: the search stops at the first match, so a later duplicate would
// never be found.
constexpr MatchPlace kMatchPlaces[] = {
    {GameSceneID::PVP_Plumbum_Pak, 6000, 2}, {GameSceneID::PVP_Pharos_Wsl, 1000, 16},
    {GameSceneID::PVP_Pharos_Tns, 3000, 4},  {GameSceneID::PVP_Pharos_Sgl, 4000, 1},
    {GameSceneID::PVP_Fuel_Hsp, 5001, 4},    {GameSceneID::PVP_Fuel_Gbg, 5002, 4},
    {GameSceneID::PVP_Fuel_Smk, 5003, 4},    {GameSceneID::PVP_Pharos_whf, 8001, 8},
    {GameSceneID::PVP_Fuel_Cave, 5004, 4},
};

template <class Key>
const MatchPlace* FindPlaceBy(Key MatchPlace::*field, Key key) {
  const auto found = std::find_if(std::begin(kMatchPlaces), std::end(kMatchPlaces),
                                  [&](const MatchPlace& place) { return place.*field == key; });
  // The pointer leads into the constant table, so it stays valid and must not be freed.
  return found == std::end(kMatchPlaces) ? nullptr : &*found;
}

}  // namespace

const MatchPlace* FindMatchPlace(GameSceneID scene) {
  return FindPlaceBy(&MatchPlace::scene, scene);
}

const MatchPlace* FindMatchPlaceOf(int mission) {
  return FindPlaceBy(&MatchPlace::mission, mission);
}

}  // namespace game
