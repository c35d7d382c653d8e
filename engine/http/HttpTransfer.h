// HttpTransfer is the running half of an HttpRequest: its libcurl handle, and the file of a download. Only engine/http
// includes this.
#pragma once

#include <curl/curl.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <memory>
#include <string>
#include <vector>

namespace engine {

class HttpRequest;

class HttpTransfer {
 public:
  HttpTransfer(std::shared_ptr<CURLM> multi, HttpRequest& request, const std::string& url,
               const std::filesystem::path& authority);
  HttpTransfer(const HttpTransfer&) = delete;
  ~HttpTransfer();

  void SetHeaders(const std::vector<std::string>& headers);
  void SetBody(const std::string& bytes);
  void SetFile(const std::filesystem::path& file);
  void SetLongestSilence(std::chrono::seconds limit);
  void SetTimeLimit(std::chrono::milliseconds limit);
  void Start();
  // Ended finishes the request, which destroys this transfer.
  void Ended(CURLcode result);

 private:
  static size_t OnBytes(char* bytes, size_t, size_t count, void* transfer);
  bool Take(std::string_view bytes);
  void Begin();
  int Status() const;

  std::shared_ptr<CURLM> multi_;
  HttpRequest& request_;
  CURL* curl_ = curl_easy_init();
  curl_slist* headers_ = nullptr;
  std::filesystem::path path_;
  std::ofstream file_;
  uint64_t resumedAt_ = 0;
  bool begun_ = false;
};

}  // namespace engine
