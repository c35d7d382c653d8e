/*
 * Makes object trees from JSON nodes and from existing objects. Both ways work in phases: first
 * all objects and components are made under a switched-off top, then references are pointed at
 * their targets, then OnLoaded runs, and only at the end is the top switched on. The order
 * matters, because a reference may lead to something made later and no component may wake half
 * filled. Templates are built once per world on the shelf and remembered by path; Copy turns them,
 * or live objects, into new ones.
 */
#include "engine/scene/Template.h"

#include <unordered_map>

#include "engine/assets/Resources.h"
#include "engine/scene/Layers.h"
#include "engine/scene/TemplateParts.h"
#include "engine/scene/TypeTable.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

// The field functions count from the start of the complete object, which a Component pointer need
// not be if the class has several bases. A dynamic_cast to void* gives that start.
void* Whole(Component& component) {
  return dynamic_cast<void*>(&component);
}

// Builder builds trees switched off, so that nothing wakes before all fields are set.
class Builder {
 public:
  explicit Builder(Object& parent) : parent_(parent) {}

  std::vector<Ref<Object>> Build(const json::array& nodes) {
    try {
      // All nodes are expanded before the first object exists, so a missing part fails early. From
      // here on nodes_ must not change, because made_ points into it.
      for (const json::value& node : nodes) nodes_.push_back(ExpandParts(node.as_object()));
      // Each top is listed before it grows, so the catch block also finds one that failed halfway.
      for (const json::object& node : nodes_) Grow(*tops_.emplace_back(&parent_.AddChild("", false)), node);
      for (const Made& made : made_) AimAll(made.component->Class().type(), Whole(*made.component), *made.fields, made);
      for (const Made& made : made_) made.component->OnLoaded();
    } catch (const std::exception&) {
      for (const Ref<Object>& top : tops_) DestroyNow(top.Get());
      throw;
    }
    std::vector<Ref<Object>> active;
    // tops_ and nodes_ run in parallel, one top for each node. A top that states "active": false
    // stays off, and a reference that has become empty is passed over.
    for (size_t i = 0; i < tops_.size(); ++i)
      if (tops_[i] && JsonValue(nodes_[i], "active", true)) active.push_back(tops_[i]);
    Object::ActivateTogether(active);
    return tops_;
  }

 private:
  struct Made {
    Component* component = nullptr;
    const json::value* fields = nullptr;
  };

  void Grow(Object& object, const json::object& node) {
    // The name is set first, because the error text below contains the object's path.
    object.name = JsonValue<std::string>(node, "name");
    for (const json::key_value_pair& entry : node) {
      try {
        Apply(object, entry.key(), entry.value());
      } catch (const std::exception& error) {
        throw std::runtime_error(fmt::format("\"{}\", {}: {}", object.Path(), std::string(entry.key()), error.what()));
      }
    }
    // Children are grown outside the try block, so an error from below is not wrapped again at
    // each level. They get their own active flag at once, as the switched-off top keeps them from
    // waking.
    if (const json::value* children = node.if_contains("children"))
      for (const json::value& child : children->as_array())
        Grow(object.AddChild("", JsonValue(child.as_object(), "active", true)), child.as_object());
  }

  void Apply(Object& object, std::string_view key, const json::value& value) {
    if (value.is_null()) return;  // null takes back a component that a part brought
    if (IsComponentKey(key)) return AddComponents(object, key, value);
    if (key == "tag") return ReadNested(object.tag, value);
    if (key == "position") return object.SetLocalPosition(FromJson<Vec3>(value));
    if (key == "rotation") return object.SetLocalRotation(Quat::Euler(FromJson<Vec3>(value)));
    // A single number scales all axes alike: 2 becomes (2, 2, 2).
    if (key == "scale")
      return object.SetLocalScale(value.is_number() ? Vec3::One() * FromJson<float>(value) : FromJson<Vec3>(value));
    if (key == "layer")
      object.layer = value.is_string() ? Layers::Number(value.get_string()) : FromJson<int>(value);
    else if (key != "name" && key != "active" && key != "children" && key != "inside")
      throw std::runtime_error("no such key or parameter");
  }

  void AddComponents(Object& object, std::string_view typeName, const json::value& fields) {
    if (const json::array* several = fields.if_array()) {
      // A list adds several components of one type, one for each element.
      for (const json::value& one : *several) AddComponents(object, typeName, one);
      return;
    }
    const ComponentClass* componentClass = TypeTable::Current().FindComponent(typeName);
    if (!componentClass) throw std::runtime_error("no such component");
    Component& component = object.Add(*componentClass);
    // The names are checked before anything is read, so a misspelt field stops the build with its
    // name in the message.
    CheckFieldNames(component, fields.as_object());
    ReadNested(componentClass->type(), Whole(component), fields);
    made_.push_back({&component, &fields});
  }

  static void CheckFieldNames(Component& component, const json::object& fields) {
    for (const json::key_value_pair& entry : fields) {
      bool known = false;
      EachField(component.Class().type(), Whole(component),
                [&](const Field& field, void*) { known |= field.name == std::string_view(entry.key()); });
      if (!known) throw std::runtime_error("no field \"" + std::string(entry.key()) + "\"");
    }
  }

  // AimAll walks a value and the JSON it was read from side by side, looking for references given
  // as text. Lists pair element i with entry i, a pointer passes its own JSON on to what it points
  // at, and a record visits only the fields that the JSON states.
  void AimAll(const Type& type, void* place, const json::value& from, const Made& made) {
    if (type.kind == Kind::Ref && from.is_string()) Aim(type, place, from.get_string(), made.component->Owner());
    if (type.kind == Kind::List && from.is_array())
      for (size_t i = 0; i < type.count(place); ++i) AimAll(type.element(), type.at(place, i), from.at(i), made);
    if (type.kind == Kind::Pointer && !from.is_null() && type.count(place) > 0)
      AimAll(type.element(), type.at(place, 0), from, made);
    if (type.kind == Kind::Record && from.is_object())
      EachField(type, place, [&](const Field& field, void* at) {
        if (const json::value* value = from.get_object().if_contains(field.name))
          AimAll(field.type(), at, *value, made);
      });
  }

  // Aim points a reference at the object, or at the first of its components that fits.
  static void Aim(const Type& type, void* ref, std::string_view path, const Object& from) {
    Object* object = from.FindChild(path);
    if (!object) object = from.FindBelow(path);
    if (object) {
      // The object itself is tried first. If the reference wants a component its target stays
      // empty, and the components are tried in order until one fits.
      type.aim(ref, object);
      for (const auto& component : object->Components())
        if (!type.target(ref)) type.aim(ref, component.get());
    }
    if (!type.target(ref)) throw std::runtime_error(fmt::format("\"{}\" finds nothing at \"{}\"", from.Path(), path));
  }

  Object& parent_;
  std::vector<json::object> nodes_;
  std::vector<Ref<Object>> tops_;
  std::vector<Made> made_;
};

// A Copier serves for one copy, as its maps fill up during the work. Mirror makes the whole tree
// and notes each pair of original and twin; only then are the field values copied, so that every
// inner reference already finds its twin.
class Copier {
 public:
  // Copy returns the copy still switched off.
  Object& Copy(const Object& source, Object& parent) {
    Object& copy = parent.AddChild(source.name + "(Clone)", false);
    // This must be set before Mirror runs. If the parent lies inside the source, Mirror would
    // otherwise meet the copy among the children and copy it without end.
    top_ = &copy;
    Mirror(source, copy);
    const auto turnInwards = [this](const Type& type, void* ref) {
      // If A refers to its child B, the copy of A refers to the copy of B. A target outside the
      // source has no twin, and the reference is left as it is.
      if (const auto twin = twins_.find(type.target(ref)); twin != twins_.end()) type.aim(ref, twin->second);
    };
    for (const auto& [from, to] : components_) CopyValue(to->Class().type(), Whole(*to), Whole(*from), turnInwards);
    for (const auto& [from, to] : components_) to->OnLoaded();
    return copy;
  }

 private:
  void Mirror(const Object& source, Object& copy) {
    twins_[&source] = &copy;
    copy.tag = source.tag;
    copy.layer = source.layer;
    copy.SetLocalPosition(source.LocalPosition());
    copy.SetLocalRotation(source.LocalRotation());
    copy.SetLocalScale(source.LocalScale());
    for (const auto& component : source.Components()) {
      if (component->IsDoomed()) continue;
      Component& twin = copy.Add(component->Class());
      twins_[component.get()] = &twin;
      components_.push_back({component.get(), &twin});
    }
    // A source that is not doomed leaves out its doomed children; a doomed source takes them
    // along. Doomed components are left out in both cases.
    const bool takesDoomed = source.IsDoomed();
    for (const Object* child : source.Children())
      if (child != top_ && (takesDoomed || !child->IsDoomed()))
        Mirror(*child, copy.AddChild(child->name, child->IsActiveSelf()));
  }

  const Object* top_ = nullptr;  // the copy itself, which may lie inside the source
  std::unordered_map<const Entry*, Entry*> twins_;
  std::vector<std::pair<Component*, Component*>> components_;
};

struct LoadedTemplates {
  Dictionary<std::string, Ref<Object>> byPath;
};

Object* TemplateAt(std::string_view path, bool warn) {
  auto& loaded = PerWorld<LoadedTemplates>().byPath;
  // An entry whose object has been destroyed counts as unknown, and the template is built again.
  if (Object* known = loaded.Get(path).Get()) return known;
  const auto file = warn ? Resources::Load<JsonAsset>(path) : Resources::Find<JsonAsset>(path);
  if (!file) return nullptr;

  Object* object = nullptr;
  if (!Guarded(path, [&] { object = &Build(file->value, &World::Current().Shelf()); })) return nullptr;
  // "Menus/Pause" gives "Pause". Without a slash, rfind returns npos, and adding 1 wraps to 0,
  // which keeps the whole path. Only a name in the file itself counts, not one that comes from a
  // used part.
  if (!file->value.as_object().contains("name")) object->name = path.substr(path.rfind('/') + 1);
  // Only a successful build is remembered, so a failed path is tried again at the next request.
  loaded.Set(path, object);
  return object;
}

Object& OrRoot(Object* parent) {
  return parent ? *parent : World::Current().Root();
}

}  // namespace

Object* LoadTemplate(std::string_view path) {
  return TemplateAt(path, true);
}

Object* FindTemplate(std::string_view path) {
  return TemplateAt(path, false);
}

void UnloadTemplates() {
  // The table is emptied before the first object goes, so code that runs during the destruction
  // can load templates without disturbing this loop.
  for (const auto& [path, object] : std::exchange(PerWorld<LoadedTemplates>().byPath, {})) DestroyNow(object.Get());
}

Object& Copy(const Object& source, Object* parent) {
  Object& copy = Copier().Copy(source, OrRoot(parent));
  copy.SetActive(source.IsActiveSelf());
  return copy;
}

Object& Copy(const Object& source, Vec3 position, Quat rotation, Object* parent) {
  Object& copy = Copier().Copy(source, OrRoot(parent));
  // The placement is set while the copy is still off, so its components wake at the final
  // position.
  copy.SetPosition(position);
  copy.SetRotation(rotation);
  copy.SetActive(source.IsActiveSelf());
  return copy;
}

Object* CopyTemplate(std::string_view path, Object* parent) {
  const Object* source = LoadTemplate(path);
  return source ? &Copy(*source, parent) : nullptr;
}

Object& Build(const json::value& node, Object* parent) {
  json::array nodes;
  nodes.push_back(node);
  // One node gives exactly one top, so front() exists whenever BuildAll returns.
  return *BuildAll(nodes, parent).front();
}

std::vector<Ref<Object>> BuildAll(const json::array& nodes, Object* parent) {
  // Each call needs a fresh Builder, because its lists keep what an earlier Build put there.
  return Builder(OrRoot(parent)).Build(nodes);
}

}  // namespace engine
