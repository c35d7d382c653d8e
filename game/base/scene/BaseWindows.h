// The windows that belong to the base: loaded with it, so that none opens with a hitch, and deleted with it.
#pragma once

#include "game/framework/ui/WindowID.h"

namespace game {

struct BaseWindows {
  using enum WindowID;

  // clang-format off
  static constexpr WindowID kReadied[] = {
      MainPanel, BuildEmail, BuildEmailShow, SmallTalkPanel, MsgTip, ProgressBar, BuildConstruction, WorkSuggestTips,
      WorkSuggestMeeting, Construct, WarehousePanel, Emblem, ArmDepot, BaseBuild, Rank, GM, Shop, HotelProfile,
      RoleInfoPanel, RedarPanel, RoleState, UserNickName, BuildShowTime, BuildObj, BuildOpinion, Chat, Store,
      RoleBloodBarOtherPanel, NightBeginePanel, NightMainPanel,
      NightDefenceModelPanel, NightDefenceResultPanel, ResolveRubbishPanel, MakeComponentPanel, MakeFoodPanel,
      MakeDrugPanel, ReadingPanel, TrainPanel, TreatPanel, AddFuelPanel, RoleInfoPanel_NEW, MakeEquipPanel,
      SeedingPanel, GramophonePanel, AchievementPanel, MessageLogPanel, MessageCenterPanel, PBOverpraft,
      RepairToolShopPanel, BuildReliefPanel, SurvivalRewardPanel, BuildItemListPanel, PVEMapPanel, PVECarTrunkPanel,
      CarUpPanel, GasBonusPanel, SignalTowerProducePanel, SignalTowerCorePanel, EquipDataPanel, EquipDataDescPanel,
      TreatMentEnterPanel, TreatMentStrengthenPanel, TreatMentMainPanel, DeskEnterPanel, DeskMainPanel,
      DeskStrengthenPanel, TrainEnterPanel, TrainMainPanel, TrainStrengthenPanel, VegetationPoolEnterPanel,
      VegetationPoolMainPanel, VegetationPoolStrengthenPanel, VegetationPoolSeedPanel, WaterPumpEnterPanel,
      WaterPumpStrengthenPanel, ConstructAgent, LogStatisticsPanel, GuestDetailedInfos};

  static constexpr WindowID kDeleted[] = {
      RoleBloodBarOtherPanel, NightBeginePanel, NightMainPanel, NightDefenceModelPanel, NightDefenceResultPanel,
      MainPanel, BuildEmail, BuildEmailShow, SmallTalkPanel,
      MsgTip, ProgressBar, BuildConstruction, WorkSuggestTips, WorkSuggestMeeting, Construct, WarehousePanel, Emblem,
      ArmDepot, Input, BaseBuild, TeachLogPanel, Rank, GM, Shop, HotelProfile, RoleInfoPanel, RedarPanel, RoleState,
      UserNickName, BuildShowTime, BuildObj, BuildOpinion, Chat, Store, Equip, ResolveRubbishPanel, MakeComponentPanel,
      MakeFoodPanel, MakeDrugPanel, ReadingPanel, TrainPanel, TreatPanel, AddFuelPanel, RoleInfoPanel_NEW,
      MakeEquipPanel, SeedingPanel, GramophonePanel, RoleSelectPanel, AchievementPanel, MessageLogPanel,
      MessageCenterPanel, PBOverpraft, RepairToolShopPanel, TeachTalkPanel, TeachMainPanle, ConstructPanel_Teach,
      RepairTools_Teach, BuildReliefPanel, SurvivalRewardPanel, BuildItemListPanel, AdvicePanel, CarUpPanel,
      NewAchievementPanel, GasBonusPanel, EquipDataPanel, EquipDataDescPanel, ConstructAgent, SignalTowerProducePanel,
      SignalTowerCorePanel, TreatMentEnterPanel, TreatMentStrengthenPanel, TreatMentMainPanel, DeskEnterPanel,
      DeskMainPanel, DeskStrengthenPanel, TrainEnterPanel, TrainMainPanel, TrainStrengthenPanel,
      VegetationPoolEnterPanel, VegetationPoolMainPanel, VegetationPoolStrengthenPanel, VegetationPoolSeedPanel,
      WaterPumpEnterPanel, WaterPumpStrengthenPanel, LogStatisticsPanel, GuestDetailedInfos, StarvePanel,
      ConstructControl, ConstructControl_CrushMachine, ConstructControl_CraftsmanTable, ConstructControl_Cook,
      ConstructControl_BiochemicalTable, ConstructControl_WeaponFactory, ConstructControl_Rubbish,
      ConstructControl_DefenseDoor, ConstructControl_SignalTower, ConstructControl_Car, UsePill};
  // clang-format on
};

}  // namespace game
