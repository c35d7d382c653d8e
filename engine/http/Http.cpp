/*
 * Builds requests and drives them all through one libcurl multi handle. The public calls share
 * Prepare, then set what is special to them on the transfer, and start it last. Poll runs in the
 * background stage, lets curl move bytes without waiting, and passes each result to the transfer
 * it belongs to.
 */
#include "engine/http/Http.h"

#include "engine/http/HttpTransfer.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

std::string Escape(const std::string& text) {
  const std::unique_ptr<char, void (*)(void*)> escaped(
      curl_easy_escape(nullptr, text.c_str(), static_cast<int>(text.size())), curl_free);
  return escaped.get();
}

}  // namespace

Http::Http() {
  curl_global_init(CURL_GLOBAL_DEFAULT);
  multi_ = std::shared_ptr<CURLM>(curl_multi_init(), curl_multi_cleanup);
  World::Current().At(Stage::Background, [this] { Poll(); });
}

std::shared_ptr<HttpRequest> Http::Get(const std::string& url, const Headers& headers) {
  auto request = Prepare(url, headers);
  request->transfer_->Start();
  return request;
}

std::shared_ptr<HttpRequest> Http::Post(const std::string& url, const std::string& bytes, const Headers& headers) {
  auto request = Prepare(url, headers);
  request->transfer_->SetBody(bytes);
  request->transfer_->Start();
  return request;
}

std::shared_ptr<HttpRequest> Http::PostForm(const std::string& url, const Form& form) {
  // No header is needed, because curl labels a posted body as a URL-encoded form by default.
  return Post(url, Encode(form));
}

std::shared_ptr<HttpRequest> Http::Download(const std::string& url, const std::filesystem::path& file) {
  auto request = Prepare(url, {});
  request->transfer_->SetFile(file);
  request->transfer_->Start();
  return request;
}

std::string Http::Encode(const Form& form) {
  std::string text;
  for (const auto& [key, value] : form) {
    if (!text.empty()) text += '&';
    // Keys and values are escaped before they are joined, so a '&' inside a value becomes %26 and
    // does not start a new field.
    text += Escape(key) + '=' + Escape(value);
  }
  return text;
}

std::shared_ptr<HttpRequest> Http::Prepare(const std::string& url, const Headers& headers) {
  auto request = std::make_shared<HttpRequest>();
  // The transfer keeps a reference to the request, so the request has to exist first and stay at
  // its address.
  request->transfer_ = std::make_unique<HttpTransfer>(multi_, *request, url, authority_);
  request->transfer_->SetHeaders(headers);
  request->transfer_->SetLongestSilence(longestSilence);
  return request;
}

void Http::Poll() {
  int count = 0;
  curl_multi_perform(multi_.get(), &count);
  while (const CURLMsg* message = curl_multi_info_read(multi_.get(), &count)) {
    HttpTransfer* transfer = nullptr;
    curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
    // The pointer was stored by the transfer's constructor. Ended may destroy the transfer
    // together with its curl handle, so neither it nor the message may be used after this call.
    transfer->Ended(message->data.result);
  }
}

}  // namespace engine
