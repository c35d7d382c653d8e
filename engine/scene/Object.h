// An Object is a node of the scene: a name, a place, children and components. Its parent owns it; all other code keeps
// a Ref.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/FunctionRef.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine {

enum class Keep { World, Local };  // the placement that survives a change of parent
enum class Inactive { Skip, Include };

class Object final : public Entry {
 public:
  std::string name;
  std::string tag;
  int layer = 0;  // see Layers.h
  FIELDS(Object, name, tag, layer)

  // Create makes a new object at the top of the scene. AddChild makes one as the last child of this object, on its
  // layer.
  static Object& Create(std::string name, bool active = true);
  Object& AddChild(std::string name, bool active = true);
  ~Object() override;

  bool IsActive() const { return activeInScene_; }  // whether this object and all above it are active
  bool IsActiveSelf() const { return activeSelf_; }
  void SetActive(bool active);
  // ActivateTogether activates all objects, so that they can be found, before the first of them wakes.
  static void ActivateTogether(const std::vector<Ref<Object>>& objects);
  bool IsDoomed() const;  // destroyed, or waiting for the destruction step

  // After KeepAcrossScenes, an object at the top of the scene survives scene switches.
  void KeepAcrossScenes() { kept_ = true; }
  bool IsKept() const { return kept_; }

  // Components. T may be a base class or an interface. Searches skip doomed components.

  template <std::derived_from<Component> T>
  T& Add() {
    return static_cast<T&>(Add(kComponentClass<T>));
  }
  Component& Add(const ComponentClass& componentClass);
  Component* Add(std::string_view typeName);  // null, with a log line, if the name is not registered

  template <class T>
  T* Get() const {
    return static_cast<T*>(FirstOwn(Cast<T>));
  }
  Component* Get(std::string_view typeName) const;

  template <class T>
  T& GetOrAdd() {
    T* present = Get<T>();
    return present ? *present : Add<T>();
  }

  template <class T>
  std::vector<T*> GetAll() const {
    std::vector<T*> found;
    VisitOwn(Cast<T>, Collector(found));
    return found;
  }

  // GetBelow searches this object and those below it, in hierarchy order.
  template <class T>
  T* GetBelow(Inactive inactive = Inactive::Skip) const {
    return static_cast<T*>(FirstBelow(Cast<T>, inactive));
  }

  template <class T>
  std::vector<T*> GetAllBelow(Inactive inactive = Inactive::Skip) const {
    std::vector<T*> found;
    VisitBelow(Cast<T>, inactive, Collector(found));
    return found;
  }

  // GetAbove searches this object and those above it, the nearest first.
  template <class T>
  T* GetAbove() const {
    return static_cast<T*>(FirstAbove(Cast<T>));
  }

  // Components returns the live list, for walks that run no callbacks.
  const std::vector<std::unique_ptr<Component>>& Components() const { return components_; }

  // CallByName reaches Component::OnCall of every component, if the object is active.
  void CallByName(std::string_view method, const std::string& argument = {});

  // The hierarchy:

  Object* Parent() const;  // none at the top of the scene
  void SetParent(Object* parent, Keep keep = Keep::World);
  bool IsInside(const Object& ancestor) const;  // also true for itself
  std::string Path() const;                     // "a/b/c" from the top of the scene

  int ChildCount() const { return int(children_.size()); }
  Object& Child(int index) const { return *children_.at(size_t(index)); }
  std::vector<Object*> Children() const;           // a copy, so the walk may change anything
  Object* FindChild(std::string_view path) const;  // "a/b"; ".." goes up, "" is this object
  Object* FindBelow(std::string_view name) const;  // this object first, inactive ones included

  int SiblingIndex() const;
  void SetSiblingIndex(int index);
  void SetAsFirstSibling() { SetSiblingIndex(0); }
  void SetAsLastSibling() { SetSiblingIndex(INT32_MAX); }

  // The placement:

  Vec3 LocalPosition() const { return position_; }
  Quat LocalRotation() const { return rotation_; }
  Vec3 LocalScale() const { return scale_; }
  void SetLocalPosition(Vec3 position);
  void SetLocalRotation(Quat rotation);
  void SetLocalScale(Vec3 scale);

  Vec3 Position() const { return WorldMatrix().Column(3); }
  Quat Rotation() const;
  Vec3 WorldScale() const;
  void SetPosition(Vec3 position);
  void SetRotation(Quat rotation);

  Vec3 Forward() const { return Rotation() * Vec3::Forward(); }
  Vec3 Right() const { return Rotation() * Vec3::Right(); }
  Vec3 Up() const { return Rotation() * Vec3::Up(); }
  void LookAt(Vec3 target, Vec3 up = Vec3::Up());

  Vec3 ToWorld(Vec3 localPoint) const { return WorldMatrix().TransformPoint(localPoint); }
  Vec3 ToLocal(Vec3 worldPoint) const { return WorldMatrix().Inverse().TransformPoint(worldPoint); }

  const Mat4& WorldMatrix() const {
    if (matrixStale_) RefreshMatrix();
    return matrix_;
  }

  // PlacementVersion differs from its last answer if the world placement may have changed: for caches.
  uint32_t PlacementVersion() const {
    if (matrixStale_) RefreshMatrix();
    return placementVersion_;
  }

  // TreeVersion rises when this object or one below it is added, removed, reordered, activated, deactivated, or gains,
  // loses, enables or disables a component: for caches of a whole tree.
  uint32_t TreeVersion() const { return treeVersion_; }

 private:
  friend class Component;
  friend class World;
  friend void Destroy(Object* object, float delay);
  friend void DestroyNow(Object* object);
  friend void DestroyNow(Component* component);

  using Caster = void* (*)(Component*);
  using Visitor = FunctionRef<bool(void*)>;  // true ends the search

  template <class T>
  static void* Cast(Component* component) {
    return dynamic_cast<T*>(component);
  }

  template <class T>
  static auto Collector(std::vector<T*>& found) {
    return [&found](void* match) {
      found.push_back(static_cast<T*>(match));
      return false;
    };
  }

  Object();
  bool VisitOwn(Caster cast, Visitor visit) const;
  bool VisitBelow(Caster cast, Inactive inactive, Visitor visit) const;
  void* FirstOwn(Caster cast) const;
  void* FirstBelow(Caster cast, Inactive inactive) const;
  void* FirstAbove(Caster cast) const;

  std::unique_ptr<Object> Detach();
  void TouchTree();
  void RefreshActive();
  void MarkActive(bool above);
  void WakeTree();
  void SleepTree();
  void RetireTree();
  void ExpireTree();
  void MarkMoved();
  void RefreshMatrix() const;

  Object* parent_ = nullptr;
  std::vector<std::unique_ptr<Object>> children_;
  std::vector<std::unique_ptr<Component>> components_;
  Vec3 position_;
  Quat rotation_;
  Vec3 scale_ = Vec3::One();
  mutable Mat4 matrix_;
  mutable uint32_t placementVersion_ = 0;
  uint32_t treeVersion_ = 0;
  mutable bool matrixStale_ = true;
  bool activeSelf_ = true;
  bool activeInScene_ = true;
  bool kept_ = false;
  bool doomed_ = false;
  bool retired_ = false;
};

// Destroy acts in the destruction step of this frame, or of the first one after the delay. Until then the object or
// component works as before, but searches skip it once it is due. Null is ignored.
void Destroy(Object* object, float delay = 0);
void Destroy(Component* component, float delay = 0);

// DestroyNow acts inside the call. The memory stays until the frame ends, so an object may remove itself from its own
// method.
void DestroyNow(Object* object);
void DestroyNow(Component* component);

}  // namespace engine
