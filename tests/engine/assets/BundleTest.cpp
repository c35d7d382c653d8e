// Bundles, manifests and signatures, above all damaged or forged ones.
#include "engine/assets/Bundle.h"

#include <gmock/gmock.h>

#include "engine/assets/BundleManifest.h"
#include "engine/assets/Signing.h"

namespace engine {
namespace {

// Well formed as a hash, with the same 32 characters in length that ContentHash gives.
const std::string kHash(32, 'a');

TEST(BundleTest, GivesBackItsAssetsAndRefusesEveryShortenedOrLengthenedForm) {
  // The lengths are given because a plain literal would end at its zero byte.
  const std::string bytes = Bundle::Write({{"b", std::string("\0\xff", 2)}, {"a/empty", ""}, {"c", "three"}});
  const auto bundle = Bundle::FromBytes(bytes);
  EXPECT_EQ(bundle->Find("b"), std::string_view("\0\xff", 2));
  // An empty asset is found and is empty, which differs from one that is missing. The name "a" is
  // only the beginning of "a/empty" and must not match it.
  EXPECT_EQ(bundle->Find("a/empty"), "");
  EXPECT_FALSE(bundle->Find("a"));
  EXPECT_FALSE(bundle->Find("d"));
  for (size_t size = 0; size < bytes.size(); ++size) EXPECT_FALSE(Bundle::FromBytes(bytes.substr(0, size))) << size;
  EXPECT_FALSE(Bundle::FromBytes(bytes + "x"));
  EXPECT_FALSE(Bundle::FromBytes("MWB1\xff\xff\xff\xff\xff\xff\xff\xff"));
}

TEST(BundleTest, NoChangedByteOfASignedManifestGoesUnnoticed) {
  const SigningKey key = SigningKey::Generate();
  const std::string bytes = BundleManifest{"1.2.3", {{"a.assetbundle", 7, kHash}}}.Write(&key);
  ASSERT_TRUE(BundleManifest::IsSignedBy(*Bundle::FromBytes(bytes), key.PublicKey()));
  EXPECT_FALSE(BundleManifest::IsSignedBy(*Bundle::FromBytes(bytes), ""));
  for (size_t i = 0; i < bytes.size(); ++i) {
    std::string changed = bytes;
    // Flipping the lowest bit always changes the byte. The damage may show when the bundle is
    // parsed or only at the signature, so a null bundle counts as noticed too.
    changed[i] ^= 1;
    const auto bundle = Bundle::FromBytes(changed);
    EXPECT_FALSE(bundle && BundleManifest::IsSignedBy(*bundle, key.PublicKey())) << i;
  }
}

TEST(BundleTest, AManifestCannotNameAFileOutsideItsFolder) {
  // Each name goes through a real write and read, unsigned, so it is the reading that has to
  // refuse it.
  const auto read = [](const std::string& name, const std::string& hash) {
    return BundleManifest::Read(*Bundle::FromBytes(BundleManifest{"1.0.0", {{name, 1, hash}}}.Write(nullptr)));
  };
  EXPECT_TRUE(read("ui/main-2_x.assetbundle", kHash));
  // Refusal goes beyond climbing out: a backslash, a hidden folder, an empty part, '?' and '%' are
  // refused as well.
  for (const char* name : {"../x", "a/../../x", "/etc/x", "a\\b", ".ready/x", "a//b", "a?b", "a%2e", "a/"})
    EXPECT_FALSE(read(name, kHash)) << name;
  // Three characters replace three, so the length stays 32 and only the characters can be at
  // fault.
  EXPECT_FALSE(read("a", "../" + kHash.substr(3)));
}

TEST(BundleTest, DependenciesAreFollowedThroughCycles) {
  const BundleManifest manifest{"",
                                {{"a", 0, kHash, {"b"}}, {"b", 0, kHash, {"c", "a"}}, {"c", 0, kHash, {"b", "gone"}}}};
  // From a the walk meets b, then c, then gone. The way back to a is not followed and a is not its
  // own dependency, while gone is listed although the manifest has no entry for it.
  EXPECT_THAT(manifest.AllDependencies("a"), testing::ElementsAre("b", "c", "gone"));
  EXPECT_EQ(ContentHash("abc"), "ba7816bf8f01cfea414140de5dae2223");
}

}  // namespace
}  // namespace engine
