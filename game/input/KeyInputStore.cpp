// The default bindings of KeyInput, and how the player's own are kept in a file or in the preferences.
#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "engine/core/Preferences.h"
#include "game/Common.h"
#include "game/core/GlobalConfig.h"
#include "game/input/KeyInput.h"

namespace game {
namespace {

// KBD is the default key of a button, and whether the player may bind it anew.
struct KBD {
  KeyBtn button{};
  Key b{};
  bool d = true;
  FIELDS(KBD, button, b, d)
};
TYPES(KBD);

constexpr KBD kButtons[] = {
    {KeyBtn::Up, Key::W},
    {KeyBtn::Down, Key::S},
    {KeyBtn::Right, Key::D},
    {KeyBtn::Left, Key::A},
    {KeyBtn::Touch, Key::E},
    {KeyBtn::Squat, Key::LeftControl},
    {KeyBtn::Sprint, Key::LeftShift},
    {KeyBtn::Defense, Key::Space},
    {KeyBtn::Thump, Key::Mouse1, false},
    {KeyBtn::Flip, Key::Mouse0, false},
    {KeyBtn::Throw, Key::Alpha5},
    {KeyBtn::Bag, Key::B, false},
    {KeyBtn::Menu, Key::Escape, false},
    {KeyBtn::Info, Key::I, false},
    {KeyBtn::UseCastHp, Key::Alpha1},
    {KeyBtn::UseCastVit, Key::Alpha2},
    {KeyBtn::UseMolotov, Key::Alpha3},
    {KeyBtn::UseBandage, Key::Alpha4},
    {KeyBtn::GetAllList, Key::Space},
};

constexpr std::pair<KeyAxis, Axis> kAxes[] = {
    {KeyAxis::Joy1_Vertical, {Key::UpArrow, Key::DownArrow, 3}},
    {KeyAxis::Joy1_Horizontal, {Key::RightArrow, Key::LeftArrow, 3}},
    {KeyAxis::Joy2_Vertical, {Key::Keypad8, Key::Keypad2, 3}},
    {KeyAxis::Joy2_Horizontal, {Key::Keypad6, Key::Keypad4, 3}},
};

bool IsRebindable(KeyBtn button) {
  return std::any_of(std::begin(kButtons), std::end(kButtons),
                     [&](const KBD& row) { return row.button == button && row.d; });
}

bool IsRebindable(KeyAxis axis) {
  return std::any_of(std::begin(kAxes), std::end(kAxes), [&](const auto& row) { return row.first == axis; });
}

// Packed writes an axis as one preference: ten bits each for the positive key, the negative key and the gravity in
// hundredths.
int Packed(const Axis& axis) {
  const int gravity = int(std::clamp(axis.Gravity * 100, 100.0f, 1000.0f));
  return (int(axis.PositiveKey) & 1023) << 20 | (int(axis.NegativeKey) & 1023) << 10 | gravity;
}

Axis Unpacked(int packed) {
  return {Key(packed >> 20 & 1023), Key(packed >> 10 & 1023), float(std::clamp(packed & 1023, 100, 1000)) / 100};
}

Files::Path BindingFile() {
  return Files::Persistent() / KeyInput::fileName;
}

}  // namespace

KeyInput::KeyInput() {
  HOOK_NEW();
  if (GlobalConfig::IsOnPhone()) inputModel = InputModel::UI;
  if (GlobalConfig::Current().platform == Platform::STANDALONE) inputModel = InputModel::Key;
}

void KeyInput::Reset() {
  HOOK(&KeyInput::Reset, this);
  Btns.Clear();
  for (const KBD& row : kButtons) Btns.Add(row.button, {row.b});
  Axiss.Clear();
  for (const auto& [key, axis] : kAxes) Axiss.Add(key, axis);
}

void KeyInput::Load() {
  HOOK(&KeyInput::Load, this);
  const BtnAxisDict stored = dataModel == DataModel::File ? StoredInFile() : StoredInPreferences();
  for (const auto& [key, button] : stored.Btns)
    if (IsRebindable(key)) Btns.Set(key, button);
  for (const auto& [key, axis] : stored.Axiss)
    if (IsRebindable(key)) Axiss.Set(key, axis);
}

// A damaged binding file counts as none. It is renamed, because the player would otherwise be told of it at every
// start.
BtnAxisDict KeyInput::StoredInFile() {
  BtnAxisDict stored;
  const auto text = Files::ReadText(BindingFile());
  if (!text || Guarded(fileName, [&] { stored = FromJson<BtnAxisDict>(ParseJson(*text)); })) return stored;
  lost_ = true;
  std::error_code ignored;
  std::filesystem::rename(BindingFile(), Files::Path(BindingFile()) += ".damaged", ignored);
  return {};
}

bool KeyInput::TakeLoss() {
  return std::exchange(KI().lost_, false);
}

BtnAxisDict KeyInput::StoredInPreferences() const {
  BtnAxisDict stored;
  for (const KBD& row : kButtons)
    if (const int key = Preferences::GetInt(btnName + EnumName(row.button))) stored.Btns.Add(row.button, {Key(key)});
  for (const auto& [key, axis] : kAxes)
    if (const int packed = Preferences::GetInt(axisName + EnumName(key))) stored.Axiss.Add(key, Unpacked(packed));
  return stored;
}

void KeyInput::Save() {
  HOOK(&KeyInput::Save, this);
  if (dataModel == DataModel::File) {
    Files::Replace(BindingFile(), ToJsonText(WriteNested<BtnAxisDict>(*this)));
    return;
  }
  for (const auto& [key, button] : Btns) Preferences::SetInt(btnName + EnumName(key), int(button.Key));
  for (const auto& [key, axis] : Axiss) Preferences::SetInt(axisName + EnumName(key), Packed(axis));
  Preferences::Flush();
}

void KeyInput::ReadKey(KeyBinding& key) {
  HOOK(&KeyInput::ReadKey, key);
  if (key.bindType == BindType::Button) {
    if (const Btn* button = KI().Btns.Find(key.keyBtn)) key.keyCode = button->Key;
  } else if (const Axis* axis = KI().Axiss.Find(key.keyAxis)) {
    key.positiveKey = axis->PositiveKey;
    key.negativeKey = axis->NegativeKey;
    key.gravity = axis->Gravity;
  }
}

void KeyInput::WriteKey(const KeyBinding& key) {
  HOOK(&KeyInput::WriteKey, key);
  if (key.bindType == BindType::Button) {
    if (IsRebindable(key.keyBtn)) KI().Btns[key.keyBtn].Key = key.keyCode;
  } else if (IsRebindable(key.keyAxis)) {
    Axis& axis = KI().Axiss[key.keyAxis];
    axis = {key.positiveKey, key.negativeKey, key.gravity, axis.value};
  }
}

void KeyInput::ResetKey() {
  HOOK(&KeyInput::ResetKey);
  KI().Reset();
}

void KeyInput::LoadProfiles() {
  HOOK(&KeyInput::LoadProfiles);
  KI().Load();
}

void KeyInput::SaveProfiles() {
  HOOK(&KeyInput::SaveProfiles);
  KI().Save();
  KI().OnReset.Raise();
}

void KeyInput::AttachResetAction(const Action<>& update) {
  HOOK(&KeyInput::AttachResetAction, update);
  KI().OnReset.AddOnce(update);
}

void KeyInput::RemoveResetAction(const Action<>& update) {
  HOOK(&KeyInput::RemoveResetAction, update);
  KI().OnReset.Remove(update);
}

}  // namespace game
