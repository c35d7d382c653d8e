// The bars over fighters and breakable things, and the hero's own large ones at the bottom of the screen.
#pragma once

#include "game/Common.h"
#include "game/battle/hud/HudPanel.h"
#include "game/data/roles/HudSources.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

// One bar. Its template has only the parts that its kind needs.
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
  // Who has a bar, in the order of registration.
  std::vector<IHpBar*> Owners() const;

 private:
  // The bar is kept here too, so that it comes back from an owner who is destroyed without a word.
  struct Loan {
    Ref<IHpBar> owner{};
    BloodType kind{};
    Ref<Object> bar{};
  };

  void SetWhichIHpBar(IHpBar* owner, bool registers);
  std::vector<Loan>::iterator LoanTo(const IHpBar* owner);
  void Refresh(Loan& loan);
  float WayToMake(const Loan& loan, Vec3 point) const;  // in canvas units, up or down
  void TakeBack(Loan& loan);
  void ShowOwnVitals();

  std::vector<Loan> loans_;
  std::array<WidgetPool, 4> pools_;  // by BloodType
  kit::Node vitals_, healthWords_;
};

}  // namespace game
