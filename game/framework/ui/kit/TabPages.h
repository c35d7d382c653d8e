// TabPages is a component for the theme's `Tabs` and shows the page of the chosen tab:
//   {"name": "Tabs", "use": "Tabs", "TabPages": {"pages": ["../Food", "../Tools"]}, "children": [two Tabs]}
// Tabs that only filter one list have no pages, and use `changed`.
#pragma once

#include "game/framework/ui/kit/Node.h"

namespace game::kit {

class TabPages : public Component {
 public:
  std::vector<Ref<Object>> pages;
  Signal<int> changed;  // with the number of the tab, from 0
  FIELDS(TabPages, pages)

  int Chosen() const;  // -1 while no tab is on
  void Choose(int tab);

  void OnStarted() override;

 private:
  void Wire();
  void ShowPage(int tab);

  bool wired_ = false;
};

}  // namespace game::kit
