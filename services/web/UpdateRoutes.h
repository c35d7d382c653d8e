// The update directory and the download server, both for one folder. README.md in game/update says what goes into it.
#pragma once

#include <filesystem>

namespace services {

class WebServer;

// Paths below a home: what has been published, and the key that signs it.
inline constexpr char kUpdatesFolder[] = "services/updates";
inline constexpr char kUpdateKeyFile[] = "services/update.key";

// AddUpdateRoutes serves "/startup", which answers the game's update check, and "/updates/" with the folder's files.
void AddUpdateRoutes(WebServer& web, const std::filesystem::path& folder);

}  // namespace services
