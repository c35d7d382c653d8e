// What scripts see of the canvas widgets, beyond their fields.
#include "engine/script/Hook.h"
#include "engine/ui/WidgetSearch.h"
#include "engine/ui/Widgets.h"

namespace engine::script {
namespace {

using namespace ui;

Signal<>& Clicked(Button& button) {
  return button.clicked;
}

template <class W>
struct Changes {
  static auto& Changed(W& widget) { return widget.changed; }
};

const bool kExposed[] = {
    Expose<&WidgetSearch::Find, &WidgetSearch::MiddleOf, &WidgetSearch::Read, &WidgetSearch::Sees,
           &WidgetSearch::PointToClick>(),
    Expose<&Text::SetText, &InputField::SetText, &Slider::SetValue, &Toggle::SetOn, &Image::SetSprite, &Image::SetFill,
           &Sprite::Find>(),
    Expose<&Clicked>("Button"),
    Expose<&Changes<Toggle>::Changed>("Toggle"),
    Expose<&Changes<Slider>::Changed>("Slider"),
    Expose<&Changes<InputField>::Changed>("InputField"),
};

}  // namespace
}  // namespace engine::script
