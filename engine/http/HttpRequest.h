// HttpRequest is one HTTP exchange, download or file read. Poll it or AWAIT it; it moves on once a frame. Dropping it
// cancels it.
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
  // Cancel ends the request with the error "cancelled". A download keeps the bytes it has, for the next try.
  void Cancel();
  // After GiveUpAfter, the request fails unless it is done within this much real time. Call it in the frame in which
  // the request was started.
  void GiveUpAfter(std::chrono::milliseconds patience);

  // Error says why no whole answer arrived. It is empty if one did, whatever its status.
  const std::string& Error() const { return error_; }
  int StatusCode() const { return statusCode_; }
  bool Succeeded() const { return done_ && Failure().empty(); }
  // Failure returns the error, or else the status if it is not one of success. It never holds the address, which may
  // carry a secret.
  std::string Failure() const;

  // Body is empty for a download, whose bytes go to its file.
  const std::string& Body() const { return body_; }
  // For a download, ReceivedBytes includes the bytes of earlier tries.
  uint64_t ReceivedBytes() const { return received_; }
  // CouldNotBeSaved tells whether a download has failed because its file could not be written, and not because of the
  // network.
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
