// Room is one match, from its first player to its last. First it waits for players, and gives the seats that stay empty
// to robots; then it waits until all clients have loaded the place; then it sends a frame at every tick, and sees to it
// that every hero comes home. All of it runs on the relay's thread.
#pragma once

#include <memory>

#include "engine/socket/SocketLoop.h"
#include "services/Options.h"
#include "services/matches/MatchDesk.h"
#include "services/relay/FrameLog.h"

namespace services {

class Room : public std::enable_shared_from_this<Room> {
 public:
  using Send = std::function<void(engine::Frame)>;

  struct Terms {
    std::string name{};
    int maxPlayers = 1;
    std::chrono::milliseconds emptyTtl{};  // how long the room outlives its last line
    json::object listed{}, properties{};
  };

  Room(engine::SocketLoop& loop, MatchDesk& desk, MatchPace pace, Terms terms);

  const Terms& GetTerms() const { return terms_; }
  bool HasRoom() const;
  bool IsOver() const { return stage_ == Stage::Over; }

  // Enter and Return give the reply to the player: the own seat, and who else is there. Return is for a player who has
  // lost the line; it is empty if the player has no seat here.
  json::object Enter(Entrant entrant, const std::string& nickname, Send send);
  std::optional<json::object> Return(const std::string& userID, Send send);
  void LoseLine(const std::string& userID);
  void Leave(const std::string& userID);

  void Publish(const std::string& userID, const json::object& changed);
  void Hear(const std::string& userID, int code, std::string_view content);

 private:
  enum class Stage { Waiting, Starting, Loading, Running, Over };

  struct Seat {
    int actorNr = 0;
    Entrant entrant{};
    std::string nickname{};
    json::object properties{};
    Send send{};  // empty while the line is lost
    bool gone = false, settled = false, loaded = false;
    bool streaming = false;       // the client takes frames
    int confirmed = 0, sent = 0;  // numbers of frames
    int ownReport = 0;            // the frame in which the client reported its own player's end
    std::deque<std::string> commands{};
    int unpaid = 0;  // purchases that the game server has not answered yet
    FrameLog::Asides asides{};
  };

  Seat* Find(const std::string& userID);
  Seat* FindActor(int actorNr);
  template <class Work>
  void Later(std::chrono::milliseconds delay, Work work);
  json::object Welcome(const Seat& seat) const;
  void Tell(const char* push, const json::object& body, const Seat* but = nullptr);
  static void SendEvent(const Seat& seat, game::RelayEvent code, std::string content);

  void Wait();
  void SetRobots(int count);
  void Start();
  void AllAsked();
  void SendStart(const std::vector<json::object>& robots);
  void RunIfLoaded();
  void Run();
  void Stream(Seat& seat);

  void Tick();
  void ScheduleTick();
  void SendFrames(Seat& seat);
  std::string NextCommand(Seat& seat);

  void HearCommand(Seat& seat, std::string_view content);
  void HearEnd(const Seat& seat, std::string_view content);
  void HearTimeOver(const Seat& seat, std::string_view content);
  void Witness(const Seat& reporter, MatchEnd end);
  void Judge(bool last = false);
  void Settle(Seat& seat, const MatchEnd& end);
  void Vacate(Seat& seat);
  void CloseIfEmpty();
  void Close();

  engine::SocketLoop& loop_;
  MatchDesk& desk_;
  const MatchPace pace_;
  Terms terms_;
  std::vector<Seat> seats_;
  Stage stage_ = Stage::Waiting;
  int lastActor_ = 0, robots_ = 0, unanswered_ = 0, emptyTurn_ = 0;
  std::chrono::steady_clock::time_point opened_, lastArrival_, begun_;

  FrameLog log_;
  FrameEntries news_;  // the relay's own entries for the next frame
  Referee referee_;
};

}  // namespace services
