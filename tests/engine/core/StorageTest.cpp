/*
 * Checks what the engine keeps on disk or measures on the device: file names and replacement,
 * preferences, sealed secrets, and the count of allocated memory, together with repeatable random
 * numbers. Damaged or missing data must give an empty result or a default instead of an error.
 * Most tests run in a test world, but the one for preferences makes several worlds in one folder
 * to stand for separate runs.
 */
#include "engine/core/Device.h"
#include "engine/core/Files.h"
#include "engine/core/Preferences.h"
#include "engine/core/Random.h"
#include "engine/core/Seal.h"
#include "tests/support/engine/WorldTest.h"

namespace engine {
namespace {

namespace fs = std::filesystem;
using StorageTest = WorldTest;

TEST(Files, NamesFromOutsideMustStayInside) {
  for (const char* name : {"a", "ui/window.bundle", ".hidden"}) EXPECT_TRUE(Files::IsSafeName(name)) << name;
  // The backslash, the colon and the line break are refused as well, not only ways that climb or
  // start at the root.
  for (const char* name : {"", "/etc/passwd", "../a", "a/../../b", "a\\b", "c:x", "a\nb"})
    EXPECT_FALSE(Files::IsSafeName(name)) << name;
}

TEST_F(StorageTest, AFailedReplaceIsReportedAndKeepsTheOldBytes) {
  const fs::path file = Files::Persistent() / "deep/er/file";
  ASSERT_TRUE(Files::Replace(file, "old"));
  // A folder with something in it now has the name that Replace writes under first, so the new
  // bytes cannot be written and the old file must stay as it was.
  fs::create_directories(file.string() + ".writing/in the way");
  EXPECT_FALSE(Files::Replace(file, "new"));
  EXPECT_EQ(Files::Read(file), "old");
  EXPECT_EQ(TakeComplaints().size(), 1u);
  // Reading a folder gives no value rather than an empty text.
  EXPECT_EQ(Files::Read(file.parent_path()), std::nullopt);
}

TEST(Device, CountsNoMemoryThatWasGivenBack) {
  const size_t before = Device::AllocatedMemory();
  // Each vector dies at the end of its statement, so all this memory is given back before the
  // count is taken again.
  for (size_t size = 16; size < 1000; size += 16) std::vector<std::string>(7, std::string(size, '-'));
  EXPECT_LT(Device::AllocatedMemory(), before + 1000);
}

// The allocator cannot keep the pieces that fill the gaps for the thread, but gives the gaps to whoever needs a little
// less.
TEST(Device, CountsMemoryAlikeWhereverThereAreGaps) {
  constexpr size_t kPieces = 10, kSize = 1048;
  Device::AllocatedMemory();
  const std::vector<std::string> emptyTheCache(7, std::string(kSize - 17, '-'));
  std::vector<std::string> gaps, between;
  for (size_t i = 0; i < kPieces; ++i) {
    // A string needs one more byte for its closing zero, so kSize - 1 characters ask for kSize
    // bytes.
    gaps.emplace_back(kSize - 1, '-');
    between.emplace_back(kSize - 1, '-');
  }
  // The pieces in between stay, so the freed ones cannot join into larger blocks. The vector keeps
  // its own storage, and refilling it allocates strings only.
  gaps.clear();
  const size_t before = Device::AllocatedMemory();
  while (gaps.size() < kPieces) gaps.emplace_back(kSize - 1, '-');
  // Ten pieces may raise the count by their own 10480 bytes and at most 1000 more.
  EXPECT_LT(Device::AllocatedMemory(), before + kPieces * kSize + 1000);
}

TEST(Preferences, AreRememberedFromRunToRunAndSurviveADamagedFile) {
  const fs::path home = Files::MakeTemporaryFolder();
  const auto run = [&](auto play) {
    // Each run has its own world, so what the second one finds can only have come from the folder
    // they share.
    World world;
    Files::SetHome(home);
    play();
  };
  run([] {
    Preferences::SetInt("level", 3);
    Preferences::SetFloat("volume", 0.7f);
  });
  run([] {
    EXPECT_EQ(Preferences::GetInt("level"), 3);
    EXPECT_EQ(Preferences::GetFloat("volume"), 0.7f);
    // The level was stored as a number, so asking for text gives the default.
    EXPECT_EQ(Preferences::GetText("level", "no text"), "no text");
  });
  // The file breaks off in the middle of an entry, and the next run must start without the value
  // instead of failing.
  Files::Replace(home / "preferences.json", "{\"level\": ");
  run([] { EXPECT_FALSE(Preferences::Has("level")); });
  fs::remove_all(home);
}

TEST_F(StorageTest, ASealedSecretOpensOnlyUnchangedAndWithItsKey) {
  std::string sealed = Seal("open sesame");
  // Sealing the same text twice gives different results, so equal secrets cannot be recognized by
  // comparing them.
  EXPECT_NE(sealed, Seal("open sesame"));
  EXPECT_EQ(Unseal(sealed), "open sesame");
  const fs::path key = Files::Persistent() / "keys/seal.key";
  // Only the owner may read or write the key.
  EXPECT_EQ(fs::status(key).permissions(), fs::perms::owner_read | fs::perms::owner_write);

  std::string changed = sealed;
  // The digit is always replaced by a different one that is still hexadecimal, so it is the seal
  // that must refuse it and not the decoding.
  changed[30] = changed[30] == '0' ? '1' : '0';
  for (const std::string& broken : {changed, sealed.substr(0, 20), std::string("not hex")})
    EXPECT_EQ(Unseal(broken), std::nullopt);
  fs::remove(key);
  EXPECT_EQ(Unseal(sealed), std::nullopt);
}

TEST_F(StorageTest, ASeedRepeatsTheNumbersAndTheUpperBoundIsExcluded) {
  const auto draw = [] {
    Random::Seed(5);
    std::vector<int> numbers(200);
    // The range holds -1, 0 and 1, and 200 draws are plenty to meet both ends. The fixed seed
    // makes the outcome the same each time.
    for (int& number : numbers) number = Random::Range(-1, 2);
    return numbers;
  };
  const std::vector<int> numbers = draw();
  EXPECT_EQ(numbers, draw());
  EXPECT_EQ(*std::min_element(numbers.begin(), numbers.end()), -1);
  EXPECT_EQ(*std::max_element(numbers.begin(), numbers.end()), 1);
}

}  // namespace
}  // namespace engine
