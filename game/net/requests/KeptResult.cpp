#include "game/net/requests/KeptResult.h"

#include "engine/core/Bytes.h"
#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "engine/core/Seal.h"
#include "game/data/Model.h"
#include "game/data/depot/ItemBag.h"
#include "game/data/player/LoginInfo.h"
#include "game/net/requests/OutingRequests.h"

namespace game {
namespace {

constexpr const char* kResultRoutes[] = {DungeonSingleFinishRequest::kRoute.route,
                                         DungeonFinishFightRequest::kRoute.route,
                                         PVE_IslandFinishRequest::kRoute.route};

struct StoredResult {
  std::string run{}, route{}, report{};  // `run` is the GUID of the outing
  std::vector<ItemNet> boot{};
  FIELDS(StoredResult, run, route, report, boot)
};

// LastResult is what this game last wrote to disk, and to which file.
struct LastResult {
  Files::Path file{};
  std::string text{};
};

Files::Path ResultFile() {
  return Files::Persistent() / "outings" / ToHex(model::Login().UserID);
}

// The hero picks something up every other second and must not stand still meanwhile, so ReplaceAtOnce does not wait for
// the disk. The rename makes sure that a reader finds either the old bytes or the new ones.
void ReplaceAtOnce(const Files::Path& file, std::string_view bytes) {
  const Files::Path fresh = file.string() + ".fresh";
  std::error_code failed;
  std::filesystem::remove(fresh, failed);
  if (!Files::Append(fresh, bytes)) return;
  std::filesystem::rename(fresh, file, failed);
  if (failed) Log::Error("cannot keep what the hero carries: {}", failed.message());
}

std::optional<StoredResult> ReadResult() {
  const std::optional<std::string> text = ReadSealed(ResultFile());
  if (!text) return std::nullopt;
  StoredResult result;
  ReadNested(result, ParseJson(*text));
  return result;
}

}  // namespace

void KeepResult(const std::string& outing, const Route& route, const JsonObject& report,
                const std::vector<ItemNet>& boot) {
  if (model::Login().UserID.empty()) return;  // the player has just signed out
  const std::string text = ToJsonText(WriteNested(StoredResult{outing, route.route, report.ToString(), boot}));
  LastResult& last = PerWorld<LastResult>();
  const Files::Path file = ResultFile();
  if (last.file == file && last.text == text) return;
  ReplaceAtOnce(file, Seal(text));
  last = {file, text};
}

void ForgetResult(const std::string& outing) {
  LastResult& last = PerWorld<LastResult>();
  const Files::Path file = ResultFile();
  if (last.file == file && last.text.empty()) return;
  const std::optional<StoredResult> result = ReadResult();
  if (result && result->run != outing) return;
  std::error_code noFile;
  std::filesystem::remove(file, noFile);
  last = {file, ""};
}

bool SendKeptResult(const std::string& outing, const std::vector<ItemNet>& boot) {
  const std::optional<StoredResult> result = ReadResult();
  if (!result || result->run != outing) return false;
  const auto* route = std::ranges::find(kResultRoutes, result->route);
  if (route == std::end(kResultRoutes)) return false;

  // Things may have been on their way between the hero's bag and the car when the game ended. The number of things in
  // both together has not changed, so what the server already has in the boot is subtracted.
  const JsonObject report = JsonObject::Parse(result->report);
  auto items = report.Get<std::vector<ItemNet>>("items");
  items.insert(items.end(), result->boot.begin(), result->boot.end());
  for (const ItemNet& item : boot) items.push_back({item.itemType, item.itemID, -item.count});
  report.Raw()["items"] = WriteNested(ItemsOf(BagOf(items)));

  NetRequest::Request({.route = *route, .back = "KeptResultResponse", .quiet = true}, report);
  return true;
}

}  // namespace game
