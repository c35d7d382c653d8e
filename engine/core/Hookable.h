// Hookable is the common base of all classes whose methods scripts may call and replace (see engine/script/Hook.h).
#pragma once

namespace engine {

struct Hookable {};

}  // namespace engine
