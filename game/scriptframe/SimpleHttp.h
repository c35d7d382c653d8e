// SimpleHttp is a web request for scripts: fire and forget, with a time-out and one callback. Each request has an
// object of its own, which removes itself at the end.
#pragma once

#include <optional>

#include "engine/core/Dictionary.h"
#include "engine/http/HttpRequest.h"
#include "engine/scene/Component.h"

namespace game::scriptframe {

enum class HTTP_TYPE { GET, POST };
ENUM(HTTP_TYPE, GET, POST)

struct HttpInfo {
  using Headers = engine::Dictionary<std::string, std::string>;
  using Callback = engine::Action<engine::HttpRequest*>;  // gets null after a time-out

  std::string url{};
  HTTP_TYPE type = HTTP_TYPE::GET;
  Headers formData{};                     // sent as headers, not as a form
  std::optional<std::string> byteData{};  // a POST without it is a GET
  float timeOut = 10;                     // seconds of game time
  Callback callbackDel{};
  FIELDS(HttpInfo, url, type, formData, byteData, timeOut, callbackDel)
};

class SimpleHttp : public engine::Component {
 public:
  FIELDS(SimpleHttp)

  static SimpleHttp& newInstance();
  static void HttpPost(std::string url, HttpInfo::Headers formData, std::optional<std::string> byteData,
                       HttpInfo::Callback callback, float timeOut);
  static void HttpGet(std::string url, HttpInfo::Headers formData, std::optional<std::string> byteData,
                      HttpInfo::Callback callback, float timeOut);

  void StartHttp(HttpInfo info);
  void OnFrame() override;

 private:
  void Finish(engine::HttpRequest* request, const char* occasion);

  HttpInfo info_;
  std::shared_ptr<engine::HttpRequest> request_;
  float during_ = 0;
};

}  // namespace game::scriptframe
