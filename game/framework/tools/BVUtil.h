// BVUtil searches an object and all below it, and has two small conversions.
#pragma once

#include <string>
#include <vector>

#include "engine/script/Value.h"
#include "game/Common.h"

namespace game {

struct BVUtil {
  // ToIntString rounds halves to the even neighbour; nil is 0. It throws if the result is no 32-bit whole number.
  static std::string ToIntString(const script::Value& obj);
  static std::vector<int> GetMinuteAndSecond(int second);

  static Object* GetChildGameObject(Object* gameObject, const std::string& name);
  static Object* GetChildTransform(Object* root, const std::string& name, bool ignoreUnactive);
  static Object* GetChildGameObjectWithTag(Object* root, const std::string& tag, bool ignoreUnactive);

  // GetListComponets also finds components of inactive objects.
  template <class T>
  static std::vector<T*> GetListComponets(const Object* tran) {
    return tran ? tran->GetAllBelow<T>(Inactive::Include) : std::vector<T*>();
  }

  // This form searches one of a character's effects, by its name.
  template <class T>
  static std::vector<T*> GetListComponets(const Object* tran, const std::string& name) {
    return GetListComponets<T>(tran ? tran->FindChild("Effect/" + name) : nullptr);
  }
};

}  // namespace game
