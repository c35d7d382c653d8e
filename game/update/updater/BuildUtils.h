// BuildUtils compares and joins versions: at least three decimal numbers joined by "."; only the first three are
// compared.
#pragma once

#include <string>

#include "game/bundles/BundleNames.h"

namespace game {

struct BuildUtils : UpdateFileNames {
  // CheckIsNewVersion returns false if the versions cannot be compared.
  static bool CheckIsNewVersion(const std::string& sourceVersion, const std::string& targetVersion);

  // GetFullVersion returns the application's three numbers, and a fourth from a resource version that belongs to it:
  // 1.2.3 with 2.3.17 gives 1.2.3.17, with 2.4.17 it gives 1.2.3.0.
  static std::string GetFullVersion(const std::string& appVersion, const std::string& resVersion);

  // IsPlainVersion allows only digits and single dots, because a server's version becomes part of file names and
  // addresses.
  static bool IsPlainVersion(std::string_view version);
};

}  // namespace game
