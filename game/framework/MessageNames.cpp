// Describes every message group as an enumeration, by reading its line of MessageGroups.h as text.
#include "game/framework/MessageNames.h"

#include "game/Common.h"
#include "game/framework/MessageIds.h"

namespace game {
namespace {

constexpr size_t Commas(std::string_view text) {
  return std::count(text.begin(), text.end(), ',');
}

// "Initial = 5, Show, Hide = 9," as the compiler numbers it. Like every list of members, it ends with an empty one.
template <size_t kCount>
constexpr std::array<EnumMember, kCount + 1> ReadMembers(std::string_view list) {
  std::array<EnumMember, kCount + 1> members{};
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

}  // namespace

#define MESSAGE_SECTION(Section, first, last) MESSAGE_GROUP(Section, first, last)

#define MESSAGE_GROUP(Group, first, last, ...)                                                                       \
  constexpr const char* EnumTypeName(Group::Id) {                                                                    \
    return #Group;                                                                                                   \
  }                                                                                                                  \
  constexpr auto EnumMemberList(Group::Id) {                                                                         \
    constexpr std::string_view kList = "Initial = " #first "," #__VA_ARGS__ __VA_OPT__(",") "MaxValue = " #last ","; \
    return ReadMembers<Commas(kList)>(kList);                                                                        \
  }
#include "game/framework/MessageGroups.h"
#undef MESSAGE_GROUP

void RegisterMessageGroups(TypeTable& types) {
#define MESSAGE_GROUP(Group, ...) types.Add<Group::Id>();
#include "game/framework/MessageGroups.h"
}

}  // namespace game
