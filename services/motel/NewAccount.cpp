/*
 * Fills a new player's account from a service file and checks the names that players choose. The
 * file holds either an account that was played before, which GoOnFrom takes over, or a starting
 * set that FoundMotel builds up step by step. Buildings, heroes and the day come first, then the
 * features' states, whose first steps may read them.
 */
#include "services/motel/NewAccount.h"

#include "engine/core/Strings.h"
#include "game/data/rules/Names.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Heroes.h"
#include "services/motel/DayClock.h"
#include "services/motel/Feature.h"
#include "services/motel/Mending.h"

namespace services {
namespace {

struct FirstBuilding {
  BuildType type{};
  int level = 1, posX = 0, posZ = 0, orientation = 0;
  FIELDS(FirstBuilding, type, level, posX, posZ, orientation)
};

struct FirstMotel {
  std::vector<int> guides{};
  bool named = false;  // the account's name serves as nickname
  float dayGone = 0;
  Resources resource{};
  std::vector<Stack> items{};
  std::vector<FirstBuilding> buildings{};
  FIELDS(FirstMotel, guides, named, dayGone, resource, items, buildings)
};

// IsPlainText refuses broken UTF-8, which reads as the replacement character: it could be neither stored nor sent.
bool IsPlainText(std::string_view text) {
  while (!text.empty()) {
    const char32_t character = engine::PopCharacter(text);
    // Control characters such as tab and line break are refused as well. An empty text passes, so
    // CheckName tests for blank names first.
    if (character < ' ' || character == 0x7F || character == 0xFFFD) return false;
  }
  return true;
}

void Place(Player& player, const FirstBuilding& first) {
  Building building = NewBuilding(player, player.design.Get<game::BuildingFix>(static_cast<int>(first.type)));
  // The level is reached by following the table's links from the type's first level: level 3 takes
  // two steps.
  for (int level = 1; level < first.level; ++level) building.buildingLvID = player.LevelOf(building).NextBuildingLvID;
  // NewBuilding gave the hit points of the first level, so they are set again for the level
  // reached.
  building.curHp = player.LevelOf(building).HP;
  building.posX = first.posX;
  building.posZ = first.posZ;
  building.orientation = first.orientation;
  player.account.buildings.push_back(building);
}

// GoOnFrom gives the player the motel of an account that somebody has played.
void GoOnFrom(Player& player, json::object played) {
  Account& account = player.account;
  // The identity is overwritten before reading, so the played account's own user and names do not
  // come along.
  played["userID"] = account.userID;
  played["name"] = played["nickname"] = account.name;
  Account copy = ReadAccount(std::move(played));
  // Clock, leftAt and chance stay those of the new account, and must be copied before it is
  // replaced below.
  copy.clock = account.clock;
  copy.leftAt = account.leftAt;
  copy.chance = account.chance;
  account = std::move(copy);
  AddMissingStates(player);
  account.resource.propBuild = player.BuildPoints();
}

}  // namespace

Code CheckName(const Design& design, const std::string& name) {
  if (game::rules::IsBlank(name)) return Code::NameEmpty;
  // Length is counted in UTF-16 units, so a character outside the basic plane, such as most emoji,
  // counts as two.
  if (engine::CountUtf16Units(name) > design.Value(Config::NameMaxLength)) return Code::NameTooLong;
  return IsPlainText(name) ? Code::Ok : Code::BadRequest;
}

void FoundMotel(Player& player, const std::string& fileName) {
  const Design& design = player.design;
  const json::value file = design.ServiceFile(fileName + ".json");
  if (const json::value* played = file.as_object().if_contains("played")) return GoOnFrom(player, played->as_object());
  const auto first = FromJson<FirstMotel>(file);
  Account& account = player.account;
  // States from the file go in before AddMissingStates, which then runs first steps just for those
  // that the file lacks.
  if (const json::value* states = file.as_object().if_contains("states")) account.states = States(states->as_object());
  if (first.named) account.nickname = account.name;
  account.guides = first.guides;
  account.resource = first.resource;
  account.resource.hope = account.resource.hopeMax = 1;
  account.items = first.items;

  for (const FirstBuilding& building : first.buildings) Place(player, building);
  for (const auto& [id, role] : design.All<game::RoleFix>()) {
    account.heroes.push_back({player.NewGuid('h'), id, role->defaultPosX, role->defaultPosZ});
  }
  BeginDay(player, 1);
  // dayGone is the share of the day that has passed: with a totalTime of 600, 0.25 takes off 150.
  // BeginDay has to come first.
  account.day.leftTime -= static_cast<int>(static_cast<float>(account.day.totalTime) * first.dayGone);
  // The day clock stands still while the player has no nickname.
  account.day.pause = account.nickname.empty();
  // The heroes must be in the account by now, because the first step in Heroes.cpp makes a growth
  // record for each of them.
  AddMissingStates(player);
  for (const Features::Kept& state : Features::All().states) state.open(player);  // as they will be stored
  account.resource.propBuild = player.BuildPoints();
}

// The building is returned but not added to the account; that is left to the caller, as in Place.
Building NewBuilding(Player& player, const game::BuildingFix& type) {
  Building building{
      .buildingGUID = player.NewGuid('b'), .buildingID = type.BuildingID, .buildingLvID = type.BuildingLvID};
  building.curHp = player.LevelOf(building).HP;
  if (building.Is(BuildType::DefenseDoor)) building.skillLvID = type.BuildingLvID;
  return building;
}

}  // namespace services
