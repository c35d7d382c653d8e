#include "game/battle/hud/markers/RoleBloodBarOtherPanelView.h"

#include <algorithm>

#include "engine/ui/Rectangle.h"
#include "game/battle/hud/HudActions.h"
#include "game/framework/ui/kit/Aside.h"
#include "game/framework/ui/kit/Kit.h"

namespace game {

void RoleBloodBarOtherGrid::OnCreated() {
  HOOK_OVER(&RoleBloodBarOtherGrid::OnCreated, Component::OnCreated, this);
  const kit::Node bar(this);
  health_ = bar["HPbar_Normal"];
  blocked_ = bar["HPbar_Disable"];
  vitality_ = bar.Find("APbar");
  time_ = bar.Find("txt_Time");
  name_ = bar.Find("txt_Name");
}

void RoleBloodBarOtherGrid::ShowHpBar_Rate(float rate) {
  HOOK(&RoleBloodBarOtherGrid::ShowHpBar_Rate, this, rate);
  constexpr float kLeastSeen = 0.05f;  // a foe with a rest of health must not look dead
  health_.Fill(rate > 0 ? std::max(rate, kLeastSeen) : 0);
}

void RoleBloodBarOtherGrid::ShowDisBar_Rate(float rate) {
  HOOK(&RoleBloodBarOtherGrid::ShowDisBar_Rate, this, rate);
  blocked_.Fill(rate);
}

void RoleBloodBarOtherGrid::ShowVitBar_Rate(float rate) {
  HOOK(&RoleBloodBarOtherGrid::ShowVitBar_Rate, this, rate);
  if (vitality_) vitality_.Fill(rate);
}

void RoleBloodBarOtherGrid::ShowTime(float seconds) {
  HOOK(&RoleBloodBarOtherGrid::ShowTime, this, seconds);
  if (time_) time_.Show().Text(FormatClock(int(seconds)));
}

void RoleBloodBarOtherGrid::ShowName(const std::string& name) {
  HOOK(&RoleBloodBarOtherGrid::ShowName, this, name);
  if (name_) name_.Text(name);
}

void RoleBloodBarOtherGrid::ShowRatesOf(const IHpBar& owner) {
  ShowHpBar_Rate(owner.HpRate());
  ShowDisBar_Rate(owner.DisableHpRate());
  ShowVitBar_Rate(owner.VitRate());
  if (owner.isShowTime())
    ShowTime(owner.HpBarTime);
  else
    time_.Hide();
}

void RoleBloodBarOtherPanelView::OnCreated() {
  HOOK_OVER(&RoleBloodBarOtherPanelView::OnCreated, Component::OnCreated, this);
  OpensAndClosesOn(PvP_RoleBloodBarPanel::Show, PvP_RoleBloodBarPanel::Hide);
  On<&RoleBloodBarOtherPanelView::SetWhichIHpBar>(PvP_RoleBloodBarPanel::SetWhichIHpBar);
}

// Initial shows the panel without opening it as a window, so that it stays when another window hides the open ones.
void RoleBloodBarOtherPanelView::Initial() {
  HOOK_OVER(&RoleBloodBarOtherPanelView::Initial, HudPanel::Initial, this);
  InitialBases();
  constexpr const char* kPatterns[] = {"MainRole", "Other", "Monster", "Build"};
  for (size_t kind = 0; kind < pools_.size(); ++kind) pools_[kind] = WidgetPool(Child(kPatterns[kind]));
  vitals_ = Child("Vitals");
  healthWords_ = vitals_["txt_Health"];
}

void RoleBloodBarOtherPanelView::SetWhichIHpBar(IHpBar* owner, bool registers) {
  HOOK(&RoleBloodBarOtherPanelView::SetWhichIHpBar, this, owner, registers);
  if (owner) registers ? AddHpShowItems(owner) : RemoveHpShowItems(owner);
}

void RoleBloodBarOtherPanelView::AddHpShowItems(IHpBar* owner) {
  HOOK_AS("RoleBloodBarOtherPanelCtrl.AddHpShowItems", &RoleBloodBarOtherPanelView::AddHpShowItems, this, owner);
  if (LoanTo(owner) == loans_.end() && size_t(owner->GetBloodType()) < pools_.size())
    loans_.push_back({owner, owner->GetBloodType()});
}

void RoleBloodBarOtherPanelView::RemoveHpShowItems(IHpBar* owner) {
  HOOK_AS("RoleBloodBarOtherPanelCtrl.RemoveHpShowItems", &RoleBloodBarOtherPanelView::RemoveHpShowItems, this, owner);
  const auto loan = LoanTo(owner);
  if (loan == loans_.end()) return;
  TakeBack(*loan);
  loans_.erase(loan);
}

std::vector<RoleBloodBarOtherPanelView::Loan>::iterator RoleBloodBarOtherPanelView::LoanTo(const IHpBar* owner) {
  return std::ranges::find_if(loans_, [owner](const Loan& each) { return each.owner.Get() == owner; });
}

std::vector<IHpBar*> RoleBloodBarOtherPanelView::Owners() const {
  std::vector<IHpBar*> owners;
  for (const Loan& loan : loans_)
    if (loan.owner) owners.push_back(loan.owner.Get());
  return owners;
}

bool RoleBloodBarOtherPanelView::HasFigureIn(const ui::Area& area) const {
  const auto reachesIn = [&area](Object* part) {
    return part && !ui::Rectangle::Of(*part).ScreenArea().Within(area).IsEmpty();
  };
  return std::ranges::any_of(loans_, [&](const Loan& loan) {
    const bool isFigure = loan.owner && loan.kind != BloodType::Main && !loan.owner->isShowTime();
    return isFigure && loan.bar && IsShownByScale(*loan.bar) &&
           (reachesIn(loan.bar.Get()) || reachesIn(loan.bar->FindBelow("txt_Name")));
  });
}

void RoleBloodBarOtherPanelView::OnLate() {
  HOOK_OVER(&RoleBloodBarOtherPanelView::OnLate, Component::OnLate, this);
  FixedHpUpdate();
  ShowOwnVitals();
}

void RoleBloodBarOtherPanelView::FixedHpUpdate() {
  HOOK_AS("RoleBloodBarOtherPanelCtrl.FixedHpUpdate", &RoleBloodBarOtherPanelView::FixedHpUpdate, this);
  for (Loan& loan : loans_) Refresh(loan);
  std::erase_if(loans_, [](const Loan& loan) { return !loan.owner; });
}

bool RoleBloodBarOtherPanelView::OutScreenSpace(Vec2 point) const {
  HOOK_AS("RoleBloodBarOtherPanelCtrl.OutScreenSpace", &RoleBloodBarOtherPanelView::OutScreenSpace, this, point);
  constexpr float kReach = 0.8f;  // a share of the screen's size, from its middle
  const Vec3 local = Owner().Parent()->ToLocal({point.x, point.y, 0});
  return std::abs(local.x) > kReach * UIWindows::developWidth || std::abs(local.y) > kReach * UIWindows::developHeight;
}

void RoleBloodBarOtherPanelView::Refresh(Loan& loan) {
  HOOK(&RoleBloodBarOtherPanelView::Refresh, this, loan);
  if (!loan.owner) return TakeBack(loan);
  IHpBar& owner = *loan.owner;
  const Vec3 point = owner.ScreenPoint();
  if (OutScreenSpace({point.x, point.y})) return TakeBack(loan);
  if (!loan.bar) {
    owner.HpBar = loan.bar = &pools_[size_t(loan.kind)].Take();
    loan.bar->Get<RoleBloodBarOtherGrid>()->ShowName(HudActions::Current().NameOf(owner));
    loan.isHarmless.reset();
    // The bars of those who stand beside the hero cover the hero's own, which is shown at the bottom, too.
    if (loan.kind == BloodType::Main) loan.bar->SetAsFirstSibling();
  }
  if (loan.kind == BloodType::Other && std::exchange(loan.isHarmless, owner.IsHarmless()) != owner.IsHarmless())
    kit::Node(loan.bar)["HPbar_Normal"].Style(owner.IsHarmless() ? "GoodBar" : "MonsterBar");
  owner.ScreenShow = true;
  loan.bar->Get<RoleBloodBarOtherGrid>()->ShowRatesOf(owner);
  // The bar of a bush that is being cut is moved aside instead of hidden, because the player stands right at the bush
  // and wants to see the progress.
  const float makesWay = WayToMake(loan, point);
  const bool isCut = owner.HpRate() < 1;
  const Object& canvas = *Owner().Parent();
  loan.bar->SetPosition(isCut ? canvas.ToWorld(canvas.ToLocal(point) + Vec3::Up() * makesWay) : point);
  ShowByScale(loan.bar.Get(), !owner.LayerHide() && (isCut || makesWay == 0));
  // The clock of a bush at the top of the screen would run through that of the match. A hidden one has no size, so it
  // is shown before it is asked.
  const Aside* clock = owner.isShowTime() && !isCut ? loan.bar->GetBelow<Aside>() : nullptr;
  if (clock && !clock->HasRoom()) ShowByScale(loan.bar.Get(), false);
}

// WayToMake returns how far the bar of a thing, with its clock, must move so that it covers no figure that stands
// there.
float RoleBloodBarOtherPanelView::WayToMake(const Loan& loan, Vec3 point) const {
  constexpr float kAside = 110, kAbove = 40, kBelow = -240;  // canvas units; a figure hangs below its own bar
  if (!loan.owner->isShowTime()) return 0;
  const Object& canvas = *Owner().Parent();
  for (const Loan& other : loans_) {
    if (!other.owner || !other.bar || other.owner->isShowTime() || other.owner->LayerHide()) continue;
    const Vec3 away = canvas.ToLocal(point) - canvas.ToLocal(other.owner->ScreenPoint());
    if (std::abs(away.x) >= kAside || away.y >= kAbove || away.y <= kBelow) continue;
    return (away.y > (kAbove + kBelow) / 2 ? kAbove : kBelow) - away.y;
  }
  return 0;
}

void RoleBloodBarOtherPanelView::TakeBack(Loan& loan) {
  if (loan.bar) pools_[size_t(loan.kind)].Give(*std::exchange(loan.bar, nullptr));
  if (!loan.owner) return;
  loan.owner->HpBar = nullptr;
  loan.owner->ScreenShow = false;
}

void RoleBloodBarOtherPanelView::ShowOwnVitals() {
  const auto own = std::ranges::find(loans_, BloodType::Main, &Loan::kind);
  vitals_.Show(own != loans_.end());
  if (own == loans_.end()) return;
  vitals_.As<RoleBloodBarOtherGrid>().ShowRatesOf(*own->owner);
  const HudActions::Vitals vitals = HudActions::Current().HeroVitals();
  healthWords_.Text(fmt::format("{} / {}", vitals.Left(), vitals.Most()));
}

TYPES(RoleBloodBarOtherPanelView, RoleBloodBarOtherGrid);
LIVES(InTheMotel, RoleBloodBarOtherPanel);

}  // namespace game
