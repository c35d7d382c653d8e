// Template.h makes objects from files and from each other. README.md in this folder describes the files.
#pragma once

#include <boost/json/fwd.hpp>
#include <string_view>

#include "engine/scene/Object.h"

namespace engine {

// LoadTemplate returns the template in "<path>.json": an object that lies outside the scene, never wakes and is only
// there to be copied. It is named after its file unless it states a name. The result is null, with a warning, if the
// file is missing or broken.
Object* LoadTemplate(std::string_view path);
Object* FindTemplate(std::string_view path);  // the same, without the warning for a missing file
void UnloadTemplates();

// Copy copies a template or a live object with all listed fields; references inside it point into the copy. The copy
// keeps the local placement and the active flag, and is named "<name>(Clone)". OnCreated has run for its active parts
// when the call returns.
Object& Copy(const Object& source, Object* parent = nullptr);
Object& Copy(const Object& source, Vec3 position, Quat rotation, Object* parent = nullptr);
Object* CopyTemplate(std::string_view path, Object* parent = nullptr);

// Build and BuildAll make the objects that a node, or a list of nodes, describes; their references may point at each
// other. If the description is broken, they throw and leave nothing behind.
Object& Build(const boost::json::value& node, Object* parent = nullptr);
std::vector<Ref<Object>> BuildAll(const boost::json::array& nodes, Object* parent = nullptr);

}  // namespace engine
