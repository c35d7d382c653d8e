/*
 * Walks a graph of states and poses a figure with the current state's clip. Whatever needs the
 * graph calls Load first, which reads it once and makes the first state current. Setters only
 * store numbers; Advance then moves the state's clock, tries the edges in file order and hands the
 * clip to the rig. Enabling the component joins it to the animation stage, and disabling takes it
 * out.
 */
#include "engine/animation/Animator.h"

#include "engine/animation/Stepped.h"
#include "engine/assets/Resources.h"
#include "engine/scene/TypeTable.h"

namespace engine {
namespace {

bool Compare(float value, Comparison is, float other) {
  switch (is) {
    case Comparison::Equal:
      return value == other;
    case Comparison::Unequal:
      return value != other;
    case Comparison::Above:
      return value > other;
    case Comparison::Below:
      return value < other;
  }
  return false;
}

}  // namespace

int AnimatorStateInfo::PathHash() const {
  return Animator::Hash(path);
}

// Hash is FNV-1a, which gives the same number on every machine.
int Animator::Hash(std::string_view path) {
  uint32_t hash = 2166136261u;
  // The cast keeps letters above 127 from being sign-extended where char is signed, which would
  // change the hash.
  for (const char letter : path) hash = (hash ^ uint8_t(letter)) * 16777619u;
  return int(hash);
}

void Animator::SetFloat(const std::string& name, float value) {
  Load();
  if (float* parameter = parameters_.Find(name)) *parameter = value;
}

float Animator::GetFloat(const std::string& name) {
  Load();
  return parameters_.Get(name);
}

bool Animator::HasState(std::string_view nameOrPath) {
  return Load() && FindState(nameOrPath);
}

const AnimatorStateInfo& Animator::CurrentState() {
  Load();
  return current_;
}

const ClipSet* Animator::Clips() {
  Load();
  return clips_.get();
}

void Animator::Advance(float seconds) {
  if (!Load()) return;
  // A hold uses up time before the state does: with 0.02 s held, a step of 0.05 s plays 0.03 s.
  // Edges are still tried during a hold.
  const float held = std::clamp(seconds, 0.0f, held_);
  held_ -= held;
  seconds -= held;
  // Load may run inside a mere setter, so the first state's switch of the rig and its stateEntered
  // wait for the first step.
  bool entered = !std::exchange(begun_, true);
  if (entered) rig_.Switch(Owner(), clip_, 0);
  // MakeCurrent keeps the length above zero. 0.1 s of a 0.5 s state adds 0.2 rounds.
  current_.normalizedTime += seconds * speed / current_.length;

  for (const AnimatorEdge& edge : (*graph_)->edges) {
    const AnimatorState* target = Holds(edge) ? FindState(edge.to) : nullptr;
    if (!target) continue;
    // An edge into the current state uses its trigger up even if it is not taken. Otherwise the trigger would fire once
    // the state is left.
    ResetTrigger(edge.trigger);
    if (target->name == current_.name && !edge.restart) continue;
    MakeCurrent(*target, edge.clip.empty() ? target->clip : edge.clip);
    rig_.Switch(Owner(), clip_, edge.blend);
    entered = true;
    break;
  }

  // A looping state at 2.25 rounds shows 0.25 of its clip; any other stays on the last moment.
  // Scaling by the clip's own length stretches it to the state's.
  const float played = current_.loop ? Repeat(current_.normalizedTime, 1) : Clamp01(current_.normalizedTime);
  rig_.Pose(clip_ ? played * clip_->length : 0, seconds);
  // Raised last, so that listeners find the new state already posed.
  if (entered) stateEntered.Raise(current_);
}

void Animator::OnEnabled() {
  Stepped<Animator, Stage::Animation>::Join(this);
}

void Animator::OnDisabled() {
  Stepped<Animator, Stage::Animation>::Leave(this);
}

bool Animator::Load() {
  // An empty optional means not tried yet, a null pointer means tried in vain. A failure is thus
  // remembered, and a controller changed after the first try has no effect.
  if (graph_) return *graph_ != nullptr;
  if (controller.empty()) return false;
  const std::shared_ptr<const AnimatorGraph> graph = Resources::Load<AnimatorGraph>(controller);
  graph_ = graph && !graph->states.empty() ? graph : nullptr;
  if (!*graph_) return false;
  clips_ = Resources::Load<ClipSet>(graph->clips);
  parameters_ = graph->parameters;
  // MakeCurrent reads graph_ and clips_, so both must be set by now.
  MakeCurrent(graph->states.front(), graph->states.front().clip);
  return true;
}

const AnimatorState* Animator::FindState(std::string_view nameOrPath) const {
  const std::string prefix = (*graph_)->layer + ".";
  if (nameOrPath.starts_with(prefix)) nameOrPath.remove_prefix(prefix.size());
  for (const AnimatorState& state : (*graph_)->states)
    if (state.name == nameOrPath) return &state;
  return nullptr;
}

bool Animator::Holds(const AnimatorEdge& edge) const {
  if (!edge.from.empty() && !current_.IsName(edge.from)) return false;
  if (!edge.trigger.empty() && parameters_.Get(edge.trigger) == 0) return false;
  // normalizedTime is not wrapped, so in a looping state this holds from the end of the first
  // round onwards.
  if (edge.atEnd && current_.normalizedTime < 1) return false;
  return std::all_of(edge.when.begin(), edge.when.end(), [this](const AnimatorCondition& condition) {
    return Compare(parameters_.Get(condition.parameter), condition.is, condition.value);
  });
}

void Animator::MakeCurrent(const AnimatorState& state, const std::string& clip) {
  constexpr float kShortestState = 0.001f;
  clip_ = clips_ ? clips_->Find(clip) : nullptr;
  // Replacing the whole record also sets normalizedTime back to 0. The length is the state's own,
  // else the clip's, else 1 second.
  current_ = {.name = state.name,
              .path = (*graph_)->layer + "." + state.name,
              .tag = state.tag,
              .length = std::max(state.length.value_or(clip_ ? clip_->length : 1), kShortestState),
              .loop = state.loop.value_or(clip_ && clip_->loop)};
}

TYPES(Animator);

}  // namespace engine
