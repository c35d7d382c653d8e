// Pills from the laboratory. Each removes radiation, raises attributes for good, or raises the bio level.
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
using game::rules::Refusal;

constexpr int kDigestSeconds = 180;

bool HasHadAllOf(const Player& player, const Hero& hero, const Pill* pill) {
  return pill &&
         TrainingSoFar(player, hero, game::TrainType::EatHealthyProducts, pill->itemID).level >= pill->MaxEatCount;
}

PillEffect EffectOfPill(const Design& design, const Pill& pill) {
  return game::rules::EffectOf(design.Find<game::ItemEffectFix>(pill.EffectID),
                               design.Find<game::PillEffectFixedData>(pill.EffectID));
}

game::rules::Dose DoseFor(Player& player, const Hero& hero, const Pill& pill) {
  const Pill* ofHeroLevel = player.design.Find<Pill>(game::rules::PillForLevel(pill.itemID, hero.level));
  const auto kind = game::rules::RationOf(pill);
  const std::vector<Limit> stomach = LimitsOf(player, LimitType::USE_HEALTH, hero.heroGUID);
  return {.effect = EffectOfPill(player.design, pill),
          .heroLevel = hero.level,
          .towerLevel = player.TowerLevel(),
          .radiation = GrowthOf(player, hero).radiation,
          .hadItsKindToday = kind && player.AllowanceLeft(hero, *kind) < 1,
          .needsLevel = pill.NeedBioLevel,
          .isDigesting = std::ranges::count(stomach, pill.itemID, &Limit::limitSubType) > 0,
          .hadAllThatHelps = HasHadAllOf(player, hero, &pill) || HasHadAllOf(player, hero, ofHeroLevel)};
}

void RaiseAttributes(Player& player, const Hero& hero, const Pill& pill) {
  const auto& row = player.design.Get<game::PillEffectFixedData>(pill.EffectID);
  int attribute = int(game::HeroPROP::HP);
  for (const int points : {row.Vit, row.Pow, row.Spd, row.Atk, row.Satk, row.Crt, row.Def, row.Srch, row.Heal, row.Wrk})
    Grow(player, hero, game::HeroPROP(attribute++), float(points));
}

void TakeEffect(Player& player, Hero& hero, const Pill& pill, PillEffect effect) {
  if (effect == PillEffect::Attributes) return RaiseAttributes(player, hero, pill);
  if (effect == PillEffect::BioLevel) {
    ++hero.level;
    return Notify(player, Notice::HeroDoingLevelUpDrug, {hero.heroID, hero.level});
  }
  int& radiation = GrowthOf(player, hero).radiation;
  const auto* plain = player.design.Find<game::ItemEffectFix>(pill.EffectID);
  const int before = radiation;
  radiation = std::max(0, radiation - (plain ? plain->CureCount : pill.AbilityCountPerCourse));
  Notify(player, Notice::RadiationDrug, {hero.heroID, before - radiation});
}

Answer TakePill(Player& player, const game::UsePropRequest& request) {
  Hero* hero = player.FindHero(request.heroGUID);
  if (!hero) return Code::NoSuchHero;
  if (ItemType(request.item.itemType) != ItemType::DIYPill) return Code(Refusal::NotForHome);
  const Pill* pill = player.design.Find<Pill>(request.item.itemID);
  if (!pill || request.item.count != 1) return Code::BadRequest;
  const game::rules::Dose dose = DoseFor(player, *hero, *pill);
  if (const auto no = game::rules::MayTake(dose); no != Refusal::None) return Code(no);
  if (const Code code = player.Pay(ItemInfo{ItemType::DIYPill, pill->itemID, 1}); code != Code::Ok) return code;
  if (const auto kind = game::rules::RationOf(*pill)) ++player.ActivityOf(hero->heroGUID, *kind).accumulated;
  TakeEffect(player, *hero, *pill, dose.effect);

  game::TrainItemNet& eaten = TrainingOf(player, *hero, game::TrainType::EatHealthyProducts, pill->itemID);
  ++eaten.level;
  json::object answer{{"heros", HeroRecords(player)},
                      {"activities", WriteNested(player.account.activities)},
                      {"train", WriteNested(eaten)}};
  if (dose.effect == PillEffect::Attributes) {
    const Limit digestion{.heroGUID = hero->heroGUID, .limitSubType = pill->itemID};
    answer["limit"] = WriteNested(StartLimit(player, LimitType::USE_HEALTH, kDigestSeconds, digestion));
    Notify(player, Notice::DoingDrugOK, {hero->heroID, pill->itemID, eaten.level});
  }
  player.Report(
      {.what = happened::kPillTaken, .id = pill->itemID, .type = int(ItemType::DIYPill), .heroGUID = hero->heroGUID});
  return player.WithStock(std::move(answer));
}

}  // namespace

FEATURE(Pills) {
  feature.Serves(TakePill);
}

}  // namespace services
