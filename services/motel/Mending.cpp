#include "services/motel/Mending.h"

#include "engine/core/Log.h"
#include "game/data/rules/Names.h"
#include "game/data/rules/Strength.h"
#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Heroes.h"
#include "services/motel/Feature.h"
#include "services/motel/Jobs.h"
#include "services/motel/Tidings.h"

namespace services {
namespace {

using Notes = std::vector<std::string>;

template <class Record, class Test>
void SetAside(std::vector<Record>& records, Test fits, Notes& notes) {
  std::erase_if(records, [&](const Record& record) {
    if (fits(record)) return false;
    notes.push_back("set aside " + ToJsonText(WriteNested(record)));
    return true;
  });
}

// NearestLevel returns the highest level of the building's type that is not above its former one.
int NearestLevel(const Player& player, const Building& building) {
  const auto* level = player.design.Last<game::BuildingLvFix>([&](const game::BuildingLvFix& row) {
    return row.BuildingId == building.buildingID && row.BuildingLvID <= building.buildingLvID;
  });
  return level ? level->BuildingLvID : player.TypeOf(building).BuildingLvID;
}

void MendBuildings(Player& player, Notes& notes) {
  const Design& design = player.design;
  std::vector<Building>& buildings = player.account.buildings;
  SetAside(
      buildings, [&](const Building& building) { return design.Find<game::BuildingFix>(building.buildingID); }, notes);
  for (Building& building : buildings) {
    if (!design.Find<game::BuildingLvFix>(building.buildingLvID)) {
      notes.push_back("replaced the unknown level " + std::to_string(building.buildingLvID));
      building.buildingLvID = NearestLevel(player, building);
    }
    building.curHp = std::clamp(building.curHp, 0, player.LevelOf(building).HP);
    building.enhanceLevel = std::clamp(building.enhanceLevel, 1, game::rules::kTopStrength);
    building.orientation &= 3;
  }
}

void MendHeroes(Player& player, Notes& notes) {
  const Design& design = player.design;
  SetAside(
      player.account.heroes, [&](const Hero& hero) { return design.Find<game::RoleFix>(hero.heroID); }, notes);
  for (Hero& hero : player.account.heroes) {
    if (design.Find<game::BioLevelFix>(hero.level)) continue;
    notes.push_back("replaced the unknown hero level " + std::to_string(hero.level));
    const auto* nearest = design.Last<game::BioLevelFix>([&](const auto& row) { return row.BioLevel <= hero.level; });
    hero.level = nearest ? nearest->BioLevel : 1;
  }
}

void MendTimers(Player& player, Notes& notes) {
  const auto fits = [&](const Timer& timer) {
    const bool lacksHero = FindIn(timer.heroIdList, [&](const std::string& guid) { return !player.FindHero(guid); });
    const bool lacksBuilding = !timer.buildingGUID.empty() && !player.FindBuilding(timer.buildingGUID);
    return Features::All().timerKinds.contains(timer.kind) && !lacksHero && !lacksBuilding;
  };
  SetAside(player.account.timers, fits, notes);
  std::erase_if(player.account.endedTimers, std::not_fn(fits));
  // In accounts of earlier versions, production in a broken building is paused. It must go on once the building is
  // repaired.
  for (Timer& timer : player.account.timers) timer.paused &= !KindOf(timer).isProducing || timer.leftTime <= 0;
}

// MendStatuses works the buildings' states out again by today's rules. A building at work whose timer is gone would
// stay so for ever.
void MendStatuses(Player& player) {
  for (Building& building : player.account.buildings) {
    const BuildState state = building.status;
    const bool atWork = !building.Finished() || state == BuildState::Repairing || state == BuildState::LevelUping;
    const auto isTheWork = [&](const Timer& timer) {
      return timer.buildingGUID == building.buildingGUID && KindOf(timer).isDoneToBuilding;
    };
    if (atWork && FindIn(player.account.timers, isTheWork)) continue;
    player.Mend(building, building.Finished() ? 0 : player.LevelOf(building).HP);
  }
}

bool MendStates(Player& player, Notes& notes) {
  for (const Features::Kept& state : Features::All().states) {
    try {
      if (player.account.states.Has(state.name)) state.open(player);
    } catch (const std::exception& error) {
      notes.push_back("set aside the state " + state.name + " (" + error.what() + ")");
      player.account.states.Drop(state.name);
    }
  }
  return AddMissingStates(player);
}

// TrimName removes the blanks around a name, because the game cuts them off names that are typed. If another account
// has the trimmed name, that account keeps it.
bool TrimName(Account& account, const AccountStore& accounts) {
  const std::string name(game::rules::Trimmed(account.name));
  if (name.empty() || name == account.name || accounts.FindByName(name)) return false;
  account.name = name;
  return true;
}

// MendAccount notes what it has set aside or replaced. Other changes cost the player nothing, so they are saved without
// a note.
bool MendAccount(Player& player, Notes& notes) {
  const std::vector<Building> buildings = player.account.buildings;
  const size_t endedTimers = player.account.endedTimers.size();
  const auto exists = [&](const Stack& stack) { return player.design.HasItem(stack.itemType, stack.itemID); };
  SetAside(player.account.items, exists, notes);
  MendBuildings(player, notes);
  MendHeroes(player, notes);
  MendTimers(player, notes);
  MendStatuses(player);
  bool mended = MendStates(player, notes);
  for (const auto mend : Features::All().menders) mended |= mend(player);
  return mended || !notes.empty() || player.account.buildings != buildings ||
         player.account.endedTimers.size() != endedTimers;
}

}  // namespace

void MendAccounts(AccountStore& accounts, const Design& design) {
  accounts.Mend([&](Account& account) {
    Player player(account, design, accounts);
    Notes notes;
    const bool isTrimmed = TrimName(account, accounts), mended = MendAccount(player, notes);
    const bool isOutdated = accounts.MayBeOutdated(account.userID);
    for (const std::string& note : notes)
      engine::Log::Warning("The motel of {}: {}. It is kept as it was in {}", account.name, note,
                           accounts.KeepCopy().string());
    if (isOutdated) Tell(player, kGoesOnFromEarlier);
    if (!notes.empty()) Tell(player, kNoLongerFits);
    return isTrimmed || mended || isOutdated;
  });
}

bool AddMissingStates(Player& player) {
  std::vector<const Features::Kept*> missing;  // first, because a first step may ask for another state
  for (const Features::Kept& state : Features::All().states) {
    if (!player.account.states.Has(state.name)) missing.push_back(&state);
  }
  for (const Features::Kept* state : missing) {
    state->open(player);
    if (state->first) state->first(player);
  }
  return !missing.empty();
}

}  // namespace services
