/*
 * Searches object trees by name, tag or component class, and turns script values and seconds into
 * simpler forms. The name and tag searches share one recursive walk. The component lists for
 * scripts start from the template in the header and then filter by class name. A null object gives
 * null or an empty list.
 */
#include "game/framework/tools/BVUtil.h"

#include "engine/core/Strings.h"
#include "engine/scene/ComponentCast.h"

namespace game {
namespace {

// The walk is depth first and tests a node before its children, so the root itself can match and
// the first match wins. With ignoreUnactive, an inactive node hides everything below it too.
// `label` points to the member to compare.
Object* Search(Object* node, std::string Object::*label, const std::string& wanted, bool ignoreUnactive) {
  if (!node || (ignoreUnactive && !node->IsActive())) return nullptr;
  if (node->*label == wanted) return node;
  for (int i = 0; i < node->ChildCount(); ++i)
    if (Object* found = Search(&node->Child(i), label, wanted, ignoreUnactive)) return found;
  return nullptr;
}

// GetListComponets for scripts, which name the class last.
struct ComponentLists {
  static std::vector<Component*> GetListComponets(const Object* tran, const std::string& className) {
    // The class is only a name here and cannot be a template argument, so every component is
    // collected first and the others are dropped.
    std::vector<Component*> found = BVUtil::GetListComponets<Component>(tran);
    std::erase_if(found, [&className](const Component* component) { return !IsA(*component, className); });
    return found;
  }

  static std::vector<Component*> GetListComponets(const Object* tran, const std::string& name,
                                                  const std::string& className) {
    // A missing effect is passed on as null, which gives an empty list.
    return GetListComponets(tran ? tran->FindChild("Effect/" + name) : nullptr, className);
  }
};

using Components = std::vector<Component*>;
const bool kComponentListsExposed =
    script::Expose<script::overload<Components(const Object*, const std::string&)>(&ComponentLists::GetListComponets),
                   script::overload<Components(const Object*, const std::string&, const std::string&)>(
                       &ComponentLists::GetListComponets)>("BVUtil");

}  // namespace

std::string BVUtil::ToIntString(const script::Value& obj) {
  HOOK(&BVUtil::ToIntString, obj);
  if (obj.Is<bool>()) return obj.As<bool>() ? "1" : "0";
  // `whole` stays empty for a number out of range, which leads to the throw below. The range is
  // tested before the cast, because casting a double that does not fit an int is undefined. NaN
  // fails both comparisons and so throws too. By the usual rounding 2.5 gives "2" and 3.5 gives
  // "4".
  std::optional<int> whole;
  if (obj.Is<std::string>())
    whole = ParseInt(obj.As<std::string>());
  else if (const double rounded = std::nearbyint(obj.As<double>()); rounded >= INT32_MIN && rounded <= INT32_MAX)
    whole = int(rounded);
  if (!whole) throw std::invalid_argument("not a whole number of 32 bits");
  return std::to_string(*whole);
}

std::vector<int> BVUtil::GetMinuteAndSecond(int second) {
  HOOK(&BVUtil::GetMinuteAndSecond, second);
  // Minutes are not split into hours: 125 gives {2, 5} and 3700 gives {61, 40}.
  return {second / 60, second % 60};
}

Object* BVUtil::GetChildGameObject(Object* gameObject, const std::string& name) {
  HOOK(&BVUtil::GetChildGameObject, gameObject, name);
  return gameObject ? gameObject->FindBelow(name) : nullptr;
}

Object* BVUtil::GetChildTransform(Object* root, const std::string& name, bool ignoreUnactive) {
  HOOK(&BVUtil::GetChildTransform, root, name, ignoreUnactive);
  return Search(root, &Object::name, name, ignoreUnactive);
}

Object* BVUtil::GetChildGameObjectWithTag(Object* root, const std::string& tag, bool ignoreUnactive) {
  HOOK(&BVUtil::GetChildGameObjectWithTag, root, tag, ignoreUnactive);
  return Search(root, &Object::tag, tag, ignoreUnactive);
}

}  // namespace game
