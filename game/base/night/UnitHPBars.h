// The health bars over monsters and buildings. The battle's panel of overhead bars draws them.
#pragma once

#include "game/base/night/UnitBase.h"
#include "game/data/roles/HudSources.h"

namespace game {

// The base of both bars. A subclass sets the target and the figures and decides when the bar is
// announced; the panel reads it through IHpBar.
class UnitHPBar : public Component, public IHpBar {
 public:
  float maxHp = 100, currHp = 100;
  float hpBarOffest = 2;  // metres above the bar's anchor
  Ref<UnitBase> target;
  FIELDS(UnitHPBar, maxHp, currHp, hpBarOffest, target)

  Vec3 ScreenPoint() const override;
  float HpRate() const override {
    HOOK_INLINE(&UnitHPBar::HpRate, this);
    // A maximum of 0 gives an empty bar instead of a division by zero. With 30 of 120 points the
    // rate is 0.25.
    return maxHp > 0 ? currHp / maxHp : 0;
  }
  void HpBarConstruct() override;
  void HpBarDestruct() override;

  // The panel was given a plain pointer to this bar, so the bar must be withdrawn before it is
  // gone.
  void OnDestroyed() override { HpBarDestruct(); }

 protected:
  virtual Vec3 Anchor() const { return Owner().Position(); }
  bool IsAnnounced() const { return announced_; }

 private:
  // True from the message that shows the bar until the one that withdraws it.
  bool announced_ = false;
};

class MonsterUnitHPBar : public UnitHPBar {
 public:
  FIELDS(MonsterUnitHPBar)

  BloodType GetBloodType() const override {
    HOOK_INLINE(&MonsterUnitHPBar::GetBloodType, this);
    return BloodType::Other;
  }

  void OnStarted() override;
  void OnFrame() override;
};

// BuildingUnitHPBar is shown while the building is being hit.
class BuildingUnitHPBar : public UnitHPBar {
 public:
  float radiation = 0, currFuel = 100, maxFuel = 100;  // for scripts
  FIELDS(BuildingUnitHPBar, radiation, currFuel, maxFuel)

  BloodType GetBloodType() const override {
    HOOK_INLINE(&BuildingUnitHPBar::GetBloodType, this);
    return BloodType::Build;
  }
  float DisableHpRate() const override {
    HOOK_INLINE(&BuildingUnitHPBar::DisableHpRate, this);
    return maxHp > 0 ? radiation / maxHp : 0;
  }
  float VitRate() const override {
    HOOK_INLINE(&BuildingUnitHPBar::VitRate, this);
    return maxFuel > 0 ? currFuel / maxFuel : 0;
  }

  void OnStarted() override;
  void OnFrame() override;

 private:
  Vec3 Anchor() const override { return anchor_; }

  // Taken once from the building's colliderCenter at the start, and not updated afterwards.
  Vec3 anchor_;
  // Seconds since the health last changed.
  float quietFor_ = 0;
};

}  // namespace game
