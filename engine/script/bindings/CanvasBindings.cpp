// CanvasBindings exposes what scripts see of the widgets, beyond their fields.
#include "engine/core/PerWorld.h"
#include "engine/render/Screenshot.h"
#include "engine/script/Hook.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/WidgetSearch.h"
#include "engine/ui/Widgets.h"

namespace engine::script {
namespace {

using namespace ui;

struct ForWidgets {
  static Vec2 ScreenMiddle(const Rectangle& rectangle) { return rectangle.ScreenArea().Center(); }
  static bool IsShown(const Rectangle& rectangle) { return ui::IsShown(rectangle.Owner()); }
  static void SetSprite(Image& image, std::string_view path) {
    image.SetSprite(path.empty() ? nullptr : Sprite::Load(path));
  }
  static Signal<>& Clicked(Button& button) { return button.clicked; }
  static Signal<const std::string&>& EditEnded(InputField& field) { return field.editEnded; }
  static Signal<const std::string&>& Submitted(InputField& field) { return field.submitted; }
  static Signal<Vec2>& Moved(ScrollView& view) { return view.moved; }
};

template <class T>
struct ForControl {
  static decltype(T::changed)& Changed(T& control) { return control.changed; }
};

struct ForEvents {
  static Object* Selected() { return PerWorld<EventSystem>().Selected(); }
  static void Select(Object* object) { PerWorld<EventSystem>().Select(object); }
  static bool IsPointerOverUi() { return PerWorld<EventSystem>().IsPointerOverUi(); }
  static bool IsTyping() { return PerWorld<EventSystem>().IsTyping(); }
  static bool HearsClickAt(Vec2 screenPoint) { return PerWorld<EventSystem>().HearsClickAt(screenPoint); }
};

const bool kCanvasBindingsExposed[] = {
    Expose<&Rectangle::AnchoredPosition, &Rectangle::SetAnchoredPosition, &Rectangle::SetAnchors, &Rectangle::SetPivot,
           &Rectangle::Size, &Rectangle::SetSize, &Rectangle::SetOffsets, &Rectangle::LocalRect,
           &Rectangle::ForceLayout>(),
    Expose<&ForWidgets::ScreenMiddle, &ForWidgets::IsShown>("Rectangle"),
    Expose<&Visual::CrossFadeAlpha, &Visual::CrossFadeColor, &Image::SetFill, &Image::SetNativeSize>(),
    Expose<&ForWidgets::SetSprite>("Image"),
    Expose<&Text::GetText, &Text::SetText, &Text::SetFontSize, &Text::PreferredWidth, &Text::PreferredHeight>(),
    Expose<&ForWidgets::Clicked>("Button"),
    Expose<&Toggle::IsOn, &Toggle::SetOn>(),
    Expose<&ForControl<Toggle>::Changed>("Toggle"),
    Expose<&Slider::Value, &Slider::SetValue, &Slider::NormalizedValue, &Slider::SetNormalizedValue,
           &Slider::SetLimits>(),
    Expose<&ForControl<Slider>::Changed>("Slider"),
    Expose<&Dropdown::Value, &Dropdown::SetValue, &Dropdown::SetOptions>(),
    Expose<&ForControl<Dropdown>::Changed>("Dropdown"),
    Expose<&InputField::GetText, &InputField::SetText, &InputField::BeginEditing>(),
    Expose<&ForControl<InputField>::Changed, &ForWidgets::EditEnded, &ForWidgets::Submitted>("InputField"),
    Expose<&ScrollView::NormalizedPosition, &ScrollView::SetNormalizedPosition, &ScrollView::StopMovement>(),
    Expose<&ForWidgets::Moved>("ScrollView"),
    Expose<&EventListener::On>(),
    Expose<&WidgetSearch::Find, &WidgetSearch::MiddleOf, &WidgetSearch::Read, &WidgetSearch::Sees,
           &WidgetSearch::PointToClick>(),
    Expose<&Screenshot::Save>(),
    Expose<&ForEvents::Selected, &ForEvents::Select, &ForEvents::IsPointerOverUi, &ForEvents::IsTyping,
           &ForEvents::HearsClickAt>("EventSystem"),
};

}  // namespace
}  // namespace engine::script
