// How KeyInput answers for buttons and axes. The defaults and the storage are in KeyInputStore.cpp.
#include "game/input/KeyInput.h"

#include "engine/core/Strings.h"
#include "engine/input/Input.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/events/Surprise.h"
#include "game/Common.h"
#include "game/data/tables/TxTExtensions.h"
#include "game/framework/ui/kit/Hearing.h"

namespace game {
namespace {

using InputModel = KeyInput::InputModel;

constexpr float kSnapsToFull = 0.98f;
constexpr float kLeastGravity = 1;  // the least that the settings allow; the key file may contain anything

Btn* Bound(KeyBtn key) {
  Btn* button = KeyInput::KI().Btns.Find(key);
  if (!button) Log::Error("Button Not Assigned. ResetKey First!");
  return button;
}

Axis* Bound(KeyAxis key) {
  Axis* axis = KeyInput::KI().Axiss.Find(key);
  if (!axis) Log::Error("Axis Doesn't Exist. ResetKey First!");
  return axis;
}

bool IsPutOn(Key key, KeyBtn button) {
  const Btn* bound = KeyInput::KI().Btns.Find(button);
  return bound && bound->Key == key;
}

// Keys typed into a text field must not move the hero.
bool HearsKeys() {
  return KeyInput::KI().inputModel != InputModel::UI && !PerWorld<ui::EventSystem>().IsTyping();
}

bool IsForTheGame(KeyBtn key) {
  return key == KeyBtn::Menu ? kit::MenuMayCome() : kit::GameHearsKeys();
}

// kSecondKeys lists a further key for some buttons, which works until the player binds that key to something else.
// Enter takes whatever is offered, as it presses the amber button of a window; J and K are for players without a mouse.
constexpr std::pair<KeyBtn, Key> kSecondKeys[] = {
    {KeyBtn::Touch, Key::Return}, {KeyBtn::Flip, Key::J}, {KeyBtn::Thump, Key::K}};

Key FreeSecondKey(KeyBtn button) {
  const Key key = KeyInput::SecondKey(button);
  return KeyInput::IsTaken(key) ? Key::None : key;
}

bool ByKey(bool (*asks)(Key key), KeyBtn button) {
  return asks(KeyInput::AnsweringKey(button)) || asks(FreeSecondKey(button));
}

// IsHeldInThisFrame also counts a tap that is shorter than a frame, because attacks ask whether the key is held.
bool IsHeldInThisFrame(Key key) {
  return Input::IsHeld(key) || Input::WentDown(key);
}

bool HearsScreen() {
  return KeyInput::KI().inputModel != InputModel::Key;
}

// NotePress tells the windows that whatever opens in this frame was opened by the player. Attack buttons are left out,
// because they are pressed all the time and open nothing.
bool NotePress(KeyBtn key, bool isPressed) {
  using enum KeyBtn;
  constexpr KeyBtn kOpeners[] = {Touch, Bag, Info, Menu};
  if (isPressed && std::ranges::count(kOpeners, key)) ui::NoteAskedKey();
  return isPressed;
}

bool Answer(KeyBtn key, bool byKey, bool byFrame, bool byLevel) {
  const bool isAsked = (byKey && HearsKeys()) || (HearsScreen() && (KeyInput::KI().frameCheck ? byFrame : byLevel));
  return isAsked && IsForTheGame(key);
}

void Move(Axis& axis) {
  const float step = std::max(axis.Gravity, kLeastGravity) * Clock::Delta();
  const auto pushes = [](Key key) {
    return Input::IsHeld(key) && HearsKeys() && kit::GameHearsKeys() && !KeyInput::IsTaken(key);
  };
  const bool positive = pushes(axis.PositiveKey), negative = pushes(axis.NegativeKey);
  axis.value = positive || negative ? axis.value + step * float(positive - negative) : MoveTowards(axis.value, 0, step);
  // An axis on its way back to 0 must not snap, or frames of less than 7 ms would hold it at full for ever.
  if ((positive || negative) && std::abs(axis.value) > kSnapsToFull) axis.value = std::copysign(1.0f, axis.value);
}

}  // namespace

KeyInput& KeyInput::KI() {
  HOOK(&KeyInput::KI);
  if (KeyInput* made = PerWorldIfMade<KeyInput>()) return *made;
  KeyInput& keys = PerWorld<KeyInput>();  // made before it is filled, because a patched Reset or Load will ask for it
  keys.Reset();
  keys.Load();
  return keys;
}

bool KeyInput::IsTaken(Key key, KeyBtn sharer) {
  return std::ranges::any_of(kBoundByPlayers, [&](KeyBtn button) { return button != sharer && IsPutOn(key, button); });
}

void KeyInput::Update() {
  HOOK(&KeyInput::Update);
  if (KI().inputModel == InputModel::UI) return;
  for (auto& [key, axis] : KI().Axiss) Move(axis);
}

bool KeyInput::GetButton(KeyBtn key) {
  HOOK(&KeyInput::GetButton, key);
  const Btn* button = Bound(key);
  return button && Answer(key, ByKey(&IsHeldInThisFrame, key), button->onPressed, button->pressed || button->record);
}

bool KeyInput::GetButtonDown(KeyBtn key) {
  HOOK(&KeyInput::GetButtonDown, key);
  const Btn* button = Bound(key);
  return button &&
         NotePress(key, Answer(key, ByKey(&Input::WentDown, key), Clock::FrameNumber() == button->lastPressedFrame + 1,
                               button->pressed && !button->record));
}

bool KeyInput::GetButtonUp(KeyBtn key) {
  HOOK(&KeyInput::GetButtonUp, key);
  const Btn* button = Bound(key);
  return button && Answer(key, ByKey(&Input::WentUp, key), Clock::FrameNumber() == button->releasedFrame + 1,
                          button->record && !button->pressed);
}

float KeyInput::GetAxis(KeyAxis key) {
  HOOK(&KeyInput::GetAxis, key);
  const Axis* axis = Bound(key);
  return axis && kit::GameHearsKeys() ? axis->value : 0;
}

// GetWayOfKeys reads the direction keys. In GetWay they come first; the stick counts when they are at rest or cancel
// each other.
Vec3 KeyInput::GetWayOfKeys() {
  const auto held = [](KeyBtn button) { return GetButton(button) ? 1.f : 0.f; };
  return {held(KeyBtn::Right) - held(KeyBtn::Left), 0, held(KeyBtn::Up) - held(KeyBtn::Down)};
}

Vec3 KeyInput::GetWay() {
  const Vec3 way = GetWayOfKeys();
  return way != Vec3{} ? way : Vec3{GetAxis(KeyAxis::Joy1_Horizontal), 0, GetAxis(KeyAxis::Joy1_Vertical)};
}

bool KeyInput::GetOfferDown() {
  const bool isAsked = Input::WentDown(OfferKey()) || Input::WentDown(FreeSecondKey(KeyBtn::Touch));
  return NotePress(KeyBtn::Touch, isAsked && HearsKeys() && kit::GameHearsKeys());
}

bool KeyInput::GetButtonIn(const UIPanel& cover, KeyBtn key) {
  return Input::IsHeld(AnsweringKey(key)) && kit::HearsKeys(cover);
}

bool KeyInput::GetButtonDownIn(const UIPanel& cover, KeyBtn key) {
  return Input::WentDown(AnsweringKey(key)) && kit::HearsKeys(cover);
}

void KeyInput::SetButton(KeyBtn key, bool press) {
  HOOK(&KeyInput::SetButton, key, press);
  Btn* button = Bound(key);
  if (!button || !HearsScreen()) return;
  if (!KI().frameCheck) {
    button->record = std::exchange(button->pressed, press);
    return;
  }
  if (!press) button->releasedFrame = Clock::FrameNumber();
  if (press && !button->onPressed) button->lastPressedFrame = Clock::FrameNumber();
  button->onPressed = press;
}

void KeyInput::SetAxis(KeyAxis key, float val) {
  HOOK(&KeyInput::SetAxis, key, val);
  if (Axis* axis = Bound(key); axis && HearsScreen()) axis->value = std::isnan(val) ? 0 : std::clamp(val, -1.f, 1.f);
}

Key KeyInput::AnsweringKey(KeyBtn btn) {
  const Key key = KI().Btns.Get(btn).Key;
  const bool isListed = std::ranges::find(kBoundByPlayers, btn) != std::end(kBoundByPlayers);
  const KeyBtn sharer = btn == KeyBtn::GetAllList ? KeyBtn::Defense : KeyBtn::None;
  return isListed || !IsTaken(key, sharer) ? key : Key::None;
}

Key KeyInput::SecondKey(KeyBtn btn) {
  const auto known = std::ranges::find(kSecondKeys, btn, &std::pair<KeyBtn, Key>::first);
  return known != std::end(kSecondKeys) ? known->second : Key::None;
}

bool KeyInput::IsForWalking(Key key) {
  using enum KeyBtn;
  return std::ranges::any_of(std::array{Up, Down, Left, Right}, [key](KeyBtn way) { return IsPutOn(key, way); });
}

Key KeyInput::OfferKey() {
  return IsForWalking(Key::E) ? Key::None : Key::E;
}

bool KeyInput::LookBtn(KeyBtn btn, Key& key) {
  HOOK(&KeyInput::LookBtn, btn, key);
  key = KI().Btns.Get(btn).Key;
  return KI().Btns.Contains(btn);
}

std::string KeyInput::Caption(KeyBtn btn) {
  const Key key = AnsweringKey(btn), second = FreeSecondKey(btn);
  return CaptionOf(key) + (IsMouseButton(key) && second != Key::None ? " / " + CaptionOf(second) : "");
}

std::string KeyInput::CaptionOf(Key key) {
  constexpr TxT kLeftClick{19133}, kRightClick{19134}, kMouseButton_f1{10508};
  if (key == Key::Mouse0) return TxTExtensions::txt(kLeftClick);
  if (key == Key::Mouse1) return TxTExtensions::txt(kRightClick);
  if (IsMouseButton(key)) return TxTExtensions::txt_f(kMouseButton_f1, int(key) - int(Key::Mouse0) + 1);

  constexpr std::pair<const char*, const char*> kShorter[] = {
      {"Alpha", ""},       {"Keypad", "Num "}, {"LeftShift", "Shift"}, {"LeftControl", "Ctrl"}, {"LeftAlt", "Alt"},
      {"Return", "Enter"}, {"UpArrow", "↑"},   {"DownArrow", "↓"},     {"LeftArrow", "←"},      {"RightArrow", "→"}};
  std::string caption = EnumName(key);
  for (const auto& [word, shorter] : kShorter) caption = ReplaceAll(caption, word, shorter);
  return caption;
}

bool KeyInput::LookAxis(KeyAxis axis, Key& pos, Key& neg) {
  HOOK(&KeyInput::LookAxis, axis, pos, neg);
  const Axis bound = KI().Axiss.Get(axis);
  pos = bound.PositiveKey;
  neg = bound.NegativeKey;
  return KI().Axiss.Contains(axis);
}

const bool kKeyInputConstants = script::Expose<&KeyInput::fileName, &KeyInput::btnName, &KeyInput::axisName>();
TYPES(KeyInput);
TYPES_BY([](TypeTable& types) { types.AddAs<BindType>("KeyBind.BindType"); });
LIVE_FIELDS(KeyInput, OnReset);

}  // namespace game
