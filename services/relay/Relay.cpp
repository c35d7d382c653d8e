/*
 * Takes in the players' lines, signs them in and brings them into rooms, which carry the matches
 * themselves. A frame passes from Receive, which applies the quota and the faults, to Handle,
 * which gives match input straight to the guest's room and the rest to Greet or Serve. Questions
 * to the game server go through the office, and their answers are posted back to loop_, so that
 * guests_ and rooms_ stay with its thread. A guest may be gone by then, so late callbacks find him
 * by his serial and not by a reference.
 */
#include "services/relay/Relay.h"

#include "engine/core/Bytes.h"
#include "engine/core/Log.h"
#include "engine/relay/RelayWire.h"
#include "game/net/requests/NeighbourRequests.h"
#include "services/Site.h"
#include "services/lines/Office.h"
#include "services/matches/Portal.h"
#include "services/relay/LobbyFilter.h"

namespace services {
namespace {

using engine::FrameKind;
using engine::JsonValue;
using engine::RelayWire;

constexpr engine::LineTimes kTimes{std::chrono::milliseconds(1000), std::chrono::milliseconds(6000)};
constexpr size_t kMostGuests = 2000, kLongestMessage = 8192, kLongestName = 64;
constexpr std::chrono::milliseconds kSweepInterval{1000}, kLongestEmpty{60000}, kWayOfAnAnswer{50};

// The name under which a fault can be set for this frame: "relay.handshake", or "relay." with the
// frame's name, or with its number if it has no name.
std::string StepOf(const engine::Frame& frame) {
  if (frame.kind == FrameKind::Handshake) return "relay.handshake";
  return "relay." + (frame.name.empty() ? std::to_string(frame.id) : frame.name);
}

std::string Shortened(std::string text) {
  return text.substr(0, kLongestName);
}

// Keeps only the whole numbers under C0 and C1. FindRoom and Create compare these objects, so
// other properties of a client must not get in and make two equal rooms look different.
json::object Listed(const json::object& properties) {
  json::object listed;
  for (const char* key : {"C0", "C1"})
    if (const json::value* value = properties.if_contains(key); value && value->is_int64()) listed[key] = *value;
  return listed;
}

// IsFor says whether this hero may play in that room. A room that was opened by hand has no level.
bool IsFor(const json::object& listed, const Entrant& entrant) {
  const int level = JsonValue<int>(listed, "C1");
  return JsonValue<int>(listed, "C0") == entrant.scene && (level == 0 || level == entrant.level);
}

// ReadWish reads the hero and the arms that the player has published, in case the player has not asked the game server
// for a match.
MatchWish ReadWish(const json::object& published, int scene) {
  MatchWish wish{.heroID = JsonValue<int>(published, "RoleId"), .scene = scene};
  // Without an object under "Equips" the wish goes out with no arms, and entries that are not
  // strings are passed over.
  const json::value* arms = published.if_contains("Equips");
  if (!arms || !arms->is_object()) return wish;
  for (const auto& [slot, guid] : arms->get_object())
    if (guid.is_string()) wish.arms.emplace_back(guid.get_string());
  return wish;
}

}  // namespace

// Desk carries the relay's questions to the servers' thread, and the answers back.
class Relay::Desk final : public MatchDesk {
 public:
  // Only references are bound here, so it does not matter whether the relay's loop_ has been
  // constructed yet when the desk is made.
  Desk(const Office& office, engine::SocketLoop& loop) : office_(office), loop_(loop) {}

  void Begin(const Entrant& entrant, std::function<void(bool)> done) override {
    // The outing is copied into the work, because the work may run after the caller's entrant is
    // gone. The same holds for the other questions below.
    Run(
        entrant, [guid = entrant.outing](Player& player) { return BeginMatch(player, guid); },
        [done = std::move(done)](const Answer& answer) { done(answer.code == Code::Ok); });
  }

  void MakeRobots(const Entrant& like, int count, std::function<void(std::vector<json::object>)> done) override {
    Run(
        like, [level = like.level, count](Player& player) { return RobotsOfLevel(player, level, count); },
        [done = std::move(done)](const Answer& answer) {
          std::vector<json::object> robots;
          // An answer without robots still calls done, with an empty list, so that the caller is
          // not left waiting.
          if (const json::value* all = answer.body.if_contains("robots"))
            for (const json::value& robot : all->as_array()) robots.push_back(robot.as_object());
          done(std::move(robots));
        });
  }

  void Pay(const Entrant& entrant, const Purchase& purchase, std::function<void(Code)> done) override {
    Run(
        entrant, [purchase, guid = entrant.outing](Player& player) { return PayInMatch(player, guid, purchase); },
        [done = std::move(done)](const Answer& answer) { done(answer.code); });
  }

  void Book(const Entrant& entrant, const MatchEnd& end, std::function<void()> done) override {
    // The answer's code is not passed on: done says only that the booking has been dealt with.
    Run(
        entrant, [end, guid = entrant.outing](Player& player) { return BookMatch(player, guid, end); },
        [done = std::move(done)](const Answer&) { done(); });
  }

  void Invite(const Entrant& entrant, const std::string& room, bool invited) override {
    office_.Invite(entrant.userID, room, invited);
  }

 private:
  // Goes over and back: the office runs the work with the player, and the answer is posted to the
  // loop, where done runs. The callback holds the loop itself and not the desk.
  void Run(const Entrant& entrant, std::function<Answer(Player&)> work, std::function<void(const Answer&)> done) {
    office_.Run(entrant.userID, std::move(work), [&loop = loop_, done = std::move(done)](Answer answer) {
      loop.Post([answer = std::move(answer), done] { done(answer); });
    });
  }

  const Office& office_;
  engine::SocketLoop& loop_;
};

Relay::Relay(Site& site, const Office& office, MatchPace pace)
    : site_(site), office_(office), pace_(pace), desk_(std::make_unique<Desk>(office, loop_)), loop_(kTimes) {
  port_ = site.OpenPort("relay", [this](int formerPort) {
    return loop_.Listen([this](std::shared_ptr<engine::Line> line) { Accept(std::move(line)); }, formerPort);
  });
  // Even the first sweep is posted, so that rooms_ is touched on the loop's thread only. Each
  // sweep then sets up the next one.
  loop_.Post([this] { Sweep(); });
}

Relay::~Relay() {
  // The callbacks in the loop hold `this`, so it must stop before the members are destroyed.
  loop_.Stop();
}

void Relay::DropAll() {
  // Drop takes the guest off the list, so taking the first one again and again empties it. An
  // iterator would not survive this.
  loop_.Call([this] {
    while (!guests_.empty()) Drop(guests_.front());
  });
}

size_t Relay::Rooms() {
  size_t count = 0;
  // The count is a local captured by reference, which works only because Call returns after the
  // function has run.
  loop_.Call([&] { count = rooms_.size(); });
  return count;
}

void Relay::Sweep() {
  // Guests hold their room weakly, so they do not keep a finished room alive once it is erased
  // here.
  std::erase_if(rooms_, [](const auto& entry) { return entry.second->IsOver(); });
  loop_.After(kSweepInterval, [this] { Sweep(); });
}

void Relay::Accept(std::shared_ptr<engine::Line> line) {
  const std::string address = line->Address();
  // A room that still exists outranks everything else, so a guest in a match is told apart from
  // one who has merely signed in.
  const auto standingOf = [](const Guest& guest) {
    if (!guest.room.expired()) return Standing::InAMatch;
    return guest.userID.empty() ? Standing::Stranger : Standing::Known;
  };
  // Room is made before the new guest is added, so the newcomer cannot be the one chosen to go.
  if (Guest* leaving = FindClientToDrop(guests_, address, site_.mostLines, standingOf)) Drop(*leaving);
  // The guests are in a list, whose elements do not move. The line's callbacks below can therefore
  // hold a reference to the guest for as long as he is on it.
  Guest& guest = guests_.emplace_back(Guest{.serial = ++lastGuest_,
                                            .line = line,
                                            .send = {loop_, site_.faults, line},
                                            .address = address,
                                            .quota = Quota(site_.talk)});
  guest.line->received = [this, &guest](const engine::Frame& frame) { Receive(guest, frame); };
  guest.line->ended = [this, &guest](engine::LineEnd, const std::string&) { Drop(guest); };
  // The guest has this long to sign in. The timer holds the serial, because by then the guest may
  // have been dropped.
  loop_.After(site_.patience, [this, serial = guest.serial] {
    if (Guest* late = Find(serial); late && late->userID.empty()) Drop(*late);
  });
}

// Serials only count up, so one of a guest who has gone finds nobody and never a later guest.
Relay::Guest* Relay::Find(uint64_t serial) {
  for (Guest& guest : guests_)
    if (guest.serial == serial) return &guest;
  return nullptr;
}

// Drop closes the line. The room decides whether the player may come back.
void Relay::Drop(Guest& guest) {
  std::list<Guest> leaving;
  const auto place = std::find_if(guests_.begin(), guests_.end(), [&](const Guest& other) { return &other == &guest; });
  // Moving the guest to a local list takes him out of guests_ at once, yet keeps him alive for the
  // two calls below. He is destroyed on return, so callers must not touch him after Drop.
  leaving.splice(leaving.end(), guests_, place);
  guest.line->Close();
  // A lost line is not the same as leaving: the room is told only that the line is gone, and the
  // player can ask for a rejoin.
  if (const auto room = guest.room.lock()) room->LoseLine(guest.userID);
}

void Relay::Receive(Guest& guest, const engine::Frame& frame) {
  // Every frame uses up quota, whatever it holds, and is measured before anything reads its body.
  if (!guest.quota.Use() || frame.body.size() > kLongestMessage) return Drop(guest);
  if (const std::optional<Fault> fault = site_.faults.Take(StepOf(frame))) {
    if (fault->kind == Fault::Kind::Drop) return Drop(guest);
    // A Drop fault loses the message itself. With other kinds the message is still handled and the
    // line is cut afterwards; DropRest leaves 50 ms for the answer to get out.
    const auto cut = fault->kind == Fault::Kind::DropRest ? kWayOfAnAnswer : std::chrono::milliseconds::zero();
    loop_.After(cut, [this, serial = guest.serial] {
      if (Guest* lost = Find(serial)) Drop(*lost);
    });
  }
  // Handlers may read a client's JSON with at() and as_object(), which throw on a missing key or a
  // wrong type. Such a message is lost, but the line stays.
  try {
    Handle(guest, frame);
  } catch (const std::exception& error) {
    engine::Log::Info("The relay drops a message that does not fit: {}", error.what());
  }
}

void Relay::Handle(Guest& guest, const engine::Frame& frame) {
  // Holding the room here keeps it alive until the frame has been dealt with.
  const auto room = guest.room.lock();
  // A push without a name is input for the match and goes to the room as raw bytes, so it must be
  // sorted out before the JSON is parsed. Without a room it is ignored.
  if (frame.kind == FrameKind::Push && frame.name.empty()) {
    if (room) room->Hear(guest.userID, static_cast<int>(frame.id), frame.body);
    return;
  }
  const std::optional<json::value> body = engine::TryParseJson(frame.body);
  if (!body || !body->is_object()) return Drop(guest);
  if (frame.kind == FrameKind::Handshake) return Greet(guest, frame.id, body->get_object());
  // From here on a guest must have signed in; only the handshake and nameless pushes come before
  // this check.
  if (guest.userID.empty()) return Drop(guest);
  if (frame.kind == FrameKind::Push && frame.name == RelayWire::kProperties && room)
    return room->Publish(guest.userID, body->get_object());
  if (frame.kind == FrameKind::Request) Serve(guest, frame.id, frame.name, body->get_object());
}

void Relay::Serve(Guest& guest, uint32_t id, const std::string& request, const json::object& body) {
  // Ping and leave come before the check for a room, because they must work during a match. Leave
  // sends no reply.
  if (request == RelayWire::kPing) return Reply(guest, id, {});
  if (request == RelayWire::kLeave) return Leave(guest);
  // A join still waiting for the game server counts like a room, so that a guest cannot start a
  // second one beside it.
  if (guest.joining || guest.room.lock()) return Refuse(guest, id, RelayWire::kRefused, "already in a room");
  if (request == RelayWire::kJoinAny) return JoinAny(guest, id, body);
  if (request == RelayWire::kCreate) return Create(guest, id, body);
  if (request == RelayWire::kRejoin) return Rejoin(guest, id, body);
  Refuse(guest, id, RelayWire::kRefused, "unknown request");
}

void Relay::Greet(Guest& guest, uint32_t id, const json::object& user) {
  if (!guest.userID.empty()) return;  // a line signs in once
  // The new guest is already on the list, so exactly 2000 guests are let in and the next is
  // refused.
  if (guests_.size() > kMostGuests) return Refuse(guest, id, RelayWire::kFull, "the relay is full");
  guest.nickname = Shortened(JsonValue<std::string>(user, "nickname"));
  const auto userID = JsonValue<std::string>(user, "userID");
  // The owner may be found on another thread, so the callback only posts, and the guest is looked
  // up again on the loop.
  office_.FindTokenOwner(JsonValue<std::string>(user, "token"),
                         [this, serial = guest.serial, id, userID](std::string known) {
                           loop_.Post([this, serial, id, userID, known] {
                             Guest* greeted = Find(serial);
                             if (!greeted || !greeted->userID.empty()) return;  // gone, or signed in twice at once
                             // The token must belong to the very user that the client claims to
                             // be; an empty owner means that nobody has it.
                             if (known.empty() || known != userID)
                               return Refuse(*greeted, id, RelayWire::kNoToken, "no such token");
                             // A new line of the same player replaces the old one, which is most likely dead.
                             for (Guest& other : guests_) {
                               if (other.userID != known) continue;
                               Drop(other);
                               // Drop has removed the element that the loop stands on, so going on
                               // would use a dead iterator. One is enough, since each sign-in
                               // drops the line before it.
                               break;
                             }
                             // Set only after the search above, or the guest would find and drop
                             // himself.
                             greeted->userID = known;
                             Reply(*greeted, id, {});
                           });
                         });
}

// Asks the game server for the guest's outing and calls `next` on the loop if he still waits for
// it. Until then his `joining` holds the number of this attempt. Leaving sets it to 0 and a new
// attempt overwrites it, so an answer that comes too late can be told from the current one.
void Relay::WithEntrant(Guest& guest, uint32_t id, const json::object& body, int scene,
                        std::function<void(Guest&, Entrant)> next) {
  const json::value* published = body.if_contains("player");
  const MatchWish wish =
      ReadWish(published && published->is_object() ? published->get_object() : json::object{}, scene);
  const uint64_t attempt = guest.joining = ++lastAttempt_;
  office_.Run(
      guest.userID, [wish](Player& player) { return EnterMatch(player, wish); },
      [=, this, serial = guest.serial, userID = guest.userID, next = std::move(next)](Answer answer) {
        loop_.Post([=, this, answer = std::move(answer)] {
          Guest* asking = Find(serial);
          const bool stillWants = asking && asking->joining == attempt;
          // Cleared before `next` or a refusal, so that the guest can ask again afterwards.
          if (stillWants) asking->joining = 0;
          // The game server's own code goes to the client. If the guest no longer waits, there is
          // no outing to end and nobody to tell.
          if (answer.code != Code::Ok)
            return stillWants ? Refuse(*asking, id, static_cast<int>(answer.code), "nobody is out") : void();
          Entrant entrant{.userID = userID,
                          .outing = JsonValue<std::string>(answer.body, "outing"),
                          .scene = JsonValue<int>(answer.body, "scene"),
                          .level = JsonValue<int>(answer.body, "level"),
                          .properties = answer.body.at("properties").as_object()};
          if (stillWants) return next(*asking, std::move(entrant));
          if (asking && asking->joining) return;  // the guest tries again, for the same outing
          // The guest has left or lost his line while the hero was being sent out. No room will
          // book this outing, so it is ended here.
          desk_->Book(entrant, {.reason = MatchEnd::kLeft}, [] {});
        });
      });
}

// The filter is parsed before the game server is asked, so a bad one costs nothing. The scene for
// the outing is the C0 that the filter demands, or 0 if it leaves that open.
void Relay::JoinAny(Guest& guest, uint32_t id, const json::object& body) {
  const auto filter = LobbyFilter::Parse(JsonValue<std::string>(body, "filter"));
  if (!filter) return Refuse(guest, id, RelayWire::kRefused, "no such filter");
  const int most = JsonValue<int>(body, "maxPlayers");
  // The filter and the size are captured by value, because this runs after JoinAny has returned.
  WithEntrant(guest, id, body, filter->Wanted("C0"), [=, this](Guest& asking, Entrant entrant) {
    const auto fits = [&](const json::object& listed) { return filter->Fits(listed); };
    if (Room* room = FindRoom(most, entrant, fits)) return Enter(asking, id, *room, std::move(entrant), false);
    Refuse(asking, id, RelayWire::kNoSuchRoom, "no room fits");
  });
}

// Returns the first room that takes players, has exactly the wished size, suits the hero's scene
// and level, and passes the caller's own test. JoinAny tests with its filter, Create with equal
// listed numbers.
Room* Relay::FindRoom(int maxPlayers, const Entrant& entrant, engine::FunctionRef<bool(const json::object&)> fits) {
  for (const auto& [name, room] : rooms_) {
    const Room::Terms& terms = room->GetTerms();
    if (room->HasRoom() && terms.maxPlayers == maxPlayers && IsFor(terms.listed, entrant) && fits(terms.listed))
      return room.get();
  }
  return nullptr;
}

void Relay::Create(Guest& guest, uint32_t id, const json::object& body) {
  const json::object options = body.at("options").as_object(), listed = Listed(body.at("properties").as_object());
  const std::string wished = Shortened(JsonValue<std::string>(body, "name"));
  // A room's name also names its chat, so it must not be that of the global channel.
  if (wished == game::kGlobalChannel) return Refuse(guest, id, RelayWire::kRefused, "the chat of all has that name");
  WithEntrant(guest, id, body, JsonValue<int>(listed, "C0"), [=, this](Guest& asking, Entrant entrant) {
    // A wished name that is in use means joining that room. A room that is over may stay on the
    // list until the next sweep, so it counts as absent and is replaced below.
    if (const auto known = rooms_.find(wished); known != rooms_.end() && !known->second->IsOver()) {
      Room& room = *known->second;
      if (room.HasRoom() && IsFor(room.GetTerms().listed, entrant))
        return Enter(asking, id, room, std::move(entrant), false);
      return Refuse(asking, id, RelayWire::kRoomIsFull, "the room takes nobody");
    }
    const game::MatchPlace* place = game::FindMatchPlace(static_cast<game::GameSceneID>(entrant.scene));
    const int most = JsonValue<int>(options, "maxPlayers");
    // A new room must suit the hero who opens it, and it can hold no more players than its place
    // has spawns.
    if (!place || !IsFor(listed, entrant) || most < 1 || most > place->spawns)
      return Refuse(asking, id, RelayWire::kRefused, "no such match");

    // Two players who have looked for a room at the same time must meet here, and not open one each.
    const auto isSame = [&](const json::object& other) { return other == listed; };
    if (Room* room = wished.empty() ? FindRoom(most, entrant, isSame) : nullptr)
      return Enter(asking, id, *room, std::move(entrant), false);

    // The client's wish is held between 0 and 60000 ms below: 90000 becomes 60000, and a negative
    // time becomes 0.
    const std::chrono::milliseconds emptyTtl(JsonValue<int>(options, "emptyRoomTtl"));
    const Room::Terms terms{.name = wished.empty() ? UnusedName() : wished,
                            .maxPlayers = most,
                            .emptyTtl = std::clamp(emptyTtl, std::chrono::milliseconds{}, kLongestEmpty),
                            .listed = listed,
                            .properties = listed};
    // The assignment also replaces a finished room of the same name. The map owns the room, and
    // guests refer to it weakly.
    const auto room = rooms_[terms.name] = std::make_shared<Room>(loop_, *desk_, pace_, terms);
    Enter(asking, id, *room, std::move(entrant), true);
  });
}

// UnusedName avoids names that players have chosen for their own rooms.
std::string Relay::UnusedName() {
  std::string name;
  // The counter moves on with each try: if a player has named his room "match 7", the next free
  // one is "match 8".
  do name = "match " + std::to_string(++lastRoom_);
  while (rooms_.contains(name));
  return name;
}

// Puts the guest into a room that the caller has already found fit for him. The room's welcome
// becomes the reply, with `created` telling the client whether he opened the room or joined it.
void Relay::Enter(Guest& guest, uint32_t id, Room& room, Entrant entrant, bool created) {
  guest.room = room.weak_from_this();
  json::object welcome = room.Enter(std::move(entrant), guest.nickname, guest.send);
  welcome["created"] = created;
  Reply(guest, id, std::move(welcome));
}

// Needs no new outing, since the room itself decides whether it takes this user back. An unknown
// room and a room that does not take him get the same refusal.
void Relay::Rejoin(Guest& guest, uint32_t id, const json::object& body) {
  const auto room = rooms_.find(JsonValue<std::string>(body, "room"));
  std::optional<json::object> welcome;
  if (room != rooms_.end()) welcome = room->second->Return(guest.userID, guest.send);
  if (!welcome) return Refuse(guest, id, RelayWire::kNoSuchRoom, "the match is over");
  // Set only once the room has accepted him, so a refused guest stays free to join elsewhere.
  guest.room = room->second;
  Reply(guest, id, std::move(*welcome));
}

void Relay::Leave(Guest& guest) {
  // A join still under way is given up: its answer finds a different number and ends the outing.
  guest.joining = 0;
  // The guest's link is cleared before the room hears of it, so he already counts as being in no
  // room.
  if (const auto room = std::exchange(guest.room, {}).lock()) room->Leave(guest.userID);
}

void Relay::Reply(Guest& guest, uint32_t id, json::object body) {
  // A body that brings its own code keeps it, which is how Refuse sends an error through the same
  // path.
  if (!body.contains("code")) body["code"] = RelayWire::kOk;
  guest.send({FrameKind::Reply, id, "", ToJsonText(body)});
}

void Relay::Refuse(Guest& guest, uint32_t id, int code, const std::string& why) {
  Reply(guest, id, {{"code", code}, {"message", why}});
}

}  // namespace services
