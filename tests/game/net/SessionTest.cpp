// Signing in, losing the line and getting it back, against the real services.
#include "tests/game/net/SessionTest.h"

#include <gmock/gmock.h>

#include "engine/core/Json.h"
#include "engine/relay/RelayClient.h"
#include "game/core/LevelScene.h"
#include "game/core/SceneNames.h"
#include "game/data/depot/DepotInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/social/MessageCenterInfo.h"
#include "game/net/AppConfig.h"
#include "game/net/requests/AccountRequests.h"
#include "game/net/requests/BuildingRequests.h"
#include "game/net/requests/DayRequests.h"
#include "game/net/requests/OutingRequests.h"
#include "game/net/requests/SampleRequests.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

constexpr const char* kConnectorHandshake = "connector.handshake";

class ReconnectTest : public SessionTest {
 protected:
  // ExpectAfter runs up to the frame in which `happened` turns true, which must be that many seconds away.
  void ExpectAfter(double seconds, FunctionRef<bool()> happened) {
    const double start = Clock::PreciseTime();
    ASSERT_TRUE(RunUntil(happened, seconds + 1));
    EXPECT_NEAR(Clock::PreciseTime() - start, seconds, 0.05);
  }

  void ExpectAttemptAfter(double seconds) {
    const int attempts = NetBehaviour::Instance()->retry;
    ExpectAfter(seconds, [&] { return NetBehaviour::Instance()->retry > attempts; });
  }

  void ExpectNoMoreAttempts() {
    const size_t heard = listener->heard.size();
    RunSeconds(60, 0.25);
    EXPECT_EQ(listener->heard.size(), heard);
  }

  void LoseTheLine() {
    servers.DropLines();
    ASSERT_TRUE(HearsOfALoss());
  }

  void ExpectAQuietReturn() {
    servers.Faults().Clear();
    const int signIns = listener->Count("PushEnd");
    RunSeconds(12.1);
    ASSERT_TRUE(Settle([&] { return listener->Count("PushEnd") > signIns; }));
    EXPECT_THAT(boxes.all, IsEmpty());
  }

  void UseUpTheAttempts(const char* failingStep) {
    servers.Faults().DropAt(failingStep, 100);
    LoseTheLine();
    for (int wait : {2, 4, 6, 8, 10, 12}) {
      ExpectAttemptAfter(wait);
      ASSERT_TRUE(HearsOfALoss());
    }
  }
};

TEST_F(SessionTest, SigningInBringsTheWholeMotel) {
  ASSERT_TRUE(SignIn());
  EXPECT_TRUE(GameServer().IsLogined());
  EXPECT_FALSE(NetClient::IsHaveConnection(NetClientType::Gate));

  const PlayerInfo& player = model::Player();
  EXPECT_EQ(player.userID, model::Login().UserID);
  EXPECT_GT(player.currAssestsData.Get(IdentityValueType::Food), 0);
  EXPECT_EQ(player.currDays, 1);
  EXPECT_FALSE(player.teachGuides.empty());
  EXPECT_TRUE(model::Buildings().allBuildingsLoaded);
  EXPECT_EQ(model::Buildings().GetDefenceDoorHpPercentage(), 100);
  EXPECT_EQ(model::Heroes().GetFreeHeros().size(), 4u);
  EXPECT_GT(DepotDataHelper::GetItemCount(ItemType::Material_Chip, 1001), 0);
  EXPECT_THAT(boxes.all, IsEmpty());
  EXPECT_THAT(TakeComplaints(), IsEmpty());
}

TEST_F(SessionTest, TheDayClockKeepsStepWithTheServers) {
  ASSERT_TRUE(SignIn());
  const PlayerInfo& player = model::Player();
  const int left = player.leftTime;
  RunSeconds(3);
  EXPECT_EQ(player.leftTime, left) << "the first day waits until the motel asks";

  ASSERT_TRUE(DayAndNightRequest().Request());
  ASSERT_TRUE(Hears("DayResponseCallBack"));
  RunSeconds(left + 0.5, 0.25);
  EXPECT_EQ(player.leftTime, 0);
  EXPECT_FALSE(player.canStartNight);
  servers.SkipTime(left);
  ASSERT_TRUE(Hears("OnUpdateDayData"));
  EXPECT_EQ(player.leftTime, 0);
  EXPECT_TRUE(player.canStartNight);
}

TEST_F(ReconnectTest, ALossBeforeTheLoginIsAcceptedIsLeftToTheLoginWindow) {
  for (const char* step :
       {"gate.handshake", NetRoute::GATE_QUERY_ENTRY, kConnectorHandshake, NetRoute::CONNECTOR_LOGIN}) {
    SCOPED_TRACE(step);
    servers.Faults().DropAt(step);
    KnockAtTheGate();
    ASSERT_TRUE(HearsOfALoss());
    ExpectNoMoreAttempts();
  }
  EXPECT_TRUE(SignIn()) << "and the next try works";
  EXPECT_THAT(boxes.all, IsEmpty());
}

TEST_F(ReconnectTest, ALossAtTheFirstUserInfoIsRetried) {
  servers.Faults().DropAt(NetRoute::GET_USER_INFO);
  KnockAtTheGate();
  ASSERT_TRUE(HearsOfALoss());
  ExpectAttemptAfter(2);
  EXPECT_TRUE(Hears("PushEnd"));
}

TEST_F(ReconnectTest, ALossAtAnyStepOfAReconnectionIsRetriedAndSuccessStartsTheCountAnew) {
  ASSERT_TRUE(SignIn());
  const auto door = model::Buildings().GetDefenseDoor();
  for (const char* step : {kConnectorHandshake, NetRoute::CONNECTOR_LOGIN, NetRoute::GET_USER_INFO}) {
    SCOPED_TRACE(step);
    servers.Faults().DropAt(step);
    LoseTheLine();
    ExpectAttemptAfter(2);
    ASSERT_TRUE(HearsOfALoss());
    ExpectAttemptAfter(4);
    ASSERT_TRUE(Hears("PushEnd"));
  }
  EXPECT_EQ(listener->Count("UpdateBuildings"), 4) << "once for each line";
  EXPECT_EQ(model::Buildings().GetDefenseDoor(), door) << "the model is kept";
  EXPECT_THAT(boxes.all, IsEmpty());
}

TEST_F(ReconnectTest, UntilTheNewLineIsSignedInARequestFindsNone) {
  ASSERT_TRUE(SignIn());
  servers.Faults().AnswerLate(NetRoute::CONNECTOR_LOGIN, std::chrono::milliseconds(200));
  LoseTheLine();
  ExpectAttemptAfter(2);
  EXPECT_FALSE(DayAndNightRequest().Request());
  ASSERT_TRUE(Hears("OnNetHandShake"));
  EXPECT_FALSE(DayAndNightRequest().Request());
  ASSERT_TRUE(Hears("PushEnd"));
  EXPECT_TRUE(DayAndNightRequest().Request());
}

TEST_F(ReconnectTest, ALossInTheMiddleOfTheBurstIsRetriedAndTheBurstBeginsAgain) {
  servers.Faults().DropAt("OnUpdateHeros");
  KnockAtTheGate();
  ASSERT_TRUE(HearsOfALoss());
  EXPECT_EQ(listener->Count("UpdateBuildings"), 1);
  EXPECT_FALSE(model::Buildings().allBuildingsLoaded);
  ExpectAttemptAfter(2);
  ASSERT_TRUE(Hears("PushEnd"));
  EXPECT_EQ(model::Heroes().GetFreeHeros().size(), 4u);
}

TEST_F(ReconnectTest, AStepThatIsNeverAnsweredTimesOutAndIsRetried) {
  ASSERT_TRUE(SignIn());
  std::chrono::milliseconds& patience = AppConfig::Current().signInPatience;
  for (const char* step : {kConnectorHandshake, NetRoute::CONNECTOR_LOGIN, NetRoute::GET_USER_INFO}) {
    SCOPED_TRACE(step);
    servers.Faults().NeverAnswer(step);
    const auto usual = std::exchange(patience, std::chrono::milliseconds(250));
    LoseTheLine();
    ExpectAttemptAfter(2);
    ASSERT_TRUE(HearsOfALoss());
    EXPECT_EQ(listener->lastLoss, SocketState::Timeout);

    patience = usual;
    servers.Faults().Clear();  // also those of earlier steps that were too slow on a busy machine
    ExpectAttemptAfter(4);
    ASSERT_TRUE(Hears("PushEnd"));
  }
  EXPECT_THAT(boxes.all, IsEmpty());
}

TEST_F(ReconnectTest, InDangerThePlayerIsNotAskedToSignInAgainAndTheLineMayComeBackAtAnyTime) {
  ASSERT_TRUE(SignIn());
  for (const Doing danger : {Doing::Match, Doing::Watch, Doing::Stop}) {
    SCOPED_TRACE(int(danger));
    here->doing = danger;
    UseUpTheAttempts(kConnectorHandshake);
    for (int attempt = 0; attempt < 3; ++attempt) {
      const int before = listener->losses;
      RunSeconds(12.1);
      ASSERT_TRUE(Settle([&] { return listener->losses > before; }));
    }
    ExpectAQuietReturn();

    UseUpTheAttempts(kConnectorHandshake);
    RunSeconds(1);
    EXPECT_THAT(boxes.all, IsEmpty());
    here->doing = Doing::Day;
    ASSERT_TRUE(Settle([&] { return !boxes.all.empty(); }));
    EXPECT_THAT(boxes.Numbers(UIMsgBoxTip::ShowOK), ElementsAre(NetCode::LINE_LOST));
    boxes.all.clear();
    servers.Faults().Clear();
    ASSERT_TRUE(SignIn());
  }
}

TEST_F(ReconnectTest, APlayerWhoWouldHaveToBeginAnewIsNotAskedToSignInAgain) {
  ASSERT_TRUE(SignIn());
  for (const Doing doing : {Doing::Prologue, Doing::Lesson, Doing::LessonsOuting, Doing::RoadMap, Doing::Between}) {
    SCOPED_TRACE(int(doing));
    here->doing = doing;
    UseUpTheAttempts(kConnectorHandshake);
    ExpectAQuietReturn();
  }
  UseUpTheAttempts(kConnectorHandshake);
  here->doing = Doing::Day;
  ASSERT_TRUE(Settle([&] { return !boxes.all.empty(); }));
  EXPECT_THAT(boxes.Numbers(UIMsgBoxTip::ShowOK), ElementsAre(NetCode::LINE_LOST));
}

TEST_F(ReconnectTest, InAMatchALostLineHealsQuietlyButAKickEndsTheMatch) {
  ASSERT_TRUE(SignIn());
  RelayClient& relay = PerWorld<RelayClient>();
  relay.state = RelayClient::State::InRoom;
  LoseTheLine();
  ExpectAttemptAfter(2);
  ASSERT_TRUE(Hears("PushEnd"));
  EXPECT_TRUE(relay.IsInRoom());

  servers.Kick(model::Login().UserID, 905);
  ASSERT_TRUE(HearsOfALoss());
  EXPECT_FALSE(relay.IsConnected());
  EXPECT_FALSE(GameServer().IsLogined()) << "or a return from the background would throw the other device out";
  EXPECT_THAT(boxes.Numbers(UIMsgBoxTip::ShowOK), ElementsAre(905));
}

// After the fifth failure the game waits 12 s, during which the line may come back.
TEST_F(ReconnectTest, ALineThatIsBackAfterHalfAMinuteIsFound) {
  ASSERT_TRUE(SignIn());
  servers.Faults().DropAt(kConnectorHandshake, 5);
  LoseTheLine();
  for (int wait : {2, 4, 6, 8, 10}) {
    ExpectAttemptAfter(wait);
    ASSERT_TRUE(HearsOfALoss());
  }
  ExpectAttemptAfter(12);
  EXPECT_TRUE(Hears("PushEnd"));
  EXPECT_THAT(boxes.all, IsEmpty());
}

class HopelessLineTest : public ReconnectTest, public testing::WithParamInterface<const char*> {};

TEST_P(HopelessLineTest, AfterSixAttemptsThePlayerIsAskedToSignInAgain) {
  ASSERT_TRUE(SignIn());
  UseUpTheAttempts(GetParam());
  ExpectNoMoreAttempts();
  EXPECT_THAT(boxes.Numbers(UIMsgBoxTip::ShowOK), ElementsAre(NetCode::LINE_LOST));
}

INSTANTIATE_TEST_SUITE_P(AtEachStep, HopelessLineTest,
                         testing::Values(kConnectorHandshake, NetRoute::CONNECTOR_LOGIN, NetRoute::GET_USER_INFO));

TEST_F(ReconnectTest, ARefusedHandshakeIsShownAndRetriedAtTheSameAddress) {
  ASSERT_TRUE(SignIn());
  servers.Faults().AnswerWith(kConnectorHandshake, NetCode::ERROR);
  LoseTheLine();
  ExpectAttemptAfter(2);
  ASSERT_TRUE(Settle([&] { return !boxes.all.empty(); }));
  EXPECT_THAT(boxes.Numbers(UIMsgBoxTip::Show), ElementsAre(NetCode::ERROR));
  ExpectAttemptAfter(4);
  EXPECT_TRUE(Hears("PushEnd"));
}

TEST_F(ReconnectTest, ARefusedLoginAndAKickAreFinal) {
  servers.Faults().AnswerWith(NetRoute::CONNECTOR_LOGIN, NetCode::OLD_CLIENT);
  KnockAtTheGate();
  ASSERT_TRUE(Hears("OnConnectorLogin"));
  EXPECT_FALSE(NetClient::IsHaveConnection(NetClientType::GameServer));
  ExpectNoMoreAttempts();

  ASSERT_TRUE(SignIn());
  servers.Kick(model::Login().UserID, 905);
  ASSERT_TRUE(HearsOfALoss());
  ExpectNoMoreAttempts();
  EXPECT_THAT(boxes.Numbers(UIMsgBoxTip::ShowOK), ElementsAre(NetCode::OLD_CLIENT, 905));
}

TEST_F(SessionTest, ARequestHasOneOutcomeWhateverBecomesOfTheLine) {
  MoveConstructionRequest move;
  EXPECT_FALSE(move.Request());
  EXPECT_FALSE(DayAndNightRequest().Request());
  EXPECT_THAT(boxes.Numbers(UIMsgBoxTip::Show), ElementsAre(NetCode::LINE_LOST)) << "only the player's own is reported";

  ASSERT_TRUE(SignIn());
  EXPECT_EQ(listener->Count("MoveConstruction"), 0);
  servers.Faults().DropAt(MoveConstructionRequest::kRoute.route);
  EXPECT_TRUE(move.Request());
  ASSERT_TRUE(HearsOfALoss());
  EXPECT_EQ(listener->Count("MoveConstruction"), 1);
  EXPECT_THAT(boxes.Numbers(UIMsgBoxTip::Show), ElementsAre(NetCode::LINE_LOST, 28120)) << "it may have been done";
}

// Otherwise code that checks at the very moment of the answer would send the request again.
TEST_F(SessionTest, ARequestIsAwaitedUntilItsAnswerIsHeard) {
  ASSERT_TRUE(SignIn());
  for (int times = 0; times < 500; ++times) {
    ASSERT_TRUE(DayAndNightRequest().Request());
    while (GameServer().MessageCount() == 0)
      ASSERT_FALSE(NetRequest::Awaited(DayAndNightRequest::kRoute.route).empty()) << "answer " << times;
    ASSERT_TRUE(Settle([] { return GameServer().WaitingCount() == 0 && GameServer().MessageCount() == 0; }));
  }
}

TEST_F(SessionTest, ARecordTravelsWithAllItsFields) {
  ASSERT_TRUE(SignIn());
  ShopsRequest purchase;
  purchase.item = {1, 2, 3};
  ASSERT_TRUE(purchase.Request());
  ASSERT_TRUE(Hears("ShopsResponse"));
  EXPECT_EQ(listener->heard.back().message.ToString(), R"({"item":{"itemType":1,"itemID":2,"count":3}})");

  NetMessageSampleRequest sample;
  sample.nameListIntString = std::vector<ListKV<int>>{{1, "there and back"}};
  ASSERT_TRUE(sample.Request());
  ASSERT_TRUE(Hears("NetMessageSample"));
  EXPECT_EQ(listener->heard.back().response.Objects("nameListIntString").at(0).Get<std::string>("Value"),
            "there and back");

  EXPECT_FALSE(HeartbeatRequest().Request(11));
  EXPECT_TRUE(HeartbeatRequest().Request(17));
}

TEST_F(SessionTest, APushWithTwoHandlersGivesEachItsOwnCopy) {
  ASSERT_TRUE(SignIn());
  listener->heard.clear();
  servers.Push(model::Login().UserID, "OnMusicOK", {});
  ASSERT_TRUE(Hears("UpdateMusicOK"));
  ASSERT_EQ(listener->heard.size(), 2u);
  EXPECT_EQ(listener->heard[0].callbackName, "OnMusicOKReaspon");
  listener->heard[0].response.Add("scribble", 1);
  EXPECT_EQ(listener->heard[1].response.ToString(), R"({"code":200})");
}

TEST_F(SessionTest, DestroyAlsoClosesAClientThatIsStillOnItsWayIn) {
  servers.Faults().AnswerLate("gate.handshake", std::chrono::milliseconds(50));
  KnockAtTheGate();
  NetClient::Destroy();
  EXPECT_FALSE(NetClient::IsHaveConnection(NetClientType::Gate));
  EXPECT_FALSE(NetBehaviour::Instance());
  ASSERT_TRUE(SignIn());
  EXPECT_EQ(listener->Count("OnQueryConnector"), 1);
}

TEST_F(SessionTest, AMalformedPushEndsOnlyItsOwnHandler) {
  ASSERT_TRUE(SignIn());
  const std::string& user = model::Login().UserID;
  servers.Push(user, "OnUpdateUser", {{"resource", {{"food", 1}, {"water", "plenty"}}}});
  servers.Push(user, "OnUpdateHunger", {{"code", "what"}, {"leftTime", 1}});
  servers.Push(user, "OnUpdateHunger", {{"leftTime", 77}});
  ASSERT_TRUE(Settle([&] { return model::Player().hungerLeftTime == 77; }));
  EXPECT_EQ(model::Player().currAssestsData[IdentityValueType::Food], 1);
  EXPECT_EQ(listener->Count("UpdateResource"), 1) << "the next receiver still gets it";
  EXPECT_THAT(boxes.Numbers(UIMsgBoxTip::Show), ElementsAre(NetCode::ERROR));
  EXPECT_EQ(TakeComplaints().size(), 2u);
}

TEST_F(SessionTest, TheChatSignsInThroughItsOwnGate) {
  ASSERT_TRUE(SignIn());
  NetClient::GetInstance(NetClientType::GateChat, "OnChatNetStateChanged")
      .Connect("127.0.0.1", servers.ChatGatePort(), JsonObject().Add("userID", model::Login().UserID),
               "OnChatNetHandshake");
  ASSERT_TRUE(Hears("OnChatConnectorLogin"));
  EXPECT_FALSE(NetClient::IsHaveConnection(NetClientType::GateChat));
  EXPECT_THAT(boxes.all, IsEmpty());

  NetBehaviour::Instance()->OnChat(
      {.response = JsonObject::Parse(R"({"messages": [{"id": 1}, {"id": 2}, {"id": 1}]})")});
  EXPECT_EQ(model::Messages().logMessage.Size(), 2u);

  model::Player().userID = PlayerInfo().userID;  // as while the player is signed in anew
  NetBehaviour::Instance()->LoginChatConnector();
  EXPECT_FALSE(NetClient::IsHaveConnection(NetClientType::Chat));
}

}  // namespace
}  // namespace game
