#include "game/base/heroes/sheet/UsePill_View.h"

#include "game/base/work/HeroFacts.h"
#include "game/data/Model.h"
#include "game/data/buildings/BuildingsInfo.h"
#include "game/data/depot/Stock.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/data/heroes/TrainInfo.h"
#include "game/data/rules/Care.h"
#include "game/data/tables/StaticData.h"
#include "game/data/tables/rows/Heroes.h"
#include "game/net/RequestLock.h"
#include "game/net/requests/HeroRequests.h"

namespace game {
namespace {

constexpr TxT kSupper{12027}, kFoodThen{12028}, kNeedsLevel{1513}, kWhatRaisesTheLevel{12043};

const Item_22DIYPiFix* HomeMadePill(int itemID) {
  return StaticData::Current().StaticFix<Item_22DIYPiFix>(itemID);
}

std::string WhyNot(rules::Refusal refusal, const rules::Dose& dose) {
  if (refusal == rules::Refusal::None) return {};
  return refusal == rules::Refusal::HeroTooLow ? TxTExtensions::txt_f(kNeedsLevel, dose.needsLevel)
                                               : TxTExtensions::txt(TxT(refusal));
}

}  // namespace

void UsePill_Ctrl::Activate(const script::Values& args) {
  HOOK_OVER(&UsePill_Ctrl::Activate, UICtrl::Activate, this, args);
  data = args.empty() ? nullptr : args[0].As<std::shared_ptr<Item_Fix>>();
}

bool UsePill_Ctrl::UsePill(int id) {
  HOOK(&UsePill_Ctrl::UsePill, this, id);
  if (!data) return false;
  UsePropRequest request;
  request.item = {int(data->itemType), data->itemID, 1};
  request.heroGUID = heroes::Record(id).heroGUID;
  return request.Request();
}

PanelTables UsePill_View::Tables() {
  return {.captions = {{"txt_Title", TxT::drug_pill_title},
                       {"txt_Rule", TxT::drug_pill_tip},
                       {"txt_Serum", kWhatRaisesTheLevel}},
          .clicks = {{"btn_Close", Act<&UIPanel::CloseWindow>(this)}}};
}

void UsePill_View::Activate(const script::Values& args) {
  HOOK_OVER(&UsePill_View::Activate, UIView::Activate, this, args);
  UIView::Activate(args);
  FillAnew();
}

void UsePill_View::FillAnew() {
  HOOK_OVER(&UsePill_View::FillAnew, UIView::FillAnew, this);
  const Item_Fix* pill = Ctrl().data.get();
  if (!pill) return;
  const kit::Node window(this);
  window["PillIcon"].Icon(*pill);
  window["txt_PillName"].Text(pill->itemName);
  const auto* homeMade = dynamic_cast<const Item_22DIYPiFix*>(pill);
  const auto* effect = homeMade ? StaticData::Current().StaticFix<PillEffectFixedData>(homeMade->EffectID) : nullptr;
  window["txt_Effect"].Text(effect ? effect->Description : "");
  window["txt_Rule"].Show(homeMade && rules::RationOf(*homeMade));
  window["txt_Serum"].Show(heroes::EffectOf(*pill) == rules::PillEffect::Attributes);
  for (const auto& [id, hero] : model::Heroes().allHeroNet) {
    if (const kit::Node card = window.Find(fmt::format("Role{}_c", id % 1000))) SetRolePill(card.Get(), *hero, *pill);
  }
}

void UsePill_View::UsePill(int id) {
  HOOK(&UsePill_View::UsePill, this, id);
  // The pill is held back until the server has answered. It may be the last one, and the player can open this window
  // again before the answer.
  const Item_Fix* pill = Ctrl().data.get();
  const std::vector<ItemInfo> price(pill ? 1 : 0, pill ? ItemInfo{pill->itemType, pill->itemID, 1} : ItemInfo{});
  const auto take = [&] { Ctrl().UsePill(id); };
  if (RequestLock::Around(&Owner(), take, RequestLock::Holding(price))) CloseWindow();
}

void UsePill_View::SetRolePill(Object* card, const HeroAttribute& hero, const Item_Fix& item) {
  HOOK(&UsePill_View::SetRolePill, this, card, hero, item);
  using enum rules::PillEffect;
  const rules::Dose dose = heroes::DoseFor(hero, item);
  rules::Refusal refusal = rules::MayTake(dose);
  if (refusal == rules::Refusal::None && Stock::Spendable(item.itemType, item.itemID) < 1)
    refusal = rules::Refusal::TooFewItems;  // the last pill has been taken while this window was open
  const kit::Node node(card);
  heroes::ShowFace(node["Face"], hero.heroId);
  node["txt_Name"].Text(heroes::Role(hero.heroId).defaultName);
  node["txt_State"].Text(WhyNot(refusal, dose));
  node["Level"].Show(dose.effect == BioLevel);
  node["Supper"].Show(dose.effect == BioLevel && hero.bioLevel < rules::kTopBioLevel);
  node["Radi"].Show(dose.effect == Radiation);
  node["Attr"].Show(dose.effect == Attributes);
  const bool helps = dose.effect == BioLevel     ? SetRolePill_Level(card, hero)
                     : dose.effect == Radiation  ? SetRolePill_Radi(card, hero)
                     : dose.effect == Attributes ? SetRolePill_Attr(card, hero, item)
                                                 : false;
  const bool mayTake = helps && refusal == rules::Refusal::None && hero.IsRecruited();
  node["UsePill"].Text(TxT::panel_expend).Enable(mayTake);
  node["UsePill"].OnClick([this, id = hero.heroId] { UsePill(id); });
}

bool UsePill_View::SetRolePill_Level(Object* card, const HeroAttribute& hero) {
  HOOK(&UsePill_View::SetRolePill_Level, this, card, hero);
  const kit::Node node(card);
  node["txt_LevelK"].Text(TxT::role_bioLv);
  node["txt_LevelV"].Text(TxT::item_divide_f2, hero.bioLevel, rules::kTopBioLevel);
  const auto* now = hero.BioLevel();
  const auto* next = StaticData::Current().StaticFix<BioLevelFix>(hero.bioLevel + 1);
  if (now && next) node["txt_SupperV"].Text(kFoodThen, now->FoodConsume, next->FoodConsume);
  node["txt_SupperK"].Text(kSupper);
  return hero.bioLevel < model::Buildings().SignalTowerLevel();
}

bool UsePill_View::SetRolePill_Radi(Object* card, const HeroAttribute& hero) {
  HOOK(&UsePill_View::SetRolePill_Radi, this, card, hero);
  const kit::Node node(card);
  const bool irradiated = hero.currRadiation >= 1;
  node["txt_RadiK"].Text(TxT::roleProp_radiate);
  node["txt_RadiV"].Text(irradiated ? TxTExtensions::txt_f(TxT::item_percent_f1, hero.currRadiation)
                                    : TxTExtensions::txt(TxT::roleProp_sane));
  return irradiated;
}

bool UsePill_View::SetRolePill_Attr(Object* card, const HeroAttribute& hero, const Item_Fix& item) {
  HOOK(&UsePill_View::SetRolePill_Attr, this, card, hero, item);
  const kit::Node node(card);
  bool mayEat = false, ownLevelUsedUp = false;
  for (int level = 1; level <= rules::kTopBioLevel; ++level) {
    const int id = rules::PillForLevel(item.itemID, level);
    const Item_22DIYPiFix* pill = hero.bioLevel >= level ? HomeMadePill(id) : nullptr;
    const int eaten = model::Trains().GetTrainNetData(hero.heroGUID, int(TrainType::EatHealthyProducts), id).level;
    const kit::Node line =
        node[fmt::format("txt_AttrLv{}V", level)].Tint(id == item.itemID ? kit::Ink::Amber : kit::Ink::Soft);
    if (!pill) {
      line.Text(TxT::trainPanel_HerosLV);
    } else if (eaten < pill->MaxEatCount) {
      line.Text(TxT::item_divide_f2, eaten, pill->MaxEatCount);
      mayEat |= id == item.itemID;
    } else {
      line.Text(TxT::drug_hasMaxUse);
      ownLevelUsedUp |= level == hero.bioLevel;
    }
  }
  return mayEat && !ownLevelUsedUp;
}

TYPES(UsePill_View, UsePill_Ctrl);

}  // namespace game
