// Whole updates: interrupted, damaged, forged and undisturbed.
#include <future>
#include <random>
#include <thread>

#include "engine/assets/BundleManifest.h"
#include "engine/assets/Resources.h"
#include "engine/core/Device.h"
#include "engine/http/Http.h"
#include "engine/script/Machine.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Theme.h"
#include "game/app/GameProcess.h"
#include "game/core/URLSetting.h"
#include "game/net/AppConfig.h"
#include "game/scriptframe/ScriptManager.h"
#include "game/update/channels/ChannelManager.h"
#include "game/update/updater/AssetBundleUpdater.h"
#include "game/update/updater/BuildUtils.h"
#include "game/update/updater/UpdateStaging.h"
#include "tests/game/update/UpdateFixture.h"
#include "tests/support/engine/Player.h"
#include "tests/support/engine/Shots.h"

namespace game {
namespace {

namespace fs = std::filesystem;
using testing::Contains, testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, ui::Player;

// Takes the whole game through updates from a local server and breaks them on the way, by faults
// of the server, damaged files or obstacles on the disk. The fixture ships edition 1 as the
// package and leaves edition 2 in the draft, so "111" means the old content, "222" the published
// one, and anything mixed a switch that stopped halfway. A typical test publishes, sets its
// faults, starts the game, answers its tips and then checks edition, version and errors. Faults
// must be in place before the request they are meant for. Version comparison is tested on its own
// at the end.
constexpr char kFilm[] = "extras/film_bin.assetbundle";
constexpr char kUpdateFailed[] = "Update failed";
constexpr char kRefused[] = "The update is damaged";
constexpr char kNotSaved[] = "The update could not be saved";

struct UpdaterTest : PackedGameTest {
  // Ship has to stand between the two editions: it packs the first, and the second stays
  // unpublished until a test calls Publish.
  UpdaterTest() {
    WriteEdition('1');
    Ship();
    WriteEdition('2');
  }

  // WriteEdition marks three bundles, which must always change together. The film is large enough to be cut anywhere.
  void WriteEdition(char mark) {
    Write("scripts/Edition.lua", fmt::format("return '{}'", mark));
    Write("Extras/Note.txt", {mark});
    std::string film(1 << 20, mark);
    // The first byte stays the mark that Edition reads. The noise is seeded with the mark, so
    // writing an edition again gives the same bytes and no changed bundle.
    std::generate(film.begin() + 1, film.end(), std::minstd_rand(mark));
    Write("Extras/Film.bin", film);
  }

  // Edition returns the marks of the three bundles that the running game uses.
  std::string Edition() {
    // A missing file shows as "?", so the comparison fails with a readable edition.
    const auto mark = [](const char* path) { return Resources::ReadFile(path).value_or("?").front(); };
    // The first mark comes from the running script machine, the other two from the files.
    return Lua("return require 'Edition'").As<std::string>() + mark("Extras/Note.txt") + mark("Extras/Film.bin");
  }

  std::string Served(const std::string& name) { return "/updates/AssetBundles/" + name; }
  void Announce(const std::string& json) { ASSERT_TRUE(Files::Replace(published / "directory.json", json)); }

  // Throws, because a failed ASSERT would leave only this helper and let the test go on without
  // the tip.
  void WaitForWords(const std::string& words) {
    if (!WaitUntil([&] { return Player::Sees(words); })) throw std::runtime_error("never saw " + words);
  }

  void Answer(const std::string& words) {
    WaitForWords(words);
    // A tip ignores a press that comes too soon for the player to have read it.
    RunSeconds(0.5);
    Player::Click("ButtonTwo/Button");
  }

  // Counts what unfinished downloads have left on the disk, from which the next try continues.
  uintmax_t StagedBytes() {
    uintmax_t sum = 0;
    for (const std::string& name : Files::List(downloads / ".staging"))
      sum += fs::file_size(downloads / ".staging" / name);
    return sum;
  }

  size_t DownloadsUnderWay() {
    const std::vector<std::string> names = Files::List(published / "AssetBundles");
    return std::count_if(names.begin(), names.end(), [](const std::string& name) {
      const auto request = AssetBundleManager::Instance().GetAssetBundleAsyncCreater(name);
      // Only https requests count, which leaves out bundles that are read from the disk.
      return request && !request->IsDone() && request->url.starts_with("https://");
    });
  }

  void ExpectInUse(const std::string& edition, const std::string& version) {
    WaitForScene(GameSceneID::Login);
    EXPECT_EQ(Edition(), edition);
    EXPECT_EQ(ChannelManager::Instance().resVersion, version);
    // The version on the disk must agree with the one in memory, since the next start goes by the
    // file.
    EXPECT_EQ(Files::Read(downloads / "res_version.bytes"), version);
  }

  void ExpectOldContent(const std::string& report) {
    ExpectInUse("111", "0.0.1");
    // TakeErrors empties the list, so in a loop each round sees only its own reports.
    EXPECT_THAT(TakeErrors(), Contains(HasSubstr(report)));
  }
};

TEST_F(UpdaterTest, WithNothingToFetchThePackedGameReachesTheMotel) {
  Launch();
  EXPECT_FALSE(AssetBundleManager::Instance().IsLoose());
  // Made of the application's 1.0.0 and the last field of the content's 0.0.1.
  EXPECT_EQ(ChannelManager::Instance().fullVersion, "1.0.0.1");
  SignIn();
  EXPECT_EQ(Edition(), "111");
  EXPECT_THAT(TakeErrors(), IsEmpty());
}

TEST_F(UpdaterTest, OnlyChangedBundlesAreFetchedAndTheWindowShowsIt) {
  Publish("0.0.2");
  Announce(R"({"notice_version": "0.0.7", "notice_url": "./notice.txt"})");
  Files::Replace(published / "notice.txt", "New curtains");
  std::vector<int> phases;
  std::vector<float> progress;
  // Both subscriptions come before Start, or the first phases would be missed.
  const auto onStatus =
      AssetBundleUpdater::Instance().Evt_status.Subscribe([&](int phase) { phases.push_back(phase); });
  const auto onProgress =
      AssetBundleUpdater::Instance().Evt_progress.Subscribe([&](float share) { progress.push_back(share); });
  Start();
  WaitForWords("Resource Updating...");
  EXPECT_TRUE(Player::Find("SliderBar"));
  WaitForScene(GameSceneID::Login);

  EXPECT_EQ(Edition(), "222");
  EXPECT_EQ(ChannelManager::Instance().fullVersion, "1.0.0.2");
  EXPECT_THAT(phases, ElementsAre(0, 2, 1, 1));
  EXPECT_TRUE(std::is_sorted(progress.begin(), progress.end()));
  EXPECT_EQ(progress.back(), 1);
  // The list is exact: a bundle that did not change, or a leftover of the download, would fail
  // here.
  EXPECT_THAT(Files::List(downloads),
              ElementsAre("AssetBundles", "app_version.bytes", "extras.assetbundle", kFilm, "lua.assetbundle",
                          "notice_version.bytes", "res_version.bytes", "update_notice.bytes"));
  EXPECT_EQ(Files::Read(downloads / "update_notice.bytes"), "New curtains");
  SignIn();
  EXPECT_THAT(TakeErrors(), IsEmpty());
}

TEST_F(UpdaterTest, TwentyCutsEndWithTheNewContentAndNeverAMixture) {
  Publish("0.0.2");
  // Taken from the test runner, so that a failing row of cuts can be repeated with the same seed.
  std::mt19937 chance(testing::UnitTest::GetInstance()->random_seed());
  uintmax_t staged = 0;
  for (int cut = 0; cut < 20; ++cut) {
    servers->Faults().CutAfter(Served(kFilm), std::uniform_real_distribution(0.01, 0.2)(chance));
    Start();
    WaitForWords("Resource Updating...");
    // While the download runs, the game still uses the old edition in all three bundles.
    EXPECT_EQ(Edition(), "111");
    // In every other round the application is also ended in the middle.
    if (cut % 2 == 0)
      WaitForWords(kUpdateFailed);
    else
      RunFrames(int(chance() % 4));
    Quit();
    // After a cut at least one more byte must have been kept, hence the 1 in even rounds. A round
    // that ended early may add nothing, but it may not lose anything either.
    EXPECT_GE(StagedBytes(), staged + (cut % 2 == 0)) << "the download began anew";
    staged = StagedBytes();
  }
  // A round that ended early may have left its cut unused, and it would hit the last start.
  servers->Faults().Clear();
  Launch();
  EXPECT_EQ(Edition(), "222");
  EXPECT_EQ(StagedBytes(), 0u);
  EXPECT_FALSE(TakeErrors().empty());
}

TEST_F(UpdaterTest, EveryFailedRequestIsRetriedAfterItsTip) {
  Publish("0.0.2");
  // The faults of one path are used up in order: first the 503, then a reply that is valid JSON
  // but no object.
  servers->Faults().AnswerWith("/startup", 503);
  servers->Faults().AnswerText("/startup", "[]");
  for (const char* file : {"AssetBundles", "assetbundls_size.bytes", kFilm})
    servers->Faults().AnswerWith(Served(file), 503);
  Start();
  // Four tips: two for the startup request, one for the manifest and one for the list of sizes.
  // The film fails later and has a tip of its own.
  for (int tip = 0; tip < 4; ++tip) Answer("Failed to detect update");
  Answer(kUpdateFailed);
  ExpectInUse("222", "0.0.2");
  EXPECT_THAT(
      TakeErrors(),
      Contains("Get url list for args package=Dev_Android&app_version=1.0.0&res_version=0.0.1&notice_version=0.0.0"
               " with err : Deserialize url list null!"));
}

TEST_F(UpdaterTest, AServerThatSaysNothingIsReportedSoonAndAskedAgain) {
  Publish("0.0.2");
  // Both limits are shortened, so that a silent server is given up after a second.
  AppConfig::Current().signInPatience = std::chrono::seconds(1);
  PerWorld<Http>().longestSilence = std::chrono::seconds(1);
  for (const std::string& path : {std::string("/startup"), Served("AssetBundles"), Served("assetbundls_size.bytes")})
    servers->Faults().NeverAnswer(path);
  Start();
  // One tip for each of the three paths that never answer.
  for (int tip = 0; tip < 3; ++tip) Answer("Failed to detect update");
  ExpectInUse("222", "0.0.2");
  EXPECT_THAT(TakeErrors(), Contains(HasSubstr("Download host manifest")));
}

TEST_F(UpdaterTest, FiveBundlesTravelAtOnceAndALargeUpdateIsAnnounced) {
  // Twelve new bundles are more than may travel at once, so the limit shows.
  for (int i = 0; i < 12; ++i) Write(fmt::format("Crate{}/Label.txt", i), "new");
  Publish("0.0.2");
  // Sizes are in K: 5242868 + 12 = 5242880, which divided by 1024 is 5120.0M. The extra field is
  // ignored. The lines that cannot be read and the bundles without a line add nothing to the sum
  // and are only reported.
  servers->Faults().AnswerText(
      Served("assetbundls_size.bytes"),
      "crate0.assetbundle,5242868,more\r\ncrate1.assetbundle,12\r\ncrate2.assetbundle,x\r\nc\r\n");
  Start();
  Answer("The size of this update is about 5120.0M");
  size_t most = 0;
  ASSERT_TRUE(WaitUntil([&] {
    // Keeps the highest number seen until the updater is gone. Exactly 5 means that the limit was
    // reached and, whenever looked at, not passed.
    most = std::max(most, DownloadsUnderWay());
    return !AssetBundleUpdater::Existing();
  }));
  EXPECT_EQ(most, 5u);
  EXPECT_EQ(Resources::ReadFile("Crate11/Label.txt"), "new");
  EXPECT_THAT(TakeErrors(), testing::IsSupersetOf({"size TryParse err : crate2.assetbundle,x", "line split err : c",
                                                   "no assetbundle size info : crate3.assetbundle"}));
}

TEST_F(UpdaterTest, ABundleThatCannotBeWrittenCountsAsNotDownloadedAndTheOldContentGoesOn) {
  Publish("0.0.2");
  // A file stands where the staging folder has to be, so nothing can be stored.
  Files::Replace(downloads / ".staging", "in the way");
  Start();
  Answer(kNotSaved);
  ExpectOldContent("Failed writing");
  Quit();
  // With the obstacle gone, the next start must take the update: a failed try is not held against
  // a version.
  fs::remove(downloads / ".staging");
  Start();
  ExpectInUse("222", "0.0.2");
}

TEST_F(UpdaterTest, AnUpdateThatTheDiskHasNoRoomForIsLeftOutAndTheOldContentGoesOn) {
  Publish("0.0.2");
  const SigningKey publisher = SigningKey::LoadOrCreate(home / services::kUpdateKeyFile);
  // Claims 2^60 bytes for the film, more than the disk has. It is signed with the publisher's key,
  // because an unsigned manifest would be refused before its sizes matter.
  const BundleManifest huge{"0.0.2", {{kFilm, uint64_t{1} << 60, ContentHash("x")}}};
  servers->Faults().AnswerText(Served("AssetBundles"), huge.Write(&publisher));
  // Staged files are found by their hash, so this one passes for the beginning of the huge film.
  Files::Replace(UpdateStaging::FileOf({.hash = ContentHash("x")}), "what an earlier try has got");
  Start();
  WaitForWords("The disk has no room for the update");
  RunSeconds(0.5);
  KeepShot("Updater_noRoom");
  Answer("The disk has no room for the update");
  ExpectInUse("111", "0.0.1");
  EXPECT_FALSE(fs::exists(downloads / ".staging")) << "it takes the room that the motel needs";
  SignIn();
}

TEST_F(UpdaterTest, WhatAnEarlierTryLeftDamagedIsFetchedAgainWithoutATip) {
  Publish("0.0.2");
  // The file bears the hash of the real film but holds other bytes. The full check finds that out,
  // and the film is fetched again from the start.
  Files::Replace(UpdateStaging::FileOf({.hash = ContentHash(*Files::Read(published / "AssetBundles" / kFilm))}),
                 "rubbish");
  Start();
  // Nobody answers a tip here, so reaching the login scene proves that none came up.
  ExpectInUse("222", "0.0.2");
  EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("its size or hash is not the manifest's")));
}

TEST_F(UpdaterTest, ATamperedBundleIsRefusedAndTheOldContentGoesOn) {
  Publish("0.0.2");
  const Files::Path file = published / "AssetBundles/lua.assetbundle";
  const std::string genuine = *Files::Read(file);
  // The replacement has the same 10 characters in length, so only the hash can tell. The other two
  // forgeries are a byte shorter and 8 MiB longer.
  const std::string changed = std::string(genuine).replace(genuine.find("return '2'"), 10, "return '6'");
  for (const std::string& forged : {changed, genuine.substr(1), genuine + std::string(8 << 20, ' ')}) {
    // Quits at the beginning of a round, so that the game of the last round is still running for
    // SignIn.
    Quit();
    Files::Replace(file, forged);
    Start();
    Answer(kRefused);
    ExpectOldContent("its size or hash is not the manifest's");
  }
  SignIn();
}

TEST_F(UpdaterTest, AManifestThatIsForgedOrNamesOtherFilesIsRefused) {
  const SigningKey publisher = SigningKey::LoadOrCreate(home / services::kUpdateKeyFile),
                   stranger = SigningKey::Generate();
  // Builds a manifest with a single bundle of that name; a null key leaves it unsigned.
  const auto naming = [&](const char* name, const SigningKey* key) {
    return BundleManifest{"0.0.2", {{name, 1, ContentHash("x")}}}.Write(key);
  };
  // The first three fail at the signature. The last two are signed properly, so only the check of
  // names can stop them: one leads out of the folder, the other would overwrite a file in which
  // the game keeps its version.
  const std::pair<std::string, const char*> cases[] = {
      {naming("a.assetbundle", &stranger), "not the publisher's"},
      {naming("a.assetbundle", nullptr), "not the publisher's"},
      {"<html>Welcome to the motel's Wi-Fi</html>", "not the publisher's"},
      {naming("../a.assetbundle", &publisher), "malformed"},
      {naming("app_version.bytes", &publisher), "no name for a bundle"},
  };
  Publish("0.0.2");
  for (const auto& [manifest, report] : cases) {
    servers->Faults().AnswerText(Served("AssetBundles"), manifest);
    Start();
    Answer(kRefused);
    ExpectOldContent(report);
    Quit();
  }
}

TEST_F(UpdaterTest, AServerCanNeitherTurnTheVersionBackNorRunItAhead) {
  Publish("0.0.3");
  // The directory promises 9.9.9, but the version that counts is the one in the signed manifest.
  Announce(R"({"res_version": "9.9.9"})");
  Start();
  ExpectInUse("222", "0.0.3");
  Quit();

  WriteEdition('4');
  // The directory still promises 9.9.9, so the game asks for the update and finds a manifest older
  // than what it has.
  Publish("0.0.2");
  Start();
  Answer(kRefused);
  ExpectInUse("222", "0.0.3");
  EXPECT_THAT(TakeErrors(), Contains(HasSubstr("belongs to version 0.0.2")));
}

TEST_F(UpdaterTest, ASwitchThatStopsAtAnyFileIsFinishedByTheNextStart) {
  Publish("0.0.2");
  // Each file that the switch writes is blocked once, so the switch stops at a different point in
  // each round.
  for (const char* file : {"extras.assetbundle", kFilm, "lua.assetbundle", "res_version.bytes", "AssetBundles"}) {
    SCOPED_TRACE(file);
    // A folder that is not empty cannot be replaced by a file.
    fs::create_directories(downloads / file / "in the way");
    Start();
    WaitForWords(kNotSaved);
    // The tip stays unanswered: the application ends in the middle of the switch.
    Quit();

    fs::remove_all(downloads / file);
    servers->Faults().AnswerText("/startup", "{}");  // the server offers no update any more
    Start();
    ExpectInUse("222", "0.0.2");
    Quit();
    // The next round has to begin from the package alone, without the update just finished.
    fs::remove_all(downloads);
  }
  EXPECT_FALSE(TakeErrors().empty());
}

TEST_F(UpdaterTest, ASwitchThatCannotBeFinishedLeavesThePackagesContent) {
  Publish("0.0.2");
  fs::create_directories(downloads / "lua.assetbundle/in the way");
  Start();
  Answer(kNotSaved);
  ExpectOldContent("switching to the update failed");
  SignIn();
  Quit();
  // The test has not removed the folder in the way. The update succeeds now only because the game
  // cleared its downloads when it gave up the switch.
  Start();
  ExpectInUse("222", "0.0.2");
}

TEST_F(UpdaterTest, DownloadsThatMakeNoWholeWithThePackageAreDropped) {
  Publish("0.0.2");
  Launch();
  Quit();
  const std::string film = *Files::Read(downloads / kFilm);
  // One film is too short, the other has the right length but wrong bytes. Both are fetched again,
  // since the server still offers the update.
  for (const std::string& damaged : {film.substr(0, 100), std::string(film.size(), 'x')}) {
    Files::Replace(downloads / kFilm, damaged);
    Start();
    ExpectInUse("222", "0.0.2");
    Quit();
  }

  // Another package has the same version numbers. The downloaded update relied on a bundle that this package does not
  // have.
  fs::remove_all(published);
  WriteEdition('3');
  // One space more changes a bundle that the update took from the old package, so the downloads no
  // longer fit.
  Files::Append(draft / "Theme/Colors.json", " ");
  Ship();
  Start();
  // The version numbers are the same as before, so only the comparison of contents can have
  // dropped the downloads.
  ExpectInUse("333", "0.0.1");
  EXPECT_FALSE(TakeErrors().empty());
}

// The parameter is the piece of script around an endless loop, and so decides when the game gets
// stuck.
struct StuckPatchTest : UpdaterTest, testing::WithParamInterface<const char*> {
  // Doubled braces are Lua's own; the single pair takes the body of Start. An empty body makes a
  // harmless patch.
  void Patch(const std::string& start) {
    Write("scripts/Script/HotfixMain.lua", fmt::format("HotfixMain = {{Start = function() {} end}}", start));
  }

  // StartAndGetStuck interrupts a script that would never end.
  void StartAndGetStuck() {
    // The mark of an earlier run would set off the interrupt before this script is stuck.
    fs::remove(stuck);
    // The game's thread is caught in the script and cannot interrupt itself, so another one waits
    // for the mark. The future joins that thread at the end of this method, so the mark must stay
    // until then.
    auto patience = std::async(std::launch::async, [this] {
      while (!fs::exists(stuck)) std::this_thread::sleep_for(std::chrono::milliseconds(5));
      script::Interrupt();
    });
    Start();
    ASSERT_TRUE(WaitUntil([&] { return fs::exists(stuck); }));
    Quit();
    EXPECT_THAT(TakeErrors(), Contains(HasSubstr("interrupted")));
  }

  const Files::Path stuck = home / "stuck";
};

TEST_P(StuckPatchTest, IsReplacedByTheNextVersion) {
  // The mark is written and closed before the loop begins, which tells the other thread that the
  // script is running.
  const std::string loop = fmt::format("io.open('{}', 'w'):close() while true do end", stuck.string());
  // The pattern is known only at run time, so the compile-time check of the format has to be
  // bypassed.
  Patch(fmt::format(fmt::runtime(GetParam()), loop));
  Publish("0.0.2");
  StartAndGetStuck();
  // The second start finds the patch already installed. Even so, a later start must get as far as
  // fetching the version that replaces it.
  StartAndGetStuck();

  Patch("");
  WriteEdition('3');
  Publish("0.0.3");
  Launch();
  ExpectInUse("333", "0.0.3");
  EXPECT_THAT(TakeErrors(), IsEmpty());
}

// The loop runs at once in Start, in an update of the frame, or in a coroutine after two waits.
INSTANTIATE_TEST_SUITE_P(Update, StuckPatchTest,
                         testing::Values("{}", "Frame.update:Add(function() {} end)",
                                         "start(function() wait() wait() {} end)"));

TEST_F(UpdaterTest, WhatWasReadBeforeAnUpdateIsReadAgain) {
  const auto icon = [](int size) {
    return fmt::format(R"(<svg viewBox="0 0 {0} {0}" width="{0}" height="{0}"></svg>)", size);
  };
  Write("Icons/key.svg", icon(10));
  Ship();
  Launch();
  // Loading the icon now puts the old one in memory, where a relaunch could find it again.
  EXPECT_EQ(ui::Sprite::Load("key")->size.x, 10);

  Write("Icons/key.svg", icon(20));
  std::string styles = *Files::Read(draft / "Theme/Styles.json");
  // Goes in right behind the first brace, hence the comma at the end.
  Write("Theme/Styles.json", styles.insert(styles.find('{') + 1, R"("Fresh": {"radius": 7},)"));
  Publish("0.0.2");
  // Relaunches without leaving the process, so whatever is cached must be dropped by the game
  // itself.
  GameProcess::GameReLaunch();
  WaitForScene(GameSceneID::Login);
  EXPECT_EQ(ui::Sprite::Load("key")->size.x, 20);
  EXPECT_EQ(PerWorld<ui::Theme>().Find("Fresh").In(ui::ControlState::Normal, false).radius, 7);
}

TEST_F(UpdaterTest, ARelaunchTakesAnUpdateAndANewerPackageDropsIt) {
  Launch();
  Publish("0.0.2");
  GameProcess::GameReLaunch();
  WaitForScene(GameSceneID::Login);
  EXPECT_EQ(Edition(), "222");
  SignIn();
  EXPECT_THAT(TakeErrors(), IsEmpty());
  Quit();

  // With no update on the server, edition 3 can only come from the new package.
  fs::remove_all(published);
  WriteEdition('3');
  // The higher application version makes this package newer than the one for which the update was
  // downloaded.
  Write("AssetBundles/app_version.bytes", "1.1.0");
  Ship();
  Launch();
  EXPECT_EQ(Edition(), "333");
}

TEST_F(UpdaterTest, AnInternalChannelAsksFirstAndRecordsOnlyWhatItGot) {
  Write("AssetBundles/channel_name.bytes", "Dev_Windows");
  Write("AssetBundles/AssetBundleServerUrl.txt", servers->Url("/updates/"));
  Publish("0.0.2");
  // Back to edition 1 for the package, after edition 2 has been published. Both carry the channel
  // files written above.
  WriteEdition('1');
  Ship();
  servers->Faults().AnswerWith(Served("AssetBundles"), 404);
  Start();
  // On this channel the answer leads on into the old content, and the recorded version stays
  // 0.0.1, so the next start asks again.
  Answer("Failed to detect update");
  ExpectOldContent("Download host manifest");
  Quit();

  Start();
  // The film alone is 2^20 bytes, that is 1024K or 1.0M; the two small bundles do not show.
  Answer("The size of this update is about 1.0M");
  WaitForScene(GameSceneID::Login);
  EXPECT_EQ(Edition(), "222");
}

TEST_F(UpdaterTest, AnInternalChannelThatNamesNoServerPlaysWithTheLocalOnes) {
  Write("AssetBundles/channel_name.bytes", "Dev_Windows");
  // Without the address of a server there is nothing to ask, so the start needs no answer to a
  // tip.
  Ship();
  Launch();
  SignIn();
  EXPECT_THAT(TakeErrors(), IsEmpty());
}

TEST_F(UpdaterTest, UnsafeAddressesAndVersionsFromTheDirectoryAreIgnored) {
  Announce(R"({"app_version": "9.9.9./../../x", "channel_url": "file:///etc/passwd", "logserver": "http://127.0.0.1/",
               "serverlist": "", "res_version": null})");
  Launch();
  EXPECT_EQ(URLSetting::Get().CHANNEL_URL + URLSetting::Get().REPORT_ERROR_URL + URLSetting::Get().SERVER_LIST_URL, "");
  // Five values but three reports: the empty address and the null version count as not given.
  EXPECT_EQ(TakeErrors().size(), 3u);
}

TEST_F(UpdaterTest, ANewApplicationIsInstalledOnlyIfItIsThePublishers) {
  const std::string name = "Fenmarch_v1.1.0.apk";
  Announce(R"({"app_version": "1.1.0", "app": "./new.apk"})");
  // The signature covers the file name with its version as well as the content, so it does not fit
  // another version's file.
  Files::Replace(published / "new.apk.signature",
                 SigningKey::LoadOrCreate(home / services::kUpdateKeyFile).Sign(name + "\ngenuine"));
  Files::Replace(published / "new.apk", "forged");
  // Off Wi-Fi the player is asked once more before the download.
  Device::SetOnWifi(false);
  Start();
  Answer("Need to update");
  Answer("Wifi Unavailable");
  WaitForWords("Download failed");
  // Exchanged while the tip is open, so that the retry after the answer gets the genuine file.
  Files::Replace(published / "new.apk", "genuine");
  Answer("Download failed");
  Answer("Download Finished.Setup?");
  EXPECT_EQ(Files::Read(home / "Installed" / name), "genuine");
  // The old game must not go on once the new application is being installed.
  EXPECT_FALSE(ScriptManager::Instance().HasGameStart());
}

TEST_F(UpdaterTest, EveryStartRunsThePatchesWhileANewApplicationIsDemanded) {
  Write("scripts/Script/HotfixMain.lua", "HotfixMain = {Start = function() patched = true end}");
  Ship();
  Announce(R"({"app_version": "1.1.0", "channel_url": "https://store.example/game"})");
  for (int start = 0; start < 3; ++start) {
    Start();
    WaitForWords("Need to update");
    // The patches have run although the game stops at the demand, so a patch can still repair this
    // very step.
    EXPECT_TRUE(Lua("return patched == true").As<bool>()) << start;
    Quit();
  }
}

TEST_F(UpdaterTest, TheStorePageOpensAgainWhenThePlayerReturns) {
  Announce(R"({"app_version": "1.1.0", "channel_url": "https://store.example/game"})");
  // Shared and captured by value, because the opener may be kept longer than the variables of this
  // test.
  const auto opened = std::make_shared<int>(0);
  Device::SetAddressOpener([opened](const std::string&) { ++*opened; });
  Start();
  WaitForWords("Need to update");
  for (bool down : {true, false}) Player::Hold(Key::Return, down);  // too soon to have read it
  Answer("Need to update");
  RunFrames(2);
  // Leaves and returns twice, which must still bring up only one tip.
  for (bool focused : {false, true, false, true}) world.SetFocused(focused);
  Answer("Need to update");
  RunFrames(2);
  // Two answers, two openings: neither the early key nor the second return has added one.
  EXPECT_EQ(*opened, 2);
  EXPECT_FALSE(ScriptManager::Instance().HasGameStart());
}

using VersionsTest = WorldTest;

TEST_F(VersionsTest, ThreeFieldsCompareAsNumbers) {
  // As text, 9.9.9 would come after 10.0.0. A version with a missing or unreadable field is never
  // older than another here, a fourth field makes nothing newer, and blanks around a field do not
  // matter.
  const std::tuple<const char*, const char*, bool> cases[] = {
      {"1.2.3", "1.2.4", true}, {"1.2.9", "1.3.0", true},  {"9.9.9", "10.0.0", true}, {"1.2.3", "1.2.3.9", false},
      {"1.2", "2.0.0", false},  {"1.x.3", "2.0.0", false}, {"2.0.0", "1.9.9", false}, {"1.2.3", " 1. 2.4\n", true},
  };
  for (auto [from, to, newer] : cases) EXPECT_EQ(BuildUtils::CheckIsNewVersion(from, to), newer) << from << " " << to;
  // 2.3.17 begins with the 2.3 that ends 1.2.3, so its 17 is appended. 2.4.17 does not fit and
  // gives 0, and an application version of two fields gives only zeros.
  EXPECT_EQ(BuildUtils::GetFullVersion("1.2.3", "2.3.17"), "1.2.3.17");
  EXPECT_EQ(BuildUtils::GetFullVersion("1.2.3", "2.4.17"), "1.2.3.0");
  EXPECT_EQ(BuildUtils::GetFullVersion("1.2", "2.3.1"), "0.0.0.0");
  // Up to 1023 the size stays in K; 1536 / 1024 gives 1.5M.
  EXPECT_EQ(AssetBundleUpdater::KBSizeToString(1023), "1023K");
  EXPECT_EQ(AssetBundleUpdater::KBSizeToString(1536), "1.5M");
}

}  // namespace
}  // namespace game
