// JsonScalars.h stores JSON's numbers and texts into fields. Only the readers in this folder use it.
#pragma once

#include <string_view>

#include "engine/core/Type.h"

namespace engine::detail {

[[noreturn]] void ThrowMisfit(std::string_view what, std::string_view value);
void StoreWhole(const Type& type, void* place, int64_t value);
void StoreNumber(const Type& type, void* place, double value);
void StoreBool(const Type& type, void* place, bool value);
void StoreText(const Type& type, void* place, std::string_view text);

}  // namespace engine::detail
