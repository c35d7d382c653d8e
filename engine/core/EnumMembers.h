// MembersOf returns all members of an enumeration that states them with ENUM, for loops over them.
#pragma once

#include <vector>

#include "engine/core/Type.h"

namespace engine {

template <class E>
std::vector<E> MembersOf() {
  std::vector<E> members;
  for (const EnumMember& member : TypeOf<E>().members) members.push_back(static_cast<E>(member.value));
  return members;
}

}  // namespace engine
