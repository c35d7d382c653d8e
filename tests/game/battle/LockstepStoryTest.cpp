// Whole battles on several clients in one process, each with a prediction and a bad line of its own.
#include <deque>

#include "game/battle/lockstep/Edges.h"
#include "game/battle/lockstep/FrameService.h"
#include "game/battle/lockstep/LagService.h"
#include "game/battle/lockstep/LockstepLauncher.h"
#include "game/battle/rules/LiveService.h"
#include "tests/game/battle/BattleTest.h"

namespace game {
namespace {

struct Hands : IInputService {
  void Capture(InputCmd& cmd) override { play(*slef, cmd); }
  std::function<void(PlayerEntity&, InputCmd&)> play;
};

// Line holds what is on its way, in order, with the relay's tick at which it arrives.
template <class T>
struct Line {
  std::vector<T> Arrivals(int now) {
    std::vector<T> arrived;
    for (; !waiting.empty() && waiting.front().first <= now; waiting.pop_front())
      arrived.push_back(waiting.front().second);
    return arrived;
  }
  std::deque<std::pair<int, T>> waiting;
};

struct Client : Entry, INetworkService {
  Client(GameSceneID place, int players, int robots, int actorNr, bool arena) : rambler(uint32_t(actorNr)) {
    FillMatch(match, place, players + robots, actorNr);
    for (int robot = 0; robot < robots; ++robot) MakeRobot(*match.roleNets[players + robot]);
    match.surplusTime = 30;
    for (const auto& role : match.roleNets) role->castItemDic = {{1001, 1}, {1002, 1}, {1003, 1}};
    battle = std::make_unique<BattleWorld>(place, match);
    if (arena) LoadArena(*battle, true);
    hands = &static_cast<Hands&>(battle->services.AddService<IInputService, Hands>());
    hands->play = [this](PlayerEntity& player, InputCmd& cmd) {
      rambler.Play(player, player.Get<OPPositionComponent>().value, cmd);
    };
    battle->services.AddService<INetworkService>(*this);
    battle->Start();
    for (PlayerEntity* player : AllPlayers()) player->truth().currArmsNum = 3;

    hashing = battle->reconciled.Subscribe([this](int) { hashes.push_back(battle->Hash()); });
    reporting = battle->reports.OnLocalPlayerDead.Subscribe(
        [this](const PlayerEndReport& report) { reports.push_back(report); });
    launcher.DoAwake(*battle);
    launcher.StartRun();
  }

  void SendMessageToServer(const InputCmd& cmd) override { outbox.push_back(cmd.GetKeyBytes()); }
  PlayerEntity& Own() const { return *battle->contexts.player.GetEntityWithNumber(match.actorNr); }
  bool IsSettled() const {
    const auto& players = battle->contexts.player.GetEntities();
    return std::all_of(players.begin(), players.end(),
                       [](PlayerEntity* player) { return player->truth().scoreData.has_value(); });
  }

  RelayInfo match;
  std::unique_ptr<BattleWorld> battle;
  LockstepLauncher launcher;
  Hands* hands = nullptr;
  Rambler rambler;
  std::vector<std::vector<uint8_t>> outbox;
  Line<std::vector<uint8_t>> up;
  Line<OutputFrame> down;
  int frozenUntil = 0;
  std::vector<StateHash> hashes;
  std::vector<PlayerEndReport> reports;
  Subscription hashing, reporting;
};

class LockstepStory : public WorldTest {
 protected:
  // Seat fills the seats beyond the clients' with peers that send random commands.
  void Seat(GameSceneID place, int honest, int players, bool arena) {
    clients.clear();
    seats = players;
    now = 0;
    for (int seat = 0; seat < honest; ++seat)
      clients.push_back(std::make_unique<Client>(place, players, robots, 1 + 2 * seat, arena));
  }

  int Below(int limit) { return limit ? int(chance() % uint32_t(limit)) : 0; }
  int Delay() { return now + delay + (rough ? Below(3) + (Below(150) == 0 ? 20 : 0) : 0); }

  std::vector<uint8_t> Forgery() {
    InputCmd cmd{.inputIndex = int(chance()), .keyBits = int(chance() & chance())};
    for (int8_t* axis : {&cmd.js_lx, &cmd.js_ly, &cmd.js_lz, &cmd.js_rx, &cmd.js_ry, &cmd.js_rz})
      *axis = int8_t(chance());
    if (Below(2)) {
      cmd.keyBits &= 0x7F;
      cmd.Use(InputCmdUseType(Below(4) ? 24 + Below(16) : 41 + Below(215)));
      cmd.useID = Below(4) ? Below(40) : int(chance());
      cmd.useNum = int16_t(chance());
    }
    cmd.Set(CmdKey::Disconnect, false);  // otherwise the story would be short
    cmd.Set(CmdKey::Off_Line, false);
    std::vector<uint8_t> bytes = cmd.GetKeyBytes();
    if (Below(20) == 0) bytes.resize(Below(22));
    return bytes;
  }

  void Relay() {
    OutputFrame frame{.frameNum = ++now};
    for (int seat = 0; seat < seats; ++seat) {
      const size_t before = frame.inputs.size();
      const bool honest = seat < int(clients.size());
      for (const auto& bytes : honest ? clients[seat]->up.Arrivals(now) : std::vector(1, Forgery()))
        if (InputCmd cmd{.actorNr = 1 + 2 * seat}; cmd.SetKeyFromBytes(bytes)) frame.AddInput(cmd);
      if (rough && frame.inputs.size() == before && Below(4) == 0)
        frame.AddInput({.actorNr = 1 + 2 * seat, .inputIndex = now, .filler = true});
      if (now == givingUp)
        frame.AddInput({.actorNr = 1 + 2 * seat, .inputIndex = INT32_MAX, .keyBits = 1 << int(CmdKey::Disconnect)});
    }
    if (rough) frame.AddInput({.actorNr = 2});
    for (const auto& client : clients) client->down.waiting.emplace_back(Delay(), frame);
  }

  void Attend(Client& client) {
    if (rough && Below(300) == 0) client.frozenUntil = now + 25;
    if (now < client.frozenUntil) return;
    const BattleWorld::Scope scope(*client.battle);
    for (const OutputFrame& frame : client.down.Arrivals(now)) Service<FrameService>().OfferOutput(frame);
    client.launcher.DoUpdate();
    for (const auto& bytes : std::exchange(client.outbox, {}))
      if (!rough || Below(50) != 0) client.up.waiting.emplace_back(Delay(), bytes);
  }

  void Play(int ticks) {
    for (; ticks > 0; --ticks) {
      RunFrames(1, 0.066);
      for (const auto& client : clients) Attend(*client);
      Relay();
    }
  }

  testing::AssertionResult AllAgree() {
    for (const auto& other : clients) {
      for (size_t tick = 0; tick < std::min(other->hashes.size(), clients[0]->hashes.size()); ++tick) {
        const std::string_view section = other->hashes[tick].FirstDifference(clients[0]->hashes[tick]);
        if (!section.empty())
          return testing::AssertionFailure()
                 << "actor " << other->match.actorNr << " parts in frame " << tick + 1 << ": " << section;
      }
    }
    return testing::AssertionSuccess();
  }

  void PlayToTheSettlement(GameSceneID place, bool arena) {
    rough = true;
    givingUp = 900;  // a duel has no other end
    Seat(place, 3, 4, arena);
    const auto settled = [&] {
      return std::all_of(clients.begin(), clients.end(), [](const auto& client) { return client->IsSettled(); });
    };
    while (now < 3000 && !settled()) Play(1);

    ASSERT_TRUE(AllAgree());
    ASSERT_TRUE(settled());
    for (const auto& client : clients) {
      EXPECT_EQ(client->reports, clients[0]->reports);
      EXPECT_GT(client->hashes.size(), 100u);
      EXPECT_GT(client->launcher.rollbacks, 0);
    }
    EXPECT_THAT(TakeComplaints(), testing::IsEmpty());
  }

  std::vector<std::unique_ptr<Client>> clients;
  std::mt19937 chance{1};
  int seats = 0, robots = 0, now = 0, delay = 2, givingUp = -1;
  bool rough = false;  // jitter, stalls, lost commands, frozen clients
};

TEST_F(LockstepStory, ClientsAgreeInTheCircle) {
  PlayToTheSettlement(GameSceneID::PVP_Pharos_Tns, false);
}

TEST_F(LockstepStory, ClientsAgreeBeforeTheLine) {
  PlayToTheSettlement(GameSceneID::PVP_Pharos_whf, false);
}

TEST_F(LockstepStory, ClientsAgreeUntilTheFuelIsOut) {
  PlayToTheSettlement(GameSceneID::PVP_Fuel_Smk, false);
}

TEST_F(LockstepStory, ClientsAgreeInACrowdedDuel) {
  PlayToTheSettlement(GameSceneID::PVP_Plumbum_Pak, true);
}

// ClientsAgreeAmongRobots also checks that robots and each client's prediction do not disturb each other: both use the
// same shapes and cells.
TEST_F(LockstepStory, ClientsAgreeAmongRobots) {
  robots = 4;
  PlayToTheSettlement(GameSceneID::PVP_Pharos_Tns, true);
}

TEST_F(LockstepStory, TheHashNamesWhereTwoClientsPart) {
  Seat(GameSceneID::PVP_Fuel_Hsp, 2, 2, true);
  Play(20);
  clients[1]->Own().truth().currHp -= FP::FromRaw(1);
  Play(2);
  EXPECT_THAT(AllAgree().message(), testing::HasSubstr("the players' truth"));
}

TEST_F(LockstepStory, ThePredictionRunsAheadAndIsRepairedWhenABlowSurprisesIt) {
  delay = 4;
  Seat(GameSceneID::PVP_Fuel_Hsp, 1, 1, true);
  Client& client = *clients[0];
  PlayerEntity& own = client.Own();
  const FPVec3& predicted = own.Get<OPPositionComponent>().value;
  FPVec3 stick{1, 0, 0};
  client.hands->play = [&](PlayerEntity&, InputCmd& cmd) { cmd.SetJoyStickLeft(stick); };
  Play(15);
  EXPECT_GT(predicted.x, own.position().x + 1);
  EXPECT_EQ(client.launcher.rollbacks, 0);

  const FP ahead = predicted.x;
  own.Request(PlayerBehaviorState::Stun);
  Play(2);
  EXPECT_EQ(client.launcher.rollbacks, 1) << "one repair is enough for all the ticks in flight";
  EXPECT_EQ(predicted, own.position());
  EXPECT_LT(predicted.x, ahead);

  Play(35);
  stick = {};
  Play(15);
  EXPECT_GT(predicted.x, ahead);
  EXPECT_EQ(predicted, own.position());
  EXPECT_EQ(client.launcher.rollbacks, 1);
  EXPECT_LT(Service<LagService>().mainCmds.size(), 15u);
}

TEST_F(LockstepStory, AfterALineHasPausedTheTruthIsSoonHardlyLaterThanBefore) {
  Seat(GameSceneID::PVP_Fuel_Hsp, 1, 1, true);
  Client& client = *clients[0];
  const auto ticksInFlight = [&] { return client.launcher.Tick - Service<FrameService>().ClientTick; };
  Play(45);
  const int before = ticksInFlight();
  client.down.waiting.front().first += 6;  // everything behind it waits, too
  Play(10);
  EXPECT_GT(ticksInFlight(), before);
  Play(30);
  EXPECT_LE(ticksInFlight(), before + 1) << "the next late one is bridged by it";
}

TEST_F(LockstepStory, OnALineThatIsLateNowAndThenTheOthersStumbleOnlyTheFirstTime) {
  Seat(GameSceneID::PVP_Fuel_Hsp, 1, 1, true);
  Client& client = *clients[0];
  Play(45);
  int stumbles = 0;
  for (int tick = 0; tick < 200; ++tick) {
    if (tick % 30 == 0) ++client.down.waiting.front().first;
    const int before = Service<FrameService>().CurrentFrame;
    Play(1);
    stumbles += Service<FrameService>().CurrentFrame == before;
  }
  EXPECT_LE(stumbles, 1);
}

TEST_F(LockstepStory, SneakingOutOfBreathIsPredictedRight) {
  Seat(GameSceneID::PVP_Fuel_Hsp, 1, 1, true);
  Client& client = *clients[0];
  PlayerEntity& own = client.Own();
  MotionData& predicted = own.Get<OperateDataComponent>().motionData;
  predicted.currVit = own.sync().motionData.currVit = 5;
  client.hands->play = [&](PlayerEntity&, InputCmd& cmd) {
    cmd.SetJoyStickLeft({1, 0, 0});
    cmd.Set(predicted.IsJogging() ? CmdKey::Sneak : CmdKey::GhostRun);
  };
  while (now < 100 && !own.sync().motionData.IsJogging()) Play(1);
  Play(10);
  EXPECT_EQ(own.state(), PlayerBehaviorState::Move_Jogging);
  EXPECT_EQ(client.launcher.rollbacks, 0);
}

// RecordedBattle plays 1200 ticks of four ramblers among monsters, without any clock.
uint64_t RecordedBattle() {
  RelayInfo match;
  FillMatch(match, GameSceneID::PVP_Fuel_Hsp, 4, 0);
  BattleWorld battle(GameSceneID::PVP_Fuel_Hsp, match);
  LoadArena(battle, true);
  battle.Start();
  Rambler ramblers[] = {Rambler(10), Rambler(11), Rambler(12), Rambler(13)};
  for (PlayerEntity* player : AllPlayers()) player->truth().currArmsNum = 3;
  PlayerBehaviorState seen{};
  for (int tick = 1; tick <= 1200; ++tick) {
    OutputFrame frame{.frameNum = tick};
    for (PlayerEntity* player : AllPlayers()) {
      frame.AddInput({.actorNr = player->number(), .inputIndex = tick});
      ramblers[player->role().index].Play(*player, player->position(), frame.inputs.back());
    }
    battle.Reconcile(frame);
    for (PlayerEntity* player : AllPlayers()) seen = seen | player->state();
  }
  using enum PlayerBehaviorState;
  EXPECT_EQ(int((Move | Attack | Hurt | Dead | Collect | ListItem | ThrowStone | ChangeWeapon) - seen), 0)
      << "the record must stay worth keeping";
  return battle.Hash().Value();
}

TEST_F(LockstepStory, EveryBuildReachesTheStoredHashAlsoAfterAbandonedBattles) {
  Seat(GameSceneID::PVP_Pharos_Tns, 2, 3, true);
  Play(60);
  clients.clear();
  {
    RelayInfo match;
    FillMatch(match, GameSceneID::PVP_Pharos_Tns, 4, 1);
    BattleWorld neverRun(GameSceneID::PVP_Pharos_Tns, match);
    neverRun.Start();
  }
  EXPECT_FALSE(GameServices::sharedInstance());

  // After a change of a rule, or of a table that battles read, write the new number here. Nothing else may change it.
  EXPECT_EQ(RecordedBattle(), 16002829263210078724u);
}

}  // namespace
}  // namespace game
