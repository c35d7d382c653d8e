// InfoOf describes each table. This is the one file that includes all row types.
#include "engine/scene/TypeTable.h"
#include "game/Common.h"
#include "game/data/depot/ArmRecords.h"
#include "game/data/rules/Matches.h"
#include "game/data/tables/AnyTable.h"
#include "game/data/tables/TxT.h"
#include "game/data/tables/rows/AllRows.h"
#include "game/data/tables/rows/ArmTypes.h"
#include "game/data/tables/rows/BuildType.h"
#include "game/data/tables/rows/Config.h"
#include "game/data/tables/rows/EmblemTypes.h"
#include "game/data/tables/rows/HeroPROP.h"
#include "game/data/tables/rows/IdentityValueType.h"
#include "game/data/tables/rows/ItemType.h"

namespace game {

constexpr TableInfo kTables[] = {
#define TABLE(Row, path, key) {path, #key, engine::TypeOf<Row>},
#include "game/data/tables/rows/TableList.def"
#undef TABLE
};

const TableInfo& InfoOf(TableId id) {
  return kTables[size_t(id)];
}

static void AddRowTypes(TypeTable& types) {
#define TABLE(Row, path, key) types.Add<Row>();
#include "game/data/tables/rows/TableList.def"
#undef TABLE
}

TYPES_BY(AddRowTypes);
TYPES(ItemInfo, ItemType);

TYPES(Config);

TYPES(TxT);

TYPES(IdentityValueType);

TYPES(BuildType, BuildState, BuildFunc);

TYPES(HeroPROP);

TYPES(ArmWeaponType, ArmRareType, ArmAbilityType);

TYPES(EmblemType, BadgeType);

TYPES(MessageCenterID, Item_15DetauledType, Purpose, RoleProperties, BuildHpState, BuildStateCheck_HPAdviceData);

TYPES_BY([](TypeTable& types) { types.AddAs<EquipmentBaseType>("ArmType"); });

}  // namespace game
