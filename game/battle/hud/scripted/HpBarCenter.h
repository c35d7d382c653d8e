// HpBarCenter has plain bars with a percentage, for scripts that want them without the battle's window.
#pragma once

#include "game/Common.h"
#include "game/battle/hud/HudPanel.h"
#include "game/data/roles/HudSources.h"

namespace game {

class HpBarCenter : public Component {
 public:
  Ref<Object> hpBarPre;  // a template with an HpBar_EnemyController
  std::vector<Ref<IHpBar>> showItems;
  FIELDS(HpBarCenter, hpBarPre, showItems)

  void AddShowItems(IHpBar* owner);
  void RemoveShowItems(IHpBar* owner);
  Object* GetFreeHpBar();
  void ReleaseHpBar(Object* bar);

  void OnLate() override;

 private:
  // An owner may also have a bar of another panel, so the loans are remembered here.
  struct Loan {
    Ref<IHpBar> owner;
    Ref<Object> bar;
  };

  Object* BarOf(IHpBar& owner);  // null without a template
  void TakeBack(IHpBar* owner);  // null: from those that no longer exist

  std::optional<WidgetPool> objPool;
  std::vector<Loan> loans_;
};

}  // namespace game
