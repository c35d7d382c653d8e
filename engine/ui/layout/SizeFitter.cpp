/*
 * Lists SizeFitter in the type table; Rectangle::FitToContent applies it.
 */
#include "engine/ui/layout/SizeFitter.h"

#include "engine/scene/TypeTable.h"

namespace engine::ui {

TYPES(SizeFitter);

}  // namespace engine::ui
