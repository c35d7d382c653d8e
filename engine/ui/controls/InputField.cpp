/*
 * Turns the events and keys that reach a field into edits of a UTF-8 string. React begins and ends
 * editing, places the caret under the pointer and, on UpdateSelected, has ReadKeys run typed text
 * and key events in their order. Typing, pasting, erasing and SetText all end in Replace, which
 * filters and limits the characters; MoveCaret then sets the caret, and Show refreshes the label.
 * Caret positions count decoded characters, not bytes, so the text is decoded before it is cut.
 */
#include "engine/ui/controls/InputField.h"

#include "engine/core/Clock.h"
#include "engine/core/PerWorld.h"
#include "engine/input/Input.h"
#include "engine/input/InputMethod.h"
#include "engine/scene/TypeTable.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/controls/WindowFrame.h"
#include "engine/ui/events/EventSystem.h"

namespace engine::ui {
namespace {

// Doubles as a caret position past the end of the text, which MoveCaret and Replace clamp.
constexpr size_t kLongestText = 4000;

// LengthOf counts in UTF-16 units, as servers do: they must not refuse a text that the field has taken.
size_t LengthOf(std::u32string_view text) {
  return text.size() + std::ranges::count_if(text, [](char32_t character) { return character > 0xFFFF; });
}

}  // namespace

void InputField::SetText(const std::string& value) {
  if (value == text) return;
  // Selects the whole text, so that Replace swaps it for the value. The kind and the limit apply
  // here too, so the field may keep less than it was given.
  caret_ = {kLongestText, 0};
  Replace(DecodeUtf8(value));
}

void InputField::BeginEditing() {
  if (editing_ || !IsRunning() || !IsInteractable()) return;
  // Set before Select, so that a Select event that comes back through React stops at the guard
  // above.
  editing_ = true;
  MoveCaret(kLongestText, false);
  PerWorld<EventSystem>().Select(&Owner());
}

void InputField::EndEditing() {
  // The exchange ends an edit only once: if the field is deselected after Return, editEnded is not
  // raised again.
  if (!std::exchange(editing_, false)) return;
  Show();
  editEnded.Raise(std::string(text));
}

bool InputField::Handles(EventKind eventKind) const {
  return eventKind == EventKind::UpdateSelected || eventKind == EventKind::Drag || Control::Handles(eventKind);
}

void InputField::OnDisabled() {
  Control::OnDisabled();
  EndEditing();
}

void InputField::React(EventKind eventKind, const Event& event) {
  using enum EventKind;
  // BeginEditing puts the caret at the end, so it must run before the pointer places the caret
  // below. Down drops the selection, Drag stretches it.
  if (eventKind == Select || eventKind == Down || eventKind == Submit) BeginEditing();
  if (eventKind == Deselect) EndEditing();
  if (eventKind == UpdateSelected) ReadKeys();
  if ((eventKind != Down && eventKind != Drag) || !label) return;
  if (const auto point = label->Box().ScreenToLocal(event.position)) MoveCaret(label->GapAt(*point), eventKind == Drag);
}

void InputField::ReadKeys() {
  const std::string& typed = Input::TypedText();
  size_t taken = 0;
  const auto takeTextUpTo = [&](size_t end) {
    // A key can end the editing halfway, as Return does in a one-line field. Text typed after it
    // is dropped.
    if (editing_ && end > taken) Replace(DecodeUtf8(typed.substr(taken, end - taken)));
    taken = end;
  };
  for (const KeyEvent& key : Input::KeyEvents()) {
    // textBefore is the key's place in the typed text. With "abc" and a Backspace at 2, "ab" goes
    // in, the b is erased and "c" follows, which leaves "ac".
    takeTextUpTo(key.textBefore);
    if (editing_ && key.down) key.control ? OnShortcut(key) : OnKey(key);
  }
  takeTextUpTo(typed.size());
  if (!editing_) return;
  const Area place = Box().ScreenArea();
  InputMethod::Want(place.min, place.max);
}

void InputField::OnKey(const KeyEvent& key) {
  const auto [low, high] = std::minmax({caret_.at, caret_.from});
  // Stays 0 at the start of the text, where subtracting 1 would wrap round to a huge position.
  const size_t before = caret_.at - (caret_.at > 0);
  // Without Shift, an arrow only leaves the selection: if that runs from 2 to 5, Left goes to 2
  // and Right to 5.
  const bool collapses = low != high && !key.shift;
  switch (key.key) {
    case Key::LeftArrow:
      return MoveCaret(collapses ? low : before, key.shift);
    case Key::RightArrow:
      return MoveCaret(collapses ? high : caret_.at + 1, key.shift);
    case Key::Home:
    case Key::UpArrow:
      return MoveCaret(0, key.shift);
    case Key::End:
    case Key::DownArrow:
      return MoveCaret(kLongestText, key.shift);
    case Key::Backspace:
      return Erase(before);
    case Key::Delete:
      return Erase(caret_.at + 1);
    case Key::Tab:
      return GoToNextField(key.shift);
    case Key::Return:
    case Key::KeypadEnter:
      Input::Take(key.key);
      return OnReturn();
    case Key::Escape:
      Input::Take(key.key);
      PerWorld<EventSystem>().Select(nullptr);
      if (const auto* window = leavesWithWindow ? Owner().GetAbove<WindowFrame>() : nullptr) window->Leave();
      return;
    default:
      return;
  }
}

void InputField::OnShortcut(const KeyEvent& key) {
  if (key.key == Key::A) {
    caret_.from = 0;
    MoveCaret(kLongestText, true);
  }
  if (key.key == Key::V) Replace(DecodeUtf8(Input::Clipboard()));
  // A password is neither copied nor cut, and without a selection the clipboard keeps what it has.
  if ((key.key != Key::C && key.key != Key::X) || kind == InputKind::Password || caret_.at == caret_.from) return;
  const auto [low, high] = std::minmax({caret_.at, caret_.from});
  Input::SetClipboard(EncodeUtf8(DecodeUtf8(text).substr(low, high - low)));
  if (key.key == Key::X) Replace({});
}

void InputField::OnReturn() {
  if (kind == InputKind::Lines) return Replace(U"\n");
  submitted.Raise(std::string(text));
  EndEditing();
}

void InputField::GoToNextField(bool backwards) {
  auto* canvas = Owner().GetAbove<Canvas>();
  if (!canvas) return;
  std::vector<InputField*> fields = canvas->Owner().GetAllBelow<InputField>();
  std::erase_if(fields, [](InputField* field) { return !field->IsInteractable() || !IsShown(field->Owner()); });
  if (fields.size() < 2) return;
  const size_t own = std::find(fields.begin(), fields.end(), this) - fields.begin();
  // Adding size - 1 steps back without going below zero: of three fields, the first leads to (0 +
  // 2) % 3, the last.
  fields[(own + (backwards ? fields.size() - 1 : 1)) % fields.size()]->BeginEditing();
}

void InputField::MoveCaret(size_t to, bool selecting) {
  caret_.at = std::min(to, DecodeUtf8(text).size());
  if (!selecting) caret_.from = caret_.at;
  caret_.movedAt = Clock::RealTime();
  Show();
}

// Erase removes the selection or, if there is none, the text between the caret and `other`.
void InputField::Erase(size_t other) {
  // Backspace at the start and Delete at the end change nothing, since the selection is empty once
  // Replace has clamped it.
  if (caret_.from == caret_.at) caret_.from = other;
  Replace({});
}

// Replace puts those of the characters that the field accepts in place of the selection.
void InputField::Replace(std::u32string_view typed) {
  const std::u32string old = DecodeUtf8(text);
  const auto [low, high] = std::minmax({std::min(caret_.at, old.size()), std::min(caret_.from, old.size())});
  const size_t longest = limit > 0 ? static_cast<size_t>(limit) : kLongestText;
  std::u32string head = old.substr(0, low);
  const std::u32string tail = old.substr(high);
  // The selection is not counted, so its room is free for the new characters.
  size_t length = LengthOf(head) + LengthOf(tail);
  // Nothing may go in front of a minus sign that stays, or the sign would no longer come first.
  const bool beforeSign = kind == InputKind::Integer && tail.starts_with(U'-');
  for (const char32_t character : typed) {
    const size_t longer = length + LengthOf({&character, 1});
    // Only the character that does not fit is skipped: with 4 of 5 units used, an emoji of 2 units
    // is left out, but a letter after it still goes in.
    if (longer > longest || beforeSign || !Accepts(character, head)) continue;
    head += character;
    length = longer;
  }
  const std::string now = EncodeUtf8(head + tail);
  const bool differs = std::exchange(text, now) != now;
  // The caret and the label are updated before the signal, so that listeners find the field up to
  // date.
  MoveCaret(head.size(), false);
  if (differs) changed.Raise(now);
}

bool InputField::Accepts(char32_t character, const std::u32string& before) const {
  if (kind == InputKind::Integer)
    return (character >= U'0' && character <= U'9') || (character == U'-' && before.empty());
  return (character >= U' ' && character != 0x7F) || (character == U'\n' && kind == InputKind::Lines);
}

void InputField::Show() {
  if (placeholder) placeholder->SetEnabled(text.empty());
  if (!label) return;
  label->SetReadsTags(false);
  label->SetWraps(kind == InputKind::Lines);
  // One star for each character, so that caret positions mean the same in the label as in the
  // text.
  label->SetText(kind == InputKind::Password ? std::string(DecodeUtf8(text).size(), '*') : text);
  label->caret = editing_ ? std::optional(caret_) : std::nullopt;
}

TYPES(InputField, InputKind);

}  // namespace engine::ui
