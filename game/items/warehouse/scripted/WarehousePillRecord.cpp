// WarehousePillRecord is the warehouse's panel about one pill. Only scripts open it.
#include "game/data/Model.h"
#include "game/data/heroes/HeroEatPillInfo.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/heroes/TrainInfo.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/data/tables/rows/Items.h"
#include "game/items/warehouse/WarehouseView.h"
#include "game/net/requests/HeroRequests.h"

namespace game {
namespace {

// PillStanding says whether a hero can take a pill, and what the pill would do.
struct PillStanding {
  // The functions below fill this struct by position, so the order of the fields matters: the
  // label and reading of the hero's present state, then the heading over the pill's effect and the
  // verdict.
  TxT measure{};
  std::string value{};
  TxT effectTitle{}, verdict{};
  // Enables the row's click and picks the verdict's ink. It is set apart from the verdict, so a
  // change to one needs the same change to the other.
  bool canTake = false;
};

// Looks for a running limit of type USE_HEALTH whose subtype is this very pill, so the digesting
// of another pill does not count. The result is 0 both for a hero without limits and when no such
// limit is running.
int SecondsToDigest(const std::string& heroGUID, int pillID) {
  const auto* limits = model::HeroLimits().GetEatPillTimeLimitByHeroGUID(heroGUID);
  if (!limits) return 0;
  for (const auto& [event, limit] : *limits) {
    // An entry whose time is up does not end the search, because a later one may still be running.
    if (LimitType(limit.limitType) == LimitType::USE_HEALTH && limit.limitSubType == pillID && limit.leftTime > 0)
      return limit.leftTime;
  }
  return 0;
}

// The course is counted by the hero's training level for this pill. With a MaxEatCount of 5 and a
// level of 3, the value is made from 3 and 5 and the pill can be taken; at level 5 it cannot.
PillStanding StandingInCourse(const HeroAttribute& hero, const Item_Fix& pill) {
  // Only a row of type Item_22DIYPiFix has a limit. For another pill `most` stays 0, so even a
  // hero at level 0 cannot take it.
  const auto* homeMade = dynamic_cast<const Item_22DIYPiFix*>(&pill);
  const int most = homeMade ? homeMade->MaxEatCount : 0;
  const int taken =
      model::Trains().GetTrainNetData(hero.heroGUID, int(TrainType::EatHealthyProducts), pill.itemID).level;
  const bool digesting = SecondsToDigest(hero.heroGUID, pill.itemID) > 0;
  const TxT verdict = taken < most ? TxT::drug_canUseDrug : TxT::drug_hasMaxUse;
  // Digesting outranks the count, so the hero is told to wait even when the course is complete.
  // SetUsePillItem recognises digesting by this very verdict.
  return {TxT::drug_currentTreatCon, TxTExtensions::txt_f(TxT::item_divide_f2, taken, most), TxT::drug_singleUseEffect,
          digesting ? TxT::drug_waitDrugDigest : verdict, !digesting && taken < most};
}

// Picks the standing by the type of the effect. A type that is none of the three gives no
// standing, and the row then shows no state and cannot be clicked.
std::optional<PillStanding> StandingOf(const HeroAttribute& hero, const Item_Fix& pill, int effectType) {
  constexpr int kCuresRadiation = 1, kRaisesAttributes = 2, kRaisesBioLevel = 5, kTopLevel = 5;
  if (effectType == kRaisesAttributes) return StandingInCourse(hero, pill);
  if (effectType == kCuresRadiation) {
    const bool ill = hero.currRadiation > 0;
    return PillStanding{TxT::role_currentHealthCon,
                        ill ? TxTExtensions::txt_f(TxT::item_percent_f1, hero.currRadiation) : "--",
                        TxT::drug_useDrugEffect, ill ? TxT::role_needRadiateTreat : TxT::role_noNeedRadiateTreat, ill};
  }
  if (effectType != kRaisesBioLevel) return std::nullopt;
  // A hero at level 4 can still rise, and one at level 5 cannot.
  const bool canRise = hero.bioLevel < kTopLevel;
  return PillStanding{TxT::role_currentBioLv, TxTExtensions::txt_f(TxT::roleProp_level_f1, hero.bioLevel),
                      TxT::drug_singleUseEffect, canRise ? TxT::role_canUpLv : TxT::role_hasMaxLv, canRise};
}

}  // namespace

// A stack without its table row is ignored before anything changes, so m_data keeps its former
// pill. The stack is stored because ClickUsePillItem needs it long after this call.
void WarehousePillRecord::Open(const DepotDataBase& pill) {
  if (!pill.dataBase) return;
  m_data = pill;
  inShowPill = true;
  kit::Node(shelves).Hide();
  kit::Node(this).Show()["Title"].Text(pill.dataBase->itemName + TxTExtensions::txt(TxT::usePillRecord_instructions));
  ShowPillScrollView(pill);
}

void WarehousePillRecord::Close() {
  inShowPill = false;
  kit::Node(shelves).Show();
  kit::Node(this).Hide();
}

// Lists the unlocked heroes in the order of the role table, one row for each. The stack must have
// its table row, which Open has checked.
void WarehousePillRecord::ShowPillScrollView(const DepotDataBase& pill) {
  HOOK(&WarehousePillRecord::ShowPillScrollView, this, pill);
  const Item_Fix& item = *pill.dataBase;
  // For an item of another type the rows stay as they were.
  if (item.itemType != ItemType::Pills && item.itemType != ItemType::DIYPill) return;
  std::vector<const HeroAttribute*> heroes;
  for (const auto& [id, role] : StaticData::Current().AllStaticFix<RoleFix>()) {
    // The table also holds roles for which the player's data has no hero, and those are passed
    // over.
    const HeroAttribute* hero = model::Heroes().Find(id);
    if (hero && hero->heroLockState == HeroLockState::Unlock) heroes.push_back(hero);
  }
  kit::Node(this)["UsePillItem_c"].Repeat(
      heroes, [&](kit::Node row, const HeroAttribute* hero) { SetUsePillItem(row.Get(), *hero, item); });
}

// Fills one hero's row. The parts that depend on a standing are shown or hidden first, and their
// texts are set only if there is one.
void WarehousePillRecord::SetUsePillItem(Object* row, const HeroAttribute& hero, const Item_Fix& pill) {
  HOOK(&WarehousePillRecord::SetUsePillItem, this, row, hero, pill);
  const kit::Node line(row);
  const RoleFix& role = *StaticData::Current().StaticFix<RoleFix>(hero.heroId);
  const PillEffectText effect = PillEffectText::Of(pill);
  const std::optional<PillStanding> standing = StandingOf(hero, pill, effect.type);
  line["img_person"].Icon(role);
  line["txt_name"].Text(role.defaultName);
  // The click comes after this call has ended, so the function keeps its own copy of the GUID and
  // not the reference to the hero.
  line.Enable(standing && standing->canTake).OnClick([this, guid = hero.heroGUID] { ClickUsePillItem(guid); });
  for (const char* part : {"Standing", "txt_state"}) line[part].Show(standing.has_value());
  const bool digesting = standing && standing->verdict == TxT::drug_waitDrugDigest;
  // The countdown gets a function and not a number, so each call looks up the time left at that
  // moment.
  line["txt_time"].Show(digesting).Countdown(
      [guid = hero.heroGUID, id = pill.itemID] { return SecondsToDigest(guid, id); });
  // This return must stay below the lines above, which disable the row and hide its state when
  // there is no standing.
  if (!standing) return;

  line["txt_1K"].Text(standing->measure);
  line["txt_1V"].Text(standing->value);
  line["txt_2K"].Text(standing->effectTitle);
  line["txt_2V"].Text(Format(effect.description, effect.abilityNum));
  // The verdict has three inks: Short while digesting, Good if the pill can be taken, and Text
  // otherwise.
  const kit::Ink ink = standing->canTake ? kit::Ink::Good : kit::Ink::Text;
  line["txt_state"].Text(standing->verdict).Tint(digesting ? kit::Ink::Short : ink);
}

// Asks the server to use one pill of the stack that Open stored on this hero. Neither the stack
// nor the row is changed here.
void WarehousePillRecord::ClickUsePillItem(const std::string& heroGUID) {
  HOOK(&WarehousePillRecord::ClickUsePillItem, this, heroGUID);
  UsePropRequest request;
  request.item = {int(m_data.dataBase->itemType), m_data.dataBase->itemID, 1};
  request.heroGUID = heroGUID;
  request.Request();
}

TYPES(WarehousePillRecord);
LIVE_FIELDS(WarehousePillRecord, m_data);

}  // namespace game
