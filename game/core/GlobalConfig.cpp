#include "game/core/GlobalConfig.h"

namespace game {

TYPES(Platform);

namespace {
const bool kGlobalConfigExposed = script::Expose<&GlobalConfig::Current>("GlobalConfig");
}  // namespace

}  // namespace game
