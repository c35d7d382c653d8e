// BundleSource puts the bundles behind the engine's resources, so that every load by path, of whatever kind, sees an
// update.
#pragma once

#include "game/bundles/AssetsPathMapping.h"

namespace game {

// After MountBundles, resources come from the bundles that the map names.
void MountBundles(const AssetsPathMapping& mapping);

// MountShippedBundles is for the launch scene, which is needed before the downloads have been checked. It does nothing
// when the application runs from a loose content folder.
void MountShippedBundles();

}  // namespace game
