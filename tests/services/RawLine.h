// RawLine is a line without the checks of SocketClient, for clients that lie, flood or fall silent.
#pragma once

#include <arpa/inet.h>
#include <unistd.h>

#include "tests/services/ServicesTest.h"

namespace services {

inline std::string Bytes(const engine::Frame& frame) {
  std::string bytes;
  frame.AppendTo(bytes);
  return bytes;
}

class RawLine {
 public:
  explicit RawLine(int port) {
    const sockaddr_in address{AF_INET, htons(uint16_t(port)), {htonl(INADDR_LOOPBACK)}, {}};
    EXPECT_EQ(connect(socket_, reinterpret_cast<const sockaddr*>(&address), sizeof address), 0);
    const timeval patience{.tv_sec = 30, .tv_usec = 0};
    setsockopt(socket_, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof patience);
  }
  // Opens a game line on which the player has signed in.
  RawLine(const Services& servers, const Login& login) : RawLine(servers.GamePort()) {
    const std::string user = ToJsonText(json::object{{"userID", login.userID}, {"token", login.token}});
    Send(Bytes({engine::FrameKind::Handshake, 1, "", user}) +
         Bytes({engine::FrameKind::Request, 2, "connector.loginHandler.login", user}));
    for (int answers = 0; answers < 2; ++answers) EXPECT_EQ(NextCode(), Code::Ok);
  }
  RawLine(const RawLine&) = delete;
  ~RawLine() { close(socket_); }

  int Socket() const { return socket_; }

  // Send returns false once the server has hung up.
  bool Send(std::string_view bytes) { return send(socket_, bytes.data(), bytes.size(), MSG_NOSIGNAL) >= 0; }

  bool IsOpen() {
    char byte = 0;
    const ssize_t size = recv(socket_, &byte, 1, MSG_DONTWAIT);
    return size > 0 || (size < 0 && errno == EAGAIN);
  }

  // NextCode returns the code of the next reply, or nothing if the server hangs up instead.
  std::optional<Code> NextCode() {
    for (char bytes[4096];;) {
      while (const std::optional<engine::Frame> frame = reader_.Next())
        if (frame->kind == engine::FrameKind::Reply) return CodeOf(engine::ParseJson(frame->body).as_object());
      const ssize_t size = recv(socket_, bytes, sizeof bytes, 0);
      if (size < 0 && errno == EAGAIN) throw std::runtime_error("the server is silent");
      if (size <= 0) return std::nullopt;
      reader_.Feed({bytes, size_t(size)});
    }
  }

 private:
  int socket_ = socket(AF_INET, SOCK_STREAM, 0);
  engine::FrameReader reader_;
};

}  // namespace services
