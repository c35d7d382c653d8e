#include "engine/ui/controls/Dropdown.h"

#include "engine/input/Input.h"
#include "engine/scene/Template.h"
#include "engine/scene/TypeTable.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/events/EventSystem.h"

namespace engine::ui {
namespace {

constexpr float kSharedEdge = 4;

}  // namespace

void Dropdown::SetOptions(std::vector<std::string> texts) {
  Close();
  options = std::move(texts);
  SetValue(value);
}

void Dropdown::SetValue(int index) {
  index = std::max(0, std::min(index, static_cast<int>(options.size()) - 1));
  const bool differs = std::exchange(value, index) != index;
  Show();
  if (differs) changed.Raise(index);
}

void Dropdown::Open() {
  if (IsOpen() || !list || !item || options.empty()) return;
  for (int i = 0; i < std::ssize(options); ++i) AddRow(i);
  list->Owner().SetActive(true);
  PerWorld<EventSystem>().Select(&Owner());
  HangList(false);
  if (list->ScreenArea().min.y < 0) HangList(true);
  auto* view = list->Owner().GetBelow<ScrollView>();
  if (view && value >= 0 && value < std::ssize(rows_)) view->Reveal(Rectangle::Of(*rows_[value]));
  Show();
}

void Dropdown::Close() {
  if (!IsOpen()) return;
  list->Owner().SetActive(false);
  if (auto& events = PerWorld<EventSystem>(); events.Selected() == &Owner()) events.Select(nullptr);
  for (const Ref<Object>& row : std::exchange(rows_, {})) DestroyNow(row.Get());
  Show();
}

void Dropdown::OnDisabled() {
  Control::OnDisabled();
  Close();
}

void Dropdown::React(EventKind kind, const Event& /*event*/) {
  const bool toggles = kind == EventKind::Click || kind == EventKind::Submit;
  if (toggles && !IsOpen()) return Open();
  if (kind == EventKind::Cancel && IsOpen()) Input::Take(Key::Escape);  // otherwise the window would close as well
  if (toggles || kind == EventKind::Cancel) Close();
}

void Dropdown::Show() {
  if (caption) caption->SetText(value >= 0 && value < std::ssize(options) ? options[value] : "");
  if (arrow) arrow->SetLocalScale({1, LooksSelected() ? -1.f : 1.f, 1});
}

void Dropdown::AddRow(int index) {
  Object& row = Copy(item->Owner(), item->Owner().Parent());
  rows_.push_back(&row);
  row.name = options[index];
  row.SetActive(true);
  if (Object* mark = row.FindBelow("Mark")) mark->SetActive(index == value);
  if (auto* label = row.GetBelow<Text>(Inactive::Include)) {
    label->SetText(options[index]);
    label->SetBold(index == value);
  }
  Button& button = *row.Get<Button>();
  button.selected = index == value;
  button.clicked.Add({this, [this, index] {
                        Close();
                        SetValue(index);
                      }});
}

void Dropdown::HangList(bool above) {
  const float side = above ? 1 : 0;
  list->SetAnchors({0, side}, {1, side});
  list->SetPivot({0.5f, 1 - side});
  list->SetAnchoredPosition({0, above ? -kSharedEdge : kSharedEdge});
  list->ForceLayout();
}

TYPES(Dropdown);

}  // namespace engine::ui
