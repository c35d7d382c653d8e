// Object.cpp has an object's life and its place in the hierarchy. Searches are in ObjectSearch.cpp, placement in
// ObjectPlacement.cpp.
#include "engine/scene/Object.h"

#include <algorithm>

#include "engine/scene/TypeTable.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

// Walks over components and children go over a copy of the list, because callbacks change it. What a callback removes
// stays in memory until the frame ends.
template <class T>
std::vector<T*> CopyOf(const std::vector<std::unique_ptr<T>>& list) {
  std::vector<T*> copy;
  copy.reserve(list.size());
  for (const auto& item : list) copy.push_back(item.get());
  return copy;
}

template <class T>
auto PlaceOf(std::vector<std::unique_ptr<T>>& list, const T* item) {
  return std::find_if(list.begin(), list.end(), [&](const auto& other) { return other.get() == item; });
}

// The item must be in the list, as the result of the search is used unchecked. Moving the pointer
// out first leaves erase an empty one, so the object lives on with the caller.
template <class T>
std::unique_ptr<T> TakeOut(std::vector<std::unique_ptr<T>>& list, const T* item) {
  const auto place = PlaceOf(list, item);
  std::unique_ptr<T> taken = std::move(*place);
  list.erase(place);
  return taken;
}

}  // namespace

Object::Object() = default;
Object::~Object() = default;

Object& Object::Create(std::string name, bool active) {
  return World::Current().Root().AddChild(std::move(name), active);
}

Object& Object::AddChild(std::string childName, bool active) {
  Object& child = *children_.emplace_back(new Object());
  child.name = std::move(childName);
  child.layer = layer;
  child.parent_ = this;
  child.activeSelf_ = active;
  // During RetireTree activeInScene_ is still true, so retired_ is tested too: a child that a
  // callback adds then starts inactive.
  child.activeInScene_ = active && activeInScene_ && !retired_;
  TouchTree();
  return child;
}

Component& Object::Add(const ComponentClass& componentClass) {
  Component& component = *components_.emplace_back(componentClass.make());
  component.owner_ = this;
  component.class_ = &componentClass;
  component.serial_ = World::Current().nextSerial_++;
  TouchTree();
  // Wake comes last, so that whatever it runs finds owner, class and serial number in place.
  component.Wake();
  return component;
}

Component* Object::Add(std::string_view typeName) {
  if (const ComponentClass* componentClass = TypeTable::Current().FindComponent(typeName)) return &Add(*componentClass);
  Log::Error("no component is registered as \"{}\"", typeName);
  return nullptr;
}

void Object::CallByName(std::string_view method, const std::string& argument) {
  // The test is repeated for each component, because an earlier OnCall may deactivate the object
  // or retire a component further on.
  for (Component* component : CopyOf(components_))
    if (IsActive() && !component->retired_) Guarded(method, [&] { component->OnCall(method, argument); });
}

bool Object::IsDoomed() const {
  return doomed_ || retired_ || (parent_ && parent_->IsDoomed());
}

void Object::SetActive(bool active) {
  if (activeSelf_ == active || retired_) return;
  activeSelf_ = active;
  TouchTree();
  RefreshActive();
}

// The first pass uses each Ref and its parent_ unchecked, so the objects must exist and lie below
// the root. The second pass tests again, because waking one object may destroy or deactivate a
// later one.
void Object::ActivateTogether(const std::vector<Ref<Object>>& objects) {
  for (const Ref<Object>& object : objects) {
    object->activeSelf_ = true;
    object->TouchTree();
    object->MarkActive(object->parent_->activeInScene_);
  }
  for (const Ref<Object>& object : objects)
    if (object && object->activeInScene_) object->WakeTree();
}

// RefreshActive sets the new state of the whole tree before it runs the first callback.
void Object::RefreshActive() {
  const bool wasActive = activeInScene_;
  MarkActive(parent_->activeInScene_);
  if (activeInScene_ && !wasActive) WakeTree();
  if (!activeInScene_ && wasActive) SleepTree();
}

void Object::MarkActive(bool above) {
  const bool active = above && activeSelf_;
  // Where the state stays the same, nothing below can change either, so the walk ends there.
  if (std::exchange(activeInScene_, active) == active) return;
  for (const auto& child : children_) child->MarkActive(active);
}

void Object::WakeTree() {
  for (Component* component : CopyOf(components_)) component->Wake();
  for (Object* child : Children())
    if (child->activeInScene_) child->WakeTree();
}

void Object::SleepTree() {
  for (Component* component : CopyOf(components_)) {
    if (activeInScene_) return;  // a callback has activated it again
    component->Sleep();
    component->StopRoutines();
  }
  for (Object* child : Children()) child->SleepTree();
}

// A callback may destroy an object above this one, and so call RetireTree again: that inner walk then finishes the work
// of this one.
void Object::RetireTree() {
  // Set before any callback runs: from here on SetActive, SetParent and DestroyNow on this object
  // return at once.
  retired_ = true;
  const std::vector<Component*> components = CopyOf(components_);
  for (Component* component : components) component->Sleep();
  for (Component* component : components) component->Retire();
  // A child that a callback has moved elsewhere with SetParent is still in the copy, but no longer
  // belongs to this tree and is spared.
  for (Object* child : Children())
    if (child->parent_ == this) child->RetireTree();
}

// Runs after RetireTree and walks the live lists, so Expire must not change them. It also marks
// components that callbacks added in the meantime.
void Object::ExpireTree() {
  retired_ = true;
  activeInScene_ = false;
  for (const auto& component : components_) {
    component->retired_ = component->doomed_ = true;
    component->Expire();
  }
  for (const auto& child : children_) child->ExpireTree();
  Expire();
}

void Object::TouchTree() {
  for (Object* object = this; object; object = object->parent_) ++object->treeVersion_;
}

// The root is hidden: for an object directly below it the answer is null, which is why Path starts
// at that object.
Object* Object::Parent() const {
  return parent_ && parent_->parent_ ? parent_ : nullptr;
}

void Object::SetParent(Object* parent, Keep keep) {
  if (!parent) parent = &World::Current().Root();
  if (retired_) return;
  if (parent->retired_) return DestroyNow(this);  // the object would have been destroyed with its new parent
  if (parent->IsInside(*this)) throw std::logic_error("\"" + name + "\" cannot become its own descendant");

  if (keep == Keep::World && parent != parent_) {
    // All this is read through the old parent_, so it precedes the change. A world scale of 2
    // under a parent of scale 4 becomes a local scale of 0.5.
    const Vec3 above = parent->WorldScale();
    const Vec3 scale = WorldScale();
    if (above.x != 0 && above.y != 0 && above.z != 0) {  // a parent scaled to nothing has no inside to measure by
      position_ = parent->ToLocal(Position());
      scale_ = {scale.x / above.x, scale.y / above.y, scale.z / above.z};
    }
    rotation_ = parent->Rotation().Inverse() * Rotation();
  }
  // Detach finds the old list through parent_, so parent_ changes only afterwards. With an
  // unchanged parent this makes the object the last child.
  parent->children_.push_back(Detach());
  parent_ = parent;
  TouchTree();
  MarkMoved();
  // Callbacks run last, when hierarchy and placement are already settled.
  RefreshActive();
}

std::unique_ptr<Object> Object::Detach() {
  parent_->TouchTree();
  return TakeOut(parent_->children_, this);
}

bool Object::IsInside(const Object& ancestor) const {
  return this == &ancestor || (parent_ && parent_->IsInside(ancestor));
}

std::string Object::Path() const {
  return Parent() ? Parent()->Path() + "/" + name : name;
}

std::vector<Object*> Object::Children() const {
  return CopyOf(children_);
}

int Object::SiblingIndex() const {
  return int(PlaceOf(parent_->children_, this) - parent_->children_.begin());
}

void Object::SetSiblingIndex(int index) {
  if (retired_) return;
  // The index counts places after the removal: in A, B, C, moving A to 1 gives B, A, C. INT32_MAX
  // is cut to 2 there.
  index = std::clamp(index, 0, parent_->ChildCount() - 1);
  if (index == SiblingIndex()) return;
  std::unique_ptr<Object> self = Detach();
  parent_->children_.insert(parent_->children_.begin() + index, std::move(self));
}

void Destroy(Object* object, float delay) {
  if (!object) return;
  if (delay <= 0) object->doomed_ = true;
  World::Current().dooms_.push_back({.object = object, .time = Clock::PreciseTime() + delay});
}

void Destroy(Component* component, float delay) {
  if (!component) return;
  if (delay <= 0) component->doomed_ = true;
  World::Current().dooms_.push_back({.component = component, .time = Clock::PreciseTime() + delay});
}

// Callbacks run while the object still has its place in the tree; it is expired and detached
// afterwards. A second call from one of them returns at the retired_ test.
void DestroyNow(Object* object) {
  if (!object || object->retired_) return;
  object->RetireTree();
  object->ExpireTree();
  World::Current().grave_.push_back(object->Detach());
}

void DestroyNow(Component* component) {
  if (!component || component->retired_ || !component->HasOwner()) return;
  // Set first, so that searches made while the component retires skip it.
  component->doomed_ = true;
  component->Retire();
  component->Expire();
  component->owner_->TouchTree();
  World::Current().grave_.push_back(TakeOut(component->owner_->components_, component));
}

TYPES(Object);

}  // namespace engine
