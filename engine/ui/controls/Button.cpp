#include "engine/ui/controls/Button.h"

#include "engine/scene/TypeTable.h"

namespace engine::ui {

TYPES(Button);

}  // namespace engine::ui
