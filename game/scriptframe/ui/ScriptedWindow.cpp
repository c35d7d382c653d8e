/*
 * Hands the life cycle of a window's model, control and view to functions in a script's table.
 * Model and view go through their Call methods, which put the object itself in front of the
 * arguments and end in CallSafely. When the view is created or enabled, its own work comes before
 * the script's function; when it is disabled or destroyed, after it, so that the script still
 * finds the window set up.
 */
#include "game/scriptframe/ui/ScriptedWindow.h"

#include "game/Common.h"
#include "game/core/Logger.h"

namespace game::scriptframe {
namespace {

// CallSafely logs a script's error, which must not leave the window half opened or half destroyed. Callbacks of every
// frame pass their last failure, so that the same one is not logged again.
void CallSafely(const Value& callbacks, std::string_view name, const Values& args, std::string* lastFailure = nullptr) {
  try {
    Callable(callbacks.Field(name))(args);
    // A success forgets the failure, so the same error is logged again if it comes back later.
    if (lastFailure) lastFailure->clear();
  } catch (const std::exception& error) {
    if (!lastFailure || std::exchange(*lastFailure, error.what()) != error.what()) Logger::LogError(error.what());
  }
}

Value MemberOf(const Value& table, std::string_view name) {
  // An absent entry throws, so that a misspelt member shows at once instead of travelling on as
  // nil.
  const Value member = table.Field(name);
  if (member.IsNil()) throw std::invalid_argument(fmt::format("this part of the window has no member {}", name));
  return member;
}

const bool kScriptedWindowExposed =
    script::Expose<&ScriptedModel::ScriptMember, &ScriptedCtrl::ScriptMember, &ScriptedView::ScriptMember>();

}  // namespace

Value ScriptedModel::ScriptMember(std::string_view name) const {
  return MemberOf(callbacks_, name);
}

Value ScriptedCtrl::ScriptMember(std::string_view name) const {
  return MemberOf(callbacks_, name);
}

Value ScriptedView::ScriptMember(std::string_view name) const {
  return MemberOf(callbacks_, name);
}

void ScriptedCtrl::Delete() {
  CallSafely(callbacks_, "OnDestroy", {this});
  UIBaseCtrl::Delete();
}

void ScriptedModel::Call(std::string_view name, Values args) {
  args.insert(args.begin(), this);
  CallSafely(callbacks_, name, args);
}

void ScriptedView::Call(std::string_view name) {
  CallSafely(callbacks_, name, {this});
}

void ScriptedView::OnCreate(const Values& args) {
  UIBaseView::OnCreate(args);
  Call("OnCreate");
}

void ScriptedView::OnEnable() {
  UIBaseView::OnEnable();
  Call("OnEnable");
}

void ScriptedView::OnDisable() {
  Call("OnDisable");
  UIBaseView::OnDisable();
}

void ScriptedView::OnDestroy() {
  // The base clears gameObject, so a second OnDestroy does not reach the script again.
  if (gameObject) Call("OnDestroy");
  UIBaseView::OnDestroy();
}

UpdateHandles ScriptedView::UpdateMethods() {
  const auto handle = [this](std::string_view name) {
    // The captured name stays valid because the names below are string literals. Each has its own
    // entry in failures_, so the errors of Update and LateUpdate do not displace each other.
    const auto call = [this, name] { CallSafely(callbacks_, name, {this}, &failures_[std::string(name)]); };
    return callbacks_.Field(name).IsNil() ? Action<>() : Action<>(this, call);
  };
  return {handle("Update"), handle("LateUpdate"), handle("FixedUpdate")};
}

TYPES(ScriptedModel, ScriptedCtrl, ScriptedView);

}  // namespace game::scriptframe
