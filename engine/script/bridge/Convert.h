// Values on their way between Lua and compiled code. All of this throws ScriptError and reads tables without their
// metamethods, so no script runs in the middle of a conversion.
#pragma once

#include "engine/script/bridge/Box.h"

namespace engine::script {

// To Lua (Push.cpp).

void PushText(lua_State* lua, std::string_view text);
void PushValue(lua_State* lua, const Value& value);

// Pushes what needs no box: numbers, texts, objects, functions, empty pointers. False for everything else.
bool PushPlain(lua_State* lua, const Type& type, void* address);

// Records, lists and maps stay where they are; the script works on them in place.
void PushInPlace(lua_State* lua, const Type& type, const Finder& find);

// An argument, lent for the present visit.
void PushLent(lua_State* lua, const Type& type, void* address);

// Something the script may keep. Lists and maps become tables.
void PushOwned(lua_State* lua, const Type& type, const std::shared_ptr<void>& value);

// From Lua (Read.cpp).

enum class Fit { None, Loose, Exact };

Fit FitOf(lua_State* lua, int index, const Type& type);
void Read(lua_State* lua, int index, const Type& type, void* place);
bool TryRead(const Reference& value, const Type& type, void* place);
Value ReadValue(lua_State* lua, int index);
std::string_view TextAt(lua_State* lua, int index);

// The compiled thing itself, if the value is a box of that type or of one derived from it.
void* AddressIn(lua_State* lua, int index, const Type& type);

// What answers for the members that an object's own class lacks; empty for most.
Instance OtherHalfOf(Instance object);

int RawField(lua_State* lua, int table, std::string_view name);  // pushes it and gives its Lua type
lua_Integer PushSortedKeys(lua_State* lua, int table);           // as a list; gives their number
std::string Describe(lua_State* lua, int index);

bool IsPointer(const Type& type);
bool StorePointer(const Type& type, void* place, Instance object, const std::shared_ptr<void>& owner);
bool CopyOf(const Type& type, void* to, const void* from);  // false if its insides are unknown
double LoadFloat(const Type& type, const void* place);
void StoreFloat(const Type& type, void* place, double value);

// Types with a conversion of their own (Special.cpp).

struct Special {
  TypeGetter type = nullptr;
  void (*push)(lua_State*, void* value) = nullptr;  // none: in a box
  Fit (*fit)(lua_State*, int index) = nullptr;
  void (*read)(lua_State*, int index, void* place) = nullptr;
};

const Special* SpecialFor(const Type& type);

// JSON values as tables and back (JsonTables.cpp).
std::span<const Special> JsonSpecials();

// A Lua function as a routine (Routines.cpp).
Routine RoutineOfFunction(lua_State* lua, int index);

}  // namespace engine::script
