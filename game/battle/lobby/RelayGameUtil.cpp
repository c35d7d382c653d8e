/*
 * Publishes this player's properties through the relay's client, reads those of the others back,
 * and reports how the match ended. The Set functions go through PublishOwn. GetPlayerRoleNets
 * reads room and player properties through the Read helpers, which turn missing or malformed
 * values into defaults, and gives the participants an order and spawn points. Its result must be
 * the same on every client, since each works it out alone from the room and the seed. The two
 * reports of an end are numbered JSON records sent through RaiseReport.
 */
#include "game/battle/lobby/RelayGameUtil.h"

#include <algorithm>
#include <array>

#include "game/battle/entities/PlayerEntity.h"
#include "game/battle/entities/TruthData.h"
#include "game/battle/world/BattleWorld.h"
#include "game/data/Model.h"
#include "game/data/heroes/Engaged.h"
#include "game/data/heroes/HeroAttribute.h"
#include "game/data/outings/RelayInfo.h"
#include "game/data/tables/rows/EmblemTypes.h"
#include "game/net/NetBehaviour.h"
#include "game/net/NetClient.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/MatchRequests.h"

namespace game {
namespace {

// The keys of the records of an arm and of an emblem.
constexpr const char *kArmId = "1", *kArmQuality = "2", *kArmTimeLeft = "3", *kArmAbilities = "4", *kArmKind = "5";
constexpr const char *kTrainKind = "1", *kEmblemType = "2", *kEmblemLevel = "3";

// SubtractiveRandom is Knuth's subtractive generator, for the draw of the spawn points.
class SubtractiveRandom {
 public:
  explicit SubtractiveRandom(int seed) {
    constexpr int kStart = 161803398;
    // INT32_MIN has no positive counterpart in an int, so std::abs would overflow; that seed is
    // treated like INT32_MAX.
    int latest = kStart - (seed == INT32_MIN ? INT32_MAX : std::abs(seed));
    int next = 1;
    state_[55] = latest;
    for (int i = 1; i < 55; ++i) {
      // Since 21 and 55 share no factor, the slots run through 1 to 54 once each, in the order 21,
      // 42, 8, 29 and so on. With seed 0, slot 55 holds 161803398, slot 21 gets 1 and slot 42 gets
      // 161803397.
      const int slot = 21 * i % 55;
      state_[slot] = next;
      next = Wrapped(latest - next);
      latest = state_[slot];
    }
    // Each slot loses the value 31 places further on in the ring of 1 to 55: slot 1 uses slot 32,
    // slot 25 uses slot 1. Slot 55 starts negative if the seed's size exceeds kStart, so a
    // difference may leave the range of int; the unsigned subtraction wraps there instead of being
    // undefined.
    for (int round = 0; round < 4; ++round)
      for (int i = 1; i < 56; ++i) state_[i] = Wrapped(int(uint32_t(state_[i]) - uint32_t(state_[1 + (i + 30) % 55])));
  }

  // The two positions walk the ring 21 slots apart, and the difference is stored back, so a draw
  // depends on the number of earlier calls as well as on the seed.
  int Next(int end) {
    at_ = at_ % 55 + 1;
    behind_ = behind_ % 55 + 1;
    int drawn = state_[at_] - state_[behind_];
    // INT32_MAX would scale to about 1 and so could give end itself, one past the last choice. A
    // draw of 1073741823 with end 8 gives 3.
    if (drawn == INT32_MAX) --drawn;
    state_[at_] = drawn = Wrapped(drawn);
    return int(drawn * (1.0 / INT32_MAX) * end);
  }

 private:
  static int Wrapped(int value) { return value < 0 ? value + INT32_MAX : value; }

  // Slot 0 stays unused, because the indexes run from 1 to 55.
  std::array<int, 56> state_{};
  int at_ = 0, behind_ = 21;
};

void PublishOwn(std::initializer_list<std::pair<RoleProperties, json::value>> values) {
  json::object changed;
  for (const auto& [key, value] : values) changed[EnumName(key)] = value;
  PerWorld<RelayClient>().SetProperties(changed);
}

// ReadOr treats a value of the wrong type as missing.
template <class T>
T ReadOr(const json::value& from, T fallback = T()) {
  try {
    return from.is_null() ? fallback : FromJson<T>(from);
  } catch (const std::exception&) {
    return fallback;
  }
}

json::value ValueAt(const json::value& record, const char* key) {
  const json::value* value = record.is_object() ? record.get_object().if_contains(key) : nullptr;
  return value ? *value : json::value{};
}

template <class T>
T ReadKey(const json::value& record, const char* key) {
  return ReadOr<T>(ValueAt(record, key));
}

json::value Published(const RelayPlayer& player, RoleProperties key) {
  const json::value* value = player.properties.if_contains(EnumName(key));
  return value ? *value : json::value{};
}

std::vector<PropNet> ReadProps(const json::value& map) {
  std::vector<PropNet> props;
  if (!map.is_object()) return props;
  // JSON keys are text, so atoi brings the number back: {"3": 1.5} becomes prop 3 with the value
  // 1.5. A key that does not start with a number becomes 0.
  for (const auto& [key, value] : map.get_object())
    props.push_back({std::atoi(std::string(key).c_str()), ReadOr<float>(value)});
  return props;
}

std::vector<WeaponPvpNet> ReadArms(const json::value& map) {
  std::vector<WeaponPvpNet> arms;
  if (!map.is_object()) return arms;
  for (const auto& [guid, record] : map.get_object())
    arms.push_back({.weaponGUID = std::string(guid),
                    .weaponID = ReadKey<int>(record, kArmId),
                    .weaponType = ReadKey<int>(record, kArmKind),
                    .quality = ReadKey<int>(record, kArmQuality),
                    .leftTime = ReadKey<int>(record, kArmTimeLeft),
                    .props = ReadProps(ValueAt(record, kArmAbilities))});
  return arms;
}

std::vector<TrainItemNet> ReadEmblems(const json::value& list) {
  std::vector<TrainItemNet> emblems;
  if (!list.is_array()) return emblems;
  for (const json::value& record : list.get_array())
    emblems.push_back({.trainType = ReadKey<int>(record, kTrainKind),
                       .trainID = ReadKey<int>(record, kEmblemType),
                       .level = ReadKey<int>(record, kEmblemLevel)});
  return emblems;
}

// Draws without replacement: left holds the free positions in ascending order, and a drawn one is
// erased. With 4 spawns, draws of 1 and 1 take position 1 from {0, 1, 2, 3} and then 2 from {0, 2,
// 3}. Clients agree because they repeat the same steps, so the order of left and the number of
// calls to Next are part of the result.
std::vector<int> DrawPositions(int randomSeed, int spawns, int participants) {
  // More participants than spawns would lead to Next(0) and a read from an empty list.
  if (participants > spawns) throw std::runtime_error("the place has too few spawn points for this match");
  SubtractiveRandom chance(randomSeed / 2);
  std::vector<int> left(size_t(spawns), 0), drawn;
  for (int position = 0; position < spawns; ++position) left[size_t(position)] = position;
  for (int i = 0; i < participants; ++i) {
    const auto taken = left.begin() + chance.Next(spawns - i);
    drawn.push_back(*taken);
    left.erase(taken);
  }
  return drawn;
}

std::shared_ptr<RelayRoleNet> RoleOfPlayer(const RelayPlayer& player) {
  const auto of = [&](RoleProperties key) { return Published(player, key); };
  auto role = std::make_shared<RelayRoleNet>();
  role->actorNr = player.actorNr;
  role->NickName = player.nickname;
  role->RoleId = ReadOr<int>(of(RoleProperties::RoleId));
  role->bioLevel = ReadOr(of(RoleProperties::BioLevel), 1);
  role->InitAttribute(ReadProps(of(RoleProperties::Prop)), RoleControl::Manual);
  role->InitEquip(ReadArms(of(RoleProperties::EquipProps)));
  role->InitEmblemList(ReadEmblems(of(RoleProperties::Train)));
  return role;
}

std::shared_ptr<RelayRoleNet> RoleOfRobot(const json::value& entry) {
  auto role = std::make_shared<RelayRoleNet>();
  role->actorNr = ReadKey<int>(entry, "0");
  role->NickName = std::to_string(role->actorNr);
  role->RoleId = ReadKey<int>(entry, "1");
  role->InitAttribute(ReadProps(ValueAt(entry, "2")), RoleControl::Robot);
  role->InitEquipAI(ReadArms(ValueAt(entry, "3")));
  // A missing level is read as 0, so max raises it to the same level 1 that RoleOfPlayer falls
  // back to.
  role->bioLevel = std::max(ReadKey<int>(entry, "4"), 1);
  return role;
}

// Numbered makes a record whose keys are numbers from `first` on.
json::object Numbered(int first, std::initializer_list<json::value> values) {
  json::object record;
  // The position in the list decides the key: Numbered(1, {7, 9}) gives {"1": 7, "2": 9}. A value
  // inserted in the middle shifts the keys of those after it, so whoever reads the record must
  // change with it.
  for (const json::value& value : values) record[std::to_string(first++)] = value;
  return record;
}

// RaiseReport must not lose a report: only this client can say how the match has ended for its player, and it says so
// only once.
void RaiseReport(RelayEvent code, const json::object& content) {
  PerWorld<RelayClient>().RaiseSurely(int(code), ToJsonText(content));
}

json::object SurvivorRecord(PlayerEntity& player) {
  const RelayRoleNet& role = player.role();
  const AcccountData record = player.truth().scoreData.value_or(AcccountData{});
  return Numbered(1, {player.truth().currHp.ToInt(), record.goodsValue.ToInt(), record.killValue.ToInt(),
                      record.score.ToInt(), record.rank.ToInt(), WriteNested(role.allItem), role.water, role.food,
                      role.fuel, std::min(player.Value(Prop_PVP::RADIATION).ToInt(), kMostReportedRadiation), role.pb,
                      role.renown, role.gasoline});
}

}  // namespace

void RelayGameUtil::SetPlayerRole(int roleID) {
  HOOK(&RelayGameUtil::SetPlayerRole, roleID);
  PublishOwn({{RoleProperties::RoleId, roleID}, {RoleProperties::FightInitRadiation, 0}});
}

void RelayGameUtil::SetPlayerRadiation(int value) {
  HOOK(&RelayGameUtil::SetPlayerRadiation, value);
  PublishOwn({{RoleProperties::Radiation, value}});
}

void RelayGameUtil::SetReady(bool isReady) {
  HOOK(&RelayGameUtil::SetReady, isReady);
  PublishOwn({{RoleProperties::IsReady, isReady}});
}

void RelayGameUtil::SetPVP_Prop(const Dictionary<int, float>& propDic) {
  HOOK(&RelayGameUtil::SetPVP_Prop, propDic);
  json::object props;
  for (const auto& [prop, value] : propDic) props[std::to_string(prop)] = value;
  PublishOwn({{RoleProperties::Prop, props}});
}

void RelayGameUtil::SetPlayerServer(const std::string& host, int port, const std::string& httpHost, int httpPort) {
  HOOK(&RelayGameUtil::SetPlayerServer, host, port, httpHost, httpPort);
  PublishOwn({{RoleProperties::Host, json::string(host)},
              {RoleProperties::Port, port},
              {RoleProperties::HttpPort, httpPort},
              {RoleProperties::HttpHost, json::string(httpHost)}});
}

// RoleOfPlayer does not read these GUIDs; it builds the arms from the separate EquipProps
// property.
void RelayGameUtil::SetPlayerEquips(const Dictionary<int, std::string>& equips) {
  HOOK(&RelayGameUtil::SetPlayerEquips, equips);
  json::object arms;
  for (const auto& [slot, guid] : equips) arms[std::to_string(slot)] = guid;
  PublishOwn({{RoleProperties::Equips, arms}});
}

void RelayGameUtil::SetOut(const HeroAttribute& hero, GameSceneID scene, int playerCount,
                           const Dictionary<int, std::string>& equips) {
  // The scene is set and the properties are published before the request leaves, because its
  // answer leads to the lobby, which joins a room for that scene.
  model::Relay().targetGSID = scene;
  SetPlayerRole(hero.heroId);
  const ServerAddress& server = NetClient::GetInstance(NetClientType::GameServer);
  SetPlayerServer(server.GameServerHost, server.GameServerPort, server.GameServerHttpHost, server.GameServerHttpPort);
  SetPlayerEquips(equips);

  PvpPortalStartRequest request;
  request.heroGUID = hero.heroGUID;
  request.missionID = GSIDToMissionID(scene);
  request.playerCount = playerCount;
  request.weapons = equips.Values();
  // The callback does nothing with the answer. It holds what heroes::Engage returned, which so
  // lives as long as the callback does.
  RequestLock::Send(&NetBehaviour::Instance()->Owner(), request,
                    [busy = heroes::Engage(hero.heroId)](const NetMessage&) {});
}

void RelayGameUtil::SetLoadEnd() {
  HOOK(&RelayGameUtil::SetLoadEnd);
  PublishOwn({{RoleProperties::LoadEnd, true}});
}

bool RelayGameUtil::IsReady(const RelayPlayer& player) {
  HOOK(&RelayGameUtil::IsReady, player);
  return ReadOr<bool>(Published(player, RoleProperties::IsReady));
}

std::vector<RelayPlayer> RelayGameUtil::GetPlayerOrdered() {
  HOOK(&RelayGameUtil::GetPlayerOrdered);
  std::vector<RelayPlayer> players = PerWorld<RelayClient>().Room().players;
  // This sorts a copy. Actor numbers are the same for all clients, so the sorting gives them a
  // common order, on which index and posIndex depend.
  std::sort(players.begin(), players.end(),
            [](const RelayPlayer& a, const RelayPlayer& b) { return a.actorNr < b.actorNr; });
  return players;
}

int RelayGameUtil::RobotCount() {
  const json::value* count = PerWorld<RelayClient>().Room().properties.if_contains("robotCount");
  return count ? std::max(ReadOr<int>(*count), 0) : 0;
}

std::vector<std::shared_ptr<RelayRoleNet>> RelayGameUtil::GetPlayerRoleNets(int randomSeed, GameSceneID gsid) {
  HOOK(&RelayGameUtil::GetPlayerRoleNets, randomSeed, gsid);
  const std::vector<RelayPlayer> players = GetPlayerOrdered();
  const int robots = RobotCount();
  const MatchPlace* place = FindMatchPlace(gsid);
  // A place that is not in the table counts as having one spawn, so DrawPositions throws as soon
  // as there are two participants. One position is drawn per participant, which keeps positions[i]
  // below within its bounds.
  const std::vector<int> positions = DrawPositions(randomSeed, place ? place->spawns : 1, int(players.size()) + robots);

  std::vector<std::shared_ptr<RelayRoleNet>> roles;
  for (const RelayPlayer& player : players) roles.push_back(RoleOfPlayer(player));
  const json::object& room = PerWorld<RelayClient>().Room().properties;
  // Robots are numbered from deafaultAndroidNr + 1 on. The call of at throws if a robot's record
  // is missing, and BeginMatch then gives the match up.
  for (int robot = 1; robot <= robots; ++robot)
    roles.push_back(RoleOfRobot(room.at("robot#" + std::to_string(deafaultAndroidNr + robot))));
  for (size_t i = 0; i < roles.size(); ++i) {
    roles[i]->index = int(i);
    roles[i]->posIndex = positions[i];
  }
  return roles;
}

void RelayGameUtil::OnLocalPlayerDead(const PlayerEndReport& report) {
  HOOK(&RelayGameUtil::OnLocalPlayerDead, report);
  RaiseReport(RelayEvent::PlayerEnd,
              Numbered(1, {report.actorNr, report.reason, report.killer, report.liveTime, report.resource, report.kill,
                           report.score, report.rank, WriteNested(report.items), report.water, report.food, report.fuel,
                           std::min(report.radiation, kMostReportedRadiation), report.frameNum, report.pb,
                           report.renown, report.gas}));
}

void RelayGameUtil::OnLocalTimeOver(int frameNum) {
  HOOK(&RelayGameUtil::OnLocalTimeOver, frameNum);
  json::object survivors;
  for (const RelayPlayer& player : GetPlayerOrdered()) {
    PlayerEntity* figure = Contexts::sharedInstance().player.GetEntityWithNumber(player.actorNr);
    // Dead players and those without a figure are left out. The key keeps the low eight bits of
    // the actor number, so 260 would become "4".
    if (figure && !figure->isDead()) survivors[std::to_string(player.actorNr & UINT8_MAX)] = SurvivorRecord(*figure);
  }
  RaiseReport(RelayEvent::TimeOver, Numbered(0, {model::Relay().surplusTime.ToInt(), survivors, frameNum}));
}

void RelayGameUtil::OnRoomExit() {
  HOOK(&RelayGameUtil::OnRoomExit);
  model::Relay().Initialize();
  PerWorld<RelayClient>().ClearProperties();
}

void RelayGameUtil::SetRoleJoinRoom(bool v) {
  HOOK(&RelayGameUtil::SetRoleJoinRoom, v);
  if (!v) PvpPortalFinishRequest().Request();
}

void RelayGameUtil::SetDisconnect() {
  HOOK(&RelayGameUtil::SetDisconnect);
  // Marks the end of the connection as expected: ExitRoom then returns at once, and
  // OnBVDisconnectedFromRelay shows no message.
  model::Relay().isDisconnect = true;
}

GameSceneID RelayGameUtil::MissionIDToGSID(int mid) {
  HOOK(&RelayGameUtil::MissionIDToGSID, mid);
  const MatchPlace* place = FindMatchPlaceOf(mid);
  // An unknown mission number is itself taken as the scene, while GSIDToMissionID answers 0 for an
  // unknown scene, so the two undo each other only for places in the table.
  return place ? place->scene : GameSceneID(mid);
}

int RelayGameUtil::GSIDToMissionID(GameSceneID gsid) {
  HOOK(&RelayGameUtil::GSIDToMissionID, gsid);
  const MatchPlace* place = FindMatchPlace(gsid);
  return place ? place->mission : 0;
}

const bool kRelayGameUtilConstants = script::Expose<&RelayGameUtil::deafaultAndroidNr>();

}  // namespace game
