// Http starts HTTP requests and moves them on once a frame: PerWorld<Http>().Get(url). Certificates are always checked,
// and plain HTTP works only towards this machine. There is no retry. A request fails once the server has been silent
// for half a minute, but may last any time unless it is given a time limit.
#pragma once

#include <chrono>
#include <filesystem>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/http/HttpRequest.h"

namespace engine {

class Http {
 public:
  using Headers = std::vector<std::string>;  // "Name: value"
  using Form = std::vector<std::pair<std::string, std::string>>;

  Http();

  // After Trust, servers must show a certificate of the authority in this PEM file instead of one that the system
  // trusts.
  void Trust(std::filesystem::path authority) { authority_ = std::move(authority); }

  std::shared_ptr<HttpRequest> Get(const std::string& url, const Headers& headers = {});
  std::shared_ptr<HttpRequest> Post(const std::string& url, const std::string& bytes, const Headers& headers = {});
  std::shared_ptr<HttpRequest> PostForm(const std::string& url, const Form& form);
  // Download writes into a file. If the file holds the bytes of an earlier try, only the rest is fetched.
  std::shared_ptr<HttpRequest> Download(const std::string& url, const std::filesystem::path& file);

  // Encode returns "a=1&b=two%20words", for a query or the body of a form.
  static std::string Encode(const Form& form);

  std::chrono::seconds longestSilence{30};

 private:
  std::shared_ptr<HttpRequest> Prepare(const std::string& url, const Headers& headers);
  void Poll();

  std::shared_ptr<void> multi_;  // requests may outlive the world
  std::filesystem::path authority_;
};

}  // namespace engine
