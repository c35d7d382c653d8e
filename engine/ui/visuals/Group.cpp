/*
 * Names Group in TYPES; the class has fields but no methods.
 */
#include "engine/ui/visuals/Group.h"

#include "engine/scene/TypeTable.h"

namespace engine::ui {

TYPES(Group);

}  // namespace engine::ui
