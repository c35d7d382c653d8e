#include "game/framework/ui/kit/HeroCard.h"

#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Heroes.h"

namespace game::kit {

void HeroCard::Show(int heroId) {
  Show(heroId, {});
}

void HeroCard::Show(int heroId, const StateLine& line) {
  const auto* role = StaticData::Current().StaticFix<RoleFix>(heroId);
  if (!role) return Log::Warning("there is no hero {} to show", heroId);
  Node(face).Icon(role->atlasName, role->circleIconName);
  Node(label).Text(role->defaultName);
  Node(state).Show(!line.words.empty()).Text(line.words);
  Node(badge).Show(!line.symbol.empty()).Icon(line.symbol);
  Node(ring).Fill(line.progress);
}

TYPES(HeroCard);

}  // namespace game::kit
