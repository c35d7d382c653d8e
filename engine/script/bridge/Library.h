// Library.h fills a new machine's globals: Lua's own libraries, the classes, and the few functions of the bridge.
#pragma once

#include "engine/script/bridge/State.h"

namespace engine::script {

void OpenLibrary(lua_State* lua);
void OpenSystem(lua_State* lua);  // see Machine

// OpenMembers sets how boxes and classes answer to `.`, `[]`, `#` and `pairs` (Members.cpp).
void OpenMembers(lua_State* lua);
void PushClass(lua_State* lua, const ScriptClass& pushed);
const ScriptClass* ClassAt(lua_State* lua, int index);  // null if the value is something else

// kPrelude is the part of the library that is written in Lua (Prelude.cpp).
extern const std::string_view kPrelude;

}  // namespace engine::script
