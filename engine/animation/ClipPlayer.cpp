/*
 * Plays one clip at a time on a rig and keeps a queue of followers. Play and Queue check the name,
 * Begin makes the clip current, and Advance moves the time, poses the parts and starts the next
 * clip when a round ends. playing_ points into the set that clips_ keeps alive.
 */
#include "engine/animation/ClipPlayer.h"

#include "engine/animation/Stepped.h"
#include "engine/assets/Resources.h"
#include "engine/scene/TypeTable.h"

namespace engine {

bool ClipPlayer::Play(const std::string& name, LoopMode loopMode) {
  if (!Find(name)) return false;
  queue_.clear();
  Begin(name, loopMode);
  return true;
}

void ClipPlayer::Queue(const std::string& name, LoopMode loopMode) {
  if (!playing_)
    Play(name, loopMode);
  else if (Find(name))
    queue_.push_back({name, loopMode});
}

void ClipPlayer::Stop() {
  playing_ = nullptr;
  queue_.clear();
}

void ClipPlayer::Advance(float seconds) {
  if (!playing_) return;
  const float length = playing_->length;
  const float round = mode == LoopMode::PingPong ? 2 * length : length;
  time_ += seconds * speed;
  // A looping clip ends only when another one waits.
  const bool ends = time_ >= round && (mode == LoopMode::Once || !queue_.empty());
  time_ = ends ? round : Repeat(time_, round);
  // The way back of a PingPong: with a length of 2, second 3 shows second 1.
  rig_.Pose(time_ > length ? round - time_ : time_, seconds);
  if (!ends) return;

  playing_ = nullptr;
  if (queue_.empty()) return;
  // Begin reads the name by reference from the queue, so the entry is removed only afterwards.
  Begin(queue_.front().first, queue_.front().second);
  queue_.pop_front();
}

void ClipPlayer::OnEnabled() {
  Stepped<ClipPlayer, Stage::Animation>::Join(this);
}

// The first clip starts in OnStarted, because the parts below the object are made after this component.
void ClipPlayer::OnStarted() {
  // Begin sets the time to 0, so startAt must be applied after Play.
  if (!playing_ && !clip.empty() && Play(clip, mode)) time_ = startAt;
}

void ClipPlayer::OnDisabled() {
  Stepped<ClipPlayer, Stage::Animation>::Leave(this);
}

const Clip* ClipPlayer::Find(const std::string& name) {
  if (!clips_) clips_ = Resources::Load<ClipSet>(clips);
  return clips_ ? clips_->Find(name) : nullptr;
}

void ClipPlayer::Begin(const std::string& name, LoopMode loopMode) {
  playing_ = Find(name);
  clip = name;
  mode = loopMode != LoopMode::AsClip ? loopMode : playing_->loop ? LoopMode::Loop : LoopMode::Once;
  time_ = 0;
  rig_.Switch(figure ? *figure : Owner(), playing_, 0);
}

TYPES(ClipPlayer, LoopMode);

}  // namespace engine
