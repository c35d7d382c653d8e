#include "game/facilities/strengthen/Facility.h"

namespace game {
namespace {

constexpr Facility kAllFacilities[] = {
    {BuildType::Training,
     WindowID::TrainStrengthenPanel,
     WindowID::TrainMainPanel,
     {TrainDevelop::OpenEnterPanel, TrainDevelop::UpdateEnterPanel, TrainDevelop::UpdateStrengthenPanel,
      TrainDevelop::UpdateMainPanel},
     {TxT::build_TrainEnter_TrainTitleTxt, TxT::build_TrainEnter_StrengthenStateTitleTxt,
      TxT::build_TrainEnter_TrainBtnTxt, TxT::build_TrainStrengthen_TrainStrengthenTitleTxt,
      TxT::build_TrainStrengthen_Effect1TitleTxt, TxT::build_TrainStrengthen_Effect2TitleTxt}},
    {BuildType::TreatMent,
     WindowID::TreatMentStrengthenPanel,
     WindowID::TreatMentMainPanel,
     {TreatMent::GetBuildingNet, TreatMent::UpdateEnterPanel, TreatMent::UpdateStrengthenPanel,
      TreatMent::UpdateMainPanel},
     {TxT::build_TreatMent_TreatMentTitle, TxT::build_TreatMent_TaskTxt, TxT::build_TreatMent_MakeBtnTxt,
      TxT::build_TreatMentStrengthen_TreatMentStrengthenTitleTxt,
      TxT::build_TreatMentStrengthen_StrengthenItem2TitleTxt, TxT::build_TreatMentStrengthen_StrengthenItem3TitleTxt}},
    {BuildType::Desk,
     WindowID::DeskStrengthenPanel,
     WindowID::DeskMainPanel,
     {DeskDevelop::OpenEnterUIPanel, DeskDevelop::UpdateEnterPanel, DeskDevelop::UpdateStrengthenUI,
      DeskDevelop::UpdateMainPanel},
     {TxT::build_DeskEnter_DeskTitleTxt, TxT::build_DeskEnter_DeskStateTitleTxt, TxT::build_DeskEnter_ReadBtnTxt,
      TxT::build_DeskStrengthen_DeskStrengthenTitleTxt, TxT::build_DeskStrengthen_Effect1TitleTxt,
      TxT::build_DeskStrengthen_Effect2TitleTxt}},
    {BuildType::VegetationPool,
     WindowID::VegetationPoolStrengthenPanel,
     WindowID::VegetationPoolMainPanel,
     {VgtaionPoolDevelop::OpenEnterPanel, VgtaionPoolDevelop::UpdateEnterPanel,
      VgtaionPoolDevelop::UpdateStrengthenPanel, VgtaionPoolDevelop::UpdateMainPanel},
     {TxT::build_VegetationPool_TitleTxt,
      TxT::build_VegetationPool_StrengthenStateTitleTxt,
      TxT::build_VegetationPool_TrainBtnTxt,
      TxT{2238},
      TxT{2239},
      {},
      TxT::build_strengthen_EffectTimes1,
      TxT{14015}}},
    {BuildType::WaterPump,
     WindowID::WaterPumpStrengthenPanel,
     std::nullopt,
     {WaterPumpDevelop::OpenEnterPanel, WaterPumpDevelop::UpdateEnterPanel, WaterPumpDevelop::UpdateStrengthenPanel},
     {TxT::build_WaterPumpEnter_WaterPumpTitleTxt,
      TxT::build_WaterPumpEnter_StrengthenStateTitleTxt,
      {},
      TxT::build_WaterPumpStrengthen_WaterPumpStrengthenTitleTxt,
      TxT::build_WaterPumpStrengthen_StrengthenEffectTitleTxt}},
};

}  // namespace

const Facility* Facility::Of(BuildType type) {
  for (const Facility& facility : kAllFacilities) {
    if (facility.type == type) return &facility;
  }
  return nullptr;
}

}  // namespace game
