// pack-content packs the content into bundles: as the package that ./play starts, or as an update for the local
// services to offer.
#include <fmt/core.h>

#include "engine/assets/Signing.h"
#include "engine/core/Files.h"
#include "engine/core/Strings.h"
#include "game/update/packing/ContentPacker.h"
#include "game/update/updater/BuildUtils.h"
#include "services/web/UpdateRoutes.h"

namespace {

namespace fs = std::filesystem;

constexpr const char* kBundles = game::AssetBundleConfig::AssetBundlesFolderName;

constexpr char kUsage[] = R"(pack-content CONTENT PACKAGE
    packs into the folder that "marrowick --package PACKAGE" runs from
pack-content CONTENT --publish HOME VERSION
    publishes resource version VERSION, such as 0.0.2, to the services of that home
)";

// RequireNewer refuses old version numbers. A game never asks for a version that it has, so an update under an
// old number would reach no player.
void RequireNewer(const std::string& version, const fs::path& folder) {
  const auto last = engine::Files::ReadText(folder / game::BuildUtils::ResVersionFileName);
  if (last && !(game::BuildUtils::IsPlainVersion(version) && game::BuildUtils::CheckIsNewVersion(*last, version)))
    throw std::runtime_error(fmt::format("the version must be three numbers, and above {}", engine::Trim(*last)));
}

game::PackResult Publish(const fs::path& content, const fs::path& home, const std::string& version) {
  const fs::path folder = home / services::kUpdatesFolder / kBundles;
  RequireNewer(version, folder);
  RequireNewer(version, content / kBundles);
  const auto key = engine::SigningKey::LoadOrCreate(home / services::kUpdateKeyFile);
  return game::PackContent({content, folder, version, &key});
}

}  // namespace

int main(int argc, char** argv) {
  const std::vector<std::string> words(argv + 1, argv + argc);
  const bool publish = words.size() == 4 && words[1] == "--publish";
  if (!publish && words.size() != 2) {
    fmt::print(stderr, "{}", kUsage);
    return 2;
  }
  try {
    const game::PackResult result =
        publish ? Publish(words[0], words[2], words[3]) : game::PackContent({words[0], fs::path(words[1]) / kBundles});
    fmt::print("{} of {} bundles changed\n", result.changed.size(), result.bundles);
    return EXIT_SUCCESS;
  } catch (const std::exception& error) {
    fmt::print(stderr, "pack-content: {}\n", error.what());
    return EXIT_FAILURE;
  }
}
