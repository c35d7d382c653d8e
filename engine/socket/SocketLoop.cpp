/*
 * Runs TCP lines, listeners and timers on one thread that belongs to the loop. Work from other
 * threads enters through Post or Call, so the lines themselves need no locks. A line starts by
 * connecting or by being accepted, then reads, writes and sends heartbeats through handlers that
 * each start the next step. Every handler holds a shared pointer to its object, which keeps it
 * alive until the last one has run. A line ends through End, which may report it, or through
 * Close, which does not.
 */
#include "engine/socket/SocketLoop.h"

#include <sys/resource.h>

#include <array>
#include <boost/asio/connect.hpp>
#include <boost/asio/executor_work_guard.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/steady_timer.hpp>
#include <future>
#include <thread>

#include "engine/core/Log.h"

namespace engine {
namespace {

namespace asio = boost::asio;
using asio::ip::tcp;
using ErrorCode = boost::system::error_code;
using SteadyClock = std::chrono::steady_clock;

constexpr size_t kMaxUnsent = 2 << 20;
constexpr std::chrono::milliseconds kAcceptPause{100};
constexpr int kMostAtOnce = 10;

class TcpLine final : public Line, public std::enable_shared_from_this<TcpLine> {
 public:
  TcpLine(asio::io_context& io, LineTimes times) : socket_(io), resolver_(io), pulse_(io), times_(times) {}

  tcp::socket& Socket() { return socket_; }

  void Connect(const std::string& host, int port) {
    // The pulse starts before the address is resolved, so the limit on silence also covers a
    // connection that never comes about.
    Pulse();
    resolver_.async_resolve(host, std::to_string(port), [self = shared_from_this()](ErrorCode error, auto found) {
      if (self->Survives(error)) self->ConnectTo(found);
    });
  }

  void Accepted() {
    Pulse();
    Begin();
  }

  void Send(const Frame& frame) override {
    if (!open_ || closing_) return;
    // The queue is measured before the frame is added, so it can exceed kMaxUnsent by one frame.
    // What is already in `writing_` does not count.
    if (!frame.Fits() || queued_.size() > kMaxUnsent) return FailLater("too much to send");
    frame.AppendTo(queued_);
    // If a write is under way, Written picks up the queue when it is done.
    if (writing_.empty()) Write();
  }

  // Bytes still to be written are sent first, and Written then shuts the line. Nothing more is
  // read meanwhile, so if the peer does not take the bytes, Pulse ends the line once the silence
  // is long enough.
  void Close() override {
    closing_ = true;
    if (writing_.empty()) Shut();
  }

  std::string Address() const override {
    ErrorCode ended;
    const tcp::endpoint peer = socket_.remote_endpoint(ended);
    return ended ? "" : peer.address().to_string();
  }

 private:
  void ConnectTo(const tcp::resolver::results_type& addresses) {
    asio::async_connect(socket_, addresses, [self = shared_from_this()](ErrorCode error, const tcp::endpoint&) {
      if (self->Survives(error)) self->Begin();
    });
  }

  void Begin() {
    ErrorCode ignored;
    socket_.set_option(tcp::no_delay(true), ignored);
    // The line counts as open before `opened` is called, so that the callback can already send.
    open_ = true;
    lastHeard_ = SteadyClock::now();
    Read();
    if (opened) opened();
  }

  void Read() {
    socket_.async_read_some(asio::buffer(incoming_), [self = shared_from_this()](ErrorCode error, size_t size) {
      if (self->Survives(error)) self->Deliver(size);
    });
  }

  void Deliver(size_t size) {
    if (closing_) return;
    lastHeard_ = SteadyClock::now();
    reader_.Feed({incoming_.data(), size});
    // The next read starts before the frames are handed out, so an exception from `received` does
    // not leave the line deaf. The buffer is free again, as Feed has copied it.
    Read();
    // `received` may close the line, and then the remaining frames must not be delivered.
    while (!closing_) {
      std::optional<Frame> frame = reader_.Next();
      if (!frame) break;
      if (frame->kind != FrameKind::Heartbeat && received) received(std::move(*frame));
    }
    if (reader_.Broken()) End(LineEnd::Error, "malformed frame");
  }

  void Write() {
    // The running write points into `writing_`, so new frames go to `queued_` and the two are
    // swapped only when `writing_` is empty.
    if (writing_.empty()) writing_.swap(queued_);
    socket_.async_write_some(asio::buffer(writing_), [self = shared_from_this()](ErrorCode error, size_t size) {
      if (self->Survives(error)) self->Written(size);
    });
  }

  void Written(size_t size) {
    // A write may take only a part: of 100 bytes with 60 written, the other 40 go out before
    // anything from the queue.
    writing_.erase(0, size);
    if (!writing_.empty() || !queued_.empty()) return Write();
    if (closing_) Shut();
  }

  // Silence is noticed only at a beat. With a heartbeat of 5 s and a silence of 12 s, a peer last
  // heard at a beat is given up 15 s later. The error code is ignored because `shut_` already
  // tells of a cancelled timer.
  void Pulse() {
    pulse_.expires_after(times_.heartbeat);
    pulse_.async_wait([self = shared_from_this()](ErrorCode) {
      if (self->shut_) return;
      if (SteadyClock::now() - self->lastHeard_ >= self->times_.silence) return self->End(LineEnd::Silence, "timeout");
      self->Send({FrameKind::Heartbeat});
      self->Pulse();
    });
  }

  // Handlers go on only if this returns true. Operations that Shut has cancelled come back with an
  // error, too, but End stays quiet then, as `closing_` is set.
  bool Survives(ErrorCode error) {
    const bool byPeer =
        error == asio::error::eof || error == asio::error::connection_reset || error == asio::error::broken_pipe;
    if (error) End(byPeer ? LineEnd::ClosedByPeer : LineEnd::Error, error.message());
    return !shut_;
  }

  // FailLater posts the end of the line, because the code that sends may be walking a list that `ended` changes.
  void FailLater(const char* reason) {
    asio::post(socket_.get_executor(), [self = shared_from_this(), reason] { self->End(LineEnd::Error, reason); });
  }

  void End(LineEnd how, const std::string& reason) {
    // This must be read before Shut, which sets `closing_`. It also makes sure that the end is
    // reported at most once.
    const bool report = !closing_;
    Shut();
    if (report && ended) ended(how, reason);
  }

  void Shut() {
    closing_ = shut_ = true;
    ErrorCode ignored;
    resolver_.cancel();
    pulse_.cancel();
    socket_.shutdown(tcp::socket::shutdown_send, ignored);
    socket_.close(ignored);
  }

  tcp::socket socket_;
  tcp::resolver resolver_;
  asio::steady_timer pulse_;
  LineTimes times_;
  SteadyClock::time_point lastHeard_ = SteadyClock::now();
  std::array<char, 8192> incoming_{};
  FrameReader reader_;
  std::string writing_, queued_;
  bool open_ = false, closing_ = false, shut_ = false;
};

// If the preferred port cannot be had, port 0 lets the system choose a free one. Only clients on
// the same machine can connect.
tcp::acceptor OpenAcceptor(asio::io_context& io, int preferredPort) {
  try {
    return {io, {asio::ip::address_v4::loopback(), static_cast<uint16_t>(preferredPort)}};
  } catch (const boost::system::system_error&) {
    return {io, {asio::ip::address_v4::loopback(), 0}};
  }
}

class Listener : public std::enable_shared_from_this<Listener> {
 public:
  Listener(asio::io_context& io, LineTimes times, std::function<void(std::shared_ptr<Line>)> accepted,
           int preferredPort)
      : io_(io), acceptor_(OpenAcceptor(io, preferredPort)), pause_(io), times_(times), accepted_(std::move(accepted)) {
    // Without this, accept would block the whole loop once no client is waiting, instead of
    // returning would_block.
    acceptor_.non_blocking(true);
  }

  int Port() const { return acceptor_.local_endpoint().port(); }

  void Accept() {
    acceptor_.async_wait(tcp::acceptor::wait_read,
                         [self = shared_from_this()](ErrorCode) { self->AcceptThoseWaiting(); });
  }

 private:
  // AcceptThoseWaiting accepts up to kMostAtOnce clients in one go. Between two calls the loop does other work, so with
  // one client per call a crowd would wait long.
  void AcceptThoseWaiting() {
    for (int count = 0; count < kMostAtOnce; ++count) {
      const auto line = std::make_shared<TcpLine>(io_, times_);
      ErrorCode error;
      acceptor_.accept(line->Socket(), error);
      if (error == asio::error::would_block) break;
      // A client whose descriptor is too high is dropped: its line is destroyed on return, which
      // closes the socket.
      if (error || IsKeptForFiles(line->Socket().native_handle())) return AcceptLater();
      LetIn(line);
    }
    Accept();
  }

  // An exception while one client is accepted must not stop the listener for all others.
  void LetIn(const std::shared_ptr<TcpLine>& line) {
    try {
      // The owner sets its callbacks here, before Accepted starts the line and calls `opened`.
      accepted_(line);
      line->Accepted();
    } catch (const std::exception& error) {
      Log::Error("A visitor could not be let in: {}", error.what());
      line->Close();
    }
  }

  // AcceptLater waits, because the process has most likely run out of descriptors: trying again at once would spin.
  void AcceptLater() {
    pause_.expires_after(kAcceptPause);
    pause_.async_wait([self = shared_from_this()](ErrorCode) { self->Accept(); });
  }

  asio::io_context& io_;
  tcp::acceptor acceptor_;
  asio::steady_timer pause_;
  LineTimes times_;
  std::function<void(std::shared_ptr<Line>)> accepted_;
};

}  // namespace

// The system hands out the lowest free descriptor, so a high number means that few are left. With
// a limit of 256, descriptors from 192 on are refused, as 192 + 64 = 256. If the limit cannot be
// read it stays 0, and the answer is true.
bool IsKeptForFiles(int descriptor) {
  constexpr rlim_t kKept = 64;
  rlimit most{};
  getrlimit(RLIMIT_NOFILE, &most);
  return rlim_t(descriptor) + kKept >= most.rlim_cur;
}

struct SocketLoop::State {
  void Run() {
    // Without the guard, `run` would return as soon as no work is pending.
    const auto keepRunning = asio::make_work_guard(io);
    // An exception from a handler leaves `run`, but the context is not stopped, so the loop can
    // simply enter it again.
    while (!io.stopped()) {
      try {
        io.run();
      } catch (const std::exception& error) {
        Log::Error("A socket callback failed: {}", error.what());
      }
    }
  }

  asio::io_context io{1};
  LineTimes times;
  std::thread thread;
};

SocketLoop::SocketLoop(LineTimes times) : state_(std::make_unique<State>()) {
  state_->times = times;
  state_->thread = std::thread([state = state_.get()] { state->Run(); });
}

SocketLoop::~SocketLoop() {
  Stop();
}

// Work that has not run yet is dropped. A second call does nothing more, which the destructor
// relies on. The loop's own thread must not call this, as it would wait for itself.
void SocketLoop::Stop() {
  state_->io.stop();
  if (state_->thread.joinable()) state_->thread.join();
}

void SocketLoop::Post(std::function<void()> work) {
  asio::post(state_->io, std::move(work));
}

void SocketLoop::After(std::chrono::milliseconds delay, std::function<void()> work) {
  auto timer = std::make_shared<asio::steady_timer>(state_->io, delay);
  // The handler owns the timer, which would otherwise be destroyed, and so cancelled, on return.
  timer->async_wait([timer, work = std::move(work)](ErrorCode) { work(); });
}

// On the loop's own thread the work runs at once, since waiting there would never end. Elsewhere,
// an exception from the work is thrown to the caller and not logged by the loop. After Stop, other
// threads must not call this: the work would not run.
void SocketLoop::Call(const std::function<void()>& work) {
  if (state_->io.get_executor().running_in_this_thread()) return work();
  auto task = std::make_shared<std::packaged_task<void()>>(work);
  std::future<void> done = task->get_future();
  Post([task] { (*task)(); });
  done.get();
}

// The port is bound in the caller's thread, so that it is known on return, while accepting is left
// to the loop. A client that connects in between waits in the system's queue.
int SocketLoop::Listen(std::function<void(std::shared_ptr<Line>)> accepted, int preferredPort) {
  auto listener = std::make_shared<Listener>(state_->io, state_->times, std::move(accepted), preferredPort);
  const int port = listener->Port();
  Post([listener] { listener->Accept(); });
  return port;
}

// The caller sets the callbacks after this returns. On the loop's thread that is early enough,
// because no handler can run before the current work is done.
std::shared_ptr<Line> SocketLoop::Connect(const std::string& host, int port) {
  auto line = std::make_shared<TcpLine>(state_->io, state_->times);
  line->Connect(host, port);
  return line;
}

}  // namespace engine
