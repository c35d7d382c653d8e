// Work on the car: a bigger tank, a bigger boot or a thriftier engine.
#pragma once

#include "game/data/buildings/BuildingNet.h"
#include "game/data/tables/rows/Outings.h"
#include "game/framework/ui/UIView.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

enum class CarAttribute { Null, OilUpper, WeightUpper, OilWear };
ENUM(CarAttribute, Null, OilUpper, WeightUpper, OilWear)

class CarUpPanel_Ctrl;

class CarUpPanel_View : public UIView {
 public:
  int selectHero = 0;
  std::shared_ptr<CarUpPanel_Ctrl> ctrl;
  FIELDS(CarUpPanel_View, selectHero)

  PanelTables Tables() override;
  std::shared_ptr<UICtrl> NewCtrl() override;
  void Initial() override;
  void Show() override;
  void OnSelectHero(int heroId);
};

class CarUpPanel_Ctrl : public UICtrl {
 public:
  CarAttribute currSkillType{};
  const CarAdaptFixedData* currCarAdapt = nullptr;
  bool cost_enough = false, materialEnough = false;
  FIELDS(CarUpPanel_Ctrl, currSkillType, cost_enough, materialEnough)

  explicit CarUpPanel_Ctrl(UIView* view);
  void FillAnew() override;

  void OPenWindow();
  void ShowUpCarSkillPanel(CarAttribute part);
  void InitUpCarSkillPanel();
  void SetFinishTime();
  void CheckWorkBtnState();
  void UpCarSkill();

 private:
  kit::Node Window() const { return kit::Node(ViewComponent); }
  std::shared_ptr<BuildingNet> Car() const;
};

}  // namespace game
