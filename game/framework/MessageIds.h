// The ids of all messages on the bus: one group per window or feature, used as `UIMsgBoxTip::Show`. MessageGroups.h
// lists the groups that scripts have always known. A new group belongs in the header of its own area, with numbers from
// that area's block (CONTRIBUTING.md). Its source file has TYPES(Harvest::Id) if scripts are to name it:
//   MESSAGE_GROUP(Harvest, 41200, 41209, Ripe, Reaped)
#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <string_view>

#include "engine/core/Type.h"

namespace game {

using MsgId = uint16_t;

// kMsgSpan is the size of the areas into which the ids are divided.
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

namespace message_names {

constexpr size_t Commas(std::string_view text) {
  return std::count(text.begin(), text.end(), ',');
}

// ReadMembers reads "Initial = 5, Show, Hide = 9," and numbers the members as the compiler does. Like every list of
// members, the result ends with an empty one.
template <size_t kCount>
constexpr std::array<engine::EnumMember, kCount + 1> ReadMembers(std::string_view list) {
  std::array<engine::EnumMember, kCount + 1> members{};
  int64_t value = 0;
  for (size_t i = 0; i < kCount; ++i) {
    std::string_view item = list.substr(0, list.find(','));
    list.remove_prefix(item.size() + 1);
    item.remove_prefix(item.find_first_not_of(' '));
    const std::string_view name = item.substr(0, item.find(' '));
    value = item.find('=') == item.npos ? value + 1 : 0;
    for (char c : item.substr(name.size())) {
      if (c >= '0' && c <= '9') value = 10 * value + (c - '0');
    }
    members[i] = {name, value};
  }
  return members;
}

}  // namespace message_names

// `Beyond` follows the last member, so that a group which outgrows its range does not compile. For scripts the group is
// described as an enumeration, by reading this line as text.
#define MESSAGE_GROUP(Group, first, last, ...)                                                            \
  struct Group {                                                                                          \
    enum Id : MsgId { Initial = first, __VA_ARGS__ __VA_OPT__(, ) Beyond, MaxValue = last };              \
    static_assert(Beyond <= MaxValue);                                                                    \
    static constexpr std::string_view kList =                                                             \
        "Initial = " #first "," #__VA_ARGS__ __VA_OPT__(",") "MaxValue = " #last ",";                     \
    friend constexpr const char* EnumTypeName(Id) { return #Group; }                                      \
    template <class Self = Group>                                                                         \
    friend constexpr auto EnumMemberList(Id) {                                                            \
      return ::game::message_names::ReadMembers<::game::message_names::Commas(Self::kList)>(Self::kList); \
    }                                                                                                     \
  };
#define MESSAGE_SECTION(Section, first, last) MESSAGE_GROUP(Section, first, last)
#include "game/framework/MessageGroups.h"
#undef MESSAGE_SECTION

}  // namespace game
