// Kills, full disks, damaged files and changed tables: no motel may be lost, and nothing dropped without a warning.
#include <sys/resource.h>
#include <sys/wait.h>

#include <csignal>

#include "engine/core/Files.h"
#include "game/data/tables/rows/Buildings.h"
#include "services/accounts/AccountFile.h"
#include "services/web/UpdateRoutes.h"
#include "tests/services/ServicesTest.h"
#include "tests/support/engine/DiskSync.h"

namespace services {
namespace {

using engine::Files;
using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;

class FullDisk {
 public:
  FullDisk() {
    getrlimit(RLIMIT_FSIZE, &usual_);
    const rlimit full{100, usual_.rlim_max};
    std::signal(SIGXFSZ, SIG_IGN);
    engine::Log::SetConsoleLevel(engine::LogLevel::Exception);  // the console may be a file, too
    setrlimit(RLIMIT_FSIZE, &full);
  }
  ~FullDisk() { setrlimit(RLIMIT_FSIZE, &usual_); }

 private:
  rlimit usual_{};
};

// SaveUntilKilled writes the number of each change to the pipe once the change is saved.
[[noreturn]] void SaveUntilKilled(AccountStore& store, Account account, int pipe) {
  do {
    ++account.lastGuid;
    store.Save({account});
  } while (write(pipe, &account.lastGuid, sizeof account.lastGuid) > 0);
  _exit(1);
}

class AccountRecovery : public ServicesTest {
 protected:
  const std::filesystem::path file = home / "services/accounts.jsonl";
};

TEST_F(AccountRecovery, DamageAnywhereCostsOnlyTheLinesItTouches) {
  std::string text;
  std::vector<std::pair<size_t, size_t>> lines;  // begin and end, without the newline
  for (const char* name : {"A", "B", "C"}) {
    const std::string account = AccountText({.userID = name, .name = name});
    const std::string line = AccountLine({&account, 1});
    lines.emplace_back(text.size(), text.size() + line.size() - 1);
    text += line;
  }
  const auto expect = [&](const std::string& damaged, size_t from, size_t to) {
    const auto isUntouched = [&](const auto& line) { return line.second <= from || to <= line.first; };
    const AccountLines read = ReadAccountLines(damaged);
    const size_t whole = std::count_if(lines.begin(), lines.end(), isUntouched);
    EXPECT_EQ(read.accounts.size(), whole) << from << " to " << to;
    return read.damage.size();
  };
  for (size_t at = 0; at < text.size() && !HasFailure(); ++at) {
    std::string flipped = text;
    flipped[at] ^= char(1 << at % 8);
    EXPECT_GT(expect(flipped, at, at + 1), 0u);
    EXPECT_GT(expect(text.substr(0, at) + std::string(text.size() - at, '\0'), at, text.size()), 0u);
    const bool inALine = at > 0 && text[at - 1] != '\n' && text[at] != '\n';
    EXPECT_EQ(expect(text.substr(0, at), at, text.size()), size_t{inALine});
  }
}

TEST_F(AccountRecovery, ALostMotelComesBackAndItsIdIsNotGivenAway) {
  const Login eve = servers->SignIn("Eve"), bob = servers->SignIn("Bob");
  std::filesystem::remove(file.string() + ".spare");  // so both files are written anew, with one line each
  Restart();
  servers.reset();
  const std::string whole = *Files::Read(file);
  const size_t second = whole.find('\n') + 1;
  std::string flipped = whole;
  flipped[second + 500] ^= 1;

  int copies = 0;
  for (const std::string& damaged : {whole.substr(0, second), whole.substr(0, second + 99), flipped, std::string(),
                                     whole.substr(0, second) + std::string(5000, '\0')}) {
    servers.reset();
    Files::Replace(file, damaged);
    Restart();
    const std::string copy = file.string() + ".found-" + std::to_string(++copies);
    EXPECT_EQ(Files::Read(copy), damaged);
    EXPECT_THAT(TakeComplaints(), Contains(testing::AllOf(HasSubstr("Eve"), HasSubstr(copy))));
    EXPECT_EQ(servers->SignIn("Eve").userID, eve.userID);
    EXPECT_EQ(servers->SignIn("Bob").userID, bob.userID);
  }

  servers.reset();
  Files::Replace(file, flipped);
  std::filesystem::remove(file.string() + ".spare");
  Restart();
  EXPECT_THAT(TakeComplaints(), Contains(HasSubstr("line 2")));
  EXPECT_NE(servers->SignIn("Newcomer").userID, bob.userID);
  EXPECT_EQ(Stored(bob).name, "Bob");
}

TEST_F(AccountRecovery, AWholeLineThatIsMissingOrMisplacedIsNoticedAndThePlayerIsTold) {
  const Login bob = servers->SignIn("Bob");
  for (const int guide : {4711, 4712, 4713}) Edit([=](Player& player) { player.account.guides.push_back(guide); });
  servers.reset();
  std::vector<std::string> lines;
  std::istringstream text(*Files::Read(file));
  for (std::string line; std::getline(text, line);) lines.push_back(line + '\n');
  ASSERT_GT(lines.size(), 4u);
  const auto startWith = [&](std::vector<std::string> changed) {
    servers.reset();
    Files::Replace(file, fmt::format("{}", fmt::join(changed, "")));
    Restart();
    EXPECT_THAT(Stored().guides, Contains(4713));
    return TakeComplaints();
  };
  EXPECT_THAT(startWith(lines), IsEmpty());

  std::vector<std::string> changed = lines;
  std::swap(changed.back(), changed[changed.size() - 2]);
  EXPECT_THAT(startWith(changed), Contains(HasSubstr("behind a later one")));

  changed = lines;
  changed.erase(changed.end() - 2);
  EXPECT_THAT(startWith(changed), Contains(HasSubstr("1 before it are missing")));
  const auto isTold = [&](const Login& login) {
    client.emplace(servers->GamePort());
    client->Enter(servers->SignIn(login.nickname.empty() ? "Bob" : login.nickname));
    return client->TakePushes();
  };
  EXPECT_THAT(NamesOf(isTold(bob)), Contains("OnServiceNotice")) << "the missing line may have been Bob's";
  const std::string notice(PushNamed(isTold(bob), "OnServiceNotice").at("guid").as_string());  // not read yet
  Ask("logic.userHandler.shown", {{"guid", notice}});
  EXPECT_THAT(NamesOf(isTold(bob)), testing::Not(Contains("OnServiceNotice"))) << "once is enough";
  EXPECT_THAT(NamesOf(isTold(ada)), testing::Not(Contains("OnServiceNotice"))) << "Ada was saved later";
}

TEST_F(AccountRecovery, ALostLastLineIsToldAndOneThatAKillHasCutShortIsNot) {
  const auto isToldAfter = [&](const std::function<void(std::string&)>& accident) {
    Enter();
    for (const char* name : {"Countess", "Duchess"}) Ask("logic.commHandler.nickname", {{"nickname", name}});
    client.reset();
    servers.reset();
    std::string text = *Files::Read(file);
    accident(text);
    Files::Replace(file, text);
    TakeComplaints();
    Restart();
    EXPECT_THAT(TakeComplaints(), testing::Not(IsEmpty()));
    client.emplace(servers->GamePort());
    client->Enter(ada);
    const auto pushes = client->TakePushes();
    const bool isTold = std::ranges::count(NamesOf(pushes), "OnServiceNotice") > 0;
    if (isTold) Ask("logic.userHandler.shown", {{"guid", PushNamed(pushes, "OnServiceNotice").at("guid")}});
    return isTold;
  };
  const auto lastLine = [](const std::string& text) { return text.rfind('\n', text.size() - 2) + 1; };
  EXPECT_TRUE(isToldAfter([&](std::string& text) { text.resize(lastLine(text)); }));
  EXPECT_TRUE(isToldAfter([&](std::string& text) { text.resize(lastLine(text) + 200); }));
  EXPECT_TRUE(isToldAfter([&](std::string& text) { text[lastLine(text) + 200] ^= 1; }));
  EXPECT_FALSE(isToldAfter([&](std::string& text) { text += text.substr(lastLine(text), 200); }));
}

TEST_F(AccountRecovery, ANewMotelIsKeptWhileTheOldGameStillRuns) {
  Enter();
  std::filesystem::remove_all(home / "services");
  Services fresh(options);
  const Login eve = fresh.SignIn("Eve");
  for (int i = 0; i < 3; ++i)
    EXPECT_EQ(CodeOf(Ask("logic.commHandler.nickname", {{"nickname", "Countess"}})), Code::NotSaved);
  client.reset();
  servers.reset();
  EXPECT_EQ(AccountStore(file).Find(eve.userID)->name, "Eve");
  EXPECT_EQ(AccountStore(file).All().size(), 1u);
}

TEST_F(AccountRecovery, WhatWasAnsweredSurvivesAKillAtAnyByteOfTheNextWrite) {
  Enter();
  Ask("logic.commHandler.nickname", {{"nickname", "Countess"}});
  const std::string answered = *Files::Read(file);
  Ask("logic.guideHandler.finish", {{"guideID", 4711}});
  const std::string next = *Files::Read(file);

  for (const size_t kept : {answered.size(), answered.size() + 1, answered.size() + 300, next.size() - 2}) {
    servers.reset();
    Files::Replace(file, next.substr(0, kept));
    Restart();
    client.emplace(servers->GamePort());
    EXPECT_EQ(client->Enter(ada).at("nickname"), "Countess");
    EXPECT_THAT(Stored().guides, testing::Not(testing::Contains(4711)));
  }
}

TEST_F(AccountRecovery, TheFileStaysSmallAndBelongsToOneServer) {
  const size_t line = Files::Read(file)->find('\n');
  for (int i = 0; i < 700; ++i) Edit([](Player& player) { player.NewGuid('x'); });
  EXPECT_LT(std::filesystem::file_size(file), 250 * line);
  EXPECT_THROW(Services({.home = home}), std::runtime_error);
}

TEST_F(AccountRecovery, AKillAtAnyMomentLosesNothingThatWasSaved) {
  servers.reset();
  for (int round = 0; round < 20; ++round) {
    int told[2];
    ASSERT_EQ(pipe(told), 0);
    AccountStore store(file);
    const pid_t child = fork();
    if (child == 0) SaveUntilKilled(store, *store.Find(ada.userID), told[1]);
    close(told[1]);
    int answered = 0;
    for (int saves = 0; read(told[0], &answered, sizeof answered) > 0;) {
      if (++saves == 1 + round * 11) kill(child, SIGKILL);  // later rounds hit the file's rewriting
    }
    waitpid(child, nullptr, 0);
    close(told[0]);
    EXPECT_GE(AccountStore(file).Find(ada.userID)->lastGuid, answered);
  }
}

TEST_F(AccountRecovery, WhatCannotBeSavedHasNotHappenedAndIsToldWhenItHas) {
  Enter();
  const int daylight = Stored().day.leftTime;
  {
    const FullDisk full;
    EXPECT_EQ(CodeOf(Ask("logic.commHandler.nickname", {{"nickname", "Countess"}})), Code::NotSaved);
    EXPECT_THROW(servers->SignIn("Ada"), NotSaved);
    servers->SkipTime(daylight);
    EXPECT_EQ(Stored().day.leftTime, daylight);
    EXPECT_THAT(NamesOf(client->TakePushes()), Contains("OnServiceNotice"));
  }
  EXPECT_EQ(IntAt(PushNamed(client->TakePushes(), "OnUpdateDay"), "/day/pause"), 1);
  Restart();
  Enter();  // with the earlier token
  EXPECT_EQ(Stored().nickname, "Ada");
}

TEST_F(AccountRecovery, WhatNoLongerFitsIsMendedOrSetAside) {
  const Account before = Stored();
  servers->WithAccount(ada.userID, [](Account& account) {
    account.buildings[0].buildingLvID += 50;
    account.buildings[2].status = BuildState::Building;
    account.buildings.push_back({.buildingGUID = "b98", .buildingID = 7});
    account.heroes[0].level = 99;
    account.items.push_back({17, 7, 1});
    account.timers = {{.kind = "Construction", .buildingGUID = "b99", .leftTime = 1}, {.kind = "Gone", .leftTime = 1}};
    account.states = States({{"LastNight", "unspeakable"}, {"OfAnotherVersion", 7}});
  });
  Restart();
  EXPECT_EQ(TakeComplaints().size(), 7u);
  EXPECT_THAT(*Files::Read(file.string() + ".found-1"), HasSubstr("b98"));

  servers->SkipTime(10);
  Enter();
  const Account after = Stored();
  EXPECT_EQ(after.buildings.size(), before.buildings.size());
  EXPECT_EQ(design.Get<game::BuildingLvFix>(after.buildings[0].buildingLvID).NextBuildingLvID, 0);
  EXPECT_TRUE(after.buildings[2].Finished());
  EXPECT_TRUE(after.states.Has("OfAnotherVersion"));
  Restart();
  EXPECT_THAT(TakeComplaints(), IsEmpty());
}

TEST_F(AccountRecovery, APlayerIsToldOfEachLossByItself) {
  servers->WithAccount(ada.userID, [](Account& account) { account.items.push_back({17, 7, 1}); });
  Edit([](Player& player) { player.account.guides.push_back(4711); });
  servers.reset();
  std::string text = *Files::Read(file);
  text.resize(text.rfind('\n', text.size() - 2) + 1);
  Files::Replace(file, text);
  Restart();
  EXPECT_THAT(TakeComplaints(), testing::Not(IsEmpty()));
  client.emplace(servers->GamePort());
  client->Enter(ada);
  const auto names = NamesOf(client->TakePushes());
  EXPECT_EQ(std::ranges::count(names, "OnServiceNotice"), 2) << "an unknown item, and a lost last page";
}

TEST_F(AccountRecovery, AHomeOfTheFirstVersionGoesOnAndOneOfALaterIsLeftAlone) {
  servers.reset();
  std::filesystem::remove(file.string() + ".spare");
  Files::Replace(
      file,
      R"({"userID":"100007","name":"Old","nickname":"Old","lastGuid":9,"resource":{"hope":80},)"
      R"("buildings":[{"buildingGUID":"b1","buildingID":1015,"buildingLvID":1501,"status":5,"curHp":1}],)"
      R"("heroes":[{"heroGUID":"h2","heroID":1001}],"day":{"dayCount":3,"day":3,"dayOrNight":1001,"leftTime":9},)"
      R"("jobs":[{"buildingGUID":"b1","buildLeftTime":5,"status":2,"kind":5,"gain":40,"eventGUID":"e3"},)"
      R"({"buildingGUID":"b1","heroIdList":["h2"],"buildLeftTime":28000,"status":3,"kind":25,"eventGUID":"e4"}]})");
  Restart();
  ada = servers->SignIn("Old");
  Enter();
  const Account old = Stored();
  EXPECT_EQ(old.userID, "100007");
  EXPECT_EQ(old.buildings.at(0).curHp, 41);
  EXPECT_EQ(old.resource.hope, 1);
  const Timer* shift = FindIn(old.timers, [](const Timer& timer) { return timer.kind == "Agent"; });
  EXPECT_TRUE(shift && shift->paused && shift->leftTime <= 720);
  EXPECT_THAT(TakeComplaints(), IsEmpty());

  client.reset();
  servers.reset();
  const std::string later = R"({"userID":"1","version":3})";
  Files::Replace(file, later);
  EXPECT_THROW(Restart(), std::runtime_error);
  EXPECT_EQ(Files::Read(file), later);
}

TEST_F(AccountRecovery, WithoutTheTablesTheServicesDoNotStartAndMendNothing) {
  servers.reset();
  const auto before = Files::Read(file);
  options.content = home / "nowhere";
  EXPECT_THROW(Restart(), std::runtime_error);
  EXPECT_EQ(Files::Read(file), before);
}

TEST_F(AccountRecovery, DamagedKeysAreReplacedAndNamed) {
  for (const auto& key : {home / kUpdateKeyFile, home / "services/authority.pem", home / "services/authority.key"}) {
    servers.reset();
    Files::Replace(key, "0123");
    Restart();
    EXPECT_THAT(TakeComplaints(), Contains(HasSubstr(key.stem().string())));
  }
}

TEST_F(AccountRecovery, ALineThatNoLongerFitsOnTheDiskLeavesNoHalf) {
  PrivateFile book(home / "book");
  book.Append("whole\n");
  {
    const FullDisk full;
    EXPECT_ANY_THROW(book.Append(std::string(200, 'x')));
  }
  EXPECT_EQ(Files::Read(home / "book"), "whole\n");
}

TEST_F(AccountRecovery, WhatTheDiskDidNotTakeIsNotThereAfterARestart) {
  Account eve{.userID = "7", .name = "Eve"};
  {
    AccountStore store(home / "motels.jsonl");
    store.Add(eve);
    eve.nickname = "The Last Resort";
    engine::diskFailsToSync = true;
    EXPECT_THROW(store.Save({eve}), NotSaved);
    engine::diskFailsToSync = false;
  }
  EXPECT_EQ(AccountStore(home / "motels.jsonl").Find("7")->nickname, "");
  EXPECT_THAT(TakeComplaints(), IsEmpty());
}

TEST_F(AccountRecovery, WhatAnEarlierVersionHadStillToTellIsTold) {
  Edit([](Player& player) {
    json::object states = player.account.states.Write();
    states["Tidings"] = {{"text", 28104}};
    player.account.states = States(std::move(states));
  });
  Restart();
  client.emplace(servers->GamePort());
  client->Enter(ada);
  EXPECT_THAT(NamesOf(client->TakePushes()), Contains("OnServiceNotice"));
}

TEST_F(AccountRecovery, OnAFullDiskTheServicesStartWithWhatIsThere) {
  for (const bool mustBeRewritten : {false, true}) {
    servers.reset();
    if (mustBeRewritten) std::filesystem::remove(file.string() + ".spare");
    const FullDisk full;
    Restart();
    client.emplace(servers->GamePort());
    EXPECT_EQ(CodeOf(client->Greet({{"userID", ada.userID}, {"token", ada.token}})), Code::Ok);
  }
  EXPECT_FALSE(TakeComplaints().empty());
  Enter();
  EXPECT_EQ(CodeOf(Ask("logic.commHandler.nickname", {{"nickname", "Ada II"}})), Code::Ok) << "once there is room";
}

}  // namespace
}  // namespace services
