// A Box is what a script holds of a compiled record, list or object: never a bare address, but a way to find the thing
// anew at each use. So a script that keeps something too long gets an error instead of freed memory.
#pragma once

#include <functional>

#include "engine/script/bridge/State.h"

namespace engine::script {

using Finder = std::function<void*()>;  // throws if the thing is gone

struct Box {
  const Type* type = nullptr;
  Finder find{};
  std::shared_ptr<void> owner{};  // set if the script shares the ownership

  Instance Resolve() const { return InstanceOf(*type, find()); }
  Instance TryResolve() const;  // empty if the thing is gone
};

Finder Lent(lua_State* lua, void* address);  // valid until the present visit ends
Finder Owned(std::shared_ptr<void> owner, void* address);

void PushBox(lua_State* lua, Box box);
void PushEntry(lua_State* lua, Entry* entry);  // always pushes the same Lua value, so it may be a table's key

const Box* BoxAt(lua_State* lua, int index);  // null if the value is something else
const Box& CheckBox(lua_State* lua, int index);

inline constexpr const char* kBoxMetatable = "engine.Box";
inline constexpr const char* kEntryBoxes = "engine.EntryBoxes";

}  // namespace engine::script
