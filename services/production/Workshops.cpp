// Orders at the workshops. The workshops differ only in where a recipe comes from.
#include <optional>

#include "game/data/rules/BuildingRules.h"
#include "game/data/rules/Production.h"
#include "game/data/tables/rows/Loot.h"
#include "game/net/requests/FacilityRequests.h"
#include "game/net/requests/ItemRequests.h"
#include "services/motel/Heroes.h"
#include "services/production/Producing.h"

namespace services {
namespace {

constexpr Code kTooManyKindsAtOnce{13801};
constexpr int kMostKindsInAnOrder = 40;

// Recipe is for one piece.
struct Recipe {
  std::vector<ItemInfo> takes{}, gives{};
  int workPoints = 0, level = 0;
};

// One workshop as plain data. TakeOrder takes it as a template argument, so a new workshop needs
// only its constant, a recipe function and a line in the feature. The function returns nothing for
// an item that cannot be ordered.
struct WorkshopRules {
  BuildType building{};
  ItemType ordered{};
  std::optional<Recipe> (*recipeOf)(const Design&, int itemID) = nullptr;
  const char* reports = happened::kCrafted;
};

template <class Row>
std::optional<Recipe> ItemRecipe(const Design& design, int itemID) {
  const Row* row = design.Find<Row>(itemID);
  if (!row) return std::nullopt;
  // Both iterators below must come from the same object, so the materials are kept in a local
  // first.
  const auto materials = row->Materials();
  return Recipe{{materials.begin(), materials.end()}, {{row->itemType, itemID, 1}}, row->WorkPoint};
}

std::optional<Recipe> DishRecipe(const Design& design, int itemID) {
  std::optional<Recipe> recipe = ItemRecipe<game::Item_20CoFoFix>(design, itemID);
  if (!recipe) return recipe;
  const auto& dish = design.Get<game::Item_20CoFoFix>(itemID);
  // Cooking yields food points, not the dish as an item, so the product that ItemRecipe filled in
  // is replaced.
  recipe->gives = {Food(dish.FoodPlus)};
  recipe->level = dish.needLevel;
  return recipe;
}

std::optional<Recipe> PillRecipe(const Design& design, int itemID) {
  const auto* pill = design.Find<game::Item_22DIYPiFix>(itemID);
  if (!pill || pill->CanBeMade != 1) return std::nullopt;
  // The row was found just above, so this second look at the same table succeeds and the recipe
  // can be used without a check.
  std::optional<Recipe> recipe = ItemRecipe<game::Item_22DIYPiFix>(design, itemID);
  recipe->level = pill->NeedBioLevel;
  return recipe;
}

// Crushing turns the recipe round: one piece of the ordered rubbish is what it takes, and the
// yield of its bonus row is what it gives. Rubbish without such a row cannot be crushed.
std::optional<Recipe> CrushRecipe(const Design& design, int itemID) {
  const auto* rubbish = design.Find<game::Item_14RuFix>(itemID);
  const auto* crushed = rubbish ? design.Find<game::BonusCrushFix>(rubbish->CrushBonusID) : nullptr;
  if (!crushed) return std::nullopt;
  const auto yield = crushed->Yield();
  return Recipe{{{ItemType::Material_Rubbish, itemID, 1}}, {yield.begin(), yield.end()}, rubbish->WorkPoint};
}

constexpr WorkshopRules kBench{BuildType::CraftsmanTable, ItemType::Components, ItemRecipe<game::Item_17CoFix>};
constexpr WorkshopRules kMixer{BuildType::MixMachine, ItemType::RawMaterial, ItemRecipe<game::Item_16RaMaFix>};
constexpr WorkshopRules kKitchen{BuildType::Cook, ItemType::CookFood, DishRecipe};
constexpr WorkshopRules kLaboratory{BuildType::BiochemicalTable, ItemType::DIYPill, PillRecipe};
constexpr WorkshopRules kCrusher{BuildType::CrushMachine, ItemType::Material_Rubbish, CrushRecipe, happened::kCrushed};

// Sums by type and ID, so an item has one entry however many lines need it. If two lines of 2 and
// 5 pieces both take 3 of one material, its entry grows to 6 and then to 21.
void AddTo(std::vector<ItemInfo>& sum, const std::vector<ItemInfo>& items, int times) {
  for (const ItemInfo& item : items) {
    const auto isIt = [&item](const ItemInfo& other) {
      return other.itemType == item.itemType && other.itemID == item.itemID;
    };
    const auto known = std::ranges::find_if(sum, isIt);
    // A new entry starts at 0, so that the addition below is the same for new and known items.
    ItemInfo& entry = known == sum.end() ? sum.emplace_back(ItemInfo{item.itemType, item.itemID, 0}) : *known;
    entry.itemCount += item.itemCount * times;
  }
}

// Adds up the needs, products and work of all lines first, then pays once for the whole order and
// hands out the products last. One bad line refuses the order before anything is paid.
template <const WorkshopRules& rules, class Order>
Answer TakeOrder(Player& player, const Order& request) {
  const Building* building = player.FindBuilding(request.buildingGUID);
  if (const Code code = CheckWorkshop(building, rules.building); code != Code::Ok) return code;
  const bool crushes = rules.building == BuildType::CrushMachine;
  const int mostKinds =
      crushes ? player.design.Value(Config::DeComposeSelectMax, kMostKindsInAnOrder) : kMostKindsInAnOrder;
  if (request.items.empty()) return Code::BadRequest;
  if (std::ssize(request.items) > mostKinds) return kTooManyKindsAtOnce;

  std::vector<ItemInfo> needs, products;
  int work = 0;
  for (const Stack& line : request.items) {
    const std::optional<Recipe> recipe = rules.recipeOf(player.design, line.itemID);
    // Recipes are looked up by ID alone, so the type must be compared here, or an ID could stand
    // for an item of another type.
    if (!recipe || ItemType(line.itemType) != rules.ordered) return Code::BadRequest;
    // The bounds on the count come before the multiplications below, which rely on them.
    if (line.count < 1 || line.count > game::rules::kMostInAnOrder) return Code::BadRequest;
    // Only dishes and pills set a level; for the other recipes it stays 0.
    if (recipe->level > player.LevelOf(*building).BuildingLv) return Code::LevelTooLow;
    AddTo(needs, recipe->takes, line.count);
    AddTo(products, recipe->gives, line.count);
    work += recipe->workPoints * line.count;
    ReportItem(player, rules.reports, AsItem(line), request.buildingGUID);
  }
  const int saved = SavedBy(player, game::rules::CraftOf(rules.building));
  // At the crusher the needs are the ordered rubbish itself, which is paid in full. The saving
  // still goes into the water payment there.
  if (!crushes) needs = game::rules::UsedUp(std::move(needs), saved);
  if (const Code code = player.Pay(needs); code != Code::Ok) return code;
  if (const Code code = player.PayWaterFor(work, saved); code != Code::Ok) return code;
  // Products are given only after both payments have returned Ok.
  for (const ItemInfo& product : products) player.Give(product);
  return player.WithStock();
}

}  // namespace

FEATURE(Workshops) {
  feature.Serves(TakeOrder<kBench, game::Produce>);
  feature.Serves(TakeOrder<kMixer, game::Compose>);
  feature.Serves(TakeOrder<kKitchen, game::CookRequest>);
  feature.Serves(TakeOrder<kLaboratory, game::ProduceDrug>);
  feature.Serves(TakeOrder<kCrusher, game::DeCompose>);
}

}  // namespace services
