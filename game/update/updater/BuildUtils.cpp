#include "game/update/updater/BuildUtils.h"

#include "engine/assets/Bundle.h"
#include "engine/core/Strings.h"
#include "game/Common.h"
#include "game/core/Logger.h"

namespace game {
namespace {

constexpr size_t kComparedFields = 3;

}  // namespace

bool BuildUtils::CheckIsNewVersion(const std::string& sourceVersion, const std::string& targetVersion) {
  HOOK(&BuildUtils::CheckIsNewVersion, sourceVersion, targetVersion);
  const auto sourceFields = Split(sourceVersion, '.'), targetFields = Split(targetVersion, '.');
  if (sourceFields.size() < kComparedFields || targetFields.size() < kComparedFields) return false;

  std::array<int, kComparedFields> source{}, target{};
  for (size_t i = 0; i < kComparedFields; ++i) {
    const auto from = ParseInt(sourceFields[i]), to = ParseInt(targetFields[i]);
    if (!from || !to) {
      Logger::LogError("parse version error. clientversion: {0} serverversion: {1}\n {2}\n{3}", sourceVersion,
                       targetVersion, "a field is not an integer", __func__);
      return false;
    }
    source[i] = *from;
    target[i] = *to;
  }
  // Arrays compare field by field from the left, as integers: 1.10.0 is newer than 1.9.9, although
  // it would sort before it as text. Equal versions give false.
  return target > source;
}

std::string BuildUtils::GetFullVersion(const std::string& appVersion, const std::string& resVersion) {
  HOOK(&BuildUtils::GetFullVersion, appVersion, resVersion);
  const auto app = Split(appVersion, '.'), res = Split(resVersion, '.');
  if (app.size() < kComparedFields || res.size() < kComparedFields) return "0.0.0.0";
  // The resource version's first two fields have to repeat the application's second and third.
  // They are compared as text, so 02 does not match 2.
  const bool belongs = res[0] == app[1] && res[1] == app[2];
  return fmt::format("{}.{}.{}.{}", app[0], app[1], app[2], belongs ? res[2] : "0");
}

bool BuildUtils::IsPlainVersion(std::string_view version) {
  return IsPlainRelativeName(version) && version.find_first_not_of("0123456789.") == version.npos;
}

}  // namespace game
