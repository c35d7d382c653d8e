/*
 * Maps an item's change rule to a currency type, the id of that currency and an amount read from
 * the item's own row. TurnsInto picks the row type by the rule and leaves the checked read to As,
 * while WorthAtHome looks at the score value first and falls back on TurnsInto. No state is kept
 * between calls.
 */
#include "game/data/rules/Worth.h"

#include "game/data/tables/rows/Items.h"

namespace game::rules {
namespace {

template <class Row>
ItemInfo As(ItemType currency, int id, const Item_Fix& item, int Row::*each) {
  // The rule and the row type are separate data, so the cast is checked: an item whose row is of
  // another type gives an empty ItemInfo.
  const auto* row = dynamic_cast<const Row*>(&item);
  return row ? ItemInfo{currency, id, row->*each} : ItemInfo{};
}

}  // namespace

ItemInfo TurnsInto(const Item_Fix& item) {
  using enum ItemType;
  switch (item.ChangeRule) {
    case ItemChangeRule::Live_Food:
    case ItemChangeRule::Food:
      return As(Resource, 1001, item, &Item_6FoFix::RestoreFood);
    case ItemChangeRule::Live_Water:
    case ItemChangeRule::Water:
      return As(Resource, 1002, item, &Item_7WaFix::RestoreWater);
    case ItemChangeRule::Live_Fuel:
    case ItemChangeRule::Fuel:
      return As(Resource, 1003, item, &Item_12FuFix::RestoreFuel);
    case ItemChangeRule::Live_Score:
    case ItemChangeRule::Score:
      return As(Resource, 1004, item, &Item_28ScoreFix::RestoreScore);
    case ItemChangeRule::Live_Pb:
    case ItemChangeRule::Pb:
      return As(Resource, 1005, item, &Item_26PbFix::RestorePB);
    case ItemChangeRule::Live_Renown:
    case ItemChangeRule::Renown:
      return As(Renown, 1001, item, &Item_27RenownFix::RestoreRenown);
    case ItemChangeRule::Live_Gasoline:
    case ItemChangeRule::Gasoline:
      return As(Gas, 1001, item, &Item_29GasolineFix::RestoreGasoline);
    default:
      return {};
  }
}

ItemInfo WorthAtHome(const Item_Fix& item) {
  // None has no case of its own in TurnsInto, so the score is tried first: None with ScoreValue 30
  // gives {Resource, 1004, 30}.
  if (item.ChangeRule == ItemChangeRule::None && item.ScoreValue > 0)
    return {ItemType::Resource, 1004, item.ScoreValue};
  return TurnsInto(item);
}

}  // namespace game::rules
