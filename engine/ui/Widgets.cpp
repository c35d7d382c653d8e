#include "engine/ui/Widgets.h"

#include "engine/scene/TypeTable.h"
#include "engine/ui/text/SceneText.h"
#include "engine/ui/visuals/ParticleImage.h"

namespace engine::ui {

void RegisterUiTypes(TypeTable& types) {
  types.Add<Canvas, CanvasScaler, CanvasHitTest, Rectangle, StackLayout, GridLayout, SizeFitter>();
  types.Add<Text, Image, Plate, Ring, RawImage, Group, Mask, Entrance, ParticleImage, SceneText>();
  types.Add<Button, Toggle, ToggleGroup, Slider, Scrollbar, ScrollView, Dropdown, InputField>();
  types.Add<EventListener, Event, EventKind, PointerButton, Align, FillWay, InputKind>();
}

}  // namespace engine::ui
