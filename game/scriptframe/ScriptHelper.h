// ScriptHelper makes typed things for scripts. A type is its name: "int", "float", "bool", "string", a class that
// scripts know, one of the two registered callback types "call_empty" and "call_int_string_string", or a list,
// dictionary or callback of such: "List<int>".
#pragma once

#include "engine/script/Value.h"
#include "game/Common.h"
#include "game/core/Singleton.h"

namespace game {
namespace scriptframe {

template <class... A>
using Callback = Action<A...>;

struct ScriptHelper {
  using TypeNames = std::vector<std::string>;

  static Component* AddMissingComponent(Object& go, const std::string& cmp);

  // Compiled code cannot make generic types while it runs, and need not: a script's table or function converts to any
  // list, dictionary or callback that a method takes. So these functions return tables, and types that are only names.
  static script::Value CreateArrayInstance(const std::string& itemType, int itemCount);
  static script::Value CreateListInstance(const std::string& itemType);
  static script::Value CreateDictionaryInstance(const std::string& keyType, const std::string& valueType);
  static std::string MakeGenericListType(const std::string& itemType);
  static std::string MakeGenericDictionaryType(const std::string& keyType, const std::string& valueType);
  static std::string MakeGenericActionType(const TypeNames& paramTypes);  // throws for more than three
  static std::string MakeGenericCallbackType(const TypeNames& paramTypes);

  // CreateActionDelegate returns the method of an object, or the static one of a class, as a function of these
  // parameters.
  static script::Callable CreateActionDelegate(const script::Value& target, const std::string& methodName,
                                               const TypeNames& paramTypes);
  static script::Callable CreateCallbackDelegate(const script::Value& target, const std::string& methodName,
                                                 const TypeNames& paramTypes);

  // CastFunction and CastTable return nil, and report it, if the name is not registered.
  static script::Value CastFunction(const std::string& typeName, const script::Value& function);
  static script::Value CastTable(const std::string& typeName, const script::Value& table);

  // A value that cannot be converted is reported; CastType then returns it as it is, and TryCastType nothing.
  static script::Value CastType(const std::string& castType, const script::Value& valueObj);
  static std::optional<script::Value> TryCastType(const std::string& castType, const script::Value& valueObj);
};

struct EngineObjectExtention {
  static bool IsNull(const script::Value& object) { return object.IsNil(); }
};

namespace CustomDataStruct {

// After every scene load, Helper releases the callbacks and values that only the scripts' garbage still holds.
class Helper : public MonoSingleton<Helper> {
 public:
  FIELDS(Helper)

  static void Startup() { Instance(); }

 protected:
  void Init() override;

 private:
  Subscription sceneLoaded_;
};

}  // namespace CustomDataStruct

}  // namespace scriptframe

using scriptframe::ScriptHelper;

}  // namespace game
