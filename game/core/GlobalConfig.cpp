/*
 * Registers the Platform type and gives scripts four fixed constants, along with Current for
 * reaching the settings of their world.
 */
#include "game/core/GlobalConfig.h"

namespace game {

const bool kGlobalConfigConstants =
    script::Expose<&GlobalConfig::FrameRate, &GlobalConfig::LockTime, &GlobalConfig::Countable_Weight_G,
                   &GlobalConfig::Countable_Weight_KG>();
TYPES(Platform);

namespace {
const bool kGlobalConfigExposed = script::Expose<&GlobalConfig::Current>("GlobalConfig");
}  // namespace

}  // namespace game
