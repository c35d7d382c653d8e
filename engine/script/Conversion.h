// For a class whose contents are not its FIELDS: says how one is made of what a script gives for it.
#pragma once

#include "engine/script/Value.h"

namespace engine::script {

using Conversion = void (*)(const Value& given, void* place);

bool ListConversion(TypeGetter type, Conversion convert);  // before main starts

}  // namespace engine::script
