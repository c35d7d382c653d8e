#include "game/net/AppConfig.h"

#include "engine/core/Files.h"
#include "engine/http/Http.h"
#include "game/data/json/JsonObject.h"

namespace game {
namespace {

struct Deployment {
  Deployment() { Read(); }

  void Read() {
    const std::optional<std::string> text = Files::ReadText(Files::Persistent() / "settings.json");
    if (!text || std::exchange(lastRead, *text) == *text) return;
    Guarded("settings.json", [&] {
      const JsonObject settings = JsonObject::Parse(*text);
      settings.Take("urlDir", config->urlDir);
      settings.Take("urlRes", config->urlRes);
      settings.Take("urlGoogle", config->urlGoogle);
      settings.Take("urlGooglePay", config->urlGooglePay);
      settings.Take("updateKey", config->updateKey);
      settings.Take("analyticsAppId", config->analyticsAppId);
      if (auto authority = settings.Find<std::string>("authority")) PerWorld<Http>().Trust(*authority);
    });
  }

  std::shared_ptr<AppConfig> config = std::make_shared<AppConfig>();
  std::string lastRead;
};

std::shared_ptr<AppConfig> Current() {
  return PerWorld<Deployment>().config;
}

const bool kAppConfigExposed =
    script::Expose<&Current>("AppConfig") && script::Expose<&AppConfig::UrlDirLogin, &AppConfig::UrlDirServers>();

}  // namespace

AppConfig& AppConfig::Current() {
  return *PerWorld<Deployment>().config;
}

void AppConfig::FollowSettings() {
  PerWorld<Deployment>().Read();
}

TYPES(AppConfig, Channel, LoginChannel);

}  // namespace game
