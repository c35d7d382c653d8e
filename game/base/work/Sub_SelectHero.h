// Who does the job: the four heroes as toggles, of which the free ones can be chosen. A window uses the template
// UIPanel/Parts/RolePart under the name "RolePart_c", and finds this on it:
//   auto& picker = window["RolePart_c"].As<Sub_SelectHero>();
//   picker.OnSelect.Add({this, [this](int heroId) { hero_ = heroId; }});
// At every showing it says  picker.AutoSelect();  and in its own FillAnew  picker.FillAnew();
#pragma once

#include "game/Common.h"

namespace game {

class Sub_SelectHero : public Component {
 public:
  Signal<int> OnSelect;  // a hero's id, or 0 when none is chosen any more
  FIELDS(Sub_SelectHero)

  void AutoSelect();  // the first free one
  void FillAnew();    // who is chosen stays so while he is free
  void ResetHeros();  // shows who is free; none is chosen
  void SetAllOff();
  void ToggleOn(int id, bool on);

 private:
  void Wire();
  void ShowHeroes();

  Dictionary<int, Ref<Object>> heros;  // the cards, by hero id
};

}  // namespace game
