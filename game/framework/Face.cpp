// Face's tables of commands, models and controllers.
#include "game/framework/Face.h"

#include "game/Common.h"

namespace game {
namespace {

// The key is the typeid name of the object's own class, so a table holds at most one object per
// class.
template <class T>
using ByClass = Dictionary<std::string, std::shared_ptr<T>>;

// True only for the very object in the table, not for another one of its class; null gives false.
template <class T>
bool Holds(const ByClass<T>& table, T* member) {
  return member && table.Get(typeid(*member).name()).get() == member;
}

// The object is in the table before OnRegister runs, so it can already be looked up from there.
// Null, or an object whose class is taken, is ignored and gets no OnRegister.
template <class T>
void Register(ByClass<T>& table, const std::shared_ptr<T>& shared) {
  T* member = shared.get();
  if (member && table.Add(typeid(*member).name(), shared)) member->OnRegister();
}

template <class T>
void Remove(ByClass<T>& table, T* member) {
  // If A and then B of one class are registered, only A is in the table, so removing B changes
  // nothing and does not call OnRemove.
  if (!Holds(table, member)) return;
  // The table may have the last reference. This copy keeps the object alive until OnRemove has
  // returned, when lookups no longer find it.
  const std::shared_ptr<T> keep = table.Get(typeid(*member).name());
  table.Remove(typeid(*member).name());
  member->OnRemove();
}

// Walks the whole table, because the keys are typeid names while callers pass the name that
// script::ClassName gives.
template <class T>
T* Named(const ByClass<T>& table, std::string_view className) {
  for (const auto& entry : table)
    if (T* member = entry.second.get(); script::ClassName(typeid(*member)) == className) return member;
  return nullptr;
}

// FaceByName has the templates in the form in which scripts call them.
struct FaceByName {
  static bool HasModel(const Face& face, std::string_view className) { return face.RetrieveModel(className); }
  static bool HasCtrl(const Face& face, std::string_view className) { return face.RetrieveCtrl(className); }
};

const bool kFaceExposed[] = {script::Expose<&Face::facade, &UsualNotice::ToString>(),
                             script::Expose<&FaceByName::HasModel, &FaceByName::HasCtrl>("Face")};

}  // namespace

void IModel::OnRegister() {
  HOOK(&IModel::OnRegister, this);
}

void IModel::OnRemove() {
  HOOK(&IModel::OnRemove, this);
}

void ICtrl::OnRegister() {
  HOOK(&ICtrl::OnRegister, this);
}

void ICtrl::OnRemove() {
  HOOK(&ICtrl::OnRemove, this);
}

void Face::RegisterCmd(ProcessID notificationName, CommandFactory commandFunc) {
  HOOK(&Face::RegisterCmd, this, notificationName, commandFunc);
  commandMap_.Add(int(notificationName), std::move(commandFunc));
}

void Face::RemoveCmd(ProcessID notificationName) {
  HOOK(&Face::RemoveCmd, this, notificationName);
  commandMap_.Remove(int(notificationName));
}

bool Face::HasCmd(ProcessID notificationName) const {
  HOOK(&Face::HasCmd, this, notificationName);
  return commandMap_.Contains(int(notificationName));
}

void Face::SendNotice(ProcessID name, script::Value body, std::string type) {
  // The hook gets body and type, so it must come before they are moved into the notice.
  HOOK(&Face::SendNotice, this, name, body, type);
  // The notice lives on the stack until ExecuteCmd returns, so a command must not keep a reference
  // to it.
  UsualNotice notice{name, std::move(body), std::move(type)};
  ExecuteCmd(notice);
}

void Face::ExecuteCmd(INotice& notification) {
  HOOK(&Face::ExecuteCmd, this, notification);
  // The factory is copied out of the table, so a command may remove its own registration while it
  // runs. A notice without a factory is dropped silently.
  if (const CommandFactory make = commandMap_.Get(int(notification.Name))) make()->Execute(notification);
}

void Face::RegisterModel(std::shared_ptr<IModel> model) {
  HOOK(&Face::RegisterModel, this, model);
  Register(modelMap_, model);
}

void Face::RemoveModel(IModel* model) {
  HOOK(&Face::RemoveModel, this, model);
  Remove(modelMap_, model);
}

bool Face::HasModel(IModel* model) const {
  // HasModel is also a template, so the cast selects the overload that is meant.
  HOOK(static_cast<bool (Face::*)(IModel*) const>(&Face::HasModel), this, model);
  return Holds(modelMap_, model);
}

void Face::RegisterCtrl(std::shared_ptr<ICtrl> control) {
  HOOK(&Face::RegisterCtrl, this, control);
  Register(controlMap_, control);
}

void Face::RemoveCtrl(ICtrl* control) {
  HOOK(&Face::RemoveCtrl, this, control);
  Remove(controlMap_, control);
}

bool Face::HasCtrl(ICtrl* control) const {
  HOOK(static_cast<bool (Face::*)(ICtrl*) const>(&Face::HasCtrl), this, control);
  return Holds(controlMap_, control);
}

IModel* Face::RetrieveModel(std::string_view className) const {
  HOOK_INLINE(ModelByName(&Face::RetrieveModel), this, className);
  return Named(modelMap_, className);
}

ICtrl* Face::RetrieveCtrl(std::string_view className) const {
  HOOK_INLINE(CtrlByName(&Face::RetrieveCtrl), this, className);
  return Named(controlMap_, className);
}

TYPES(Face);
LIVE_FIELDS(Face, commandMap_, modelMap_, controlMap_);
LIVE_FIELDS(IModel, Data);

}  // namespace game
