// Names the message ids for scripts, which write them as the game does: UIMsgBoxTip.Show.
#include "game/Common.h"
#include "game/framework/MessageIds.h"

namespace game {

// MessageGroups.h is included a second time here, now with a macro that turns each group into one
// `types.Add` call, so the list must not have an include guard. The first and last ids are
// swallowed by the `...`.
static void AddMessageGroups(TypeTable& types) {
#pragma push_macro("MESSAGE_GROUP")
#undef MESSAGE_GROUP
#define MESSAGE_GROUP(Group, ...) types.Add<Group::Id>();
#define MESSAGE_SECTION MESSAGE_GROUP
#include "game/framework/MessageGroups.h"
#undef MESSAGE_SECTION
#pragma pop_macro("MESSAGE_GROUP")
}

TYPES_BY(AddMessageGroups);

// This puts the namespace constant into a struct as a static member, so that Expose can be given a
// member's address.
struct MessageAreas {
  static constexpr int MsgSpan = kMsgSpan;
};
const bool kMessageAreasExposed = script::Expose<&MessageAreas::MsgSpan>("Config");

ENUM(ManagerID, LuaManager, LNetManger, LUIManager, LNPCManager, LCharacterManager, LAssetManager, LGameManager,
     LDataManager, LAudioManager, LDBManager, NetManager, UIManager, NPCManager, CharacterManager, AssetManager,
     GameManager, DataManager, AudioManager, DBManager)
TYPES(ManagerID);

}  // namespace game
