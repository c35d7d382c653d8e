// One HTTP exchange, download or file read. Poll it or AWAIT it; it moves on once a frame. Dropping it cancels it.
#pragma once

#include <chrono>
#include <cstdint>
#include <memory>
#include <string>

#include "engine/scene/Routine.h"

namespace engine {

class HttpRequest : public Operation {
 public:
  HttpRequest();
  ~HttpRequest() override;

  bool IsDone() const override { return done_; }
  float Progress() const override;
  void Dispose() override { Cancel(); }
  // Ends it with the error "cancelled". A download keeps what it has, for the next try.
  void Cancel();
  // It fails unless it is done within this much real time. Say so in the frame in which it was started.
  void GiveUpAfter(std::chrono::milliseconds patience);

  // Why no whole answer arrived; empty if one did, whatever its status.
  const std::string& Error() const { return error_; }
  int StatusCode() const { return statusCode_; }
  bool Succeeded() const { return done_ && Failure().empty(); }
  // The error, or else the status if it is not one of success. Never holds the address, which may carry a secret.
  std::string Failure() const;

  // Empty for a download, whose bytes go to its file.
  const std::string& Body() const { return body_; }
  // For a download, with the bytes of earlier tries.
  uint64_t ReceivedBytes() const { return received_; }
  // Whether a download has failed at its file, and not on the way.
  bool CouldNotBeSaved() const { return unsaved_; }

 private:
  friend class Http;
  friend class HttpTransfer;

  void Finish(std::string error);

  std::unique_ptr<class HttpTransfer> transfer_;
  std::string body_, error_;
  uint64_t received_ = 0, expected_ = 0;
  int statusCode_ = 0;
  bool unsaved_ = false, done_ = false;
};

}  // namespace engine
