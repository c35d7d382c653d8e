/*
 * CurrentLook picks a Look from the Theme by the control's state and blends towards it from the
 * one shown before. Draw puts its shift, opacity, ink and dimming into the painter's brush, where
 * they stay after it returns, and then paints lip, halo, face and sprite, each over the one
 * before.
 */
#include "engine/ui/visuals/Plate.h"

#include "engine/core/Clock.h"
#include "engine/core/PerWorld.h"
#include "engine/scene/TypeTable.h"
#include "engine/ui/controls/Control.h"
#include "engine/ui/draw/Painter.h"

namespace engine::ui {
namespace {

constexpr float kPressSeconds = 0.06f;
constexpr float kChangeSeconds = 0.12f;

float Pulse(float depth) {
  const auto second = static_cast<float>(std::fmod(Clock::RealTime(), 1));
  // Falls from 1 to 1 - depth at the half second and is back at 1 on the full one.
  return 1 - depth * (0.5f - 0.5f * std::cos(2 * kPi * second));
}

void DrawLip(Painter& painter, const Area& face, const Look& look, float radius, float alpha) {
  if (look.lipHeight <= 0) return;
  const Color lip = look.lip.WithAlpha(look.lip.a * alpha);
  // The strip reaches up behind the face's rounded corners: radius 10 and lip 4 on a face 40 high
  // give 0.35.
  const float peepsOut = (std::min(radius, face.Size().y / 2) + look.lipHeight) / face.Size().y;
  painter.Box(face.Moved({0, -look.lipHeight}), {.top = lip, .bottom = lip, .radius = radius},
              CutFor(FillWay::Up, peepsOut));
}

}  // namespace

void Plate::Draw(Painter& painter, const Area& area) {
  const bool stayedInView = StayedInView();
  const Look look = CurrentLook(painter.brush.control, stayedInView);
  Brush& brush = painter.brush;
  brush.offset += painter.space.Direction(look.shift);
  brush.alpha *= look.opacity;
  brush.ink = look.ink;
  brush.dim = std::min(brush.dim, look.dim);

  const float share = ShownFill(stayedInView);
  const bool round = fillWay >= FillWay::Clockwise;
  // Straight fills shrink the face itself, so its corners stay round; round fills keep the whole
  // face and are cut when painted. The test for round relies on the order of FillWay.
  const Area part = FilledPart(fillWay, round ? 1 : share);
  const Area face{area.At(part.min), area.At(part.max)};
  if (face.IsEmpty()) return;

  Color tint = color * CrossFade();
  if (look.pulse > 0) tint.a *= Pulse(look.pulse);
  const float corner = radius > 0 ? radius : look.radius;
  DrawLip(painter, face, look, corner, tint.a);
  if (look.haloWidth > 0) {
    // One unit wider than the halo, so that it runs under the face's edge and leaves no gap.
    painter.Box(face.Grown(look.haloWidth),
                {.edge = look.halo * tint, .radius = corner + look.haloWidth, .edgeWidth = look.haloWidth + 1});
  }
  painter.Box(face, {look.fill * tint, look.fillTo * tint, look.edge * tint, corner, look.edgeWidth},
              CutFor(fillWay, round ? share : 1));
  if (ShownSprite()) DrawSprite(painter, area, share);
}

Look Plate::CurrentLook(const Control* control, bool stayedInView) {
  if (!found_ || foundName_ != style) {
    foundName_ = style;
    found_ = &PerWorld<Theme>().Find(style);
  }
  const ControlState state = control ? control->State() : ControlState::Normal;
  const Look* wanted = &found_->In(state, control && control->LooksSelected());
  const float progress = ProgressSince(changedAt_, changeSeconds_);
  // Worked out before from_ and changedAt_ are replaced, so a change in the middle of a blend goes
  // on from the look now shown. A plate that was out of view takes the wanted look at once.
  const Look now = !target_ || !stayedInView ? *wanted
                   : progress < 1            ? Blend(from_, *target_, EaseOut(progress))
                                             : *target_;
  if (wanted != target_ || !stayedInView) {
    from_ = now;
    target_ = wanted;
    changedAt_ = Clock::RealTime();
    changeSeconds_ = state == ControlState::Pressed ? kPressSeconds : kChangeSeconds;
  }
  return now;
}

TYPES(Plate);

}  // namespace engine::ui
