#include "services/matches/Portal.h"

#include "game/data/rules/Fighting.h"
#include "game/data/tables/rows/BattleGear.h"
#include "game/net/requests/MatchRequests.h"
#include "services/motel/Feature.h"
#include "services/motel/Jobs.h"
#include "services/neighbours/MatchTally.h"
#include "services/outings/Fighters.h"
#include "services/outings/Missions.h"
#include "services/outings/Outings.h"

namespace services {
namespace {

constexpr Code kNoHeroAtPortal{20801}, kNotOnSale{20802}, kAlreadyOut{20803}, kEnoughForToday{6032};
constexpr int kSecondsInTheLobby = 120, kLongestMatch = 1800;  // then the hero comes home without the relay's word
constexpr int kMostInOnePurchase = 10;

const game::MatchPlace* PlaceOf(const Outing& outing) {
  return game::FindMatchPlace(static_cast<game::GameSceneID>(outing.place));
}

// FindMatch returns the outing of the hero who is away for a match; null if there is none.
Outing* FindMatch(const Player& player) {
  for (const Hero& hero : player.account.heroes) {
    Outing* outing = OutingOf(player, hero.heroGUID);
    if (outing && IsAway(player, *outing) && PlaceOf(*outing)) return outing;
  }
  return nullptr;
}

// CallBack brings the hero home as if the hero had never left: the arms do not wear. Nothing that was found is kept.
void CallBack(Player& player, Outing& outing) {
  outing.arms.clear();
  BringHome(player, outing.guid, {}, Bag::StayedThere);
}

// This FindMatch also returns null if the match of that GUID is over.
Outing* FindMatch(const Player& player, const std::string& guid) {
  Outing* outing = FindMatch(player);
  return outing && outing->guid == guid ? outing : nullptr;
}

// MatchesUsedUpAt returns how many of a hero's matches of the day this place uses up.
int MatchesUsedUpAt(const Player& player, const game::MatchPlace& place) {
  return player.design.Get<game::MarchMissionFix>(place.mission).OutCount;
}

Answer SendToTheLobby(Player& player, const Hero* hero, const game::MatchPlace* place,
                      const std::vector<std::string>& arms) {
  const auto* mission = place ? player.design.Find<game::MarchMissionFix>(place->mission) : nullptr;
  if (!mission) return Code::BadRequest;
  if (FindMatch(player)) return kAlreadyOut;
  if (const Code code = CheckMission(player, *mission); code != Code::Ok) return code;
  if (const Code code = CheckFree(player, hero); code != Code::Ok) return code;
  if (MatchesUsedUpAt(player, *place) > player.AllowanceLeft(*hero, ActivityType::OutCout)) return kEnoughForToday;
  Code refusal = Code::Ok;
  FighterOf(player, hero->heroGUID, arms, &refusal);
  if (refusal != Code::Ok) return refusal;
  Outing& outing = SendOut(player, *hero, static_cast<int>(place->scene), kSecondsInTheLobby, arms);
  outing.waits = true;
  return Code::Ok;
}

Answer StartMatch(Player& player, const game::PvpPortalStartRequest& request) {
  const game::MatchPlace* place = game::FindMatchPlaceOf(request.missionID);
  if (!place || request.playerCount < 1) return Code::BadRequest;
  const auto arms = request.weapons.value_or(std::vector<std::string>{});
  if (Answer sent = SendToTheLobby(player, player.FindHero(request.heroGUID), place, arms); sent.code != Code::Ok)
    return sent;
  return player.WithStock({{"heroGUID", request.heroGUID},
                           {"missionID", request.missionID},
                           {"playerCount", std::min(request.playerCount, place->spawns)}});
}

json::object ByKind(const std::vector<game::PropNet>& props) {
  json::object values;
  for (const game::PropNet& prop : props) values[std::to_string(prop.id)] = prop.val;
  return values;
}

json::object ArmRecord(const game::WeaponPvpNet& arm) {
  return {
      {"1", arm.weaponID}, {"2", arm.quality}, {"3", arm.leftTime}, {"4", ByKind(arm.props)}, {"5", arm.weaponType}};
}

json::object Published(const Fighter& fighter) {
  json::object arms;
  for (const game::WeaponPvpNet& arm : fighter.weapons) arms[arm.weaponGUID] = ArmRecord(arm);
  json::array emblems;
  for (const game::TrainItemNet& emblem : fighter.trains)
    emblems.push_back(json::object{{"1", emblem.trainType}, {"2", emblem.trainID}, {"3", emblem.level}});
  return {{"RoleId", fighter.heroID},
          {"BioLevel", fighter.bioLevel},
          {"Prop", ByKind(fighter.props)},
          {"EquipProps", arms},
          {"Train", emblems}};
}

std::vector<ItemInfo> HaulOf(const Design& design, const MatchEnd& end) {
  std::vector<ItemInfo> haul{Water(end.water),
                             Food(end.food),
                             Fuel(end.fuel),
                             Pb(end.pb),
                             Score(end.resource),
                             AsFound(design, ItemType::Renown, end.renown),
                             AsFound(design, ItemType::Gas, end.gas)};
  for (size_t i = 0; i + 2 < end.items.size(); i += 3)
    haul.push_back({ItemType(end.items[i]), end.items[i + 1], end.items[i + 2]});
  std::erase_if(haul, [](const ItemInfo& stack) { return stack.itemCount <= 0; });
  return haul;
}

// The relay forgets its matches when the services are restarted, so the heroes who were away for one come home.
bool EndLostMatches(Player& player) {
  Outing* outing = FindMatch(player);
  if (!outing) return false;
  CallBack(player, *outing);
  return true;
}

void Irradiate(Player& player, const Hero& hero, int percent) {
  int& radiation = GrowthOf(player, hero).radiation;
  if (percent <= radiation) return;
  radiation = std::min(percent, 100);
  player.Push("OnUpdateHeros", {{"heros", HeroRecords(player)}});
}

// End brings the hero home with what the match has yielded, and counts the match.
void End(Player& player, Outing& outing, const MatchEnd& end) {
  if (outing.waits) return CallBack(player, outing);
  const bool cameBack = end.reason == MatchEnd::kEscaped || end.reason == MatchEnd::kTimeOver;
  const int seconds = end.frameNum / kFramesASecond;
  Irradiate(player, *player.FindHero(outing.heroGUID), end.radiation);
  const int score = Findable(player.design, outing.place, seconds).Take(Score(end.score));
  BringHome(player, outing.guid, {HaulOf(player.design, end), seconds}, cameBack ? Bag::IsHome : Bag::StayedThere);
  CountMatch(player, cameBack && seconds > 0, std::clamp(end.kill, 0, seconds), score);
  const MatchTally& tally = player.State<MatchTally>();
  player.Push("UserBattleInfo",
              player.WithStock({{"gameCount", tally.games}, {"winCount", tally.cameBack}, {"killCount", tally.kills}}));
}

// The client sends this request twice when the lobby closes, so it also succeeds when no hero is away. Calling a hero
// back out of a running match gives the match up.
Answer FinishMatch(Player& player, const game::PvpPortalFinishRequest& request) {
  Outing* outing = FindMatch(player);
  if (!outing || (request.heroGUID && *request.heroGUID != outing->heroGUID)) return player.WithStock();
  const std::string heroGUID = outing->heroGUID;
  End(player, *outing, {.reason = MatchEnd::kLeft});
  return player.WithStock({{"heroGUID", heroGUID}});
}

// PushMatchHeroes runs at each sign-in. If the match ended while the player was offline, the client still shows the
// hero as away. If the game was closed during the match, the new client does not know that the hero is away.
void PushMatchHeroes(Player& player) {
  if (const Outing* outing = FindMatch(player)) player.Push("OnJoinPvp", {{"heroGUID", outing->heroGUID}});
  for (const Hero& hero : player.account.heroes) {
    const Outing* last = OutingOf(player, hero.heroGUID);
    if (last && last->isOver && PlaceOf(*last) && CheckFree(player, &hero) == Code::Ok)
      player.Push("OnLeavePvp", {{"heroGUID", hero.heroGUID}});
  }
}

// UseUpMatches is called only when a match begins, so a hero who turns back in the lobby can go again.
void UseUpMatches(Player& player, const Outing& match) {
  player.ActivityOf(match.heroGUID, ActivityType::OutCout).accumulated += MatchesUsedUpAt(player, *PlaceOf(match));
  player.PushActivities();
}

}  // namespace

Answer EnterMatch(Player& player, const MatchWish& wish) {
  if (!FindMatch(player)) {
    const Hero* hero = FindIn(player.account.heroes, [&](const Hero& known) { return known.heroID == wish.heroID; });
    const auto* place = game::FindMatchPlace(static_cast<game::GameSceneID>(wish.scene));
    if (Answer sent = SendToTheLobby(player, hero, place, wish.arms); sent.code != Code::Ok) return sent;
  }
  Outing& outing = *FindMatch(player);
  if (outing.arms.empty()) outing.arms = wish.arms;
  const Fighter fighter = FighterOf(player, outing.heroGUID, outing.arms);
  outing.arms.clear();  // arms that the hero may not take stay at home, and do not wear out
  for (const game::WeaponPvpNet& arm : fighter.weapons) outing.arms.push_back(arm.weaponGUID);
  player.Push("OnJoinPvp", {{"resource", player.ResourceRecord()}});
  return json::object{{"outing", outing.guid},
                      {"scene", outing.place},
                      {"level", fighter.bioLevel},
                      {"properties", Published(fighter)}};
}

Answer BeginMatch(Player& player, const std::string& guid) {
  Outing* match = FindMatch(player, guid);
  if (!match) return kNoHeroAtPortal;
  if (std::exchange(match->waits, false)) UseUpMatches(player, *match);
  FindEvent(player, guid)->leftTime = kLongestMatch;
  player.Push("OnStartPvp", {});
  return Code::Ok;
}

// A robot is a hero as the tables have one of that level, with bare hands. It never has the figure of the player's own
// hero, so that the two can be told apart.
Answer RobotsOfLevel(Player& player, int level, int count) {
  const auto& row = player.design.Get<game::BioLevelFix>(level);
  auto heroes = player.design.All<game::RoleFix>().Values();
  const Outing* match = FindMatch(player);
  if (const Hero* own = match ? player.FindHero(match->heroGUID) : nullptr)
    std::erase_if(heroes, [own](const auto& role) { return role->roleID == own->heroID; });
  json::array robots;
  for (int i = 0; i < count; ++i) {
    const game::RoleFix& role = *heroes.at(size_t(player.Roll(0, int(heroes.size()))));
    robots.push_back(json::object{{"1", role.roleID},
                                  {"2", ByKind(game::rules::InAFight(game::rules::BornWith(row, role), 0))},
                                  {"3", json::object{}},
                                  {"4", level}});
  }
  return json::object{{"robots", robots}};
}

Answer PayInMatch(Player& player, const std::string& guid, const Purchase& purchase) {
  if (!FindMatch(player, guid)) return kNoHeroAtPortal;
  const auto* item = player.design.Find<game::PVPCastItemFix>(purchase.itemID);
  if (!item || purchase.count < 1 || purchase.count > kMostInOnePurchase) return kNotOnSale;
  if (const Code code = player.Pay(Pb(item->CastPb * purchase.count)); code != Code::Ok) return code;
  player.Push("OnPvpBuy", {{"resource", player.ResourceRecord()}});
  return Code::Ok;
}

// A hero who leaves the lobby before the match begins has played no match.
Answer BookMatch(Player& player, const std::string& guid, const MatchEnd& end) {
  Outing* outing = FindMatch(player, guid);
  if (!outing) return kNoHeroAtPortal;
  const std::string heroGUID = outing->heroGUID;
  End(player, *outing, end);
  player.Push("OnLeavePvp", {{"heroGUID", heroGUID}, {"resource", player.ResourceRecord()}});
  return Code::Ok;
}

FEATURE(Portal) {
  feature.Serves(StartMatch);
  feature.Serves(FinishMatch);
  feature.Mends(EndLostMatches);
  feature.AtLogin(PushMatchHeroes);
}

}  // namespace services
