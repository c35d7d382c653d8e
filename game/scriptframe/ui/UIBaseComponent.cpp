/*
 * Ties a component to its scene object and later lets go of it. __init stores the holder and the
 * locator, and OnCreate turns them into the view, the object, its name and its rectangle, so
 * __init must come first. Holders must be created before what they hold, because both the object
 * and the view are looked up through them. OnDestroy reports to the container and then drops the
 * references.
 */
#include "game/scriptframe/ui/UIBaseComponent.h"

#include "game/core/Logger.h"
#include "game/scriptframe/ui/UIBaseView.h"
#include "game/scriptframe/ui/UIClasses.h"
#include "game/scriptframe/ui/UILayer.h"
#include "game/scriptframe/ui/UIUtil.h"

namespace game::scriptframe {
namespace {

// The routine holds a Ref instead of a bare pointer, so that the wait also ends when the Ref has
// become empty. A component that found no object keeps it waiting.
Routine UntilCreated(Ref<UIBaseComponent> component) {
  AWAIT(Until([component] { return !component || component->gameObject; }));
}

const bool kUIBaseComponentExposed =
    script::Expose<&IHolder::Transform, &UIBaseComponent::Delete, &UIBaseComponent::OnCreate,
                   &UIBaseComponent::OnEnable, &UIBaseComponent::OnDisable, &UIBaseComponent::OnDestroy,
                   &UIBaseComponent::View, &UIBaseComponent::GetName, &UIBaseComponent::SetName,
                   &UIBaseComponent::GetBindData, &UIBaseComponent::SetBindData, &UIBaseComponent::GetActive,
                   &UIBaseComponent::SetActive, &UIBaseComponent::WaitForCreated>();

}  // namespace

void UIBaseComponent::__init(IHolder* parent, const Value& var_arg) {
  RemoveUpdate();
  holder = parent;
  __var_arg = var_arg;
}

void UIBaseComponent::OnCreate(const Values& /*args*/) {
  view_ = FindView();
  gameObject = Locate();
  // The locator serves for one creation; another OnCreate needs a new __init.
  __var_arg = nullptr;
  if (!gameObject) return;
  __name = gameObject->name;
  rectTransform = UIUtil::FindComponent<ui::Rectangle>(gameObject.Get());
}

// A number is taken as a child's index, and an object is used as it is. A text is a path below the
// holder, and a failed path is logged here. Any other value gives null without a message.
Object* UIBaseComponent::Locate() const {
  Object* parent = holder ? holder->Transform() : nullptr;
  if (__var_arg.Is<int>()) return UIUtil::GetChild(parent, __var_arg.As<int>());
  if (__var_arg.Is<Object*>()) return __var_arg.As<Object*>();
  if (!__var_arg.Is<std::string>()) return nullptr;
  Object* found = UIUtil::FindTrans(parent, __var_arg.As<std::string>());
  if (!found) Log::Warning("Null: {} has no child {}", parent ? parent->name : "nothing", __var_arg.As<std::string>());
  return found;
}

UIBaseComponent* UIBaseComponent::FindView() {
  if (dynamic_cast<UILayer*>(holder.Get())) {
    if (!dynamic_cast<UIBaseView*>(this)) throw std::invalid_argument("a layer holds views only");
    return this;
  }
  // The nearest component above that knows its view decides. For a button in a container in a
  // view, that is the container, whose own OnCreate has already set view_.
  for (IHolder* above = holder.Get(); above; above = above->holder.Get())
    if (const auto* component = dynamic_cast<UIBaseComponent*>(above); component && component->view_)
      return component->view_.Get();
  return nullptr;
}

void UIBaseComponent::OnDestroy() {
  RemoveUpdate();
  // This must come before holder is cleared, because Container reads it. On a second OnDestroy the
  // holder is null, so the container does not count the component twice.
  if (UIBaseContainer* container = Container()) container->OnComponentDestroy(this);
  holder = nullptr;
  gameObject = nullptr;
  rectTransform = nullptr;
  __name.clear();
  __bind_data = nullptr;
}

UIBaseView* UIBaseComponent::View() const {
  // The cast holds because FindView yields either a checked UIBaseView or the view_ of a component
  // above.
  return static_cast<UIBaseView*>(view_.Get());
}

int UIBaseComponent::BaseOrder() const {
  return view_ ? View()->base_order : 0;
}

UIBaseContainer* UIBaseComponent::Container() const {
  return dynamic_cast<UIBaseContainer*>(holder.Get());
}

void UIBaseComponent::SetName(const std::string& name, bool toEngine) {
  UIBaseContainer* container = Container();
  // The container goes first, since it finds the group under the old name, which Rename
  // overwrites.
  if (container) container->OnComponentSetName(this, name);
  Rename(name, toEngine && !container);  // a container has renamed the object already
}

void UIBaseComponent::Rename(const std::string& name, bool toEngine) {
  __name = name;
  if (!toEngine) return;
  if (gameObject)
    gameObject->name = name;
  else
    Logger::LogError("gameObject null, you maybe have to wait for loading prefab finished!");
}

// The present state is not compared, so a repeated call runs OnEnable or OnDisable again.
// OnDisable still sees the object active, and OnEnable sees it active already.
void UIBaseComponent::SetActive(bool active) {
  if (!gameObject) return;
  if (!active) OnDisable();
  // OnDisable may have run code that destroyed the component, hence the second check.
  if (gameObject) gameObject->SetActive(active);
  if (active) OnEnable();
}

Routine UIBaseComponent::WaitForCreated() {
  return UntilCreated(this);
}

TYPES_BY(UIClasses::AddAll<UIBaseComponent>);
LIVE_FIELDS(UIBaseComponent, view_, __var_arg);

}  // namespace game::scriptframe
