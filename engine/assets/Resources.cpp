/*
 * Everything here works on one Library per world, which holds the current source, the cache and
 * the queue of deferred work. LoadAs answers from the cache, or else reads the file through the
 * source and builds the resource from its bytes. LoadAsync and ReleaseUnused put their work in the
 * queue, which runs at Stage::Background.
 */
#include "engine/assets/Resources.h"

#include "engine/assets/ContentChanged.h"
#include "engine/core/Files.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

// One path can be cached as several kinds. The kind is the address of its kKind constant, which
// differs for each type, so the cast from void in Load gets back the type that was stored.
struct Cached {
  const void* kind = nullptr;
  std::shared_ptr<void> asset{};
};

struct Library {
  Library() {
    if (World::Exists()) World::Current().At(Stage::Background, Act<&Library::FinishLoads>(this));
  }

  void FinishLoads() {
    // The queue is emptied before it runs, so a load that queues another one adds it to the next
    // run and does not change the list being walked.
    for (const auto& load : std::exchange(loads, {})) load();
  }

  std::shared_ptr<ResourceSource> source = std::make_shared<PackageSource>();
  Dictionary<std::string, std::vector<Cached>> cache;
  std::vector<std::function<void()>> loads;
  Signal<> changed;
};

}  // namespace

Signal<>& ContentChanged() {
  return PerWorld<Library>().changed;
}

std::optional<std::string> PackageSource::Read(std::string_view path) {
  return Files::Read(Files::Package() / path);
}

std::vector<std::string> PackageSource::List(std::string_view folder) {
  std::vector<std::string> paths = Files::List(Files::Package() / folder);
  // The folder is put back in front, so that each path can be passed to Read as it is.
  for (std::string& path : paths) path = Files::Path(folder) / path;
  return paths;
}

std::optional<std::string> Resources::ReadFile(std::string_view path) {
  return Files::IsSafeName(path) ? PerWorld<Library>().source->Read(path) : std::nullopt;
}

std::vector<std::string> Resources::ListFiles(std::string_view folder) {
  if (!folder.empty() && !Files::IsSafeName(folder)) return {};
  return PerWorld<Library>().source->List(folder);
}

std::vector<std::string> Resources::Names(std::string_view folder, std::string_view extension) {
  std::vector<std::string> names;
  // With ".ogg", "Audio/hit.ogg" becomes "Audio/hit". An empty extension matches every file and
  // cuts nothing off.
  for (const std::string& path : ListFiles(folder))
    if (path.ends_with(extension)) names.push_back(path.substr(0, path.size() - extension.size()));
  return names;
}

void Resources::Unload(std::string_view path) {
  PerWorld<Library>().cache.Remove(path);
}

std::shared_ptr<Operation> Resources::ReleaseUnused() {
  auto request = std::make_shared<ResourceRequest<void>>();
  NextFrame([request] {
    auto& cache = PerWorld<Library>().cache;
    for (const std::string& path : cache.Keys()) {
      // A count of 1 means that the cache's own pointer is the last one.
      std::erase_if(cache[path], [](const Cached& cached) { return cached.asset.use_count() == 1; });
      if (cache[path].empty()) cache.Remove(path);
    }
    request->done = true;
  });
  return request;
}

void Resources::SetSource(std::shared_ptr<ResourceSource> source) {
  Library& library = PerWorld<Library>();
  library.source = source ? std::move(source) : std::make_shared<PackageSource>();
  library.cache.Clear();
  // Raised last, so that listeners which load again at once get the new source and an empty cache.
  library.changed.Raise();
}

std::shared_ptr<void> Resources::LoadAs(const ResourceKind& kind, std::string_view path, bool warn) {
  auto& cache = PerWorld<Library>().cache;
  if (const std::vector<Cached>* kinds = cache.Find(path))
    for (const Cached& cached : *kinds)
      if (cached.kind == &kind) return cached.asset;

  const std::string file = std::string(path).append(kind.extension);
  std::optional<std::string> bytes = ReadFile(file);
  if (!bytes) {
    if (warn) Log::Warning("missing resource \"{}\"", file);
    return nullptr;
  }
  std::shared_ptr<void> asset;
  // If make throws, asset stays null and nothing is cached. The entry is looked up after make has
  // run, since a constructor may load resources itself and so change the cache.
  if (Guarded(file, [&] { asset = kind.make(std::move(*bytes)); })) cache[path].push_back({&kind, asset});
  return asset;
}

void Resources::NextFrame(std::function<void()> load) {
  PerWorld<Library>().loads.push_back(std::move(load));
}

}  // namespace engine
