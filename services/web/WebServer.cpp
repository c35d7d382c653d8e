#include "services/web/WebServer.h"

#include <httplib.h>

#include "engine/core/Log.h"
#include "services/Faults.h"
#include "services/web/Authority.h"

namespace services {
namespace {

constexpr size_t kMaxRequestBody = 1 << 20;
constexpr int kRangeNotSatisfiable = 416;
constexpr int kServerError = 500;

// Sends the part that the request asks for; with a `cut`, only that share of it.
void Send(WebReply reply, std::optional<double> cut, const httplib::Request& request, httplib::Response& response) {
  const bool ranged = !request.ranges.empty();
  if (ranged && (request.ranges.size() > 1 || request.ranges[0].second != -1 ||
                 request.ranges[0].first >= static_cast<ssize_t>(reply.body.size()))) {
    response.status = reply.status == 200 ? kRangeNotSatisfiable : reply.status;
    return;
  }
  if (reply.status != 200) response.status = reply.status;
  if (reply.body.empty()) return;

  const auto body = std::make_shared<std::string>(std::move(reply.body));
  response.set_content_provider(body->size(), reply.type, [body, cut](size_t at, size_t size, httplib::DataSink& sink) {
    return sink.write(body->data() + at, cut ? size_t(double(size) * *cut) : size) && !cut;
  });
}

}  // namespace

std::string WebRequest::Field(const std::string& name) const {
  const auto found = fields.find(name);
  return found == fields.end() ? "" : found->second;
}

struct WebServer::State {
  State(const Authority& authority, Faults& faults)
      : faults(faults), server([&](SSL_CTX& context) {
          authority.Certify(context);
          return true;
        }) {}

  Handler Find(const std::string& path) {
    const std::lock_guard lock(mutex);
    for (auto route = routes.rbegin(); route != routes.rend(); ++route) {  // longer paths before their beginnings
      if (route->first.ends_with('/') ? path.starts_with(route->first) : path == route->first) return route->second;
    }
    return [](const WebRequest&) { return WebReply{.status = kNotFound}; };
  }

  WebReply Answer(const httplib::Request& request, const std::optional<Fault>& fault) {
    if (fault && fault->kind == Fault::Kind::Code) return {.status = fault->code};
    if (fault && fault->kind == Fault::Kind::Text) return {.body = fault->text};
    try {
      return Find(request.path)({request.path, request.params, request.body});
    } catch (const std::exception& error) {
      engine::Log::Error("A web request failed: {}", error.what());
      return {.status = kServerError};
    }
  }

  void Serve(const httplib::Request& request, httplib::Response& response) {
    const std::optional<Fault> fault = faults.Take(request.path);
    WebReply reply = Answer(request, fault);
    if (fault) faults.Wait(*fault);
    const bool cut = fault && fault->kind == Fault::Kind::Drop;
    Send(std::move(reply), cut ? std::optional(fault->sentShare) : std::nullopt, request, response);
  }

  Faults& faults;
  httplib::SSLServer server;
  std::mutex mutex;
  std::map<std::string, Handler> routes;
  int port = 0;
  std::thread thread;
};

WebServer::WebServer(const Authority& authority, Faults& faults) : state_(std::make_unique<State>(authority, faults)) {
  httplib::SSLServer& server = state_->server;
  const auto serve = [state = state_.get()](const httplib::Request& in, httplib::Response& out) {
    state->Serve(in, out);
  };
  server.Get(".*", serve);
  server.Post(".*", serve);
  server.set_payload_max_length(kMaxRequestBody);
  server.set_tcp_nodelay(true);
  server.set_keep_alive_max_count(1);  // an idle connection would hold one of the few threads

  const auto listener = std::make_shared<socket_t>();
  server.set_socket_options([listener](socket_t socket) { *listener = socket; });
  state_->port = server.bind_to_any_port("127.0.0.1");
  if (state_->port < 0) throw std::runtime_error("cannot open a port for HTTPS");
  listen(*listener, SOMAXCONN);  // the library lets only five clients wait

  state_->thread = std::thread([&server] { server.listen_after_bind(); });
  while (!server.is_running()) std::this_thread::yield();  // until then it could not be stopped
}

WebServer::~WebServer() {
  state_->faults.Clear();  // or a late answer would be waited for
  state_->server.stop();
  state_->thread.join();
}

void WebServer::Route(const std::string& path, Handler handler) {
  const std::lock_guard lock(state_->mutex);
  state_->routes[path] = std::move(handler);
}

int WebServer::Port() const {
  return state_->port;
}

std::string WebServer::Url(const std::string& path) const {
  return "https://127.0.0.1:" + std::to_string(Port()) + path;
}

}  // namespace services
