#include "game/framework/ui/kit/Node.h"

#include <set>

#include "engine/input/Input.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Widgets.h"
#include "engine/ui/events/ClickReach.h"
#include "game/framework/ui/UIPanel.h"
#include "game/framework/ui/UISubManager.h"
#include "game/framework/ui/dialogs/HoverView.h"
#include "game/framework/ui/kit/Focus.h"

namespace game::kit {
namespace {

struct Mistakes {
  std::set<std::string> reported;
  Ref<Object> standIns;
};

// NodeClick and NodeTip add their listeners once; after that only their action or text is replaced.
class NodeClick : public Component {
 public:
  Action<> action;
  bool listening = false;
  FIELDS(NodeClick)

  void Clicked() { action(); }
};

class NodeTip : public Component {
 public:
  std::string words;
  FIELDS(NodeTip)

  void OnCreated() override {
    auto& events = Owner().GetOrAdd<EventTrigger>();
    events.On(ui::EventKind::Enter).Add({this, [this](const ui::Event& event) {
                                           if (event.finger < 0)
                                             return AwaitTheMouse(Input::PointerPosition() - Input::PointerDelta());
                                           Lower();
                                           if (IsIn(TouchPhase::Began, event)) touchedAt_ = event.position;
                                           CallAfter(kLongPress, [this, event] { RaiseFor(event); });
                                         }});
    events.On(ui::EventKind::Exit).Add({this, [this](const ui::Event& event) {
                                          const bool isTap = !raised_ && IsTap(event);
                                          Lower();
                                          if (isTap) RaiseUntilTheNextTouch();
                                        }});
  }
  void OnDisabled() override { Lower(); }

  // If the pointer is on the widget already, SetWords also changes the visible tooltip.
  void SetWords(const std::string& wanted) {
    if (std::exchange(words, wanted) == wanted || !raised_) return;
    Lower();
    Raise();
  }

 private:
  static constexpr float kRest = 0.3f, kLongPress = 0.4f;
  static constexpr Vec2 kBesidePointer{20, -24};

  // AwaitTheMouse raises no tooltip for a widget that has appeared under a resting mouse, such as a row of a window
  // that a click has opened: the player has not pointed at it, and the tooltip would cover the row.
  void AwaitTheMouse(Vec2 from) {
    constexpr float kJitter = 4;  // pixels, by which also a resting hand moves the mouse
    const bool isPointedAt = (Input::PointerPosition() - from).Length() > kJitter || &Owner() == Focus();
    if (isPointedAt) return CallAfter(kRest, Act<&NodeTip::Raise>(this));
    CallAfter(0, [this, from] { AwaitTheMouse(from); });
  }

  void Raise() {
    raised_ = !words.empty();
    if (raised_) HoverCtrl::Show(words, nullptr, kBesidePointer, &ui::Rectangle::Of(Owner()), false);
  }

  // RaiseFor shows the tooltip at a long press on a phone. It cancels the click, because the player wants to read what
  // a button does before pressing it.
  void RaiseFor(const ui::Event& finger) {
    Raise();
    if (raised_) PerWorld<ui::EventSystem>().CancelClick(finger);
  }

  static bool IsIn(TouchPhase phase, const ui::Event& finger) {
    return std::ranges::any_of(
        Input::Touches(), [&](const Touch& touch) { return touch.finger == finger.finger && touch.phase == phase; });
  }

  // IsTap says whether the finger that leaves the widget has only tapped it. A tap that presses a button is none.
  bool IsTap(const ui::Event& finger) {
    const std::optional<Vec2> touchedAt = std::exchange(touchedAt_, std::nullopt);
    return touchedAt && IsIn(TouchPhase::Ended, finger) && Distance(finger.position, *touchedAt) < ui::ClickReach() &&
           !IsForClicks();
  }

  // IsForClicks says whether a click here does something. An EventTrigger takes it, but may have nothing to do with it.
  bool IsForClicks() const {
    constexpr ui::EventKind kClick = ui::EventKind::Click;
    for (Object* at = ui::HandlerAt(&Owner(), kClick); at; at = ui::HandlerAt(at->Parent(), kClick)) {
      auto* trigger = at->Get<EventTrigger>();
      if (!trigger || at->Get<ui::Control>() || !trigger->On(kClick).Empty()) return true;
    }
    return false;
  }

  void RaiseUntilTheNextTouch() {
    Raise();
    if (raised_) AwaitTheNextTouch();
  }

  void AwaitTheNextTouch() {
    const bool isTouched =
        std::ranges::any_of(Input::Touches(), [](const Touch& touch) { return touch.phase == TouchPhase::Began; });
    const bool isClicked = std::ranges::any_of(
        Input::KeyEvents(), [](const KeyEvent& event) { return event.down && IsMouseButton(event.key); });
    if (isTouched || isClicked) return Lower();
    CallAfter(0, Act<&NodeTip::AwaitTheNextTouch>(this));
  }

  void Lower() {
    CancelCalls();
    if (std::exchange(raised_, false)) HoverCtrl::Hide();
  }

  bool raised_ = false;
  std::optional<Vec2> touchedAt_;  // where a finger has come down on the widget
};

class NodeCountdown : public Component {
 public:
  std::function<double()> secondsLeft;
  ClockStyle style = ClockStyle::Short;
  FIELDS(NodeCountdown)

  void Write() { Owner().Get<ui::Text>()->SetText(FormatClock(std::ceil(secondsLeft()), style)); }
  void OnFrame() override {
    if (secondsLeft && ui::IsShown(Owner())) Write();
  }
};

// NodeCopies is on the parent of the lists' patterns, so that it is not copied with them.
class NodeCopies : public Component {
 public:
  Dictionary<std::string, std::vector<Ref<Object>>> byPattern;
  FIELDS(NodeCopies)
};

Object* Nearest(Object& top, std::string_view name) {
  std::vector<Object*> queue{&top};
  for (size_t next = 0; next < queue.size(); ++next) {
    for (int i = 0; i < queue[next]->ChildCount(); ++i) {
      Object& child = queue[next]->Child(i);
      if (child.name == name) return &child;
      if (!IsRowName(child.name)) queue.push_back(&child);
    }
  }
  return nullptr;
}

// FirstPicture passes over plates and rings, which are images, too, but not for icons.
ui::Image* FirstPicture(const Object& top) {
  for (ui::Image* image : top.GetAllBelow<ui::Image>(Inactive::Include))
    if (&image->Class() == &kComponentClass<ui::Image>) return image;
  return nullptr;
}

Object& CopyAfter(const Object& pattern, const Object& last) {
  Object& copy = Copy(pattern, pattern.Parent());
  copy.name = pattern.name;
  copy.SetSiblingIndex(last.SiblingIndex() + 1);
  if (auto* helper = copy.Get<UISubManager>()) helper->RegistChildGameObject();
  return copy;
}

}  // namespace

Node Node::ReportLack(std::string_view what) const {
  if (!object_ || object_ == PerWorld<Mistakes>().standIns) return *this;
  const std::string line = fmt::format("{} has no {}", object_->Path(), what);
  if (PerWorld<Mistakes>().reported.insert(line).second) Log::Warning("{}", line);
  return *this;
}

template <class T>
T* Node::Own(const char* what) const {
  T* own = object_ ? object_->Get<T>() : nullptr;
  if (!own) ReportLack(what);
  return own;
}

Component& Node::StandIn(const ComponentClass& wanted) const {
  const std::string_view name = wanted.type().name;
  ReportLack(name);
  Ref<Object>& holder = PerWorld<Mistakes>().standIns;
  if (!holder) holder = &Object::Create("StandIns", false);
  Component* present = holder->Get(name);
  return present ? *present : holder->Add(wanted);
}

Node Node::Find(std::string_view path) const {
  const size_t slash = path.find('/');
  const Node first = object_ ? Nearest(*object_, path.substr(0, slash)) : nullptr;
  return slash == path.npos ? first : first.Find(path.substr(slash + 1));
}

Node Node::operator[](std::string_view path) const {
  const Node found = Find(path);
  if (!found) ReportLack(fmt::format("child \"{}\"", path));
  return found;
}

Node Node::Text(const std::string& words) const {
  auto* label = object_ ? object_->GetBelow<ui::Text>(Inactive::Include) : nullptr;
  if (!label) return ReportLack("Text");
  if (auto* countdown = label->Owner().Get<NodeCountdown>()) countdown->secondsLeft = nullptr;
  label->SetText(words);
  return *this;
}

Node Node::Countdown(std::function<double()> secondsLeft, ClockStyle style) const {
  if (!Own<ui::Text>("Text")) return *this;
  auto& countdown = object_->GetOrAdd<NodeCountdown>();
  countdown.secondsLeft = std::move(secondsLeft);
  countdown.style = style;
  countdown.Write();
  return *this;
}

Node Node::Icon(ui::SpritePtr sprite) const {
  ui::Image* picture = object_ ? FirstPicture(*object_) : nullptr;
  if (!picture) return ReportLack("Image");
  picture->SetEnabled(sprite != nullptr);
  picture->SetSprite(std::move(sprite));
  return *this;
}

Node Node::Icon(const std::string& name) const {
  return Icon(name.empty() ? nullptr : ui::Sprite::Load(name));
}

Node Node::Icon(const std::string& atlas, const std::string& name) const {
  return Icon(name.empty() ? nullptr : UIPanel::Sprite(atlas, name));
}

Node Node::Fill(float share) const {
  if (auto* bar = object_ ? object_->Get<ui::Slider>() : nullptr)
    bar->SetNormalizedValue(share);
  else if (auto* image = Own<ui::Image>("Slider or Image"))
    image->SetFill(share);
  return *this;
}

Node Node::Tint(Color color) const {
  if (auto* visual = Own<ui::Visual>("Text or Image")) visual->color = color;
  return *this;
}

Node Node::Style(const std::string& style) const {
  if (auto* plate = Own<ui::Plate>("Plate")) plate->style = style;
  return *this;
}

Node Node::Show(bool shown) const {
  if (object_) object_->SetActive(shown);
  return *this;
}

Node Node::Enable(bool enabled) const {
  if (auto* control = Own<ui::Control>("control")) control->interactable = enabled;
  return *this;
}

Node Node::Select(bool selected) const {
  if (auto* control = Own<ui::Control>("control")) control->selected = selected;
  return *this;
}

Node Node::OnClick(const Action<>& action, SoundClip_UI sound) const {
  if (!Own<ui::Button>("Button")) return *this;
  auto& click = object_->GetOrAdd<NodeClick>();
  click.action = action;
  if (!std::exchange(click.listening, true)) Listen::ToClick(Get(), Act<&NodeClick::Clicked>(&click), sound);
  return *this;
}

Node Node::Tip(const std::string& words) const {
  if (!object_) return *this;
  auto* visual = object_->Get<ui::Visual>();
  if (!visual) {  // a row without a visual of its own: the pointer must also find it between its texts
    visual = &object_->Add<ui::Image>();
    visual->color = Color::Clear();
  }
  visual->catchesPointers = true;
  object_->GetOrAdd<NodeTip>().SetWords(words);
  return *this;
}

std::vector<Node> Node::Copies(int count) const {
  if (!object_ || !object_->Parent()) return {};
  object_->SetActive(false);
  std::vector<Ref<Object>>& copies = object_->Parent()->GetOrAdd<NodeCopies>().byPattern[object_->name];
  std::erase(copies, nullptr);
  while (int(copies.size()) < count) copies.push_back(&CopyAfter(*object_, copies.empty() ? *object_ : *copies.back()));
  for (int i = 0; i < int(copies.size()); ++i) copies[i]->SetActive(i < count);
  return {copies.begin(), copies.begin() + std::max(count, 0)};
}

}  // namespace game::kit
