#include "game/base/night/KeptNight.h"

#include "engine/core/Bytes.h"
#include "engine/core/Files.h"
#include "engine/core/Json.h"
#include "engine/core/Seal.h"
#include "game/data/Model.h"
#include "game/data/player/LoginInfo.h"

namespace game {
namespace {

struct StoredNight {
  int day = 0, supper = 0;
  std::string report{};
  FIELDS(StoredNight, day, supper, report)
};

Files::Path FileOfTheNight() {
  return Files::Persistent() / "nights" / ToHex(model::Login().UserID);
}

}  // namespace

void KeptNight::Keep() const {
  const StoredNight stored{day, supper, NetRequest::Json(report).ToString()};
  if (!Files::Replace(FileOfTheNight(), Seal(ToJsonText(WriteNested(stored)))))
    Log::Error("cannot keep how the night went");
}

std::optional<KeptNight> KeptNight::Find() {
  const std::optional<std::string> text = ReadSealed(FileOfTheNight());
  if (!text) return std::nullopt;
  StoredNight stored;
  ReadNested(stored, ParseJson(*text));
  return KeptNight{stored.day, stored.supper, JsonObject::Parse(stored.report).As<SendDefenceModuleResultRequest>()};
}

void KeptNight::Forget() {
  std::error_code noFile;
  std::filesystem::remove(FileOfTheNight(), noFile);
}

}  // namespace game
