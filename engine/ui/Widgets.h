// Every widget at once, for the code of windows.
#pragma once
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Scrollbar.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/events/EventListener.h"
#include "engine/ui/events/EventSystem.h"
#include "engine/ui/layout/GridLayout.h"
#include "engine/ui/layout/SizeFitter.h"
#include "engine/ui/layout/StackLayout.h"
#include "engine/ui/visuals/Entrance.h"
#include "engine/ui/visuals/Group.h"
#include "engine/ui/visuals/Image.h"
#include "engine/ui/visuals/Mask.h"
#include "engine/ui/visuals/Plate.h"
#include "engine/ui/visuals/RawImage.h"
#include "engine/ui/visuals/Ring.h"
#include "engine/ui/visuals/Text.h"

namespace engine {
class TypeTable;
}

namespace engine::ui {

void RegisterUiTypes(TypeTable& types);

}  // namespace engine::ui
