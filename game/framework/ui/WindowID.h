// WindowID lists the ids by which windows are opened. They come from WindowList.h.
#pragma once

#include "engine/core/Type.h"

namespace game {

#define WINDOW(name, id, ...) UNLISTED(name, id)
#define RETIRED WINDOW

enum class WindowID : uint16_t {
#define UNLISTED(name, id) name = id,
#include "game/framework/ui/WindowList.h"
#undef UNLISTED
};

// These functions stand for the macro ENUM, and use the same list.
constexpr const char* EnumTypeName(WindowID) {
  return "WindowID";
}

constexpr auto EnumMemberList(WindowID) {
  return std::to_array<engine::EnumMember>({
#define UNLISTED(name, id) {#name, id},
#include "game/framework/ui/WindowList.h"
#undef UNLISTED
      {}});
}

#undef RETIRED
#undef WINDOW

inline constexpr WindowID kLoadingWindow{100};  // the one window whose id has no name

}  // namespace game
