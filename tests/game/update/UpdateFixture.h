// UpdateFixture has a game that runs from packed bundles, and a copy of its content from which new versions can be
// published.
#pragma once

#include <gmock/gmock.h>

#include "engine/assets/Signing.h"
#include "game/update/packing/ContentPacker.h"
#include "services/web/UpdateRoutes.h"
#include "tests/support/GameTest.h"

namespace game {

struct PackedGameTest : GameTest {
  PackedGameTest() {
    std::filesystem::copy(std::filesystem::canonical(content), draft, std::filesystem::copy_options::recursive);
    package = home / "package";
  }

  void Write(const std::string& path, const std::string& bytes) { ASSERT_TRUE(Files::Replace(draft / path, bytes)); }

  PackResult Ship() { return PackContent({draft, package / "AssetBundles"}); }

  PackResult Publish(const std::string& version) {
    const SigningKey key = SigningKey::LoadOrCreate(home / services::kUpdateKeyFile);
    return PackContent({draft, published / "AssetBundles", version, &key});
  }

  const Files::Path draft = home / "draft";
  const Files::Path published = home / services::kUpdatesFolder;
  const Files::Path downloads = home / "AssetBundles";
};

}  // namespace game
