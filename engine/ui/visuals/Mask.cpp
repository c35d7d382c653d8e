/*
 * Names Mask in TYPES; the class has fields but no methods.
 */
#include "engine/ui/visuals/Mask.h"

#include "engine/scene/TypeTable.h"

namespace engine::ui {

TYPES(Mask);

}  // namespace engine::ui
