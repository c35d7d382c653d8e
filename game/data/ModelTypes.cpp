#include "game/data/ModelTypes.h"

#include "game/data/DynamicData.h"
#include "game/data/GameData.h"
#include "game/data/depot/RolePickItemData.h"
#include "game/data/local/LocalStorage.h"
#include "game/data/local/PrefSetting.h"

namespace game {

void RegisterModelTypes(TypeTable& types) {
  types.Add<GameData, DynamicData, NetClientData, NetBuildingsData, NetDepotData, NetHeroData, NetNoticeData,
            NetMarchMissionData, NetDungeonData>();
  types.Add<JsonObject, JsonNetFlag, PrefSetting, LANG, LocalStorage>();
  types.Add<LoginInfo, PlayerInfo, DayType, UserInfo, UserResource, DayNet, DayResponse, StaminaNet, GuestNet,
            SalvationNet, BgmData_PlayerInfo, OfflineHistoryNet>();
  types.Add<BuildingsInfo, BuildingNet, BuildingProcessNet, AppointedPersonResponse, RepairBuildNet, BuildStatusPush,
            BuildingFuelNet, BuildTimeCheckResponse, DispelInfo, DispelNet, NightResultInfo, NightResultNet,
            BuildingInfoPartNet, TowerProduceInfo, TowerCoreNet>();
  types.Add<HerosInfo, HeroAttribute, HeroLockState, HeroPerformanceType, HeroNet, PropNet, HeroActivityNet,
            ActivityType, NpcMsgBase, NpcAiState, TaskType, HeroEatPillInfo, HeroEatPillTimeLimitNet, LimitType,
            TrainInfo, TrainItemNet, TrainType, TrainData_Train, TrainData_Drug, TrainData_Emblem, TrainData_Read,
            TrainData_WorkLevel>();
  types.Add<DepotInfo, DepotDataBase, DepotDataHelper, ItemNet, RolePickItemData, ShopInfo, ShopItemNet, ArmInfo,
            ArmData, WeaponNet, WeaponPvpNet, ArmEquipDataInfo, ArmEquipDataNet, EquipmentBaseType, EmblemInfo,
            BadgeNet>();
  types.Add<MarchMissionInfo, MarchMissionNet, MarchInfoNet, MissionCountNet, MissionHistory, PortalInfo, DungeonInfo,
            CarNet, RelayInfo>();
  types.Add<DungeonHeroNet, DungeonFinishData, PVEFinishStatus, ItemUtil, ItemNumData, RelayRoleNet, RoleControl,
            Prop_PVP, EquipShowType, WeaponState, PassiveSkillType, PartType, RoleNewEquipData, PartsNetData,
            SkillNetData, RolePassiveSkillData>();
  types.Add<AchievementInfo, AchievementNet, AliveDaysInfo, EmailInfo, EmailItemShow, MessageCenterInfo, RankInfo,
            RankNet>();
}

}  // namespace game
