// Puts the bundles behind the engine's resources, so that every load by path, of whatever kind, sees an update.
#pragma once

#include "game/bundles/AssetsPathMapping.h"

namespace game {

// From now on resources come from the bundles that the map names.
void MountBundles(const AssetsPathMapping& mapping);

// For the launch scene, which is needed before the downloads have been looked at.
// Does nothing when the application runs from a loose content folder.
void MountShippedBundles();

}  // namespace game
