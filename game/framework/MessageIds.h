// The ids of all messages on the bus: one group per window or feature, used as `UIMsgBoxTip::Show`.
// The groups and their members stand in MessageGroups.h.
#pragma once

#include <cstdint>

namespace game {

using MsgId = uint16_t;

// The ids are divided into areas of this size.
inline constexpr int kMsgSpan = 3000;

enum class ManagerID {
  LuaManager = 0,
  LNetManger = kMsgSpan,
  LUIManager = 2 * kMsgSpan,
  LNPCManager = 3 * kMsgSpan,
  LCharacterManager = 4 * kMsgSpan,
  LAssetManager = 5 * kMsgSpan,
  LGameManager = 6 * kMsgSpan,
  LDataManager = 7 * kMsgSpan,
  LAudioManager = 8 * kMsgSpan,
  LDBManager = 9 * kMsgSpan,
  NetManager = 12 * kMsgSpan,
  UIManager = 13 * kMsgSpan,
  NPCManager = 14 * kMsgSpan,
  CharacterManager = 15 * kMsgSpan,
  AssetManager = 16 * kMsgSpan,
  GameManager = 17 * kMsgSpan,
  DataManager = 18 * kMsgSpan,
  AudioManager = 19 * kMsgSpan,
  DBManager = 20 * kMsgSpan,
};

// `Beyond` follows the last member, so a group that outgrows its range does not compile.
#define MESSAGE_GROUP(Group, first, last, ...)                                               \
  struct Group {                                                                             \
    enum Id : MsgId { Initial = first, __VA_ARGS__ __VA_OPT__(, ) Beyond, MaxValue = last }; \
    static_assert(Beyond <= MaxValue);                                                       \
  };
#define MESSAGE_SECTION(Section, first, last) MESSAGE_GROUP(Section, first, last)
#include "game/framework/MessageGroups.h"
#undef MESSAGE_SECTION
#undef MESSAGE_GROUP

}  // namespace game
