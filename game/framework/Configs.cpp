#include "game/framework/Configs.h"

#include "engine/assets/Resources.h"
#include "game/Common.h"

namespace game {

std::shared_ptr<void> Configs::Load(const std::string& path, const Type& type) {
  if (const Asset* kept = ConfigsAssets.Find(path)) return kept->type == &type ? kept->data : nullptr;
  const auto file = path.empty() ? nullptr : Resources::Find<JsonAsset>(path);
  if (!file) return nullptr;

  const std::shared_ptr<void> data(type.make(nullptr), type.make);
  Guarded(path, [&] {
    ReadNested(type, data.get(), file->value);
    ConfigsAssets.Add(path, {&type, data});
  });
  return ConfigsAssets.Get(path).data;
}

const bool kConfigsConstants = script::Expose<&Configs::ConfigsRoot>();
TYPES(Configs);
LIVE_FIELDS(Configs, ConfigsAssets);

}  // namespace game
