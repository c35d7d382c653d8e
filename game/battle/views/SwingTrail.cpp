#include "game/battle/views/SwingTrail.h"

#include "engine/render/SceneList.h"

namespace game {
namespace {

constexpr int kTrailPieces = 14;
constexpr float kSweepTime = 0.11f, kTrailFade = 0.2f;
constexpr float kBladeHeight = 0.9f, kWarningHeight = 0.12f;
constexpr float kTowardsTheEye = 0.15f;
// The rules measure to the middle of a victim, but the blow should be seen to touch the victim's side.
constexpr float kHalfABody = 0.35f;
constexpr Color kWarning = Color::Hex(0xFF5A48);

}  // namespace

void SwingTrail::Sweep(const Swing& swing) {
  swing_ = swing;
  landing_ = Clock::PreciseTime() + swing.landsIn;
}

// In PointAt, `share` runs along the arc, from where the blow starts.
Vec3 SwingTrail::PointAt(float share, float distance, float height) const {
  const float turn = swing_.angle * (1 - 2 * share) * (swing_.backhand ? -1 : 1) * kDegToRad;
  return Owner().Position() + Owner().Rotation() * Vec3{std::sin(turn) * distance, height, std::cos(turn) * distance};
}

void SwingTrail::Submit(SceneList& list) {
  const float since = float(Clock::PreciseTime() - landing_);
  if (landing_ < 0 || since > kTrailFade) return;
  if (warns && since < 0) SubmitWarning(list, 1 + since / swing_.landsIn);
  const float swept = Clamp01(1 + since / kSweepTime), strength = 1 - Clamp01(since / kTrailFade);
  if (swept == 0) return;

  const Color tint = swing_.strong ? strongColour : colour;
  // The trail is drawn nearer to the camera, at the same place on the screen, so that it does not vanish in the victim.
  const auto corner = [&](float along, float distance, float opacity) {
    const Vec3 place = Lerp(PointAt(along * swept, distance, kBladeHeight), list.Eye().Column(3), kTowardsTheEye);
    return SceneList::Corner{place, {}, Pack(tint.WithAlpha(opacity * strength))};
  };
  const float reach = swing_.reach - kHalfABody;
  const auto edge = [&](int piece) {
    const float along = float(piece) / kTrailPieces;
    const float width = std::sin(along * along * kPi) * (swing_.strong ? 0.6f : 0.42f) + 0.03f;
    return std::pair{corner(along, reach, std::sqrt(along)), corner(along, reach * (1 - width), 0.1f)};
  };
  for (int piece = 0; piece < kTrailPieces; ++piece) {
    const auto from = edge(piece), to = edge(piece + 1);
    list.AddQuad({from.first, to.first, to.second, from.second}, {}, order);
  }
}

void SwingTrail::SubmitWarning(SceneList& list, float filled) const {
  const PackedColour tint = Pack(kWarning.WithAlpha(0.22f));
  for (const float reach : {swing_.reach, swing_.reach * filled}) {
    const auto corner = [&](int piece, float distance) {
      return SceneList::Corner{PointAt(float(piece) / kTrailPieces, distance, kWarningHeight), {}, tint};
    };
    for (int piece = 0; piece < kTrailPieces; ++piece)
      list.AddQuad({corner(piece, reach), corner(piece + 1, reach), corner(piece, 0), corner(piece, 0)}, {}, order);
  }
}

TYPES(SwingTrail);

}  // namespace game
