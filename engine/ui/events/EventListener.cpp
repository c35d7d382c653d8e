/*
 * Lists EventListener in the type table; its methods are inline.
 */
#include "engine/ui/events/EventListener.h"

#include "engine/scene/TypeTable.h"

namespace engine::ui {

TYPES(EventListener);

}  // namespace engine::ui
