// Loaders are what the bundle manager hands out while it loads. A routine may AWAIT each of them; afterwards the caller
// reads the result and calls Dispose, which gives the loader back to its pool.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/PerWorld.h"
#include "engine/core/Type.h"
#include "engine/scene/Routine.h"
#include "engine/script/Hook.h"

namespace engine {
class Bundle;
class HttpRequest;
class Object;
}  // namespace engine

namespace game {

// A BundleAsset is one file of the content.
struct BundleAsset {
  std::string name{};
  std::string_view bytes{};
  std::shared_ptr<const void> storage{};  // owns the bytes
  FIELDS(BundleAsset, name)

  std::string Text() const { return std::string(bytes); }
  // ResourcePath is the path by which the engine's resources know the asset: for loading it as a sound, a sprite or any
  // other kind.
  std::string ResourcePath() const;
  // Template returns null, with a log line, if the asset is no template.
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

// Recycled keeps the spare objects of a class, oldest first.
template <class T>
class Recycled : public std::enable_shared_from_this<T> {
 public:
  int Sequence = 0;

  static std::shared_ptr<T> Get() {
    Spares& spares = engine::PerWorld<Spares>();
    // An object that other code still holds is passed over, so that this code never sees the result of another load.
    while (!spares.pool.empty()) {
      std::shared_ptr<T> spare = std::move(spares.pool.front());
      spares.pool.erase(spares.pool.begin());
      if (spare.use_count() == 1) return spare;
    }
    auto fresh = std::make_shared<T>();
    fresh->Sequence = ++spares.sequence;
    return fresh;
  }

  void Recycle() {
    HOOK_INLINE(&Recycled::Recycle, this);
    engine::PerWorld<Spares>().pool.push_back(this->shared_from_this());
  }

 private:
  struct Spares {
    std::vector<std::shared_ptr<T>> pool;
    int sequence = 0;
  };
};

// A ResourceWebRequester is one download, or one read of a file of this machine.
class ResourceWebRequester : public ResourceAsyncOperation, public Recycled<ResourceWebRequester> {
 public:
  // The caller states the origin, so that an address from a server can never name a file.
  enum class Origin { Device, Server };

  std::string assetbundleName;  // the request's key
  std::string url;
  bool noCache = false;
  std::string error;  // empty if all went well
  FIELDS(ResourceWebRequester, assetbundleName, url, noCache, error)

  // With a file, Init makes a download write there instead of to memory, and continue what the file holds.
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
ENUM(ResourceWebRequester::Origin, Device, Server)

// A BaseAssetBundleAsyncLoader by itself is done at once, which is all that loose content needs.
class BaseAssetBundleAsyncLoader : public ResourceAsyncOperation {
 public:
  std::string assetbundleName;
  std::shared_ptr<engine::Bundle> assetbundle;
  FIELDS(BaseAssetBundleAsyncLoader, assetbundleName)
};
using EditorAssetBundleAsyncLoader = BaseAssetBundleAsyncLoader;

class BaseAssetAsyncLoader : public ResourceAsyncOperation {
 public:
  std::shared_ptr<BundleAsset> asset;  // null if the load brought nothing
  FIELDS(BaseAssetAsyncLoader, asset)

  void Dispose() override;
};
using EditorAssetAsyncLoader = BaseAssetAsyncLoader;

// AssetBundleAsyncLoader waits for a bundle and all it depends on, then puts the bundle's assets into the cache.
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
