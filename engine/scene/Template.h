// Objects from files and from each other. README.md in this folder describes the files.
#pragma once

#include <boost/json/fwd.hpp>
#include <string_view>

#include "engine/scene/Object.h"

namespace engine {

// The template in "<path>.json": an object that lies outside the scene, never wakes and is only there to be copied. It
// is named after its file unless it names itself. None, and a warning, if the file is missing or broken.
Object* LoadTemplate(std::string_view path);
Object* FindTemplate(std::string_view path);  // the same without the warning for a missing one
void UnloadTemplates();

// Copies a template or a live object with all listed fields; references inside it turn towards the copy. The copy
// keeps the local placement and the active flag, and is named "<name>(Clone)". What is active in it has been created
// when the call returns.
Object& Copy(const Object& source, Object* parent = nullptr);
Object& Copy(const Object& source, Vec3 position, Quat rotation, Object* parent = nullptr);
Object* CopyTemplate(std::string_view path, Object* parent = nullptr);

// Makes the objects that a node, or a list of nodes, describes; their references may point at each other. If the
// description is broken, it throws and leaves nothing behind.
Object& Build(const boost::json::value& node, Object* parent = nullptr);
std::vector<Ref<Object>> BuildAll(const boost::json::array& nodes, Object* parent = nullptr);

}  // namespace engine
