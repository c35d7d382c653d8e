// SimpleHttp calls back exactly once: when the request has finished or when the time is up.
#include "game/scriptframe/SimpleHttp.h"

#include "engine/http/Http.h"
#include "engine/script/Machine.h"
#include "game/Common.h"
#include "game/core/Logger.h"

namespace game::scriptframe {
namespace {

// The HttpRequest members are exposed as well, because a script's callback is handed the request
// and reads the result through them.
const bool kSimpleHttpExposed =
    script::Expose<&SimpleHttp::newInstance, &SimpleHttp::HttpPost, &SimpleHttp::HttpGet, &SimpleHttp::StartHttp,
                   &HttpRequest::Error, &HttpRequest::StatusCode, &HttpRequest::Succeeded, &HttpRequest::Body>();

}  // namespace

SimpleHttp& SimpleHttp::newInstance() {
  Object& object = Object::Create("SimpleHttp");
  // The request must outlive a change of scene, or its callback would be lost with the object.
  object.KeepAcrossScenes();
  return object.Add<SimpleHttp>();
}

void SimpleHttp::HttpPost(std::string url, HttpInfo::Headers formData, std::optional<std::string> byteData,
                          HttpInfo::Callback callback, float timeOut) {
  newInstance().StartHttp({url, HTTP_TYPE::POST, formData, byteData, timeOut, callback});
}

void SimpleHttp::HttpGet(std::string url, HttpInfo::Headers formData, std::optional<std::string> byteData,
                         HttpInfo::Callback callback, float timeOut) {
  newInstance().StartHttp({url, HTTP_TYPE::GET, formData, byteData, timeOut, callback});
}

void SimpleHttp::StartHttp(HttpInfo info) {
  info_ = std::move(info);
  Http::Headers headers;
  for (const auto& header : info_.formData) headers.push_back(header.first + ": " + header.second);
  Http& http = PerWorld<Http>();
  // The test is for presence, not length: an empty string still goes out as a POST.
  const bool post = info_.type == HTTP_TYPE::POST && info_.byteData;
  request_ = post ? http.Post(info_.url, *info_.byteData, headers) : http.Get(info_.url, headers);
}

void SimpleHttp::OnFrame() {
  if (!request_) return;
  // IsDone is tested before the time is added, so a reply that arrives in the frame that would
  // pass the limit still counts as complete.
  if (request_->IsDone()) return Finish(request_.get(), "complete");
  during_ += Clock::Delta();
  if (during_ >= info_.timeOut) Finish(nullptr, "timeout");
}

void SimpleHttp::Finish(HttpRequest* request, const char* occasion) {
  try {
    // The callback is moved out of the member before it runs, so it cannot be called a second
    // time. Its exceptions are caught so that the clean-up below still happens.
    std::exchange(info_.callbackDel, {})(request);
  } catch (const std::exception& error) {
    Logger::LogError("http {0} callback got exception {1}\n{2}", occasion, error.what(), script::StackOf(error));
  }
  request_.reset();
  // This destroys the component along with its owner, so it must stay last: no member may be
  // touched afterwards.
  DestroyNow(&Owner());
}

}  // namespace game::scriptframe
