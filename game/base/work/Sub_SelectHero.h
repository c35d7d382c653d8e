// Sub_SelectHero chooses the hero for a job: the four heroes are toggles, and the free ones can be chosen. A window
// uses the template UIPanel/Parts/RolePart under the name "RolePart_c", and finds this component on it:
//   auto& picker = window["RolePart_c"].As<Sub_SelectHero>();
//   picker.OnSelect.Add({this, [this](int heroId) { hero_ = heroId; }});
// The window calls picker.AutoSelect() whenever it is shown, and picker.FillAnew() in its own FillAnew.
#pragma once

#include "game/Common.h"

namespace game {

class Sub_SelectHero : public Component {
 public:
  Signal<int> OnSelect;  // a hero's id, or 0 when no hero is chosen any more
  FIELDS(Sub_SelectHero)

  void AutoSelect();  // chooses the first free hero
  void FillAnew();    // keeps the chosen hero as long as that hero is free
  void ResetHeros();  // shows which heroes are free, and chooses none
  void SetAllOff();
  void ToggleOn(int id, bool on);

 private:
  void Wire();
  void ShowHeroes();

  Dictionary<int, Ref<Object>> heros;  // the cards, by hero id
};

}  // namespace game
