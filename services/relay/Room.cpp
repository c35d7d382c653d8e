/*
 * Runs one match as a state machine whose stage_ moves from Waiting through Starting, Loading and
 * Running to Over. Enter fills seats and Wait adds robots, then Start and AllAsked collect the
 * desk's answers before SendStart lets the clients load. While the match runs, Hear queues
 * commands and end reports, and each Tick turns the queue into one numbered frame, sends it and
 * lets Judge settle heroes. Answers from the desk and timers come back through callbacks that hold
 * the room weakly and look a seat up again by actorNr, because seats_ may have changed meanwhile.
 */
#include "services/relay/Room.h"

#include <algorithm>

#include "engine/core/Bytes.h"
#include "engine/core/Log.h"
#include "engine/relay/RelayWire.h"

namespace services {
namespace {

using engine::RelayWire;
using game::RelayEvent;
using std::chrono::steady_clock;

constexpr std::chrono::milliseconds kLook{250};
constexpr size_t kMostWaitingCommands = 8;
constexpr int kMostUnpaid = 8;
constexpr int kMostFramesAtOnce = 300;
constexpr int kFramesToAgree = 75;  // after a player's own report; then it counts without the others'
constexpr int kMostAhead = 30;      // games count a frame twice in which a player both acts and leaves
constexpr int kLongestMatch = 1500 * kFramesASecond;  // then all heroes are sent home
constexpr int kFramesToGoHome = 150;
constexpr size_t kIndexBytes = 4;
constexpr size_t kCommandSizes[] = {14, 15, 19, 21};

// MayPublish lists what a client may publish of itself. All other properties are the relay's to write, or are ignored.
bool MayPublish(std::string_view key, const json::value& value) {
  // The type is checked along with the name, so a text under IsReady or a fraction under Radiation
  // is dropped and never reaches the other clients.
  if (key == "IsReady" || key == "LoadEnd") return value.is_bool();
  return key == "Radiation" && value.is_int64();
}

// ReadEnd reads a record whose keys are the numbers from 1 on.
MatchEnd ReadEnd(const json::object& content) {
  // The first missing key ends the record: with keys 1, 2 and 4 only two values are read. Their
  // order must match the order in which FromJson fills a MatchEnd.
  json::array values;
  for (int key = 1; const json::value* value = content.if_contains(std::to_string(key)); ++key)
    values.push_back(*value);
  return FromJson<MatchEnd>(values);
}

// ReadSurvivor reads a survivor's record, sent when the time is over.
MatchEnd ReadSurvivor(const json::object& record) {
  // The record names neither the player nor the frame, so HearTimeOver has to fill in actorNr and
  // frameNum before the result goes to Witness.
  const auto number = [&](const char* key) { return engine::JsonValue<int>(record, key); };
  return {.reason = MatchEnd::kTimeOver,
          .resource = number("2"),
          .kill = number("3"),
          .score = number("4"),
          .rank = number("5"),
          .items = engine::JsonValue<std::vector<int>>(record, "6"),
          .water = number("7"),
          .food = number("8"),
          .fuel = number("9"),
          .radiation = number("10"),
          .pb = number("11"),
          .renown = number("12"),
          .gas = number("13")};
}

// Text that is no JSON, or JSON that is no object, gives an empty result, which the callers treat
// as a report not made.
std::optional<json::object> ReadContent(std::string_view content) {
  std::optional<json::value> value = engine::TryParseJson(content);
  if (!value || !value->is_object()) return std::nullopt;
  return std::move(value->get_object());
}

}  // namespace

Room::Room(engine::SocketLoop& loop, MatchDesk& desk, MatchPace pace, Terms terms)
    : loop_(loop), desk_(desk), pace_(pace), terms_(std::move(terms)), opened_(steady_clock::now()) {}

template <class Work>
void Room::Later(std::chrono::milliseconds delay, Work work) {
  // The timer holds the room weakly, so waiting work neither keeps a room alive nor runs in one
  // that is over. A delay of zero still goes through the loop, which Enter and Return use to send
  // something after their reply.
  loop_.After(delay, [self = weak_from_this(), work = std::move(work)] {
    if (const auto room = self.lock(); room && !room->IsOver()) work(*room);
  });
}

// Robots are not counted, because Enter takes one away when a player needs its place.
bool Room::HasRoom() const {
  return stage_ == Stage::Waiting && static_cast<int>(seats_.size()) < terms_.maxPlayers;
}

// Finds only players who are still in the match. Someone who has left can therefore not act,
// publish or return through the old seat.
Room::Seat* Room::Find(const std::string& userID) {
  const auto sits = [&](const Seat& seat) { return seat.entrant.userID == userID && !seat.gone; };
  const auto found = std::find_if(seats_.begin(), seats_.end(), sits);
  return found == seats_.end() ? nullptr : &*found;
}

// Unlike Find, this also finds seats that are gone, because the desk may answer for a player who
// has left in the meantime.
Room::Seat* Room::FindActor(int actorNr) {
  const auto found =
      std::find_if(seats_.begin(), seats_.end(), [&](const Seat& seat) { return seat.actorNr == actorNr; });
  return found == seats_.end() ? nullptr : &*found;
}

json::object Room::Welcome(const Seat& own) const {
  json::array players;
  for (const Seat& seat : seats_) {
    if (seat.gone) continue;
    players.push_back(
        json::object{{"actorNr", seat.actorNr}, {"nickname", seat.nickname}, {"properties", seat.properties}});
  }
  return {{"code", RelayWire::kOk},          {"room", terms_.name},
          {"actorNr", own.actorNr},          {"maxPlayers", terms_.maxPlayers},
          {"properties", terms_.properties}, {"players", players}};
}

// The body becomes text once for all receivers. The seat to leave out is compared by address, so
// `but` must point into seats_ and not to a copy.
void Room::Tell(const char* push, const json::object& body, const Seat* but) {
  const std::string text = ToJsonText(body);
  for (const Seat& seat : seats_)
    if (seat.send && &seat != but) seat.send({engine::FrameKind::Push, 0, push, text});
}

void Room::SendEvent(const Seat& seat, RelayEvent code, std::string content) {
  // An event travels as a push without a name; its code takes the place of the frame's number.
  if (seat.send) seat.send({engine::FrameKind::Push, uint32_t(code), "", std::move(content)});
}

// --- Before the match -----------------------------------------------------------------------------------------------

json::object Room::Enter(Entrant entrant, const std::string& nickname, Send send) {
  Seat& seat = seats_.emplace_back();
  seat.actorNr = ++lastActor_;
  // Copied before the next line moves the entrant away.
  seat.properties = entrant.properties;
  seat.entrant = std::move(entrant);
  seat.nickname = nickname;
  seat.send = std::move(send);
  desk_.Invite(seat.entrant, terms_.name, true);
  lastArrival_ = steady_clock::now();
  Tell(RelayWire::kEntered, {{"actorNr", seat.actorNr}, {"nickname", seat.nickname}, {"properties", seat.properties}},
       &seat);
  // If seats and robots together exceed maxPlayers, one robot gives way: with 10 places, 3 seats
  // and 8 robots, 7 robots remain.
  if (static_cast<int>(seats_.size()) + robots_ > terms_.maxPlayers) SetRobots(robots_ - 1);
  // Sent after the reply, because a client takes no events before it is in the room.
  Later({}, [actorNr = seat.actorNr](Room& room) {
    if (const Seat* own = room.FindActor(actorNr)) SendEvent(*own, RelayEvent::Ready, "{}");
  });
  // Only the first arrival starts the chain of looks; Wait then schedules itself until the match
  // starts. A second chain would add robots twice as fast.
  if (seats_.size() == 1) Wait();
  return Welcome(seat);
}

void Room::SetRobots(int count) {
  robots_ = count;
  terms_.properties["robotCount"] = count;
  Tell(RelayWire::kRoomProperties, {{"properties", {{"robotCount", count}}}});
}

// Wait adds the robots a few at a time, so that the player sees the room fill. When the longest wait is over they all
// come at once; otherwise a player who keeps joining and leaving would hold the match up.
void Room::Wait() {
  if (stage_ != Stage::Waiting) return;
  const auto now = steady_clock::now();
  const int empty = terms_.maxPlayers - static_cast<int>(seats_.size()) - robots_;
  const bool isTime = now - opened_ >= pace_.longestWait;
  if (isTime && empty > 0) SetRobots(robots_ + empty);
  if (isTime || empty == 0) return Start();
  // A quarter of the empty places, rounded up, is filled at each look, and only if nobody has
  // arrived for a while. From 8 empty places the steps are 2, 2, 1, 1, 1, 1; without the rounding
  // the last three would stay empty for ever.
  if (now - lastArrival_ >= pace_.company) SetRobots(robots_ + (empty + 3) / 4);
  Later(std::min(kLook, pace_.company), [](Room& room) { room.Wait(); });
}

void Room::Start() {
  stage_ = Stage::Starting;
  // The full number is set before the first question, so that an early answer cannot bring the
  // count to zero while others are still to be asked.
  unanswered_ = static_cast<int>(seats_.size());
  // The loop runs over a copy, because AllAsked erases from seats_ and may follow from an answer.
  for (const Seat& seat : std::vector(seats_)) {
    desk_.Begin(seat.entrant, [self = weak_from_this(), actorNr = seat.actorNr](bool isOut) {
      const auto room = self.lock();
      if (!room || room->IsOver()) return;
      Seat* asked = room->FindActor(actorNr);
      // A hero who did not get out has nothing to bring home. The seat is marked as settled
      // without a call of Settle, so no result is booked for it.
      if (asked && !isOut) {
        SendEvent(*asked, RelayEvent::GameOver, "{}");
        asked->settled = true;
        room->Vacate(*asked);
      }
      if (--room->unanswered_ == 0) room->AllAsked();
    });
  }
}

void Room::AllAsked() {
  // Seats that were vacated in the meantime were still in the count.
  std::erase_if(seats_, [](const Seat& seat) { return seat.gone; });
  if (seats_.empty()) return Close();
  const int count = terms_.maxPlayers - static_cast<int>(seats_.size());
  desk_.MakeRobots(seats_.front().entrant, count, [self = weak_from_this()](std::vector<json::object> robots) {
    if (const auto room = self.lock(); room && !room->IsOver()) room->SendStart(robots);
  });
}

void Room::SendStart(const std::vector<json::object>& robots) {
  // Players may also have left while the robots were being made, so the gone seats are cleared a
  // second time.
  std::erase_if(seats_, [](const Seat& seat) { return seat.gone; });
  if (seats_.empty()) return Close();
  json::object changed{{"robotCount", robots.size()}};
  for (size_t i = 0; i < robots.size(); ++i) {
    // Robots are numbered from kRobotActors + 1 on, apart from the numbers that Enter counts up
    // from 1.
    const int actorNr = game::kRobotActors + 1 + static_cast<int>(i);
    json::object robot = robots[i];
    robot["0"] = actorNr;
    changed["robot#" + std::to_string(actorNr)] = robot;
  }
  Tell(RelayWire::kRoomProperties, {{"properties", changed}});

  stage_ = Stage::Loading;
  // The mask clears the top bit, so the seed is never negative: 0xFFFFFFFF becomes 2147483647.
  const auto seed = static_cast<int>(engine::ReadUint32(engine::SecureRandomBytes(4)) & INT32_MAX);
  for (const Seat& seat : seats_) SendEvent(seat, RelayEvent::Start, ToJsonText(json::object{{"1", seed}}));
  // This is the latest start. If all clients have loaded earlier, RunIfLoaded has already called
  // Run, and the second call does nothing because the stage has moved on.
  Later(pace_.loading, [](Room& room) { room.Run(); });
}

void Room::Publish(const std::string& userID, const json::object& changed) {
  Seat* seat = Find(userID);
  json::object published;
  for (const auto& [key, value] : changed)
    if (MayPublish(key, value)) published[key] = value;
  if (!seat || published.empty()) return;
  for (const auto& [key, value] : published) seat->properties[key] = value;
  Tell(RelayWire::kProperties, {{"actorNr", seat->actorNr}, {"properties", published}}, seat);
  if (!seat->loaded && published.contains("LoadEnd")) {
    seat->loaded = true;
    // A client that loads after the start gets its frames at once; before that, its report may be
    // the last one that the room waits for.
    stage_ == Stage::Running ? Stream(*seat) : RunIfLoaded();
  }
}

void Room::RunIfLoaded() {
  // Players who have left or lost their line do not hold up the others. LoseLine and Leave call
  // this too, since their player may have been the last one missing.
  const bool all = std::all_of(seats_.begin(), seats_.end(),
                               [](const Seat& seat) { return seat.loaded || seat.gone || !seat.send; });
  if (stage_ == Stage::Loading && all) Run();
}

// --- The match ------------------------------------------------------------------------------------------------------

void Room::Run() {
  if (stage_ != Stage::Loading) return;
  stage_ = Stage::Running;
  begun_ = steady_clock::now();
  for (Seat& seat : seats_)
    if (seat.loaded) Stream(seat);
  ScheduleTick();
}

// Stream starts with an empty list of frames, which only says that the match runs.
void Room::Stream(Seat& seat) {
  if (!seat.send) return;
  seat.streaming = true;
  // Sending goes on after the last frame that the client has confirmed, not after the last one
  // sent, because frames may have been lost with the old line.
  seat.sent = seat.confirmed;
  std::string list;
  engine::AppendUint32(list, 0);
  SendEvent(seat, RelayEvent::Frames, std::move(list));
}

void Room::ScheduleTick() {
  // The due time is counted from the start of the match, so delays do not add up: with a tick of
  // 50 ms, frame 10 is due 500 ms after begun_. After a stall the left time is negative and
  // becomes zero, and the missed frames follow one another without a pause until the match has
  // caught up.
  const auto due = begun_ + pace_.tick * (log_.Last() + 1);
  const auto left = std::chrono::ceil<std::chrono::milliseconds>(due - steady_clock::now());
  Later(std::max(left, std::chrono::milliseconds{}), [](Room& room) { room.Tick(); });
}

void Room::Tick() {
  // Taking news_ out leaves it empty, so whatever happens from here on belongs to the next frame.
  FrameEntries frame = std::exchange(news_, {});
  for (Seat& seat : seats_)
    if (!seat.commands.empty()) frame.AddCommand(seat.actorNr, NextCommand(seat));
  log_.Add(std::move(frame));

  int receivedByAll = log_.Last();
  for (Seat& seat : seats_) {
    if (seat.streaming) SendFrames(seat);
    // The slowest player decides what the log may forget: confirmations of 180 and 150 let it
    // forget up to 150. A player with a lost line counts as well, because Stream resumes from that
    // player's confirmed frame; one who has left does not.
    if (!seat.gone) receivedByAll = std::min(receivedByAll, seat.confirmed);
  }
  log_.ForgetUpTo(receivedByAll);
  // From frame kLongestMatch on, every verdict is asked for as the last one. The room then ticks a
  // little longer, so that the players can still receive the entries that tell of their end.
  Judge(log_.Last() >= kLongestMatch);
  if (log_.Last() > kLongestMatch + kFramesToGoHome) return Close();
  if (!IsOver()) ScheduleTick();
}

void Room::SendFrames(Seat& seat) {
  std::string list;
  // What Write returns becomes the starting point for the next tick, so a client that is far
  // behind catches up over several ticks.
  seat.sent = log_.Write(seat.sent, kMostFramesAtOnce, seat.asides, list);
  SendEvent(seat, RelayEvent::Frames, std::move(list));
}

// NextCommand returns one command, because a frame takes one for each player. After a stall several commands wait, and
// one that says the same as the next is skipped.
std::string Room::NextCommand(Seat& seat) {
  // The queue must not be empty, which Tick checks. The leading index differs between equal
  // commands and is left out of the comparison; each size that HearCommand accepts is longer than
  // it. With A, A, B waiting, the first A is dropped, the second is returned and B stays.
  const auto content = [](const std::string& command) { return std::string_view(command).substr(kIndexBytes); };
  while (seat.commands.size() > 2 && content(seat.commands[0]) == content(seat.commands[1])) seat.commands.pop_front();
  std::string next = std::move(seat.commands.front());
  seat.commands.pop_front();
  return next;
}

void Room::Hear(const std::string& userID, int code, std::string_view content) {
  Seat* seat = Find(userID);
  if (!seat || stage_ != Stage::Running) return;
  if (code == int(RelayEvent::Command)) return HearCommand(*seat, content);
  if (code == int(RelayEvent::PlayerEnd)) HearEnd(*seat, content);
  if (code == int(RelayEvent::TimeOver)) HearTimeOver(*seat, content);
}

void Room::HearCommand(Seat& seat, std::string_view content) {
  enum { kConfirmed = 1, kCommand, kItem, kCount, kShop };
  const engine::RelayTable table = engine::ReadRelayTable(content);
  // A key that is missing or does not hold exactly four bytes reads as 0, which below means
  // nothing new confirmed or nothing to buy.
  const auto number = [&](uint8_t key) {
    const auto found = table.find(key);
    return found == table.end() || found->second.size() != 4 ? 0 : int(engine::ReadUint32(found->second));
  };
  // A confirmation can neither go back nor run ahead of the log. With 40 confirmed and 50 as the
  // last frame, 30 counts as 40 and 60 as 50. Otherwise a client could make the log forget frames
  // too early.
  seat.confirmed = std::clamp(number(kConfirmed), seat.confirmed, log_.Last());
  // Private entries up to and including the confirmed frame have arrived and need not be sent
  // again.
  seat.asides.erase(seat.asides.begin(), seat.asides.upper_bound(seat.confirmed));

  const auto command = table.find(kCommand);
  // A settled player's confirmations still count above, but the hero no longer acts or buys.
  if (command == table.end() || seat.settled) return;
  const size_t size = command->second.size();
  if (std::find(std::begin(kCommandSizes), std::end(kCommandSizes), size) == std::end(kCommandSizes)) return;
  // When the queue is full the oldest command gives way, so that the newest input is kept.
  if (seat.commands.size() == kMostWaitingCommands) seat.commands.pop_front();
  seat.commands.emplace_back(command->second);

  const Purchase wish{number(kItem), number(kCount), number(kShop)};
  // A purchase counts only together with an accepted command. While kMostUnpaid purchases are
  // unanswered, further wishes are dropped, but their commands stay in the queue.
  if (wish.itemID == 0 || seat.unpaid == kMostUnpaid) return;
  ++seat.unpaid;
  desk_.Pay(seat.entrant, wish, [self = weak_from_this(), actorNr = seat.actorNr, wish](Code code) {
    const auto room = self.lock();
    if (!room) return;
    if (Seat* buyer = room->FindActor(actorNr)) --buyer->unpaid;
    // The answer enters the shared frame whatever its code is, so all clients learn of a refusal
    // as well as of a success.
    room->news_.AddSystem(SystemInput::BuyItem, {actorNr, int(code), wish.itemID, wish.count, wish.shopID});
  });
}

// --- The end --------------------------------------------------------------------------------------------------------

void Room::HearEnd(const Seat& seat, std::string_view content) {
  // The record may tell of another player's end. Witness takes the reporter's number from the seat
  // that sent it, never from the content.
  if (const auto record = ReadContent(content)) Witness(seat, ReadEnd(*record));
}

void Room::HearTimeOver(const Seat& seat, std::string_view content) {
  const auto record = ReadContent(content);
  const json::value* survivors = record ? record->if_contains("1") : nullptr;
  if (!survivors || !survivors->is_object()) return;
  for (const Seat& other : seats_) {
    // The survivors are keyed by the lowest byte of the actor's number: actor 258 is looked up as
    // "2".
    const json::value* own = survivors->get_object().if_contains(std::to_string(other.actorNr & UINT8_MAX));
    if (!own || !own->is_object()) continue;
    MatchEnd end = ReadSurvivor(own->get_object());
    end.actorNr = other.actorNr;
    end.frameNum = engine::JsonValue<int>(*record, "2");
    Witness(seat, end);
  }
}

void Room::Witness(const Seat& reporter, MatchEnd end) {
  Seat* subject = FindActor(end.actorNr);
  // With 1000 as the last frame, a report for frame 1030 is heard and one for 1031 is dropped. A
  // settled player's result stands, so later reports about it are ignored.
  if (!subject || subject->settled || end.frameNum < 0 || end.frameNum > log_.Last() + kMostAhead) return;
  // Only the first report of one's own end sets the time; repeating it does not postpone the
  // moment when Judge stops waiting for the others.
  if (subject == &reporter && subject->ownReport == 0) subject->ownReport = log_.Last();
  referee_.Hear(reporter.actorNr, end);
}

// Judge also counts witnesses whose line is lost for a while. Otherwise a lying client could profit from their absence.
void Room::Judge(bool last) {
  // The list is complete before anyone is settled, so all verdicts of this pass rest on the same
  // witnesses, whatever the order of the seats.
  std::vector<Referee::Witness> witnesses;
  for (const Seat& seat : seats_)
    if (!seat.gone && !seat.settled) witnesses.push_back({seat.actorNr, seat.confirmed});
  for (Seat& seat : seats_) {
    if (seat.settled) continue;
    // An own report at frame 1000 is overdue from frame 1076 on.
    const bool overdue = seat.ownReport > 0 && log_.Last() > seat.ownReport + kFramesToAgree;
    if (const auto end = referee_.Verdict(seat.actorNr, witnesses, last || overdue)) Settle(seat, *end);
  }
}

// Settle tells the player of the end only after the game server has booked the hero's return.
void Room::Settle(Seat& seat, const MatchEnd& end) {
  // Set before the booking is answered, because the next tick would otherwise reach a verdict
  // again and book the hero twice.
  seat.settled = true;
  seat.commands.clear();
  MatchEnd booked = end;
  booked.frameNum = log_.Last();  // the match's length is the relay's to say, not the client's
  desk_.Book(seat.entrant, booked, [self = weak_from_this(), end] {
    const auto room = self.lock();
    Seat* told = room && !room->IsOver() ? room->FindActor(end.actorNr) : nullptr;
    if (!told) return;
    // The entry goes into the next frame for this seat alone. It waits in asides until the player
    // confirms that frame, so it survives a lost line.
    FrameEntries& aside = told->asides[room->log_.Last() + 1];
    if (end.reason == MatchEnd::kTimeOver)
      aside.AddSystem(SystemInput::GameOver, {0, end.frameNum});
    else
      aside.AddSystem(SystemInput::Dead, {end.actorNr, end.rank, end.frameNum, end.reason});
  });
}

std::optional<json::object> Room::Return(const std::string& userID, Send send) {
  Seat* seat = stage_ == Stage::Loading || stage_ == Stage::Running ? Find(userID) : nullptr;
  if (!seat) return std::nullopt;
  seat->send = std::move(send);
  news_.AddSystem(SystemInput::Online, {seat->actorNr});
  if (stage_ == Stage::Running) {
    // Sent after the reply.
    Later({}, [actorNr = seat->actorNr](Room& room) {
      // A client that has not loaded yet gets no frames here; Publish starts them when it reports
      // LoadEnd.
      if (Seat* own = room.FindActor(actorNr); own && own->loaded) room.Stream(*own);
    });
  }
  return Welcome(*seat);
}

void Room::LoseLine(const std::string& userID) {
  Seat* seat = Find(userID);
  if (!seat) return;
  // Return finds no seat before Loading, so a line lost earlier is the same as leaving.
  if (stage_ == Stage::Waiting || stage_ == Stage::Starting) return Leave(userID);
  seat->send = nullptr;
  seat->streaming = false;
  news_.AddSystem(SystemInput::Offline, {seat->actorNr});
  RunIfLoaded();
  CloseIfEmpty();
}

void Room::Vacate(Seat& seat) {
  seat.gone = true;
  desk_.Invite(seat.entrant, terms_.name, false);
}

void Room::Leave(const std::string& userID) {
  Seat* seat = Find(userID);
  if (!seat) return;
  const int actorNr = seat->actorNr;
  Vacate(*seat);
  seat->send = nullptr;
  seat->streaming = false;
  seat->commands.clear();
  Tell(RelayWire::kGone, {{"actorNr", actorNr}});
  // A player who leaves before any verdict is booked as kLeft; one whose end is already settled
  // keeps that result.
  if (!seat->settled) Settle(*seat, {.actorNr = actorNr, .reason = MatchEnd::kLeft});
  if (stage_ == Stage::Loading || stage_ == Stage::Running) news_.AddSystem(SystemInput::Disconnect, {actorNr});
  // Only while waiting does the seat go at once, which makes its place free for HasRoom. While
  // starting it must stay until AllAsked, since an answer for it is still due.
  if (stage_ == Stage::Waiting) std::erase_if(seats_, [](const Seat& other) { return other.gone; });
  RunIfLoaded();
  CloseIfEmpty();
}

// CloseIfEmpty keeps the room for a while if a player has only lost the line: the player may come back, if only to
// learn how the match has ended.
void Room::CloseIfEmpty() {
  if (IsOver() || std::any_of(seats_.begin(), seats_.end(), [](const Seat& seat) { return bool(seat.send); })) return;
  // While starting, an empty room is left to AllAsked, which closes it after the last answer.
  if (std::all_of(seats_.begin(), seats_.end(), [](const Seat& seat) { return seat.gone; }))
    return stage_ == Stage::Starting ? void() : Close();
  // Each loss of the last line gets a number of its own, and only the timer with the newest number
  // may close the room. If the player returns and loses the line again, the first timer finds a
  // higher number and the full time runs anew.
  Later(terms_.emptyTtl, [turn = ++emptyTurn_](Room& room) {
    const auto isHere = [](const Seat& seat) { return bool(seat.send); };
    if (turn == room.emptyTurn_ && std::none_of(room.seats_.begin(), room.seats_.end(), isHere)) room.Close();
  });
}

void Room::Close() {
  if (IsOver()) return;
  // The last verdicts must come before the seats are vacated, because Judge does not count players
  // who are gone as witnesses.
  Judge(true);
  for (Seat& seat : seats_)
    if (!seat.gone) Vacate(seat);
  stage_ = Stage::Over;
}

}  // namespace services
