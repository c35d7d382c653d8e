// Compares the player's stock, in the model and on the HUD.
#include "engine/core/Format.h"
#include "engine/ui/WidgetSearch.h"
#include "engine/ui/Widgets.h"
#include "game/data/depot/DepotInfo.h"
#include "game/data/depot/ShopInfo.h"
#include "game/data/player/PlayerInfo.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/framework/ui/UIPanel.h"
#include "tests/support/instep/Comparison.h"

namespace game {

IN_STEP(Resources) {
  using enum IdentityValueType;
  const PlayerInfo& player = model::Player();
  const auto& owned = player.currAssestsData;
  const std::pair<std::string, double> resources[] = {{"food", owned.Get(Food)},
                                                      {"water", owned.Get(Water)},
                                                      {"fuel", owned.Get(Energy)},
                                                      {"score", owned.Get(Score)},
                                                      {"pb", owned.Get(PB)},
                                                      {"reputation", owned.Get(Renown)},
                                                      {"gas", player.gas},
                                                      {"hope", player.currHopeValue},
                                                      {"hopeMax", player.maxHopeValue},
                                                      {"propBuild", player.propBuild},
                                                      {"portal", player.addPortal}};
  for (const auto& [key, amount] : resources) step.Equal(key, amount, step.UserInfo("/resource/" + key));
}

IN_STEP(Items) {
  json::array held, due;
  for (const auto& [type, counts] : model::Depot().depotItemDic)
    for (const auto& [id, count] : counts)
      if (count != 0) held.push_back(json::object{{"itemType", int(type)}, {"itemID", id}, {"count", count}});
  const json::value told = step.Told("OnUpdateItems", "/items");
  for (const json::value& stack : told.as_array()) {
    const auto item = FromJson<ItemNet>(stack);
    const auto* kind = model::Depot().depotItemDic.Find(ItemType(item.itemType));
    if (item.count != 0 && kind && kind->Contains(item.itemID)) due.push_back(stack);  // tests also give unlisted items
  }
  step.Records("item", held, due, {"itemType", "itemID"});
}

IN_STEP(Store) {
  const int store = FromJson<int>(step.Told("OnUpdateShop", "/shopID"));
  const ShopInfo::Stock* held = model::Shops().GetShopNetData(store);
  step.Records("the store's", held ? WriteNested(held->Values()) : json::array(),
               step.Told("OnUpdateShop", "/shopItems"), {"tradeID"});
}

// At night the turret burns fuel, and the server is told only at dawn.
IN_STEP(FuelOfTheNight) {
  if (!UIWindows::IsVisible(WindowID::NightMainPanel)) return;
  const auto& night = dynamic_cast<const UIPanel&>(*UIWindows::Loaded(WindowID::NightMainPanel));
  const int left = FromJson<int>(step.UserInfo("/resource/fuel")) - model::Player().useFuel;
  step.Equal("the night's fuel",
             json::string(ui::WidgetSearch::WithoutTags(*night.GetGOComponent<ui::Text>("CurrentFuel"))),
             json::string(left > 0 ? std::to_string(left) : TxTExtensions::txt(TxT::NightMain_NoEnegy)));
}

IN_STEP(HudCounters) {
  using enum IdentityValueType;
  if (!UIWindows::IsVisible(WindowID::MainPanel)) return;
  const auto& hud = dynamic_cast<const UIPanel&>(*UIWindows::Loaded(WindowID::MainPanel));
  const auto& owned = model::Player().currAssestsData;
  const std::pair<std::string, int> counters[] = {{"MoneyVal", owned.Get(PB)},    {"EnergyVal", owned.Get(Energy)},
                                                  {"WaterVal", owned.Get(Water)}, {"FoodVal", owned.Get(Food)},
                                                  {"ScoreVal", owned.Get(Score)}, {"HonourVal", owned.Get(Renown)}};
  for (const auto& [name, amount] : counters) {
    const auto* counter = hud.GetGOComponent<ui::Text>(name);
    step.Equal("the HUD's " + name, json::string(counter ? counter->GetText() : "nothing"),
               json::string(std::to_string(amount)));
  }
  const std::string petrol = ui::WidgetSearch::WithoutTags(*hud.GetGOComponent<ui::Text>("GasVal"));
  step.Equal("the HUD's GasVal", json::string(petrol), json::string(Format("{0:0.0}", model::Player().gas)));
}

}  // namespace game
