// Convert.h moves values between Lua and compiled code. All of its functions throw ScriptError and read tables without
// their metamethods, so no script runs in the middle of a conversion.
#pragma once

#include "engine/script/bridge/Box.h"

namespace engine::script {

// To Lua (Push.cpp):

void PushText(lua_State* lua, std::string_view text);
void PushValue(lua_State* lua, const Value& value);

// PushPlain pushes what needs no box: numbers, texts, objects, functions, empty pointers. It returns false for
// everything else.
bool PushPlain(lua_State* lua, const Type& type, void* address);

// PushInPlace leaves records, lists and maps where they are; the script works on them in place.
void PushInPlace(lua_State* lua, const Type& type, const Finder& find);

// PushLent pushes an argument, which is lent for the present visit.
void PushLent(lua_State* lua, const Type& type, void* address);

// PushOwned pushes a value that the script may keep. Lists and maps become tables.
void PushOwned(lua_State* lua, const Type& type, const std::shared_ptr<void>& value);

// From Lua (Read.cpp):

enum class Fit { None, Loose, Exact };

Fit FitOf(lua_State* lua, int index, const Type& type);
void Read(lua_State* lua, int index, const Type& type, void* place);
bool TryRead(const Reference& value, const Type& type, void* place);
Value ReadValue(lua_State* lua, int index);
std::string_view TextAt(lua_State* lua, int index);

// AddressIn returns the compiled thing itself, if the value is a box of that type or of one derived from it.
void* AddressIn(lua_State* lua, int index, const Type& type);

// OtherHalfOf returns the object that answers for members that the object's own class lacks. Most objects have none.
Instance OtherHalfOf(Instance object);

int RawField(lua_State* lua, int table, std::string_view name);  // pushes the field and returns its Lua type
lua_Integer PushSortedKeys(lua_State* lua, int table);           // pushes the keys as a list and returns their number
std::string Describe(lua_State* lua, int index);

bool IsPointer(const Type& type);
bool StorePointer(const Type& type, void* place, Instance object, const std::shared_ptr<void>& owner);
bool CopyOf(const Type& type, void* to, const void* from);  // false if the type's contents are unknown
double LoadFloat(const Type& type, const void* place);
void StoreFloat(const Type& type, void* place, double value);

// Types with a conversion of their own (Special.cpp):

struct Special {
  TypeGetter type = nullptr;
  void (*push)(lua_State*, void* value) = nullptr;  // null: in a box
  Fit (*fit)(lua_State*, int index) = nullptr;
  void (*read)(lua_State*, int index, void* place) = nullptr;
};

const Special* SpecialFor(const Type& type);

// JsonSpecials converts JSON values to tables and back (JsonTables.cpp).
std::span<const Special> JsonSpecials();

// RoutineOfFunction returns a Lua function as a routine (Routines.cpp).
Routine RoutineOfFunction(lua_State* lua, int index);

}  // namespace engine::script
