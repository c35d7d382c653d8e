/*
 * Owners register themselves, and OnLate lends a pooled bar to each one near the screen, then
 * updates its rate, place and visibility. Bars return to the pool when their owner leaves the
 * screen, is removed or no longer exists, with loans_ as the record of who holds which.
 */
#include "game/battle/hud/scripted/HpBarCenter.h"

#include "engine/ui/Canvas.h"
#include "game/framework/ui/HpBar_EnemyController.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {

void HpBarCenter::AddShowItems(IHpBar* owner) {
  HOOK(&HpBarCenter::AddShowItems, this, owner);
  if (owner && std::ranges::count(showItems, Ref<IHpBar>(owner)) == 0) showItems.emplace_back(owner);
}

void HpBarCenter::RemoveShowItems(IHpBar* owner) {
  HOOK(&HpBarCenter::RemoveShowItems, this, owner);
  if (owner && std::erase(showItems, Ref<IHpBar>(owner)) > 0) TakeBack(owner);
}

Object* HpBarCenter::GetFreeHpBar() {
  HOOK(&HpBarCenter::GetFreeHpBar, this);
  if (!objPool && hpBarPre) objPool.emplace(hpBarPre);
  return objPool ? &objPool->Take() : nullptr;
}

void HpBarCenter::ReleaseHpBar(Object* bar) {
  HOOK(&HpBarCenter::ReleaseHpBar, this, bar);
  if (bar && objPool) objPool->Give(*bar);
}

Object* HpBarCenter::BarOf(IHpBar& owner) {
  const auto loan = std::ranges::find(loans_, &owner, [](const Loan& each) { return each.owner.Get(); });
  if (loan != loans_.end()) return loan->bar.Get();
  Object* bar = GetFreeHpBar();
  if (!bar) return nullptr;
  loans_.push_back({&owner, bar});
  // An owner that is already shown with another bar keeps it in HpBar. TakeBack therefore clears
  // ScreenShow only if HpBar is the bar lent here.
  if (!std::exchange(owner.ScreenShow, true)) owner.HpBar = bar;
  return bar;
}

void HpBarCenter::TakeBack(IHpBar* owner) {
  std::erase_if(loans_, [&](const Loan& loan) {
    if (loan.owner.Get() != owner) return false;
    if (owner && owner->HpBar == loan.bar) owner->ScreenShow = false;
    ReleaseHpBar(loan.bar.Get());
    return true;
  });
}

void HpBarCenter::OnLate() {
  HOOK_OVER(&HpBarCenter::OnLate, Component::OnLate, this);
  constexpr float kReach = 0.6f;  // a share of the screen's size, from its middle
  const Vec2 screen = ui::ScreenSize();
  // Owners that have gone are dropped first, since the loop below dereferences every entry.
  std::erase(showItems, nullptr);
  TakeBack(nullptr);
  for (const Ref<IHpBar>& owner : showItems) {
    const Vec3 point = owner->ScreenPoint();
    // On a screen 1000 wide, x may run from -100 to 1100, so a bar slides past the edge before it
    // is taken back.
    if (std::abs(point.x / screen.x - 0.5f) > kReach || std::abs(point.y / screen.y - 0.5f) > kReach) {
      TakeBack(owner.Get());
      continue;
    }
    Object* bar = BarOf(*owner);
    if (!bar) continue;
    kit::Node(bar).As<HpBar_EnemyController>().ShowHpBar_Rate(owner->HpRate());
    bar->SetPosition(point);
    ShowByScale(bar, !owner->LayerHide());
  }
}

TYPES(HpBarCenter);
LIVE_FIELDS(HpBarCenter, objPool);

}  // namespace game
