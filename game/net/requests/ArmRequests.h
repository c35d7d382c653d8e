// Requests that improve what the heroes wear: arms, their parts, and badges.
#pragma once

#include "game/data/depot/ItemNet.h"
#include "game/net/NetRequest.h"

namespace game {

struct ArmEquipEnhanceRequest : NetRequest {
  // The spelling "Reponse" is part of the callback's name. The replay compares these names as
  // text, so a changed spelling would no longer match existing recordings.
  static constexpr Route kRoute{"logic.armHandler.enhance", "ArmEquipEnhanceReponse"};
  std::string armGUID;
  int times = 0;

  bool Request() const;
  FIELDS(ArmEquipEnhanceRequest, armGUID, times)
};

// Names only the arm and has no count, where ArmEquipEnhanceRequest has `times`.
struct ArmEquipUpgradeRequest : NetRequest {
  static constexpr Route kRoute{"logic.armHandler.upgrade", "ArmEquipUpgradeReponse"};
  std::string armGUID;

  bool Request() const;
  FIELDS(ArmEquipUpgradeRequest, armGUID)
};

struct ArmEquipUsePartRequest : NetRequest {
  static constexpr Route kRoute{"logic.armHandler.usePart", "ArmEquipUsePartReponse"};
  std::string armGUID;
  int slotID = 0;
  ItemNet item;

  bool Request() const;
  FIELDS(ArmEquipUsePartRequest, armGUID, slotID, item)
};

// Sends no item, unlike ArmEquipUsePartRequest: the arm and the slot are enough to name the part.
struct ArmEquipRemovePartRequest : NetRequest {
  static constexpr Route kRoute{"logic.armHandler.removePart", "ArmEquipRemovePartReponse"};
  std::string armGUID;
  int slotID = 0;

  bool Request() const;
  FIELDS(ArmEquipRemovePartRequest, armGUID, slotID)
};

// Has no GUID for the badge itself, which is named by its hero and `emblemType`.
// EmblemUpdateRequest has the same fields, so only the route tells the server which of the two is
// meant.
struct BadgeEnhanceRequest : NetRequest {
  static constexpr Route kRoute{"logic.emblemHandler.enhance", "BadgeEnhanceReponse"};
  std::string heroGUID;
  int emblemType = 0;

  bool Request() const;
  FIELDS(BadgeEnhanceRequest, heroGUID, emblemType)
};

struct EmblemUpdateRequest : NetRequest {
  static constexpr Route kRoute{"logic.emblemHandler.upgrade", "EmblemUpdateResponse"};
  std::string heroGUID;
  int emblemType = 0;

  bool Request() const;
  FIELDS(EmblemUpdateRequest, heroGUID, emblemType)
};

}  // namespace game
