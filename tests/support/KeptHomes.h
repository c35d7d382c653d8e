// KeptHomes lists the homes in tests/homes, which earlier versions have played and saved. Each file is the last line of
// an accounts.jsonl, and is named after the commit that wrote it.
#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>

#include "engine/core/Files.h"
#include "services/accounts/AccountFile.h"

namespace services {

inline std::vector<std::string> KeptHomes() {
  const auto checkout = std::filesystem::canonical(engine::Files::Package()).parent_path();
  std::vector<std::string> files;
  for (const auto& entry : std::filesystem::directory_iterator(checkout / "tests/homes")) files.push_back(entry.path());
  std::ranges::sort(files);
  return files;
}

// NameOfKeptHome names the cases of parametrised tests.
inline std::string NameOfKeptHome(const testing::TestParamInfo<std::string>& home) {
  std::string name = std::filesystem::path(home.param).stem();
  std::ranges::replace(name, '-', '_');
  return name;
}

// MoveInto writes the kept home's only account into `folder`, as the services would have done, and returns it.
inline Account MoveInto(const std::filesystem::path& folder, const std::string& keptHome) {
  const AccountLines kept = ReadAccountLines(*engine::Files::Read(keptHome));
  std::filesystem::create_directories(folder);
  engine::Files::Replace(folder / "accounts.jsonl", AccountLine(std::span(kept.texts).last(1), 1));
  return kept.accounts.back();
}

}  // namespace services
