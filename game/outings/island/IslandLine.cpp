/*
 * Draws the random line of islands for one crossing by shuffling both lists and taking islands off
 * their fronts.
 */
#include "game/outings/island/IslandLine.h"

#include "engine/core/Random.h"
#include "game/Common.h"

namespace game {
namespace {

void Shuffle(std::vector<std::string>& islands) {
  std::vector<std::string> shuffled;
  // Each island goes to a random place among those already moved, both ends included, so every
  // order is equally likely.
  for (const std::string& island : islands)
    shuffled.insert(shuffled.begin() + Random::Range(0, int(shuffled.size()) + 1), island);
  islands = std::move(shuffled);
}

}  // namespace

std::vector<std::string> DrawLineOfIslands(std::vector<std::string> easy, std::vector<std::string> hard) {
  Shuffle(easy);
  Shuffle(hard);
  std::vector<std::string> line{"Enter"};
  const auto take = [&line](std::vector<std::string>& from) {
    // Taken islands leave the list, so the second call cannot repeat them.
    for (int more = Random::Range(1, 3); more > 0 && !from.empty(); --more) {
      line.push_back(from.front());
      from.erase(from.begin());
    }
  };
  take(easy);
  take(hard);
  if (Random::Range(0, 2) == 1) line.push_back("Center");
  take(hard);
  take(easy);
  line.push_back("Exit");
  return line;
}

}  // namespace game
