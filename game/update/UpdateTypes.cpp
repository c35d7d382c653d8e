// The classes of the update that scripts name.
#include "game/update/UpdateTypes.h"

#include "game/Common.h"
#include "game/update/channels/AndroidSDKHelper.h"
#include "game/update/channels/ChannelManager.h"
#include "game/update/channels/PlatformConnector.h"
#include "game/update/updater/AssetBundleUpdater.h"

namespace game {
namespace {

// Expose runs while this constant is initialised, so no function here has to call it. Each member
// is named by pointer as a template argument, so renaming one in C++ stops the build here.
const bool kUpdateTypesExposed = script::Expose<&AssetBundleUpdater::Instance, &AssetBundleManager::Instance,
                                                &AssetBundleManager::curManifest, &ChannelManager::Instance>();

}  // namespace

void RegisterUpdateTypes(TypeTable& types) {
  types.Add<AssetBundleUpdater, AssetBundleManager, Manifest>();
  types.Add<ChannelManager, AndroidSDKHelper, AndroidSDKListener, PlatformConnector>();
}

}  // namespace game
