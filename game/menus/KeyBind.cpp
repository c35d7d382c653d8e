/*
 * Turns clicks and presses into changes of a row's binding, and moves a window's rows to and from
 * KeyInput. A click sets a bit of reassin, and in a later frame OnFrame passes presses to Hear,
 * which stores the key through ButtonUpdate, gives up through ButtonClear or leaves the row
 * waiting. ButtonUpdate ends in ButtonClear, so either way reassin returns to 0 and the captions
 * are redrawn. A new key stays in the row's binding until KeyRows::WriteAndSave hands it to
 * KeyInput.
 */
#include "game/menus/KeyBind.h"

#include "engine/ui/controls/Slider.h"
#include "game/framework/tools/BitUtil.h"
#include "game/framework/tools/GOTools.h"
#include "game/framework/ui/UISubManager.h"
#include "game/framework/ui/kit/Kit.h"
#include "game/input/KeyInput.h"

namespace game {
namespace {

constexpr TxT kPressAKey{10502};

// The bit is a position in point and reassin, so AxisPB waiting alone gives reassin 2. The order
// matters too: ButtonUpdate serves the first waiting entry.
constexpr struct KeyCap {
  uint16_t bit;
  const char *button, *label;
  Key KeyBinding::*key;
} kKeyCaps[] = {{0, "BtnB", "BtnBT", &KeyBinding::keyCode},
                {1, "AxisPB", "AxisPBT", &KeyBinding::positiveKey},
                {2, "AxisNB", "AxisNBT", &KeyBinding::negativeKey}};

// The ids of the titles follow the order of the enumeration.
template <class Logical>
std::string TitleOf(Logical key, Logical lastTitled, TxT firstTitle) {
  // None and values past lastTitled have no title text, so they show the name of the enumerator.
  const bool titled = key != Logical::None && key <= lastTitled;
  // The value 1 gets firstTitle itself, and the value 3 the id two further on.
  return titled ? TxTExtensions::txt(TxT(int(firstTitle) + int(key) - 1)) : EnumName(key);
}

}  // namespace

void KeyBind::OnStarted() {
  const kit::Node row(this);
  for (const KeyCap& cap : kKeyCaps) {
    Object* button = row.Find(cap.button).Get();
    Listen::ToClick(button, Act<&KeyBind::ButtonReassign>(this), SoundClip_UI::Normal_btn_c1);
    for (const bool over : {true, false}) {
      // The handler keeps a reference to cap, which stays valid because the table is static, and
      // its own copy of over.
      GOTools::AddEvent(button, over ? ui::EventKind::Enter : ui::EventKind::Exit,
                        [this, &cap, over](const ui::Event&) { point = BitUtil::SetBitValue(point, cap.bit, over); });
    }
  }
  Listen::ToSlider(row.Find("Slider").Get(), Act<&KeyBind::SetGravity>(this));
}

void KeyBind::UIUpdate() {
  HOOK(&KeyBind::UIUpdate, this);
  const kit::Node row(this);
  const bool isAxis = binding.bindType == BindType::Axis;
  row.Find("KeyBtn").Show(!isAxis).Find("BtnN").Text(KeyBtnText(binding.keyBtn));
  row.Find("KeyAxis").Show(isAxis).Find("AxisN").Text(KeyAxisText(binding.keyAxis));
  // A row for a button, or one without a slider, has no gravity to show.
  if (const kit::Node slider = row.Find("Slider"); slider && isAxis) {
    row["SliderT"].Text(int(binding.gravity));
    slider.As<ui::Slider>().SetValue(binding.gravity);
  }
  ShowKeys();
}

void KeyBind::ShowKeys() {
  const kit::Node row(this);
  for (const KeyCap& cap : kKeyCaps) {
    const bool waits = BitUtil::GetBitValue(reassin, cap.bit);
    row.Find(cap.button).Tint(waits ? toggleColor : originalColor).Select(waits);
    row.Find(cap.label).Text(waits ? TxTExtensions::txt(kPressAKey) : KeyInput::CaptionOf(binding.*cap.key));
  }
}

void KeyBind::SetGravity(float value) {
  // The fraction is dropped, so 3.7 is kept as 3, which is also what the label says.
  binding.gravity = std::trunc(value);
  kit::Node(this)["SliderT"].Text(int(value));
}

void KeyBind::ButtonReassign(Object* btn) {
  HOOK(&KeyBind::ButtonReassign, this, btn);
  // While the mouse button that was just bound is held, a click must not make the row wait again.
  if (mouseLock || !btn) return;
  if (reassin == 0) askedInFrame_ = Clock::FrameNumber();
  for (const KeyCap& cap : kKeyCaps)
    if (btn->name == cap.button) reassin = BitUtil::SetBitValue(reassin, cap.bit, true);
  ShowKeys();
}

// The press that makes the row wait is not taken as the new key.
void KeyBind::OnFrame() {
  // This comes before the early return, because the row no longer waits once its key is bound, yet
  // the release must still be noticed.
  if (!Input::IsHeld(answer_)) answer_ = Key::None;
  if (reassin == 0 || askedInFrame_ == Clock::FrameNumber()) return;
  // Hear may set reassin to 0, so it is tested for each event: a second press in the same frame is
  // then ignored.
  for (const KeyEvent& event : Input::KeyEvents())
    if (reassin != 0 && event.down && !event.repeat) Hear(event);
}

void KeyBind::Hear(const KeyEvent& press) {
  // The copies must be taken before ButtonUpdate, which overwrites the binding and clears reassin.
  answer_ = press.key;
  before_ = binding;
  waitedFor_ = reassin;
  // A refused key such as Escape leaves the row waiting. A mouse button counts only over exactly
  // the waiting key: if AxisPB waits, reassin is 2 and point must be 2 as well. Otherwise the row
  // gives up and keeps its old key.
  if (!IsMouseButton(press.key)) {
    if (AllowKeyCode(press.key)) ButtonUpdate(press.key);
  } else if (allowMouseButtons && point == reassin) {
    Run(Wait());
    ButtonUpdate(press.key);
  } else {
    ButtonClear();
  }
}

// If Alt+Tab takes the player to another window, Alt was not meant as the new key. So the row goes on waiting.
void KeyBind::OnFocused(bool focused) {
  // answer_ is None once the key has been released, so a finished choice survives a later change
  // of window.
  if (focused || answer_ == Key::None || IsMouseButton(answer_)) return;
  binding = before_;
  reassin = waitedFor_;
  ShowKeys();
}

bool KeyBind::AllowKeyCode(Key code) const {
  HOOK(&KeyBind::AllowKeyCode, this, code);
  return code != Key::None && code != Key::Escape;
}

void KeyBind::ButtonUpdate(Key key) {
  HOOK(&KeyBind::ButtonUpdate, this, key);
  const auto waits = [this](const KeyCap& cap) { return BitUtil::GetBitValue(reassin, cap.bit); };
  // One press binds one key. If AxisPB and AxisNB both wait, reassin is 6, positiveKey gets the
  // key, and ButtonClear ends the waiting of both.
  if (const KeyCap* first = std::ranges::find_if(kKeyCaps, waits); first != std::end(kKeyCaps))
    binding.*first->key = key;
  ButtonClear();
}

void KeyBind::ButtonClear() {
  HOOK(&KeyBind::ButtonClear, this);
  reassin = 0;
  ShowKeys();
}

Routine KeyBind::Wait() {
  HOOK_ROUTINE(&KeyBind::Wait, this);
  mouseLock = true;
  AtEnd unlock(this, [](KeyBind& row) { row.mouseLock = false; });
  AWAIT(Until([] { return !Input::IsHeld(Key::Mouse0); }));
}

std::string KeyBind::KeyBtnText(KeyBtn btn) const {
  HOOK(&KeyBind::KeyBtnText, this, btn);
  return TitleOf(btn, KeyBtn::UseBandage, TxT::menu_btnUp);
}

std::string KeyBind::KeyAxisText(KeyAxis axis) const {
  HOOK(&KeyBind::KeyAxisText, this, axis);
  return TitleOf(axis, KeyAxis::Joy2_Horizontal, TxT::menu_axisJoy1V);
}

void KeyRows::Add(UIPanel& window, const KeyBinding& binding) {
  UISubManager* row = window.GetSubClone("KeyBind_c");
  if (!row) return;
  // The rows thus stand on the screen in the order in which they were added.
  row->Owner().SetAsLastSibling();
  rows.push_back(&row->Owner().GetOrAdd<KeyBind>());
  rows.back()->binding = binding;
}

void KeyRows::Read() const {
  for (const Ref<KeyBind>& row : rows) {
    // This comes before UIUpdate, which would otherwise show the key as still waiting.
    row->reassin = 0;
    KeyInput::ReadKey(row->binding);
    row->UIUpdate();
  }
}

bool KeyRows::AreWaiting() const {
  return std::ranges::any_of(rows, [](const Ref<KeyBind>& row) { return row->reassin != 0; });
}

void KeyRows::WriteAndSave() const {
  for (const Ref<KeyBind>& row : rows) KeyInput::WriteKey(row->binding);
  KeyInput::SaveProfiles();
}

TYPES(KeyBind, KeyRows);

}  // namespace game
