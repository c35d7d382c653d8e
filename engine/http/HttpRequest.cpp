/*
 * Holds the state and outcome of one exchange; every ending passes through Finish, which also
 * frees the transfer.
 */
#include "engine/http/HttpRequest.h"

#include <algorithm>

#include "engine/http/HttpTransfer.h"

namespace engine {

HttpRequest::HttpRequest() = default;
// Defined here because deleting the transfer needs the complete type of HttpTransfer.
HttpRequest::~HttpRequest() = default;

float HttpRequest::Progress() const {
  if (Succeeded()) return 1;
  // An expected size of 0 means that the length is not known, or not yet.
  return expected_ == 0 ? 0 : std::min(1.0f, static_cast<float>(received_) / static_cast<float>(expected_));
}

void HttpRequest::Cancel() {
  if (!done_) Finish("cancelled");
}

void HttpRequest::GiveUpAfter(std::chrono::milliseconds patience) {
  if (transfer_) transfer_->SetTimeLimit(patience);
}

std::string HttpRequest::Failure() const {
  if (!done_ || !error_.empty()) return error_;
  return statusCode_ / 100 == 2 ? "" : "HTTP status " + std::to_string(statusCode_);
}

void HttpRequest::Finish(std::string error) {
  error_ = std::move(error);
  done_ = true;
  // This may destroy the very transfer that called Finish, so it comes last.
  transfer_.reset();
}

}  // namespace engine
