// What the bundle manager hands out while it loads. A routine may AWAIT each of them; afterwards the caller reads the
// result and calls Dispose, which gives the object back to its pool.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/PerWorld.h"
#include "engine/core/Type.h"
#include "engine/scene/Routine.h"

namespace engine {
class Bundle;
class HttpRequest;
class Object;
}  // namespace engine

namespace game {

// One file of the content.
struct BundleAsset {
  std::string name{};
  std::string_view bytes{};
  std::shared_ptr<const void> storage{};  // what the bytes lie in
  FIELDS(BundleAsset, name)

  std::string Text() const { return std::string(bytes); }
  // The path by which the engine's resources know it: for loading it as a sound, a sprite or any other kind.
  std::string ResourcePath() const;
  // None, and a log line, if it is no template.
  engine::Object* Template() const;
};

class ResourceAsyncOperation : public engine::Operation, public engine::Hookable {
 public:
  FIELDS(ResourceAsyncOperation)

  virtual void Update();
  bool IsDone() const override { return isOver; }

 protected:
  bool isOver = true;
};

// The spare objects of a class, oldest first.
template <class T>
class Recycled : public std::enable_shared_from_this<T> {
 public:
  int Sequence = 0;

  static std::shared_ptr<T> Get() {
    Spares& spares = engine::PerWorld<Spares>();
    // One that somebody still holds is passed over, so that a late reader never sees another's load.
    while (!spares.pool.empty()) {
      std::shared_ptr<T> spare = std::move(spares.pool.front());
      spares.pool.erase(spares.pool.begin());
      if (spare.use_count() == 1) return spare;
    }
    auto fresh = std::make_shared<T>();
    fresh->Sequence = ++spares.sequence;
    return fresh;
  }

 protected:
  void Recycle() { engine::PerWorld<Spares>().pool.push_back(this->shared_from_this()); }

 private:
  struct Spares {
    std::vector<std::shared_ptr<T>> pool;
    int sequence = 0;
  };
};

// One download, or one read of a file of this machine.
class ResourceWebRequester : public ResourceAsyncOperation, public Recycled<ResourceWebRequester> {
 public:
  // The caller says which, so that an address from a server can never name a file.
  enum class Origin { Device, Server };

  std::string assetbundleName;  // the request's key
  std::string url;
  bool noCache = false;
  std::string error;  // empty if all went well
  FIELDS(ResourceWebRequester, assetbundleName, url, noCache, error)

  // With a file, a download goes there instead of to memory, and continues what the file holds.
  void Init(std::string key, std::string address, bool uncached, Origin origin, std::string file = {});
  void Start();
  void Update() override;
  float Progress() const override;
  void Dispose() override;

  std::shared_ptr<engine::Bundle> assetbundle() const;
  std::string bytes() const;
  std::string text() const;
  uint64_t ReceivedBytes() const;
  bool CouldNotBeSaved() const;

 private:
  Origin origin_ = Origin::Device;
  std::string file_;
  bool started_ = false;
  std::shared_ptr<engine::HttpRequest> download_;
};

// On its own it is done at once, which is all that loose content needs.
class BaseAssetBundleAsyncLoader : public ResourceAsyncOperation {
 public:
  std::string assetbundleName;
  std::shared_ptr<engine::Bundle> assetbundle;
  FIELDS(BaseAssetBundleAsyncLoader, assetbundleName)
};
using EditorAssetBundleAsyncLoader = BaseAssetBundleAsyncLoader;

class BaseAssetAsyncLoader : public ResourceAsyncOperation {
 public:
  std::shared_ptr<BundleAsset> asset;  // none if the load brought nothing
  FIELDS(BaseAssetAsyncLoader, asset)

  void Dispose() override;
};
using EditorAssetAsyncLoader = BaseAssetAsyncLoader;

// Waits for a bundle and all it depends on, then puts the bundle's assets into the cache.
class AssetBundleAsyncLoader : public BaseAssetBundleAsyncLoader, public Recycled<AssetBundleAsyncLoader> {
 public:
  FIELDS(AssetBundleAsyncLoader)

  void Init(std::string name, const std::vector<std::string>& dependencies);
  void Update() override;
  float Progress() const override;
  void Dispose() override;

 private:
  std::vector<std::string> waitingList_;
  size_t waitingCount_ = 0;
};

class AssetAsyncLoader : public BaseAssetAsyncLoader, public Recycled<AssetAsyncLoader> {
 public:
  std::string AssetName;
  FIELDS(AssetAsyncLoader, AssetName)

  void Init(std::string assetName, std::shared_ptr<BundleAsset> ready);
  void Init(std::string assetName, std::shared_ptr<BaseAssetBundleAsyncLoader> loader);
  void Update() override;
  float Progress() const override;
  void Dispose() override;

 private:
  std::shared_ptr<BaseAssetBundleAsyncLoader> assetbundleLoader_;
};

}  // namespace game
