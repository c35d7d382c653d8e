// WebServer is the HTTPS server, on a free port of the loopback address. Its source is the only file that sees
// cpp-httplib. Handlers run on the server's own threads, several at a time. No address is ever logged, because queries
// carry tokens.
#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>

namespace services {

class Authority;
class Site;

struct WebRequest {
  // Field reads from the query, or from the body of a form. It is empty if the field is absent.
  std::string Field(const std::string& name) const;

  std::string path{};
  std::multimap<std::string, std::string> fields{};
  std::string body{};
  std::string address{};  // the client's
};

constexpr int kNotFound = 404;

struct WebReply {
  std::string body{};
  int status = 200;
  std::string type = "application/json";
  std::filesystem::path file{};  // sent instead of the body; it may be larger than the memory
};

class WebServer {
 public:
  using Handler = std::function<WebReply(const WebRequest&)>;

  WebServer(const Authority& authority, Site& site);
  ~WebServer();

  // Route answers GET and POST. A path that ends in "/" also takes everything below it. If the reply has status 200, a
  // client may ask for the rest of it from a given byte on.
  void Route(const std::string& path, Handler handler);

  int Port() const;
  std::string Url(const std::string& path = "") const;

 private:
  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace services
