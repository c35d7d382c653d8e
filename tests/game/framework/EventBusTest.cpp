// The order and the cost of a send, and what happens to the lists of receivers during one.
#include <gmock/gmock.h>

#include "game/Common.h"
#include "game/framework/Face.h"
#include "game/framework/MsgProcess.h"
#include "tests/support/Allocations.h"
#include "tests/support/engine/WorldTest.h"

namespace game {
namespace {

constexpr MsgId kX = UIMsgBoxTip::Show;
constexpr MsgId kY = UIMsgBoxTip::Hide;

struct Probe : MsgProcess {
  void ProcessEvent(MsgBase* msg) override { react(msg); }
  std::function<void(MsgBase*)> react;
};

struct Typed : MsgProcess {
  void OnCreated() override {
    On<&Typed::Anything>(kX);
    On<&Typed::Number>(kX);
    On<&Typed::Pair>(kX);
    On<&Typed::Number>(kY);
  }
  void Anything() { seen += "any "; }
  void Number(int number) { seen += fmt::format("int{} ", number); }
  void Pair(const std::string& text, bool flag) { seen += fmt::format("{}/{} ", text, flag); }
  std::string seen;
};

struct EventBusTest : WorldTest {
  Probe& Add(
      char name, std::vector<MsgId> ids = {kX}, std::function<void()> then = [] {}) {
    Probe& probe = Object::Create("Probe").Add<Probe>();
    probe.msgIds = ids;
    probe.react = [=, this](MsgBase*) {
      calls += name;
      then();
    };
    probe.RegistSelf();
    return probe;
  }

  std::string Send(MsgId id = kX) {
    calls.clear();
    MsgCenter::SendMsgEasy(id);
    return calls;
  }

  std::string calls;
};

TEST_F(EventBusTest, ReceiversRunOnceInTheirOrderAndANestedSendEndsFirst) {
  Add('a', {kX, kX}, [] { MsgCenter::SendMsgEasy(kY); });
  Add('b');
  Add('y', {kY});
  EXPECT_EQ(Send(), "ayb");
  EXPECT_EQ(Send(UIMsgBoxTip::Delete), "");
}

TEST_F(EventBusTest, ASendReachesReceiversThatJoinMeanwhileAndSkipsThoseThatLeave) {
  Ref<Probe> b, c;
  Add('a', {kX}, [&] {
    if (!c) return;
    b->UnRegistSelf();
    DestroyNow(c.Get());
    for (int i = 0; i < 20; ++i) Add('n');  // enough to make the list move in memory
  });
  b = &Add('b');
  c = &Add('c');
  Add('d');
  EXPECT_EQ(Send(), "ad" + std::string(20, 'n'));
  b->RegistSelf();
  EXPECT_EQ(Send(), "ad" + std::string(20, 'n') + "b");
}

TEST_F(EventBusTest, AnErrorReachesTheSenderAndLeavesTheListWhole) {
  bool fail = true;
  Add('a', {kX}, [&] {
    if (std::exchange(fail, false)) throw std::runtime_error("broken");
  });
  Probe& b = Add('b');
  EXPECT_THROW(Send(), std::runtime_error);
  EXPECT_EQ(calls, "a");
  EXPECT_THROW(b.RegistSelf(), std::logic_error);
  EXPECT_EQ(Send(), "ab");
}

TEST_F(EventBusTest, AReceiverDestroyedWithoutUnregisteringIsDropped) {
  struct Careless : Probe {
    void OnDestroyed() override {}
  };
  for (int round = 0; round < 3; ++round) {  // a new object may get the same address
    auto& careless = Object::Create("Careless").Add<Careless>();
    careless.msgIds = {kX};
    careless.react = [this](MsgBase*) { calls += 'c'; };
    const int key = Face::facade().RegisterEvent(&careless);
    EXPECT_EQ(Send(), "c");
    DestroyNow(&careless.Owner());
    RunFrames();
    if (round == 1) Face::facade().RemoveEvent(key);
  }
  EXPECT_EQ(Send(), "");
}

TEST_F(EventBusTest, AMethodTakesExactlyItsTypes) {
  Typed& typed = Object::Create("Typed").Add<Typed>();
  MsgCenter::SendMsgEasy(kX, 5);
  MsgCenter::SendMsgEasy(kX, "text", true);
  MsgCenter::SendMsgEasy(kX, true);
  MsgCenter::SendMsgEasy(kY, 5.0f);
  MsgCenter::SendMsgEasy(kY, 5, 5);
  MsgCenter::SendMsgEasy(kY);
  EXPECT_EQ(typed.seen, "int5 text/true any ");
}

TEST_F(EventBusTest, NestedSendsHaveMessagesOfTheirOwnAndThreeAreKept) {
  std::set<MsgBase*> messages;
  Add('a').react = [&](MsgBase* msg) {
    messages.insert(msg);
    const int depth = msg->Get<int, int>()->Data;
    if (depth < 4) MsgCenter::SendMsgEasy(kX, depth + 1, 0);
    EXPECT_EQ((msg->Get<int, int>()->Data), depth);
  };
  MsgCenter::SendMsgEasy(kX, 1, 0);
  EXPECT_EQ(messages.size(), 4u);
  EXPECT_EQ((PerWorld<PooledMessage<MsgParamDouble<int, int>>::Pool>().size()), 3u);
}

TEST_F(EventBusTest, PostingToTenReceiversAllocatesNothing) {
  int received = 0;
  for (int i = 0; i < 10; ++i) Add('a').react = [&](MsgBase*) { ++received; };
  const auto post = [] {
    MsgCenter::SendMsgEasy(kX);
    MsgCenter::SendMsgEasy(kX, 7);
    MsgCenter::SendMsgEasy(kX, "a text that is too long to lie inside a string", 1.5f);
  };
  EXPECT_GT(CountAllocations(post), 0u);  // fills the pools
  EXPECT_EQ(CountAllocations(post), 0u);
  EXPECT_EQ(received, 60);
}

TEST(MessageIdsTest, GroupsFollowEachOtherWithoutGaps) {
  std::vector<std::pair<int, int>> ranges;
#pragma push_macro("MESSAGE_GROUP")
#undef MESSAGE_GROUP
#define MESSAGE_SECTION(Section, first, last)
#define MESSAGE_GROUP(Group, first, last, ...) ranges.push_back({Group::Initial, Group::MaxValue});
#include "game/framework/MessageGroups.h"
#pragma pop_macro("MESSAGE_GROUP")
  ASSERT_EQ(ranges.size(), 180u);
  std::vector<int> sharedStarts;
  for (int end = 0, start = 0; auto [first, last] : ranges) {
    if (first == start)
      sharedStarts.push_back(first);
    else
      EXPECT_TRUE(first == end + 1 || first % kMsgSpan == 1) << first;
    start = first;
    end = std::max(end, last);
  }
  EXPECT_THAT(sharedStarts, testing::ElementsAre(39718, 39988, 51045));
}

}  // namespace
}  // namespace game
