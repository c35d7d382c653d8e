// TableRules tells the checker what the columns of the design tables mean. A "#" in a name stands for the digits 0 to
// 5.
#pragma once

#include <string_view>

#include "game/data/tables/rows/Buildings.h"
#include "game/data/tables/rows/Table.h"

namespace game::rules {

// Link is a column that holds a key of another table, or 0 for none.
struct Link {
  TableId table;
  std::string_view column;
  TableId target;
};

using enum TableId;

inline constexpr Link kLinks[] = {
    {AchievementFixData, "achieveNum", AchieveIconFixData},
    {AchievementFixData, "mailId", MailFix},
    {AchievementFixData, "place", BuildingFix},
    {AliveDaysFixData, "bounsId", BounsDataFix},
    {BuildingFix, "BuildingLvID", BuildingLvFix},
    {BuildingLvFix, "BuildingId", BuildingFix},
    {BuildingLvFix, "PreBuildingLvID", BuildingLvFix},
    {BuildingLvFix, "NextBuildingLvID", BuildingLvFix},
    {BuildingLvSpecialFix, "BuildingLvID", BuildingLvFix},
    {BuildingLvSpecialFix, "BuildingID", BuildingFix},
    {CarAdaptFixedData, "nextID", CarAdaptFixedData},
    {DefenseGateFix, "id", BuildingLvFix},
    {EquipFix, "DropThingId", Thing_3EqFix},
    {GuestFix, "TalkID", BuildNpcTalkFix},
    {Item_1PiFix, "buffId", PVPBuffFix},
    {Item_1PiFix, "EffectID", ItemEffectFix},
    {Item_22DIYPiFix, "EffectID", PillEffectFixedData},
    {Item_2MiFix, "splitBounsID", BounsDataFix},
    {Item_30ArmEmblem_FixedData, "nextID", Item_30ArmEmblem_FixedData},
    {Item_31ArmParts_FixedData, "nextID", Item_31ArmParts_FixedData},
    {MailFix, "bonusId", BounsDataFix},
    {MonsterFix, "modelFixPVP", ModelFix},
    {MonsterFix, "modelFixPVE", ModelFix},
    {OemMissionFixed, "buildingID", BuildingFix},
    {OemMissionFixed, "characterID", RoleFix},
    {OemOrderFixedData, "buildingID", BuildingFix},
    {OfflineBuildingFixedData, "BuildingID", BuildingFix},
    {RoleFix, "weaponID", WeaponFix},
    {RoleFix, "modelFixPVP", ModelFix},
    {RoleFix, "modelFixPVE", ModelFix},
    {RMBShopFix, "PurchaseID", ChargeShopFix},
    {ShopItemFix, "ShopID", ShopFix},
    {ShopWeaponFix, "TradeID", ShopItemFix},
    {Thing_1PhFix, "thingBonusID", BounsDataFix},
    {Thing_2ArFix, "thingArmsID", WeaponFix},
    {Thing_3EqFix, "thingEquipID", EquipFix},
    {Thing_4PiFix, "thingBonusID", BounsDataFix},
    {Thing_5SeFix, "thingBonusID", BounsDataFix},
    {Thing_7PoFix, "targetID", Thing_7PoFix},
    {Thing_OffLineFix, "thingBonusConfigID", BonusConfigFix},
    {WeaponFix, "composeId", WeaponFix},
};

// CommonLink is a column that means the same in every table that has it.
struct CommonLink {
  std::string_view column;
  TableId target;
};

inline constexpr CommonLink kCommonLinks[] = {
    {"CrushBonusID", BonusCrushFix},
    {"modelFixCollider", ModelFix},
    {"modelFixTrigger", ModelFix},
};

// KindAndId is a pair of columns that name an item or an arm by its kind and its id, in every table that has both.
struct KindAndId {
  std::string_view kind;
  std::string_view id;
};

inline constexpr KindAndId kItemColumns[] = {
    {"build#Type", "BuildMat#"},
    {"LvUP#Type", "LvUPMat#"},
    {"FixMat#Type", "FixMat#"},
    {"needItem#Type", "needItem#"},
    {"Mat#Type", "Mat#"},
    {"Mat#Type", "Mat#ID"},
    {"item#Type", "item#ID"},
    {"Item#Type", "Item#ID"},
    {"ItemType", "ItemID"},
    {"itemType", "itemID"},
    {"NeedItemType", "NeedItemID"},
    {"FieldBonusType", "FieldBonusID"},
    {"FusionItemType", "FusionItemID"},
    {"enhanceItemType", "enhanceItemID"},
    {"upgradeItemType", "upgradeItemID"},
    {"GetItemType", "GetItemID"},
    {"YitemType", "YitemID"},
    {"ProductType", "ProductID"},
    {"bonusType", "bonusID"},
    {"keyType", "keyID"},
    {"TicketType", "TicketId"},
};

inline constexpr KindAndId kArmColumns[] = {{"ArmType", "EquipID"}, {"ArmType", "WeaponID"}};

struct AtlasAndSprite {
  std::string_view atlas;
  std::string_view sprite;
};

inline constexpr AtlasAndSprite kIconColumns[] = {
    {"Atlas", "Sprite"},
    {"atlasName", "iconName"},
    {"atlasName", "blackiconname"},
    {"atlasName", "greeniconname"},
    {"atlasName", "circleIconName"},
    {"bigIconAtlasName", "bigIconSpriteName"},
    {"AtlasName", "SpriteName"},
    {"AtlasName", "IconName"},
    {"bgAtlasName", "bgIconName"},
    {"BGAtlasName", "BGIconName"},
    {"CoverAtlasName", "CoverAtlasIcon"},
    {"coverAtlas", "coverIcon"},
    {"SceneIconAltas", "SceneIconSprite"},
    {"achieveAtlas", "achieveIcon"},
    {"PayAtlas", "PayIcon"},
};

// FileColumns are columns that name a file: the pattern is filled with the two cells. CheckBuildingFigures also checks
// the figures of buildings.
struct FileColumns {
  std::string_view pattern;
  std::string_view name;
  std::string_view folder{};
};

inline constexpr FileColumns kFileColumns[] = {
    {"{1}{0}.json", "GuestName", "GuestPath"},
    {"{1}{0}.json", "VehiclesName", "VehiclesPath"},
    {"{1}{0}.json", "modelName", "modelRoot"},
    {"AudioClips/BGM/{0}.ogg", "DiscAssets"},
};

// The columns that the game divides by.
struct Column {
  TableId table;
  std::string_view name;
};

inline constexpr Column kDivisors[] = {
    {BuildingEnhanceFixData, "WorkEfficiency"},
    {BuildingLvFix, "HP"},
    {BuildingLvFix, "TimeSavingRate"},
    {BioLevelFix, "Wrk"},
};

// All other text columns, except for the icons, are shown to players and must be translated.
inline constexpr std::string_view kUntranslatedColumns[] = {
    "Prefab",    "GuestPath",   "GuestName", "VehiclesPath", "VehiclesName", "DiscAssets",  "modelName",
    "modelRoot", "dropName",    "SceneName", "SafeBonus",    "RandomBonus",  "configValue", "buffMutex_Str",
    "potency",   "ShowSceneID", "Condition", "noiseName",    "parmName",     "counts",      "way",
};

inline constexpr TableId kUntranslatedTables[] = {ConfigFix,    ParameterFix,      MonsterWavesFix,
                                                  RoleStateFix, SensitiveWordsFix, WindowFix};

// RowRange is a range of rows that code asks for by number.
struct RowRange {
  TableId table;
  int first;
  int last;
};

inline constexpr RowRange kRequiredRows[] = {
    {BuildingEnhanceFixData, 1001, 1005},
    {BuildingFix, 1011, 1032},
    {BuildingFix, 1050, 1056},
    {BuildingLvFix, 5401, 5401},
    {ConfigFix, 10019, 10020},
    {ConfigFix, 10025, 10026},
    {ConfigFix, 10028, 10028},
    {ConfigFix, 10032, 10032},
    {ConfigFix, 10070, 10070},
    {ConfigFix, 10086, 10087},
    {ConfigFix, 10090, 10090},
    {ConfigFix, 10104, 10104},
    {ConfigFix, 10137, 10138},
    {ConfigFix, 10142, 10145},
    {DiscDataFix, 1001, 1001},
    {Item_12FuFix, 1001, 1001},
    {Item_50OtherFixData, 1001, 1002},
    {MarchMissionFix, 5000, 5000},
    {MarchMissionFix, 7001, 7002},
    {MessageCenterFix, 1001, 1025},
    {MonsterLevelFix, 1001, 1005},
    {PVEPortalFix, 1001, 1001},
    {RoleFix, 1001, 1004},
    {TowerFixedData, 1, 5},
    {WeaponFix, 1000, 1000},
    {WeaponQualityFixedData, 1001, 1002},
    {WeekFix, 1001, 1007},
    {WorkLevelFixData, 1001, 1005},
};

inline constexpr std::string_view kLanguages[] = {"ZH_CN"};  // besides the tables' own English

// The column for designers' remarks. It is allowed in any row, and no code reads it.
inline constexpr std::string_view kRemarkColumn = "note";

}  // namespace game::rules
