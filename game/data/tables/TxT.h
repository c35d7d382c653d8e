// The ids of the texts that code knows by name. TxTExtensions.h turns them into words.
#pragma once

#include <cstdint>

#include "engine/core/Type.h"

namespace game {

enum class TxT : int32_t {
#define TEXT(name, id) name = id,
#include "game/data/tables/TxTList.def"
#undef TEXT
};

// What ENUM would state, had it room for so many.
constexpr const char* EnumTypeName(TxT) {
  return "TxT";
}

template <class = void>
constexpr auto EnumMemberList(TxT) {
  return std::to_array<engine::EnumMember>({
#define TEXT(name, id) {#name, id},
#include "game/data/tables/TxTList.def"
#undef TEXT
      {}});
}

}  // namespace game
