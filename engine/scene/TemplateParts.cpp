#include "engine/scene/TemplateParts.h"

#include "engine/assets/Resources.h"
#include "engine/core/Strings.h"

namespace engine {
namespace {

constexpr int kDeepestUse = 32;

json::object Expand(json::object node, int depth);

json::object LoadPart(const std::string& name) {
  auto file = name.find('/') == name.npos ? Resources::Find<JsonAsset>("Theme/" + name) : nullptr;
  if (!file) file = Resources::Find<JsonAsset>(name);
  if (!file) throw std::runtime_error("there is no part \"" + name + "\" to use");
  return file->value.as_object();
}

// FillText replaces "$name" alone by the parameter's value, of whatever kind, and "${name}" inside a text by the
// value's text.
void FillText(json::value& value, const json::object& parameters) {
  std::string text(value.get_string());
  if (const json::value* whole = text.starts_with('$') ? parameters.if_contains(text.substr(1)) : nullptr) {
    value = *whole;
    return;
  }
  for (size_t open = text.find("${"); open != text.npos; open = text.find("${", open + 1)) {
    const size_t close = text.find('}', open);
    const json::value* part = parameters.if_contains(text.substr(open + 2, close - open - 2));
    if (!part || close == text.npos) continue;
    const auto filling = FromJson<std::string>(*part);
    text.replace(open, close - open + 1, filling);
    open += filling.size() - 1;  // the filling is not searched again: it may name its own parameter
  }
  value = text;
}

void Fill(json::value& value, const json::object& parameters);

// FillList leaves out a node whose "if" has become false.
void FillList(json::array& items, const json::object& parameters) {
  for (auto item = items.begin(); item != items.end();) {
    Fill(*item, parameters);
    json::object* node = item->if_object();
    const bool unwanted = node && node->contains("if") && node->at("if") == false;
    if (node) node->stable_erase("if");
    item = unwanted ? items.erase(item) : item + 1;
  }
}

// Fill leaves out a key whose parameter is null, so that the default below it shows through.
void Fill(json::value& value, const json::object& parameters) {
  if (value.is_string())
    FillText(value, parameters);
  else if (json::array* items = value.if_array())
    FillList(*items, parameters);
  else if (json::object* entries = value.if_object())
    for (auto entry = entries->begin(); entry != entries->end();) {
      const bool wasText = entry->value().is_string();
      Fill(entry->value(), parameters);
      entry = wasText && entry->value().is_null() ? entries->stable_erase(entry) : entry + 1;
    }
}

// FillParameters takes the part's parameters out of the node that uses it.
void FillParameters(json::object& part, json::object& user) {
  const json::value* declared = part.if_contains("params");
  if (!declared) return;
  json::object parameters = declared->as_object();
  part.stable_erase("params");
  for (json::key_value_pair& parameter : parameters) {
    if (const json::value* given = user.if_contains(parameter.key())) parameter.value() = *given;
    user.stable_erase(parameter.key());
  }
  json::value filled = std::move(part);
  Fill(filled, parameters);
  part = std::move(filled.get_object());
}

void MergeFields(json::value& under, const json::value& over) {
  if (!under.is_object() || !over.is_object()) {
    under = over;
    return;
  }
  for (const json::key_value_pair& entry : over.get_object())
    MergeFields(under.get_object()[entry.key()], entry.value());
}

json::array& ChildrenOf(json::object& node) {
  return node.emplace("children", json::array()).first->value().as_array();
}

json::object* FindChildNode(json::object& node, std::string_view name) {
  if (name.empty()) return nullptr;
  for (json::value& child : ChildrenOf(node))
    if (JsonValue<std::string>(child.as_object(), "name") == name) return &child.get_object();
  return nullptr;
}

// InsideOf returns the node where a part wants the children of its user: at the path under its "inside" key.
json::object& InsideOf(json::object& part) {
  json::object* node = &part;
  const std::string path = JsonValue<std::string>(part, "inside");
  if (path.empty()) return part;
  for (const std::string_view name : Split(path, '/')) {
    node = FindChildNode(*node, name);
    if (!node) throw std::runtime_error("a part has no child \"" + path + "\" to put things inside");
  }
  return *node;
}

// MergeNode lays `over` over `under`, which is expanded already. A child of `over` with the name of a child of `under`
// changes that one.
void MergeNode(json::object& under, const json::object& over, int depth) {
  for (const json::key_value_pair& entry : over)
    if (entry.key() != "children") MergeFields(under[entry.key()], entry.value());
  const json::value* children = over.if_contains("children");
  if (!children) return;

  json::array added;
  for (const json::value& item : children->as_array()) {
    const json::object& child = item.as_object();
    const std::string name = JsonValue<std::string>(child, "name");
    json::object* twin = FindChildNode(under, name);
    if (!twin) twin = FindChildNode(InsideOf(under), name);
    if (!twin)
      added.push_back(Expand(child, depth));
    else if (child.contains("use"))
      *twin = Expand(child, depth);
    else
      MergeNode(*twin, child, depth);
  }
  json::array& list = ChildrenOf(InsideOf(under));
  list.insert(list.end(), added.begin(), added.end());
}

json::object Expand(json::object node, int depth) {
  if (depth > kDeepestUse) throw std::runtime_error("parts use each other in a circle");
  if (json::object none; node.contains("params")) FillParameters(node, none);
  if (!node.contains("use")) {
    if (json::value* children = node.if_contains("children"))
      for (json::value& child : children->as_array()) child = Expand(std::move(child.as_object()), depth);
    return node;
  }
  json::object part = LoadPart(JsonValue<std::string>(node, "use"));
  node.stable_erase("use");
  FillParameters(part, node);
  part = Expand(std::move(part), depth + 1);

  const json::value inside = node.contains("inside") ? node["inside"] : json::value();
  node.stable_erase("inside");  // `inside` is meant for the nodes that use this one
  MergeNode(part, node, depth);
  if (!inside.is_null()) part["inside"] = inside;
  return part;
}

}  // namespace

json::object ExpandParts(json::object node) {
  json::value expanded = Expand(std::move(node), 0);
  if (const auto colors = Resources::Find<JsonAsset>("Theme/Colors")) Fill(expanded, colors->value.as_object());
  return std::move(expanded.get_object());
}

}  // namespace engine
