#include "game/net/requests/KeptResult.h"

#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "engine/core/Seal.h"
#include "game/data/Model.h"
#include "game/data/player/LoginInfo.h"
#include "game/net/requests/ExpeditionRequests.h"

namespace game {
namespace {

constexpr const char* kResultRoutes[] = {DungeonSingleFinishRequest::kRoute.route,
                                         DungeonFinishFightRequest::kRoute.route,
                                         PVE_IslandFinishRequest::kRoute.route};

struct StoredResult {
  std::string userID{}, run{}, route{}, report{};
  FIELDS(StoredResult, userID, run, route, report)
};

Files::Path ResultFile() {
  return Files::Persistent() / "outing";
}

}  // namespace

void KeepResult(const std::string& run, const Route& route, const JsonObject& report) {
  const StoredResult result{model::Login().UserID, run, route.route, report.ToString()};
  Files::Replace(ResultFile(), Seal(ToJsonText(WriteNested(result))), Files::Access::OwnerOnly);
}

void ForgetResult() {
  std::error_code noFile;
  std::filesystem::remove(ResultFile(), noFile);
}

bool SendKeptResult(const std::string& run) {
  const std::optional<std::string> sealed = Files::Read(ResultFile());
  const auto text = sealed ? Unseal(*sealed) : std::nullopt;
  if (!text) return false;
  StoredResult result;
  ReadNested(result, ParseJson(*text));
  const auto* route = std::ranges::find(kResultRoutes, result.route);
  if (result.userID != model::Login().UserID || result.run != run || route == std::end(kResultRoutes)) return false;
  NetRequest::Request({.route = *route, .back = "KeptResultResponse", .quiet = true}, JsonObject::Parse(result.report));
  return true;
}

}  // namespace game
