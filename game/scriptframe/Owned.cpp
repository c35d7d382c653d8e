/*
 * Collects released entries in a list for each world and deletes them in the stage before drawing.
 */
#include "game/scriptframe/Owned.h"

#include "engine/scene/World.h"
#include "game/Common.h"

namespace game::scriptframe {
namespace {

struct Released {
  Released() {
    World::Current().At(Stage::BeforeDraw, [this] { Empty(); });
  }

  void Empty() {
    while (!entries.empty()) std::exchange(entries, {});  // each entry may release more of them
  }

  std::vector<std::unique_ptr<Entry>> entries;
};

}  // namespace

void DeleteAtFrameEnd::operator()(Entry* entry) const {
  std::unique_ptr<Entry> released(entry);
  // Without a world, or while it quits, the local pointer deletes the entry right here.
  if (World::Exists() && !World::Current().IsQuitting()) PerWorld<Released>().entries.push_back(std::move(released));
}

}  // namespace game::scriptframe
