#include "game/base/construction/RepairOffer.h"

#include "game/base/construction/Construct_Model.h"
#include "game/base/work/BuildCI.h"
#include "game/base/work/BuildingCheck.h"
#include "game/framework/ui/kit/Node.h"

namespace game {

void OfferRepair(UIPanel& window, const std::shared_ptr<BuildingNet>& building) {
  const bool damaged = building && building->IsFinished() && BuildingCheck::Instance().IsNeedRepair(*building);
  const kit::Node offer = kit::Node(&window)["RepairOffer"].Show(damaged);
  if (!damaged) return;
  const int full = BuildCI::GetMaxHp(*building);
  offer["txt_ConditionKey"].Text(TxT::Construct_BuildHp);
  offer["txt_Condition"].Text(Format("{0}/{1}", building->curHp, full)).Tint(kit::Ink::Short);
  offer["ConditionBar"].Fill(float(building->curHp) / float(full));
  offer["RepairBtn"].Text(TxT::building_base_Repair).Enable(!building->inTaskWork).OnClick([&window, building] {
    window.CloseWindow();
    Construct_Model::Current().InteractTarget = building;
    Construct_Model::Current().Begin(BuildFunc::Repair);
  });
}

}  // namespace game
