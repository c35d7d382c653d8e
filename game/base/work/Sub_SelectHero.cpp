#include "game/base/work/Sub_SelectHero.h"

#include "engine/ui/controls/Toggle.h"
#include "game/data/Model.h"
#include "game/data/heroes/HerosInfo.h"
#include "game/framework/ui/kit/HeroCard.h"

namespace game {

void Sub_SelectHero::Wire() {
  if (!heros.Empty()) return;
  const kit::Node part(this);
  part["txt_RoleTitle"].Text(TxT::buildWork_personAppoint);
  for (const int id : {1001, 1002, 1003, 1004}) {
    const kit::Node card = part[fmt::format("Hero{}_c", id)];
    card.As<ui::Toggle>().changed.Add({this, [this, id](bool on) { ToggleOn(id, on); }});
    heros.Add(id, card.Get());
  }
}

void Sub_SelectHero::ToggleOn(int id, bool on) {
  HOOK(&Sub_SelectHero::ToggleOn, this, id, on);
  if (on || !kit::Node(this).As<ui::ToggleGroup>().Chosen()) OnSelect.Raise(on ? id : 0);
}

void Sub_SelectHero::SetAllOff() {
  HOOK(&Sub_SelectHero::SetAllOff, this);
  kit::Node(this).As<ui::ToggleGroup>().SwitchAllOff();
}

void Sub_SelectHero::ResetHeros() {
  HOOK(&Sub_SelectHero::ResetHeros, this);
  Wire();
  SetAllOff();
  ShowHeroes();
}

void Sub_SelectHero::ShowHeroes() {
  const std::vector<int> free = model::Heroes().GetFreeHeros();
  for (const auto& [id, object] : heros) {
    const bool isFree = std::count(free.begin(), free.end(), id) > 0;
    const kit::Node card = kit::Node(object).Enable(isFree);
    card.As<kit::HeroCard>().Show(
        id, {.words = TxTExtensions::txt(isFree ? TxT::build_State_idle : TxT::build_State_using)});
    card["txt_State"].Tint(isFree ? kit::Ink::Text : kit::Ink::Short);
  }
}

void Sub_SelectHero::AutoSelect() {
  HOOK(&Sub_SelectHero::AutoSelect, this);
  ResetHeros();
  for (const auto& [id, card] : heros)
    if (auto& toggle = kit::Node(card).As<ui::Toggle>(); toggle.interactable) return toggle.SetOn(true);
}

void Sub_SelectHero::FillAnew() {
  HOOK(&Sub_SelectHero::FillAnew, this);
  Wire();
  ShowHeroes();
  const ui::Toggle* chosen = kit::Node(this).As<ui::ToggleGroup>().Chosen();
  if (!chosen || !chosen->interactable) AutoSelect();
}

TYPES(Sub_SelectHero);
LIVE_FIELDS(Sub_SelectHero, heros, OnSelect);

}  // namespace game
