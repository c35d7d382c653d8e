// Packing, the bundle manager's counts and caches, and localised data in bundles.
#include "engine/assets/Resources.h"
#include "game/bundles/AssetBundleManager.h"
#include "game/bundles/LocalManager.h"
#include "tests/game/update/UpdateFixture.h"

namespace game {
namespace {

using testing::ElementsAre, testing::HasSubstr, testing::IsEmpty;

// Packs small rooms, props and paints into bundles, mounts them and checks what the bundle manager
// holds at each moment. The three names form a chain: Rooms/Seven.json uses Props/Bed, which in
// turn names Paints/Red, so a room brings the other two along. Tests write into the draft, ship
// it, initialise the manager on the package, and then run frames until the loaders are done.
// Counts, caches and reported errors are compared before and after those frames, so the number of
// frames between two checks is part of the test.
constexpr char kRooms[] = "rooms.assetbundle", kProps[] = "props.assetbundle", kPaints[] = "paints.assetbundle";

struct BundlesTest : PackedGameTest {
  // These files only reach a bundle when Ship packs the draft, so a test that adds more must write
  // them before it calls Mounted.
  BundlesTest() {
    Write("Rooms/Seven.json", R"({"children": [{"use": "Props/Bed"}]})");
    Write("Rooms/Eight.json", "{}");
    Write("Props/Bed.json", R"({"name": "Paints/Red"})");
    Write("Paints/Red.txt", "red");
  }

  // A failed ASSERT leaves only this helper, and the calling test goes on after it.
  void Complete(Routine routine) {
    const RoutineHandle running = AssetBundleManager::Instance().Run(std::move(routine));
    ASSERT_TRUE(RunUntil([&] { return !running.IsRunning(); }));
  }

  // The order matters: the package must be filled before it is set, and Initialize then takes the
  // manager from loose files to bundles.
  AssetBundleManager& Mounted() {
    Ship();
    Files::SetPackage(package);
    Complete(AssetBundleManager::Instance().Initialize());
    return AssetBundleManager::Instance();
  }

  // Works only for a path that some bundle has, because LoadAssetAsync returns null for others and
  // the loader is used at once. The asset is taken out before Dispose; it is null if the bundle
  // could not be read.
  std::shared_ptr<BundleAsset> Load(const std::string& path) {
    const auto loader = AssetBundleManager::Instance().LoadAssetAsync(path);
    EXPECT_TRUE(RunUntil([&] { return loader->IsDone(); }));
    const auto asset = loader->asset;
    loader->Dispose();
    return asset;
  }
};

TEST_F(BundlesTest, ChangingOneScriptChangesOneBundle) {
  Ship();
  // Packing the same draft twice must report no change, or players would fetch bundles that are
  // the same.
  EXPECT_THAT(Ship().changed, IsEmpty());
  Files::Append(draft / "scripts/GameMain.lua", "-- changed\n");
  EXPECT_THAT(Ship().changed, ElementsAre("lua.assetbundle"));
}

TEST_F(BundlesTest, EveryShippedFileReadsAsItWasWritten) {
  Mounted();
  std::vector<std::string> shipped = Files::List(draft);
  // What is erased here is what packing leaves out. The rest is compared as a whole, so a file too
  // many fails the test as well as one too few.
  std::erase_if(shipped, [](const std::string& path) {
    return path.ends_with(".md") || path.starts_with("Services/") || path.starts_with("AssetBundles/") ||
           testing::Value(path, testing::ContainsRegex("^Scenes/(Yard.json|.*Gallery|.*Preview)"));
  });
  EXPECT_EQ(Resources::ListFiles(""), shipped);
  for (const std::string& path : shipped) EXPECT_TRUE(Resources::ReadFile(path) == Files::Read(draft / path)) << path;
  EXPECT_THAT(Resources::ListFiles("Rooms"), ElementsAre("Rooms/Eight.json", "Rooms/Seven.json"));
}

TEST_F(BundlesTest, DownloadsWithoutTheirPackageCountForNothing) {
  Ship();
  // The downloads now hold every bundle, yet the manager stays loose until a package is set and
  // initialised.
  std::filesystem::copy(package / "AssetBundles", downloads, std::filesystem::copy_options::recursive);
  EXPECT_TRUE(AssetBundleManager::Instance().IsLoose());
  Files::SetPackage(package);
  Complete(AssetBundleManager::Instance().Initialize());
  EXPECT_FALSE(AssetBundleManager::Instance().IsLoose());
}

TEST_F(BundlesTest, ABundleGoesAfterItsLoadWhileItsAssetsAndDependenciesStay) {
  AssetBundleManager& manager = Mounted();
  EXPECT_THAT(manager.curManifest()->GetAllDependencies(kRooms), ElementsAre(kProps, kPaints));
  // The draft has Seven.json, but the .prefab path finds it too. The counts below are read before
  // any frame has run, while the load still holds the room and its dependency.
  const auto loader = manager.LoadAssetAsync("Rooms/Seven.prefab");
  EXPECT_EQ(manager.GetReferenceCount(kRooms), 2);
  EXPECT_EQ(manager.GetReferenceCount(kPaints), 2);
  ASSERT_TRUE(RunUntil([&] { return loader->IsDone(); }));

  EXPECT_EQ(loader->asset->Template()->ChildCount(), 1);
  // The room's bundle goes as soon as its load is over, whereas the paints stay loaded although
  // their count is back to zero.
  EXPECT_FALSE(manager.IsAssetBundleLoaded(kRooms));
  EXPECT_TRUE(manager.IsAssetBundleLoaded(kPaints));
  EXPECT_EQ(manager.GetReferenceCount(kRooms) + manager.GetReferenceCount(kPaints), 0);
  RunFrames(5);
  // Nobody asked for Eight before, but its loader is done at once, because loading Seven cached
  // the assets of the whole bundle.
  EXPECT_TRUE(manager.LoadAssetAsync("Rooms/Eight.json")->IsDone());
  EXPECT_EQ(manager.GetAssetCache("Rooms/Eight.json")->Text(), "{}");

  // Permanence must be set before the flush: the cached asset of the paints survives it, that of
  // the rooms does not.
  manager.SetAssetBundlePermanent(kPaints, true);
  manager.FlushAssetsCache();
  EXPECT_FALSE(manager.IsAssetLoaded("Rooms/Eight.json"));
  EXPECT_TRUE(manager.IsAssetLoaded("Paints/Red.txt"));
  // Paths are case-sensitive: the wrong case yields no loader at all, and an error.
  EXPECT_FALSE(manager.LoadAssetAsync("rooms/eight.json"));
  EXPECT_THAT(TakeErrors(), ElementsAre("No assetbundle at asset path :rooms/eight.json"));
}

TEST_F(BundlesTest, RepeatedLoadsLeaveNoCountsBehind) {
  AssetBundleManager& manager = Mounted();
  // A resident bundle stays after its load, so there is something left to unload below.
  manager.SetAssetBundleResident(kRooms, true);
  const auto first = manager.LoadAssetBundleAsync(kRooms), second = manager.LoadAssetBundleAsync(kRooms);
  ASSERT_TRUE(RunUntil([&] { return first->IsDone() && second->IsDone(); }));
  // The paints cannot go while the rooms that depend on them are loaded. Once the rooms are
  // unloaded, the paints go with them.
  EXPECT_FALSE(manager.UnloadUnusedAssetBundle(kPaints, false, true));

  ASSERT_TRUE(manager.UnloadUnusedAssetBundle(kRooms, true, true));
  EXPECT_FALSE(manager.IsAssetBundleLoaded(kPaints));
  // The cached asset outlives its bundle for a short while: it is still there after two frames and
  // gone after the next run.
  RunFrames(2);
  EXPECT_TRUE(manager.IsAssetLoaded("Rooms/Seven.json"));
  RunFrames();
  EXPECT_FALSE(manager.IsAssetLoaded("Rooms/Seven.json"));
}

TEST_F(BundlesTest, AScriptLoadsAnAssetAndAsksTheChannel) {
  Ship();
  Launch();
  // The script hands its result over in the global Found, and a failed assert would appear among
  // the errors. The bundle name shows the rule for paths: lower case, no spaces, and the dot
  // turned into an underscore.
  Lua(R"(start(function()
    local bundles = AssetBundleManager.Instance()
    local loader = bundles:LoadAssetAsync("Paints/Red.txt", "")
    wait(loader)
    assert(loader.isDone and loader.progress == 1)
    local paint = loader.asset:Text()
    loader:Dispose()
    assert(bundles:curManifest():Length() > 3)
    assert(AssetBundleUtility.AssetBundlePathToAssetBundleName("Assets/AssetsPackage/Config/Item List.bytes")
           == "config/itemlist_bytes.assetbundle")
    Found = paint .. " " .. ChannelManager.Instance():GetChannel("Dev_Windows"):GetSaveName("1.2.3")
  end))");
  RunFrames(10);
  EXPECT_THAT(TakeErrors(), IsEmpty());
  EXPECT_EQ(Lua("return Found or ''").As<std::string>(), "red Fenmarch_v1.2.3/Fenmarch.exe");
}

TEST_F(BundlesTest, AFailedReadIsReportedAndNotRemembered) {
  Mounted();
  const Files::Path file = package / "AssetBundles" / kPaints;
  const std::string whole = *Files::Read(file);
  // One byte less is enough to make the bundle unreadable. After the file is restored the same
  // path must load, so a failure may not stay in a cache.
  Files::Replace(file, whole.substr(0, whole.size() - 1));
  EXPECT_FALSE(Load("Paints/Red.txt"));
  EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr(kPaints)));
  Files::Replace(file, whole);
  EXPECT_EQ(Load("Paints/Red.txt")->Text(), "red");
}

TEST_F(BundlesTest, FiveRequestsRunAtOnceAndAKeyOnlyOnce) {
  AssetBundleManager& manager = Mounted();
  std::vector<AssetBundleManager::Requester> requests;
  for (int i = 0; i < 7; ++i)
    requests.push_back(manager.RequestAssetBundleAsync(manager.curManifest()->GetAllAssetBundleNames()[i]));
  // The first request for this name is still pending, so a second one throws instead of sharing
  // it.
  EXPECT_THROW(manager.RequestAssetBundleAsync(requests[0]->assetbundleName), std::logic_error);
  // Requests only queue up until a frame runs. Two frames then finish five of the seven, and the
  // other two wait for a free place.
  EXPECT_FALSE(manager.IsProsessRunning());
  RunFrames(2);
  EXPECT_EQ(std::count_if(requests.begin(), requests.end(), [](const auto& each) { return each->IsDone(); }), 5);

  // An address from a server must never lead to a local file.
  const auto sly = manager.DownloadWebResourceAsync("file://" + (home / "settings.json").string());
  ASSERT_TRUE(WaitUntil([&] { return sly->IsDone(); }));
  EXPECT_NE(sly->error, "");
  EXPECT_EQ(sly->bytes(), "");
  EXPECT_FALSE(TakeErrors().empty());
}

TEST_F(BundlesTest, ABlockFollowsTheLanguageOrFallsBackOnItsNeutralBundle) {
  // The blank line at the end must not become a block of its own.
  Write("Local/LocalMap.bytes", "Signs\r\nPrices\r\n\r\n");
  Write("Local/Signs/door.txt", "-");
  Write("Local/Signs_EN_US/door.txt", "Open");
  Write("Local/Signs_ZH_CN/door.txt", "营业");
  Write("Local/Prices/room.txt", "40");
  LocalManager::Default("EN_US");
  // The first default wins: the second call changes nothing, as the EN_US block below shows.
  LocalManager::Default("ZH_CN");
  AssetBundleManager& manager = Mounted();
  LocalManager& local = LocalManager::Instance();
  Complete(local.Initialize());
  // Signs has a folder for the language, so its name gets the suffix; Prices has none and keeps
  // its neutral name.
  EXPECT_THAT(local.GetDataLangs(), ElementsAre("Signs_EN_US", "Prices"));
  EXPECT_EQ(local.LoadFile("Signs", "door.txt"), "Open");

  Complete(local.ResetLang("ZH_CN"));
  // With the cache flushed, the texts have to come from the bundles that belong to the new
  // language.
  manager.FlushAssetsCache();
  EXPECT_EQ(local.LoadFile("Signs", "door.txt"), "营业");
  EXPECT_EQ(local.LoadFile("Prices", "room.txt"), "40");
  EXPECT_FALSE(manager.IsAssetBundleLoaded("local/signs_en_us.assetbundle"));
  EXPECT_EQ(Files::Read(home / "Local/lang.bytes"), "ZH_CN");

  // An unknown block and an unknown file in a known block both give nothing, but they are reported
  // differently.
  EXPECT_FALSE(local.LoadFile("Menus", "x"));
  EXPECT_FALSE(local.LoadFile("Prices", "x"));
  EXPECT_THAT(TakeErrors(),
              ElementsAre(HasSubstr("Does not contain DataBlock : Menus"), "MapAssetPath failed : Local/Prices/x"));
}

}  // namespace
}  // namespace game
