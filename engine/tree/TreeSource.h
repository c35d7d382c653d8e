// TreeSource holds the tasks and variables that are made from a tree's file. README.md shows the format.
#pragma once

#include "engine/core/Json.h"
#include "engine/tree/Task.h"

namespace engine::tree {

struct TreeAsset {
  static constexpr std::string_view kExtension = ".json";
  explicit TreeAsset(const std::string& bytes) : file(ParseJson(bytes)) {}
  json::value file;
};

struct TreeSource {
  // Read makes new tasks. Variables that exist already keep their values. It throws for every name that it does not
  // know.
  void Read(const TreeAsset& asset);

  std::string behaviorName;
  TaskPointer RootTask;
  Dictionary<std::string, std::shared_ptr<SharedVariable>> variables;
};

}  // namespace engine::tree
