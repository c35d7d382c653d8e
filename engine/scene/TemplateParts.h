// TemplateParts handles the "use" key of template files: a node that stands on a part of the theme or on another
// template.
#pragma once

#include "engine/core/Json.h"

namespace engine {

// ExpandParts returns the node and all below it with every "use" merged in and every "$parameter" filled. It throws if
// a part is missing.
json::object ExpandParts(json::object node);

// A key that begins with a capital letter names a component.
inline bool IsComponentKey(std::string_view key) {
  return !key.empty() && key.front() >= 'A' && key.front() <= 'Z';
}

}  // namespace engine
