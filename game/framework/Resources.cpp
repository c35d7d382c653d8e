// How Resources caches assets, and the kept object that empties the cache after every scene load.
#include "game/framework/Resources.h"

#include <filesystem>

#include "engine/audio/AudioClip.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "engine/scene/TypeTable.h"
#include "engine/script/Value.h"
#include "engine/ui/Sprite.h"
#include "game/Common.h"

namespace game {
namespace {

// Loader creates the one object with this component, so the cache is emptied on scene loads only
// once something has used it.
class ResourcesHelper : public Component {
 public:
  FIELDS(ResourcesHelper)

  void OnCreated() override {
    Owner().KeepAcrossScenes();
    Scenes::Loaded().Add({this, [this](const std::string&) {
                            // The cache is emptied first, because a shared_ptr left in it would
                            // keep its asset in use when the unused ones are released.
                            Resources::Clear();
                            Run(ReleaseOldAssets());
                          }});
  }

 private:
  // Unused assets are released after two frames, because by then the new scene holds what it shares with the old one.
  static Routine ReleaseOldAssets() {
    AWAIT(EndOfFrame());
    AWAIT(EndOfFrame());
    AWAIT(Resources::UnloadUnusedAssets());
  }
};

// There is one Loader for each world, made at the first PerWorld<Loader>() call. Making it also
// creates the helper object.
struct Loader {
  Ref<ResourcesHelper> helper = &Object::Create("[ResourcesHelper]").Add<ResourcesHelper>();
  Dictionary<std::string, std::any> resourceAssets;  // a Ref<Object>, or a shared_ptr
};

using ByPath = Object*(const std::string&);
using ByName = Object*(const std::string&, const std::string&);

// One telling key is enough: {"use": "x"} is a template, while {"price": 5} is plain data unless a
// component is called `price`. Arrays and empty objects are not templates.
bool IsTemplate(const json::value& file) {
  const auto onlyTemplatesHave = [](const json::key_value_pair& entry) {
    return entry.key() == "children" || entry.key() == "use" || TypeTable::Current().FindComponent(entry.key());
  };
  return file.is_object() && std::any_of(file.get_object().begin(), file.get_object().end(), onlyTemplatesHave);
}

// AnyRequest is what scripts wait for. It is done in the next frame.
struct AnyRequest : Operation {
  script::Value asset{};
  bool done = false;
  FIELDS(AnyRequest, asset)

  bool IsDone() const override { return done; }
};

// AnyResource is for scripts, which name no type: they get whatever has this path. JSON that is no template comes as a
// table.
struct AnyResource {
  // The order decides when several kinds of asset share a path: JSON comes first, then audio,
  // sprites and text. Nil means that none of them has it.
  static script::Value Find(const std::string& path) {
    if (const auto file = Resources::Find<JsonAsset>(path))
      return IsTemplate(file->value) ? script::Value(Resources::Load(path)) : script::Value(file->value);
    if (Resources::Find<AudioClip>(path)) return Resources::Load<AudioClip>(path);
    if (const ui::SpritePtr sprite = ui::Sprite::Find(path)) return sprite;
    if (Resources::Find<TextAsset>(path)) return Resources::Load<TextAsset>(path)->text;
    return {};
  }

  static script::Value Load(const std::string& path) {
    const script::Value found = Find(path);
    return found.IsNil() ? script::Value(Resources::Load(path)) : found;  // Load warns that it is missing
  }

  // LoadAll returns everything in a folder and below it, or only what has the class `className`.
  static script::Values LoadAll(const std::string& folder, const std::string& className) {
    script::Values found;
    for (const std::string& file : Resources::ListFiles(folder)) {
      // The path is tried without its extension first and then in full: for `ui/Shop.json` that is
      // `ui/Shop`, then `ui/Shop.json`.
      const script::Value named = Find(std::filesystem::path(file).replace_extension());
      const script::Value asset = named.IsNil() ? Find(file) : named;
      if (!asset.IsNil() && (className.empty() || asset.TypeName() == className)) found.push_back(asset);
    }
    return found;
  }

  // The routine runs on the helper, which outlives scene changes, so a scene load does not cut the
  // request off.
  static std::shared_ptr<AnyRequest> LoadAsync(const std::string& path) {
    const auto request = std::make_shared<AnyRequest>();
    PerWorld<Loader>().helper->Run(Loading(request, path));
    return request;
  }

 private:
  // Both parameters are taken by value, because the routine goes on after LoadAsync has returned
  // and a reference to the caller's path could dangle by then.
  static Routine Loading(std::shared_ptr<AnyRequest> request, std::string path) {
    AWAIT(NextFrame());
    request->asset = Load(path);
    // This is set last, so whoever sees the request done also finds the asset in it. A failed load
    // is done too.
    request->done = true;
  }
};

// Takes the name before the path, like the C++ overloads, and joins them by the same rule as
// Resources::Join.
struct AnyNamedResource {
  static script::Value Load(const std::string& name, const std::string& path) {
    return AnyResource::Load(path + name.substr(name.starts_with('/') ? 1 : 0));
  }
};

const bool kResourcesExposed[] = {
    script::Expose<&AnyResource::Load, &AnyNamedResource::Load, &AnyResource::LoadAll, &AnyResource::LoadAsync>(
        "Resources"),
    script::Expose<&Resources::UnloadUnusedAssets, &Resources::UnloadAsset>()};

}  // namespace

// Returns the shared source object, not a copy; LoadGO makes copies. A failed search is not
// cached, so the next call searches and warns again.
Object* Resources::Load(const std::string& path) {
  HOOK(static_cast<ByPath*>(&Resources::Load), path);
  // any_cast gives null both when nothing is cached and when the entry holds another type. In
  // either case the template is looked up, and if found it is stored under the path.
  auto* cached = std::any_cast<Ref<Object>>(Cached(path));
  // The Ref is tested as well, since the object may be gone while its entry remains. It is then
  // looked up anew.
  if (cached && *cached) return cached->Get();
  Object* source = path.empty() ? nullptr : FindTemplate(path);
  source ? Keep(path, Ref<Object>(source)) : WarnMissing(path);
  return source;
}

Object* Resources::Load(const std::string& name, const std::string& path) {
  HOOK(static_cast<ByName*>(&Resources::Load), name, path);
  return Load(Join(name, path));
}

Object* Resources::LoadGO(const std::string& path) {
  HOOK(static_cast<ByPath*>(&Resources::LoadGO), path);
  Object* source = Load(path);
  return source ? &Copy(*source) : nullptr;
}

Object* Resources::LoadGO(const std::string& name, const std::string& path) {
  HOOK(static_cast<ByName*>(&Resources::LoadGO), name, path);
  return LoadGO(Join(name, path));
}

// Looks only in the cache, so an asset that has not been loaded yet does not exist here. An entry
// with a Ref counts only while its object is alive, other entries by their presence alone. An
// empty name gives false, whatever the path.
bool Resources::Exist(const std::string& name, const std::string& path) {
  HOOK(&Resources::Exist, name, path);
  std::any* cached = name.empty() ? nullptr : Cached(Join(name, path));
  auto* source = std::any_cast<Ref<Object>>(cached);
  return source ? bool(*source) : cached != nullptr;
}

void Resources::Unload(const std::string& name, const std::string& path) {
  HOOK(&Resources::Unload, name, path);
  const std::string key = Join(name, path);
  // The engine is asked to unload only what this cache held.
  if (PerWorld<Loader>().resourceAssets.Remove(key)) engine::Resources::Unload(key);
}

void Resources::Clear() {
  HOOK(&Resources::Clear);
  // PerWorldIfMade keeps Clear from creating a Loader, and with it a helper object, just to empty
  // it.
  if (Loader* loader = PerWorldIfMade<Loader>()) loader->resourceAssets.Clear();
}

// The path comes first, and one leading slash of the name is dropped: `/Shop` and `ui/` give
// `ui/Shop`. No slash is added, so `Shop` and `ui` give `uiShop`.
std::string Resources::Join(std::string_view name, std::string_view path) {
  return std::string(path).append(name.substr(name.starts_with('/') ? 1 : 0));
}

std::any* Resources::Cached(std::string_view path) {
  return PerWorld<Loader>().resourceAssets.Find(path);
}

void Resources::Keep(std::string_view path, std::any asset) {
  PerWorld<Loader>().resourceAssets.Set(path, std::move(asset));
}

void Resources::WarnMissing(std::string_view path) {
  if (path.empty())
    Log::Warning("No resource in the empty path");
  else
    Log::Warning("No resource was found in the path [{}].", path);
}

}  // namespace game
