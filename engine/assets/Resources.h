// Resources gives the content by folder and name. Loaded resources are cached. A missing one gives null and a warning,
// and is looked for again the next time.
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Json.h"
#include "engine/scene/Routine.h"

namespace engine {

// ResourceSource is where files come from: the package folder, unless bundles are mounted. Paths are relative, with
// their extension.
class ResourceSource {
 public:
  virtual ~ResourceSource() = default;
  virtual std::optional<std::string> Read(std::string_view path) = 0;
  virtual std::vector<std::string> List(std::string_view folder) = 0;  // whole paths, in and below it, sorted
};

class PackageSource : public ResourceSource {
 public:
  std::optional<std::string> Read(std::string_view path) override;
  std::vector<std::string> List(std::string_view folder) override;
};

// A kind of resource is a class with its file's extension and a constructor from the file's bytes, which may throw.
// A record with FIELDS needs neither: it is read from "<path>.json".
struct TextAsset {
  static constexpr std::string_view kExtension = "";
  explicit TextAsset(std::string bytes) : text(std::move(bytes)) {}
  std::string text;
};

struct JsonAsset {
  static constexpr std::string_view kExtension = ".json";
  explicit JsonAsset(const std::string& bytes) : value(ParseJson(bytes)) {}
  json::value value;
};

// A ResourceRequest is done in step 1 of the next frame.
template <class T>
struct ResourceRequest : Operation {
  bool IsDone() const override { return done; }

  std::shared_ptr<T> asset;
  bool done = false;
};

class Resources {
 public:
  template <class T>
  static std::shared_ptr<T> Load(std::string_view path) {
    return std::static_pointer_cast<T>(LoadAs(kKind<T>, path, true));
  }

  // Find is Load without the warning, for resources that may well be missing.
  template <class T>
  static std::shared_ptr<T> Find(std::string_view path) {
    return std::static_pointer_cast<T>(LoadAs(kKind<T>, path, false));
  }

  template <class T>
  static std::shared_ptr<ResourceRequest<T>> LoadAsync(std::string_view path) {
    auto request = std::make_shared<ResourceRequest<T>>();
    NextFrame([request, name = std::string(path)] {
      request->asset = Load<T>(name);
      request->done = true;
    });
    return request;
  }

  template <class T>
  static std::vector<std::shared_ptr<T>> LoadAll(std::string_view folder) {
    std::vector<std::shared_ptr<T>> assets;
    for (const std::string& path : Names(folder, kKind<T>.extension))
      if (auto asset = Load<T>(path)) assets.push_back(std::move(asset));
    return assets;
  }

  // ReadFile and ListFiles give files as they are: with their extension, uncached and without a warning.
  static std::optional<std::string> ReadFile(std::string_view path);
  static std::vector<std::string> ListFiles(std::string_view folder);
  // Names lists the files of one kind, as Load takes them.
  static std::vector<std::string> Names(std::string_view folder, std::string_view extension);

  // Unload makes the cache forget a resource; code that still holds it keeps it.
  static void Unload(std::string_view path);
  static std::shared_ptr<Operation> ReleaseUnused();  // drops all that only the cache holds

  // SetSource sets where files are read from now on, and empties the cache. Null goes back to the package folder.
  static void SetSource(std::shared_ptr<ResourceSource> source);

 private:
  struct ResourceKind {
    std::string_view extension;
    std::shared_ptr<void> (*make)(std::string bytes);
  };

  template <class T>
  static constexpr ResourceKind Describe() {
    if constexpr (requires { T::kExtension; })
      return {T::kExtension,
              [](std::string bytes) -> std::shared_ptr<void> { return std::make_shared<T>(std::move(bytes)); }};
    else
      return {".json", [](std::string bytes) -> std::shared_ptr<void> {
                auto record = std::make_shared<T>();
                ReadNested(*record, ParseJson(bytes));
                return record;
              }};
  }

  template <class T>
  static constexpr ResourceKind kKind = Describe<T>();

  static std::shared_ptr<void> LoadAs(const ResourceKind& kind, std::string_view path, bool warn);
  static void NextFrame(std::function<void()> load);
};

}  // namespace engine
