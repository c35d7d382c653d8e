// Versions are at least three decimal numbers joined by "."; only the first three are compared.
#pragma once

#include <string>

#include "game/bundles/BundleNames.h"

namespace game {

struct BuildUtils : UpdateFileNames {
  // What cannot be compared is never newer.
  static bool CheckIsNewVersion(const std::string& sourceVersion, const std::string& targetVersion);

  // The application's three numbers, and a fourth from a resource version that belongs to it: 1.2.3 with 2.3.17 gives
  // 1.2.3.17, with 2.4.17 it gives 1.2.3.0.
  static std::string GetFullVersion(const std::string& appVersion, const std::string& resVersion);

  // Digits and single dots alone. A server's version becomes part of file names and addresses.
  static bool IsPlainVersion(std::string_view version);
};

}  // namespace game
