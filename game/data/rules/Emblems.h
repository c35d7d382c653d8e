// MayRaise says whether a hero may raise an emblem. The score is checked after that.
#pragma once

#include "game/data/rules/Refusal.h"
#include "game/data/tables/rows/Emblems.h"

namespace game::rules {

inline bool IsGrownFor(const EmblemFix& emblem, int heroLevel) {
  return heroLevel >= emblem.NeedBioLevel;
}

// `ability` is the hero's attribute of the kind that the emblem asks for.
inline bool IsAbleFor(const EmblemFix& emblem, float ability) {
  return emblem.NeedAbilityType == EmblemLimitedType::None || ability >= float(emblem.NeedAbilityCount);
}

inline Refusal MayRaise(const EmblemFix& emblem, int heroLevel, float ability) {
  if (emblem.EmblemLevel == EmblemLevel::Level_Ten) return Refusal::HighestLevel;
  if (!IsGrownFor(emblem, heroLevel)) return Refusal::HeroTooLow;
  return IsAbleFor(emblem, ability) ? Refusal::None : Refusal::HeroTooWeak;
}

}  // namespace game::rules
