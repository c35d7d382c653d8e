// RoleBloodBarOtherPanelView has the bars over fighters and breakable things, and the hero's own large bars at the
// bottom of the screen.
#pragma once

#include "engine/ui/Geometry.h"
#include "game/Common.h"
#include "game/battle/hud/HudPanel.h"
#include "game/data/roles/HudSources.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

// RoleBloodBarOtherGrid is one bar. Its template has only the parts that its kind needs.
class RoleBloodBarOtherGrid : public Component {
 public:
  FIELDS(RoleBloodBarOtherGrid)

  void OnCreated() override;
  void ShowHpBar_Rate(float rate);
  void ShowDisBar_Rate(float rate);
  void ShowVitBar_Rate(float rate);
  void ShowTime(float seconds);
  void ShowName(const std::string& name);
  void ShowRatesOf(const IHpBar& owner);

 private:
  kit::Node health_, blocked_, vitality_, time_, name_;
};

class RoleBloodBarOtherPanelView : public HudPanel {
 public:
  FIELDS(RoleBloodBarOtherPanelView)

  void OnCreated() override;
  void Initial() override;
  void OnLate() override;

  void AddHpShowItems(IHpBar* owner);
  void RemoveHpShowItems(IHpBar* owner);
  void FixedHpUpdate();
  bool OutScreenSpace(Vec2 point) const;
  // Owners returns those who have a bar, in the order of registration.
  std::vector<IHpBar*> Owners() const;
  // HasFigureIn says whether the bar or the name of another fighter or of a monster reaches into an area of the screen.
  bool HasFigureIn(const ui::Area& area) const;

 private:
  // Loan keeps the bar as well as its owner, so that the bar comes back from an owner that is destroyed without a
  // message.
  struct Loan {
    Ref<IHpBar> owner{};
    BloodType kind{};
    Ref<Object> bar{};
    std::optional<bool> isHarmless{};  // as the bar shows it
  };

  void SetWhichIHpBar(IHpBar* owner, bool registers);
  std::vector<Loan>::iterator LoanTo(const IHpBar* owner);
  void Refresh(Loan& loan);
  float WayToMake(const Loan& loan, Vec3 point) const;  // canvas units, upwards or, below 0, downwards
  void TakeBack(Loan& loan);
  void ShowOwnVitals();

  std::vector<Loan> loans_;
  std::array<WidgetPool, 4> pools_;  // by BloodType
  kit::Node vitals_, healthWords_;
};

}  // namespace game
