#include "game/framework/ui/kit/TabPages.h"

#include "engine/ui/controls/Toggle.h"

namespace game::kit {
namespace {

std::vector<ui::Toggle*> TabsOf(const Object& bar) {
  return bar.GetAllBelow<ui::Toggle>(Inactive::Include);
}

}  // namespace

int TabPages::Chosen() const {
  const std::vector<ui::Toggle*> tabs = TabsOf(Owner());
  const auto on = std::find_if(tabs.begin(), tabs.end(), [](const ui::Toggle* tab) { return tab->IsOn(); });
  return on == tabs.end() ? -1 : int(on - tabs.begin());
}

void TabPages::Choose(int tab) {
  Wire();
  TabsOf(Owner()).at(tab)->SetOn(true);
}

// OnStarted runs after the panel has bound its children. That must come first, because the panel passes over the
// children of inactive pages.
void TabPages::OnStarted() {
  Wire();
}

void TabPages::Wire() {
  if (std::exchange(wired_, true)) return;
  int number = 0;
  for (ui::Toggle* toggle : TabsOf(Owner())) {
    toggle->changed.Add({this, [this, tab = number++](bool on) {
                           if (!on) return;
                           ShowPage(tab);
                           changed.Raise(tab);
                         }});
  }
  ShowPage(Chosen());
}

void TabPages::ShowPage(int tab) {
  for (int i = 0; i < int(pages.size()); ++i) Node(pages[i]).Show(i == tab);
}

TYPES(TabPages);

}  // namespace game::kit
