// Requests about what the heroes take and do, and where in the yard they stand.
#pragma once

#include "game/data/depot/ItemNet.h"
#include "game/net/NetRequest.h"

namespace game {

// The place of one hero. The GUID travels with the cell, so the order of the list in
// HeroStatusRequest carries no meaning of its own.
struct HeroStatus {
  std::string heroGUID{};
  int posX = 0, posZ = 0;  // the cell of the yard's grid
  FIELDS(HeroStatus, heroGUID, posX, posZ)
};

// Saves where heroes stand. The list lets one message cover several heroes instead of one message
// for each.
struct HeroStatusRequest : NetRequest {
  // Naming the members allows quiet to be set without writing out the client type that comes
  // before it, as JoinChatRequest has to do.
  static constexpr Route kRoute{.route = "logic.heroHandler.saveStatus", .back = "HeroStatusResponse", .quiet = true};
  std::vector<HeroStatus> statuses;

  bool Request() const;
  FIELDS(HeroStatusRequest, statuses)
};

// Lets a hero use an item. The stack brings its own count, so a count left at 0 would ask for none
// of it.
struct UsePropRequest : NetRequest {
  static constexpr Route kRoute{"logic.itemHandler.use", "UsePropResponse"};
  ItemNet item;
  std::string heroGUID;

  bool Request() const;
  FIELDS(UsePropRequest, item, heroGUID)
};

// Has no fields: the caller can say neither how much hunger to relieve nor with what.
struct RecoveryHungerRequest : NetRequest {
  static constexpr Route kRoute{"logic.resHandler.hunger", "RecoveryHungerResponse"};

  bool Request() const;
  FIELDS(RecoveryHungerRequest)
};

// StartOfflineTrainRequest starts a hero's task at the training ground, the treatment room or the desk.
struct StartOfflineTrainRequest : NetRequest {
  static constexpr Route kRoute{"logic.trainHandler.start", "StartTrainResponse"};
  std::string heroGUID, buildingGUID;

  bool Request() const;
  FIELDS(StartOfflineTrainRequest, heroGUID, buildingGUID)
};

// There is no id for the task itself. The hero and the building together name it, so both must be
// those given to StartOfflineTrainRequest.
struct PauseOfflineTrainRequest : NetRequest {
  static constexpr Route kRoute{"logic.trainHandler.pause", "PauseTrainResponse"};
  std::string heroGUID, buildingGUID;

  bool Request() const;
  FIELDS(PauseOfflineTrainRequest, heroGUID, buildingGUID)
};

// Takes up a paused task, named by the same hero and building as in the pause. It has a route of
// its own, so it is not the same as starting again.
struct ResumeOfflineTrainRequest : NetRequest {
  static constexpr Route kRoute{"logic.trainHandler.resume", "ResumeTrainResponse"};
  std::string heroGUID, buildingGUID;

  bool Request() const;
  FIELDS(ResumeOfflineTrainRequest, heroGUID, buildingGUID)
};

// OemHandlerStartRequest starts a hero's agent work.
struct OemHandlerStartRequest : NetRequest {
  static constexpr Route kRoute{"logic.oemHandler.start", "OemHandlerStartReponse"};
  std::string heroGUID;

  bool Request() const;
  FIELDS(OemHandlerStartRequest, heroGUID)
};

// Agent work is tied to no building, so the hero's GUID is enough to name it here and in the
// requests to start and resume.
struct OemHandlerPauseRequest : NetRequest {
  static constexpr Route kRoute{"logic.oemHandler.pause", "OemHandlerPauseReponse"};
  std::string heroGUID;

  bool Request() const;
  FIELDS(OemHandlerPauseRequest, heroGUID)
};

struct OemHandlerResumeRequest : NetRequest {
  static constexpr Route kRoute{"logic.oemHandler.resume", "OemHandlerResumeReponse"};
  std::string heroGUID;

  bool Request() const;
  FIELDS(OemHandlerResumeRequest, heroGUID)
};

// Unlike StartOfflineTrainRequest, this says which training is meant, through trainID, and also
// carries a processID. Both ids start at 0, so a caller has to set them.
struct TrainRequest : NetRequest {
  static constexpr Route kRoute{"logic.trainHandler.train", "TrainResponse"};
  std::string buildingGUID;
  int processID = 0;
  std::string heroGUID;
  int trainID = 0;

  bool Request() const;
  FIELDS(TrainRequest, buildingGUID, processID, heroGUID, trainID)
};

// Goes to the work handler, not to the train handler that serves StartOfflineTrainRequest, and
// names the treatment by its id.
struct TreateRequest : NetRequest {
  static constexpr Route kRoute{"logic.workHandler.treat", "TreatResponse"};
  std::string buildingGUID, heroGUID;
  int treatmentID = 0;

  bool Request() const;
  FIELDS(TreateRequest, buildingGUID, heroGUID, treatmentID)
};

// Carries the book as well as the hero and the building, whereas StartOfflineTrainRequest, which
// can also start a task at the desk, names no book.
struct ReadRequest : NetRequest {
  static constexpr Route kRoute{"logic.readHandler.read", "ReadResponse"};
  std::string buildingGUID, heroGUID;
  int bookID = 0, processID = 0;

  bool Request() const;
  FIELDS(ReadRequest, buildingGUID, heroGUID, bookID, processID)
};

}  // namespace game
