// A hero's badges and emblems. Score raises a badge's value, which is added to its attribute, and at the top of each
// level it buys the next level. An emblem has no value: score raises its level, if the hero's abilities allow it. The
// two share their records and the route that raises a level; the first nine types are badges, the others emblems.
#include "game/data/rules/Emblems.h"
#include "game/net/requests/ArmRequests.h"
#include "services/equipment/Happened.h"
#include "services/motel/Feature.h"
#include "services/motel/Heroes.h"
#include "services/motel/Notices.h"

namespace services {
namespace {

using Badge = game::BadgeFixedData;
using game::rules::Refusal;

constexpr Code kBadgeIsFull{12801}, kBadgeIsNotFull{12802}, kBadgeOutgrowsHero{1941};
constexpr const char *kBadgeStrengthened = "BadgeStrengthened", *kBadgeRaised = "BadgeRaised";

// WornBadge returns the badge at the hero's level of it, which is at least 1. Null if there is no such badge or hero.
const Badge* WornBadge(const Player& player, const auto& request) {
  const Hero* hero = player.FindHero(request.heroGUID);
  if (!hero) return nullptr;
  const int level = std::max(1, TrainingSoFar(player, *hero, game::TrainType::EmblemUpdate, request.emblemType).level);
  return player.design.Last<Badge>(
      [&](const Badge& row) { return row.type == request.emblemType && row.level == level; });
}

game::TrainItemNet& BadgeRecord(const Player& player, const auto& request) {
  return TrainingOf(player, *player.FindHero(request.heroGUID), game::TrainType::EmblemUpdate, request.emblemType);
}

Answer StrengthenBadge(Player& player, const game::BadgeEnhanceRequest& request) {
  const Badge* badge = WornBadge(player, request);
  if (!badge) return Code::BadRequest;
  game::TrainItemNet& record = BadgeRecord(player, request);
  if (record.exp >= badge->maxValue) return kBadgeIsFull;
  const ItemInfo price{ItemType(badge->enhanceItemType), badge->enhanceItemID, badge->enhanceItemCount};
  if (const Code code = player.Pay(price); code != Code::Ok) return code;

  record.level = badge->level;
  record.exp = std::min(badge->maxValue, record.exp + badge->enhanceValue);
  player.Report({.what = kBadgeStrengthened, .id = badge->type, .heroGUID = request.heroGUID});
  player.Push("OnUpdateHeros", {{"heros", HeroRecords(player)}});
  return player.WithStock({{"train", WriteNested(record)}});
}

Answer RaiseEmblem(Player& player, const Hero& hero, const game::EmblemFix& emblem) {
  const float ability = AttributeOf(player, hero, game::HeroPROP(emblem.NeedAbilityType));
  if (const auto no = game::rules::MayRaise(emblem, hero.level, ability); no != Refusal::None) return Code(no);
  if (const Code code = player.Pay(Score(emblem.ScoreConsume)); code != Code::Ok) return code;

  game::TrainItemNet& record = TrainingOf(player, hero, game::TrainType::EmblemUpdate, int(emblem.EmblemType));
  record.level = int(emblem.EmblemLevel) + 1;
  player.Report({.what = happened::kEmblemRaised,
                 .id = int(emblem.EmblemType),
                 .amount = record.level,
                 .heroGUID = hero.heroGUID});
  return player.WithStock({{"train", WriteNested(record)}, {"heros", HeroRecords(player)}});
}

Answer RaiseBadge(Player& player, const game::EmblemUpdateRequest& request) {
  const Hero* hero = player.FindHero(request.heroGUID);
  if (const auto* emblem = hero ? EmblemOf(player, *hero, game::EmblemType(request.emblemType)) : nullptr)
    return RaiseEmblem(player, *hero, *emblem);

  const Badge* badge = WornBadge(player, request);
  if (!badge) return Code::BadRequest;
  game::TrainItemNet& record = BadgeRecord(player, request);
  if (!badge->canUpgrade) return Code::HighestLevel;
  if (record.exp < badge->maxValue) return kBadgeIsNotFull;
  if (badge->level >= player.FindHero(request.heroGUID)->level) return kBadgeOutgrowsHero;
  const ItemInfo price{ItemType(badge->upgradeItemType), badge->upgradeItemID, badge->upgradeItemCount};
  if (const Code code = player.Pay(price); code != Code::Ok) return code;

  record.level = badge->level + 1;
  if (const Badge* next = WornBadge(player, request))
    Notify(player, Notice::WearingBadges, {HeroNumber(player, request.heroGUID), next->Index()}, Shown::InTheLog);
  player.Report({.what = kBadgeRaised, .id = badge->type, .amount = record.level, .heroGUID = request.heroGUID});
  return player.WithStock({{"train", WriteNested(record)}, {"heros", HeroRecords(player)}});
}

}  // namespace

FEATURE(Badges) {
  feature.Serves(StrengthenBadge);
  feature.Serves(RaiseBadge);
}

}  // namespace services
