// TxT lists the ids of the texts that code knows by name. TxTExtensions.h returns the texts.
#pragma once

#include <cstdint>

#include "engine/core/Type.h"

namespace game {

enum class TxT : int32_t {
#define TEXT(name, id) name = id,
#include "game/data/tables/TxTList.def"
#undef TEXT
};

// These two functions stand for the macro ENUM, which cannot take so many members.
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
