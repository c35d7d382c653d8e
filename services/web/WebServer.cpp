#include "services/web/WebServer.h"

#include <httplib.h>

#include <fstream>

#include "engine/core/Log.h"
#include "services/Site.h"
#include "services/web/Authority.h"
#include "services/web/Connections.h"

namespace services {
namespace {

constexpr size_t kMaxRequestBody = 1 << 20, kPiece = 1 << 16;
constexpr std::chrono::milliseconds kLookEvery{200};
constexpr int kLengthRequired = 411;
constexpr int kRangeNotSatisfiable = 416;
constexpr int kServerError = 500;

// Content is what a reply sends, read as the client takes it.
class Content {
 public:
  explicit Content(WebReply reply) : bytes_(std::move(reply.body)), size_(bytes_.size()) {
    if (reply.file.empty()) return;
    file_.open(reply.file, std::ios::binary | std::ios::ate);
    if (!file_) throw std::runtime_error("a file cannot be read");
    size_ = size_t(file_.tellg());
  }

  size_t Size() const { return size_; }

  // Read returns less than `most` bytes if the file has shrunk.
  std::string_view Read(size_t at, size_t most) {
    if (!file_.is_open()) return std::string_view(bytes_).substr(at, most);
    bytes_.resize(most);
    file_.seekg(std::streamoff(at));
    file_.read(bytes_.data(), std::streamsize(most));
    return std::string_view(bytes_).substr(0, size_t(file_.gcount()));
  }

 private:
  std::string bytes_;  // the body, or the latest piece of the file
  size_t size_;
  std::ifstream file_{};
};

// Send sends the part that the request asks for; with a `cut`, only that share of it. It calls `takesAPiece` before
// each piece.
void Send(WebReply reply, std::optional<double> cut, const httplib::Request& request, httplib::Response& response,
          std::function<void()> takesAPiece) {
  const std::string type = reply.type;
  const int status = reply.status;
  const auto content = std::make_shared<Content>(std::move(reply));
  const bool ranged = !request.ranges.empty();
  if (ranged && (request.ranges.size() > 1 || request.ranges[0].second != -1 ||
                 request.ranges[0].first >= static_cast<ssize_t>(content->Size()))) {
    response.status = status == 200 ? kRangeNotSatisfiable : status;
    return;
  }
  if (status != 200) response.status = status;
  if (content->Size() == 0) return;

  const auto send = [content, cut, takesAPiece, end = size_t{}](size_t at, size_t left,
                                                                httplib::DataSink& sink) mutable {
    if (end == 0) end = at + (cut ? size_t(double(left) * *cut) : left);
    const std::string_view piece = content->Read(at, std::min(kPiece, end - at));
    takesAPiece();
    return !piece.empty() && sink.write(piece.data(), piece.size()) && (!cut || at + piece.size() < end);
  };
  response.set_content_provider(content->Size(), type, send);
}

// RefuseUnmeasuredBody refuses a body without an announced length: one that is chunked, packed or simply goes on. The
// library applies its limit to announced lengths only.
httplib::Server::HandlerResponse RefuseUnmeasuredBody(const httplib::Request& request, httplib::Response& response) {
  const bool measured = request.method == "GET" || request.has_header("Content-Length");
  if (measured && !request.has_header("Transfer-Encoding") && !request.has_header("Content-Encoding"))
    return httplib::Server::HandlerResponse::Unhandled;
  response.status = kLengthRequired;
  return httplib::Server::HandlerResponse::Handled;
}

struct ConnectionQueue : httplib::TaskQueue {
  explicit ConnectionQueue(Connections& connections) : connections(connections) {}

  // Newer versions of the library expect `enqueue` to return whether the connection was taken.
  using Taken = decltype(std::declval<httplib::TaskQueue>().enqueue(nullptr));
  Taken enqueue(std::function<void()> connection) override {
    connections.Serve(std::move(connection));
    return Taken(true);
  }
  void on_idle() override { connections.CutTheSlow(); }
  void shutdown() override { connections.Close(); }

  Connections& connections;
};

// NoteHandshake runs at the start of the TLS handshake, the only place where the library shows a client's socket.
void NoteHandshake(const SSL* line, int where, int) {
  if (!(where & SSL_CB_HANDSHAKE_START)) return;
  static_cast<Connections*>(SSL_CTX_get_app_data(SSL_get_SSL_CTX(line)))->BeginsToAsk(SSL_get_fd(line));
}

int Bind(httplib::Server& server, int formerPort) {
  const auto listener = std::make_shared<socket_t>();
  server.set_socket_options([listener](socket_t socket) {
    const int yes = 1;  // otherwise the port would stay taken for a minute after a restart
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    *listener = socket;
  });
  const bool kept = formerPort != 0 && server.bind_to_port("127.0.0.1", formerPort);
  const int port = kept ? formerPort : server.bind_to_any_port("127.0.0.1");
  if (port < 0) throw std::runtime_error("cannot open a port for HTTPS");
  listen(*listener, SOMAXCONN);  // the library itself lets only five clients wait
  return port;
}

}  // namespace

std::string WebRequest::Field(const std::string& name) const {
  const auto found = fields.find(name);
  return found == fields.end() ? "" : found->second;
}

struct WebServer::State {
  State(const Authority& authority, Site& site)
      : faults(site.faults), connections(site.patience), server([&](SSL_CTX& context) {
          authority.Certify(context);
          SSL_CTX_set_app_data(&context, &connections);
          SSL_CTX_set_info_callback(&context, NoteHandshake);
          return true;
        }) {}

  Handler Find(const std::string& path) {
    const std::lock_guard lock(mutex);
    for (auto route = routes.rbegin(); route != routes.rend(); ++route) {  // a longer path before its own beginning
      if (route->first.ends_with('/') ? path.starts_with(route->first) : path == route->first) return route->second;
    }
    return [](const WebRequest&) { return WebReply{.status = kNotFound}; };
  }

  WebReply Answer(const httplib::Request& request, const std::optional<Fault>& fault) {
    if (fault && fault->kind == Fault::Kind::Code) return {.status = fault->code};
    if (fault && fault->kind == Fault::Kind::Text) return {.body = fault->text};
    try {
      return Find(request.path)({request.path, request.params, request.body, request.remote_addr});
    } catch (const std::exception& error) {
      engine::Log::Error("A web request failed: {}", error.what());
      return {.status = kServerError};
    }
  }

  void Serve(const httplib::Request& request, httplib::Response& response) {
    connections.HasAsked();
    const std::optional<Fault> fault = faults.Take(request.path);
    WebReply reply = Answer(request, fault);
    if (fault) faults.Wait(*fault);
    const bool cut = fault && fault->kind == Fault::Kind::Drop;
    Send(std::move(reply), cut ? std::optional(fault->sentShare) : std::nullopt, request, response,
         [this] { connections.TakesAPiece(); });
  }

  Faults& faults;
  Connections connections;
  httplib::SSLServer server;
  std::mutex mutex;
  std::map<std::string, Handler> routes;
  int port = 0;
  std::thread thread;
};

WebServer::WebServer(const Authority& authority, Site& site) : state_(std::make_unique<State>(authority, site)) {
  httplib::SSLServer& server = state_->server;
  const auto serve = [state = state_.get()](const httplib::Request& in, httplib::Response& out) {
    state->Serve(in, out);
  };
  server.Get(".*", serve);
  server.Post(".*", serve);
  server.set_payload_max_length(kMaxRequestBody);
  server.set_tcp_nodelay(true);
  server.set_keep_alive_max_count(1);  // an idle connection would hold a thread
  server.set_pre_routing_handler(RefuseUnmeasuredBody);
  server.set_idle_interval(kLookEvery);
  server.new_task_queue = [state = state_.get()] { return new ConnectionQueue(state->connections); };
  state_->port = site.OpenPort("web", [&server](int formerPort) { return Bind(server, formerPort); });

  state_->thread = std::thread([&server] { server.listen_after_bind(); });
  while (!server.is_running()) std::this_thread::yield();  // a server that does not run yet cannot be stopped
}

WebServer::~WebServer() {
  state_->faults.Clear();  // otherwise a late answer would be waited for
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
