/*
 * The player's model hangs on one shared pointer per world, made on first use and dropped by
 * Clear; the next use then makes a fresh one.
 */
#include "game/data/GameData.h"

#include "game/data/DynamicData.h"
#include "game/data/tables/StaticData.h"

namespace game {
namespace {

struct ModelRoot {
  std::shared_ptr<DynamicData> model;
};

std::shared_ptr<DynamicData> Dynamic() {
  return GameData::Held();
}

StaticData* Static() {
  return &GameData::Static();
}

const bool kGameDataExposed = script::Expose<&Dynamic, &Static>("GameData");

}  // namespace

StaticData& GameData::Static() {
  HOOK(&GameData::Static);
  return StaticData::Current();
}

DynamicData& GameData::Dynamic() {
  HOOK(&GameData::Dynamic);
  auto& model = PerWorld<ModelRoot>().model;
  if (!model) model = std::make_shared<DynamicData>();
  return *model;
}

// This reads the pointer directly, because asking Dynamic would make the model.
bool GameData::HasModel() {
  return PerWorld<ModelRoot>().model != nullptr;
}

std::shared_ptr<DynamicData> GameData::Held() {
  // The call is for its side effect: it makes a missing model, so the result is not null.
  Dynamic();
  return PerWorld<ModelRoot>().model;
}

void GameData::Clear(bool launch) {
  HOOK(&GameData::Clear, launch);
  auto& model = PerWorld<ModelRoot>().model;
  // Clearing comes before the reset, since a holder from Held may keep the old model alive.
  if (model) model->ClearFields();
  model.reset();
  if (launch) StaticData::Drop();
}

TYPES(GameData);

}  // namespace game
