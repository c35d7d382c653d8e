// Pills from the laboratory. Each wears off radiation, raises attributes for good, or raises the bio level.
#include "game/data/rules/Care.h"
#include "game/net/requests/HeroRequests.h"
#include "services/motel/Feature.h"
#include "services/motel/Heroes.h"
#include "services/motel/Limits.h"
#include "services/motel/Notices.h"

namespace services {
namespace {

using Pill = game::Item_22DIYPiFix;
using game::rules::PillEffect;

constexpr Code kHadItsKindToday{2154}, kHadAllThatHelps{2155}, kTooStrongAPill{1941}, kNoRadiation{1462},
    kNotForHome{12011}, kStillDigesting{1693};
constexpr int kDigestSeconds = 180;
constexpr const char* kPillTaken = "PillTaken";

bool HasHadAllOf(const Player& player, const Hero& hero, const Pill* pill) {
  return pill &&
         TrainingSoFar(player, hero, game::TrainType::EatHealthyProducts, pill->itemID).level >= pill->MaxEatCount;
}

Code RaiseAttributes(Player& player, const Hero& hero, const Pill& pill) {
  if (hero.level < pill.NeedBioLevel) return kTooStrongAPill;
  const Pill* ofHisLevel = player.design.Find<Pill>(game::rules::PillForLevel(pill.itemID, hero.level));
  if (HasHadAllOf(player, hero, &pill) || HasHadAllOf(player, hero, ofHisLevel)) return kHadAllThatHelps;
  const auto& row = player.design.Get<game::PillEffectFixedData>(pill.EffectID);
  int attribute = int(game::HeroPROP::HP);
  for (const int points : {row.Vit, row.Pow, row.Spd, row.Atk, row.Satk, row.Crt, row.Def, row.Srch, row.Heal, row.Wrk})
    Grow(player, hero, game::HeroPROP(attribute++), float(points));
  return Code::Ok;
}

PillEffect EffectOfPill(const Design& design, const Pill& pill) {
  return game::rules::EffectOf(design.Find<game::ItemEffectFix>(pill.EffectID),
                               design.Find<game::PillEffectFixedData>(pill.EffectID));
}

Code TakeEffect(Player& player, Hero& hero, const Pill& pill) {
  const PillEffect effect = EffectOfPill(player.design, pill);
  if (effect == PillEffect::Attributes) return RaiseAttributes(player, hero, pill);
  if (effect == PillEffect::BioLevel) {
    if (hero.level >= game::rules::kTopBioLevel) return Code::HighestLevel;
    if (hero.level >= player.TowerLevel()) return Code::TowerLevelTooLow;
    ++hero.level;
    Notify(player, Notice::HeroDoingLevelUpDrug, {hero.heroID, hero.level}, Shown::InTheLog);
    return Code::Ok;
  }
  if (effect != PillEffect::Radiation) return kNotForHome;
  int& radiation = GrowthOf(player, hero).radiation;
  if (radiation < 1) return kNoRadiation;
  const auto* plain = player.design.Find<game::ItemEffectFix>(pill.EffectID);
  const int before = radiation;
  radiation = std::max(0, radiation - (plain ? plain->CureCount : pill.AbilityCountPerCourse));
  Notify(player, Notice::RadiationDrug, {hero.heroID, before - radiation}, Shown::InTheLog);
  return Code::Ok;
}

// The morning renews the ration, but a pill from last evening may still be in the stomach.
Code AdmitDose(Player& player, const Hero& hero, const Pill& pill) {
  if (const auto kind = game::rules::RationOf(pill)) {
    if (player.AllowanceLeft(hero, *kind) < 1) return kHadItsKindToday;
    ++player.ActivityOf(hero.heroGUID, *kind).accumulated;
  }
  for (const Limit& limit : LimitsOf(player, LimitType::USE_HEALTH, hero.heroGUID)) {
    if (limit.limitSubType == pill.itemID) return kStillDigesting;
  }
  return Code::Ok;
}

Answer TakePill(Player& player, const game::UsePropRequest& request) {
  Hero* hero = player.FindHero(request.heroGUID);
  if (!hero) return Code::NoSuchHero;
  if (ItemType(request.item.itemType) != ItemType::DIYPill) return kNotForHome;
  const Pill* pill = player.design.Find<Pill>(request.item.itemID);
  if (!pill || request.item.count != 1) return Code::BadRequest;
  if (const Code code = AdmitDose(player, *hero, *pill); code != Code::Ok) return code;
  if (const Code code = player.Pay(ItemInfo{ItemType::DIYPill, pill->itemID, 1}); code != Code::Ok) return code;
  if (const Code code = TakeEffect(player, *hero, *pill); code != Code::Ok) return code;

  game::TrainItemNet& eaten = TrainingOf(player, *hero, game::TrainType::EatHealthyProducts, pill->itemID);
  ++eaten.level;
  json::object answer{{"heros", HeroRecords(player)},
                      {"activities", WriteNested(player.account.activities)},
                      {"train", WriteNested(eaten)}};
  if (EffectOfPill(player.design, *pill) == PillEffect::Attributes) {
    const Limit dose{.heroGUID = hero->heroGUID, .limitSubType = pill->itemID};
    answer["limit"] = WriteNested(StartLimit(player, LimitType::USE_HEALTH, kDigestSeconds, dose));
    Notify(player, Notice::DoingDrugOK, {hero->heroID, pill->itemID, eaten.level}, Shown::InTheLog);
  }
  player.Report({.what = kPillTaken, .id = pill->itemID, .type = int(ItemType::DIYPill), .heroGUID = hero->heroGUID});
  return player.WithStock(std::move(answer));
}

}  // namespace

FEATURE(Pills) {
  feature.Serves(TakePill);
}

}  // namespace services
