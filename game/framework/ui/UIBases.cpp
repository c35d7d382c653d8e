/*
 * Fills a panel's entry in UIManager's registry from its object tree and then finds the children
 * by name through that entry. InitialBases must run first: it sets panelName, the key for later
 * lookups, walks the children and then applies the tables, which need the names already
 * registered. Children named as rows go to rows_ instead, where they become the templates of
 * pooled copies. The listener methods look up a child and hand it to Listen, GOTools or the
 * child's own UIBehaviours. Destruction withdraws the names again.
 */
#include "game/framework/ui/UIBases.h"

#include "engine/ui/Widgets.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/framework/tools/GOTools.h"
#include "game/framework/ui/UIBehaviours.h"
#include "game/framework/ui/UIManager.h"
#include "game/framework/ui/UISubManager.h"

namespace game {
namespace {

struct ClickSounds {
  Dictionary<SoundClip_UI, Action<>> byKind;
};

Component* ComponentOf(const Object& object, const ComponentClass& wanted) {
  return object.Get(wanted.type().name);
}

Object* Wired(const UIBases& panel, const std::string& childName) {
  Object* child = panel.GetGameObject(childName);
  if (!child) Log::Warning("{} has no child \"{}\" to listen to", panel.Owner().name, childName);
  return child;
}

UIBehaviours* ListenersOf(const UIBases& panel, const std::string& childName) {
  Object* child = Wired(panel, childName);
  return child ? child->Get<UIBehaviours>() : nullptr;
}

}  // namespace

// panelName must be set before the walk, because AddBehaviours passes it to the children. The
// panel registers itself first, so a child of the same name cannot take the entry by which
// UnregisterNames recognises the owner. Resetting rows_ lets a repeated call start without old
// templates.
void UIBases::InitialBases() {
  HOOK(&UIBases::InitialBases, this);
  panelName = Owner().name;
  UIManager::instance().RegistGameObject(panelName, panelName, &Owner());
  rows_ = {};
  AddBehaviours(&Owner());
  Apply(Tables());
}

// In Panel > Grid_n > Item_c > Icon, Grid_n is passed over but its children are visited. Item_c
// becomes a row template and the walk stops there, so Icon is left to Item_c's UISubManager.
void UIBases::AddBehaviours(Object* node) {
  HOOK(&UIBases::AddBehaviours, this, node);
  for (Object* child : node->Children()) {
    if (IsRowName(child->name)) {
      AddSubManager(child);
      continue;
    }
    // GetOrAdd comes first because a new UIBehaviours learns its nearest panel when it is created.
    // SetPanelName compares that with panelName, so the children of a differently named panel
    // nested in this one are not registered here, although the walk reaches them.
    if (!IsSkippedName(child->name)) child->GetOrAdd<UIBehaviours>().SetPanelName(panelName);
    AddBehaviours(child);
  }
}

void UIBases::Apply(const PanelTables& tables) {
  for (const PanelTables::Child& row : tables.children) {
    Object& child = Expect(row.name, row.component);
    // A row without a component aims its field at the object itself. Otherwise ComponentOf cannot
    // give null, because Expect has just returned an object that has the component.
    row.type->aim(row.field, row.component ? static_cast<Entry*>(ComponentOf(child, *row.component)) : &child);
  }
  for (const PanelTables::Caption& row : tables.captions)
    Expect(row.name, &kComponentClass<ui::Text>).Get<ui::Text>()->SetText(TxTExtensions::txt(row.text));
  for (const PanelTables::Click& row : tables.clicks)
    Listen::ToClick(&Expect(row.name, &kComponentClass<ui::Button>), row.action, row.sound);
}

// A child that exists without the wanted component counts as missing too. The caller gets a
// reference in either case, so Apply needs no null checks.
Object& UIBases::Expect(const char* childName, const ComponentClass* component) {
  Object* child = GetGameObject(childName);
  if (child && (!component || ComponentOf(*child, *component))) return *child;
  Log::Warning("{} lacks the {} \"{}\"", panelName, component ? component->type().name : "child", childName);
  // The substitute is not entered in the registry, so a later table row that names the same child
  // and component warns again and gets a substitute of its own.
  Object& unseen = Owner().AddChild("Missing_n", false).AddChild(childName);
  if (component) unseen.Add(*component);
  return unseen;
}

Object* UIBases::GetGameObject(const std::string& objName) const {
  HOOK(&UIBases::GetGameObject, this, objName);
  return UIManager::instance().GetGameObject(panelName, objName);
}

// A successor with the same panel name may have registered before this panel is destroyed. The
// entry then names another owner, and the comparison keeps this panel from wiping the successor's
// names.
void UIBases::UnregisterNames() {
  if (GetGameObject(panelName) == &Owner()) UIManager::instance().UnRegistPanelGameObject(panelName);
}

void UIBases::OnDestroyed() {
  HOOK_OVER(&UIBases::OnDestroyed, MsgProcess::OnDestroyed, this);
  MsgProcess::OnDestroyed();
  UnregisterNames();
}

void UIBases::AddSubManager(Object* object) {
  HOOK(&UIBases::AddSubManager, this, object);
  if (!object) return;
  object->GetOrAdd<UISubManager>();
  AddSubMember(object);
}

void UIBases::AddSubMember(Object* object) {
  HOOK(&UIBases::AddSubMember, this, object);
  auto* item = object ? object->Get<UISubManager>() : nullptr;
  // Without the comparison with the present template, adding the same object twice could lead to
  // the Destroy below.
  if (!item || item == rows_.Template(object->name)) return;
  // Only an accepted template has its children indexed. An object that the pools refuse is
  // destroyed, so the caller must not use it afterwards.
  if (rows_.AddTemplate(*item))
    item->RegistChildGameObject();
  else
    Destroy(object);
}

Component* UIBases::GetGOComponent(const std::string& objName, std::string_view className) const {
  HOOK_INLINE(GetByName(&UIBases::GetGOComponent), this, objName, className);
  Object* child = GetGameObject(objName);
  return child ? child->Get(className) : nullptr;
}

Component* UIBases::AddGOComponent(const std::string& objName, std::string_view className) {
  HOOK_INLINE(AddByName(&UIBases::AddGOComponent), this, objName, className);
  Object* child = GetGameObject(objName);
  return child ? child->Add(className) : nullptr;
}

UISubManager* UIBases::GetSubManager(const std::string& objName) const {
  HOOK(&UIBases::GetSubManager, this, objName);
  return rows_.Template(objName);
}

Object* UIBases::GetSubGameObject(const std::string& objName) const {
  HOOK(&UIBases::GetSubGameObject, this, objName);
  const UISubManager* item = GetSubManager(objName);
  return item ? &item->Owner() : nullptr;
}

UISubManager* UIBases::GetSubClone(const std::string& objName) {
  HOOK(&UIBases::GetSubClone, this, objName);
  UISubManager* row = rows_.Take(objName);
  if (!row) Log::Warning("{} has no row \"{}\"", panelName, objName);
  return row;
}

int UIBases::GetSubCount(const std::string& objName) const {
  HOOK(&UIBases::GetSubCount, this, objName);
  return rows_.CountInUse(objName);
}

void UIBases::CacheSubClone(UISubManager* clone) {
  HOOK(&UIBases::CacheSubClone, this, clone);
  rows_.GiveBack(clone);
}

void UIBases::CacheAllSubClones(const std::string& objName) {
  HOOK(&UIBases::CacheAllSubClones, this, objName);
  // ForPools calls the given ObjectPool method on each pool that objName selects.
  rows_.ForPools(objName, &engine::ObjectPool::GiveBackAll);
}

void UIBases::ClearAllSubClones(const std::string& objName) {
  HOOK(&UIBases::ClearAllSubClones, this, objName);
  rows_.ForPools(objName, &engine::ObjectPool::Clear);
}

// The actions are kept per world and so are shared by all panels. An empty action is dropped here,
// because TryGetClipsAct takes an empty one to mean that the kind has none.
void UIBases::SetClips(SoundClip_UI clip, const Action<>& action) {
  HOOK(&UIBases::SetClips, clip, action);
  if (action) PerWorld<ClickSounds>().byKind.Add(clip, action);
}

// The caller's action is overwritten even when the result is false.
bool UIBases::TryGetClipsAct(SoundClip_UI clip, Action<>& action) {
  HOOK(&UIBases::TryGetClipsAct, clip, action);
  action = PerWorld<ClickSounds>().byKind.Get(clip);
  return bool(action);
}

void UIBases::AddButtonLisenter(const std::string& objName, const Action<>& action, SoundClip_UI clip) {
  HOOK(script::overload<void(const std::string&, const Action<>&, SoundClip_UI)>(&UIBases::AddButtonLisenter), this,
       objName, action, clip);
  Listen::ToClick(Wired(*this, objName), action, clip);
}

void UIBases::AddButtonLisenter(const std::string& objName, const Action<Object*>& action, SoundClip_UI clip) {
  HOOK(script::overload<void(const std::string&, const Action<Object*>&, SoundClip_UI)>(&UIBases::AddButtonLisenter),
       this, objName, action, clip);
  Listen::ToClick(Wired(*this, objName), action, clip);
}

// Pointer events are added to the object directly, while the slider, input, toggle and press
// listeners below need the child's UIBehaviours.
void UIBases::AddPointerDownLisenter(const std::string& objName, const EventAction& action) {
  HOOK(&UIBases::AddPointerDownLisenter, this, objName, action);
  GOTools::AddEvent(Wired(*this, objName), ui::EventKind::Down, action);
}

void UIBases::AddPointerUpLisenter(const std::string& objName, const EventAction& action) {
  HOOK(&UIBases::AddPointerUpLisenter, this, objName, action);
  GOTools::AddEvent(Wired(*this, objName), ui::EventKind::Up, action);
}

void UIBases::AddDragLisenter(const std::string& objName, const EventAction& action) {
  HOOK(&UIBases::AddDragLisenter, this, objName, action);
  GOTools::AddEvent(Wired(*this, objName), ui::EventKind::Drag, action);
}

void UIBases::AddSliderLisenter(const std::string& objName, const Action<float>& action) {
  HOOK(&UIBases::AddSliderLisenter, this, objName, action);
  if (auto* child = ListenersOf(*this, objName)) child->AddSliderLisenter(action);
}

void UIBases::AddInputChangedLisenter(const std::string& objName, const TextAction& action) {
  HOOK(&UIBases::AddInputChangedLisenter, this, objName, action);
  if (auto* child = ListenersOf(*this, objName)) child->AddInputFieldLisenter(action, InputEvent::Changed);
}

void UIBases::AddInputEndEditLisenter(const std::string& objName, const TextAction& action) {
  HOOK(&UIBases::AddInputEndEditLisenter, this, objName, action);
  if (auto* child = ListenersOf(*this, objName)) child->AddInputFieldLisenter(action, InputEvent::EditEnded);
}

void UIBases::AddInputSubmitEnterLisenter(const std::string& objName, const TextAction& action) {
  HOOK(&UIBases::AddInputSubmitEnterLisenter, this, objName, action);
  if (auto* child = ListenersOf(*this, objName)) child->AddInputFieldLisenter(action, InputEvent::Confirmed);
}

void UIBases::AddToggleLisenter(const std::string& objName, const Action<bool>& action) {
  HOOK(&UIBases::AddToggleLisenter, this, objName, action);
  if (auto* child = ListenersOf(*this, objName)) child->AddToggleLisenter(action);
}

void UIBases::AddPressLisenter(const std::string& objName, const Action<bool>& action) {
  HOOK(&UIBases::AddPressLisenter, this, objName, action);
  if (auto* child = ListenersOf(*this, objName)) child->AddPressLisenter(action);
}

void UICloseTool::OnCreated() {
  HOOK_OVER(&UICloseTool::OnCreated, Component::OnCreated, this);
  Owner().SetActive(false);
}

TYPES(UIBases, UICloseTool);

}  // namespace game
