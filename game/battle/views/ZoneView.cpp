#include "game/battle/views/ZoneView.h"

#include "engine/render/SceneList.h"
#include "game/audio/AudioController.h"
#include "game/battle/views/ViewService.h"

namespace game {
namespace {

constexpr int kZonePieces = 160;
constexpr float kLineFrom = -50, kLinePiece = 0.85f;  // metres along x
constexpr float kOverTheFloors = 0.14f;
constexpr float kEdgeWidth = 0.22f, kCurtainHeight = 2.4f, kOutsideReach = 250;
constexpr float kCatchUp = 12;  // per second; smooths the steps that the rules make in each tick

// The chevrons along the edge to come, in metres.
constexpr float kChevronsApart = 1.5f, kChevronWidth = 0.8f, kChevronDepth = 0.4f, kChevronStroke = 0.22f;
constexpr float kChevronsInSight = 40;  // from the camera

}  // namespace

void ZoneView::OnFrame() {
  if (!zone) return;
  const float edge = zone->realSafeDis().ToFloat();
  edge_ = Lerp(edge_.value_or(edge), edge, Clock::Delta() * kCatchUp);
  const Vec3 middle = zone->center.ToFloat();
  Owner().SetPosition(isLine ? Vec3{0, 0, *edge_} : middle.Flat());
  if (!std::exchange(moving_, zone->go) && moving_) AudioController::Instance().SoundPlay("Sound/safe_zone_alarm");
}

Vec3 ZoneView::PointAt(int piece, const Rim& rim) const {
  if (isLine) return {kLineFrom + float(piece) * kLinePiece, rim.height, rim.edge};
  const float turn = 2 * kPi * float(piece) / kZonePieces;
  return Owner().Position() + Vec3{std::sin(turn) * rim.edge, rim.height, std::cos(turn) * rim.edge};
}

void ZoneView::SubmitBand(SceneList& list, const Rim& from, const Rim& to) const {
  const auto corner = [this](int piece, const Rim& rim) {
    return SceneList::Corner{PointAt(piece, rim), {}, Pack(rim.colour)};
  };
  for (int piece = 0; piece < kZonePieces; ++piece)
    list.AddQuad({corner(piece, from), corner(piece + 1, from), corner(piece + 1, to), corner(piece, to)}, {}, order);
}

// The zone is not drawn for a player in a room: rooms lie far from their doors, and count as being where the doors are.
void ZoneView::Submit(SceneList& list) {
  if (!zone || !edge_ || ViewService::RoomInView() != 0) return;
  const float edge = *edge_, outwards = isLine ? -1 : 1;
  SubmitBand(list, {edge, kOverTheFloors, outside}, {edge + outwards * kOutsideReach, kOverTheFloors, outside});
  SubmitBand(list, {edge, kOverTheFloors, colour}, {edge - outwards * kEdgeWidth, kOverTheFloors, colour});
  const float pulse = moving_ ? 0.42f + 0.12f * std::sin(Clock::Time() * 6) : 0.3f;
  SubmitBand(list, {edge, kOverTheFloors, colour.WithAlpha(pulse)}, {edge, kCurtainHeight, colour.WithAlpha(0)});

  if (!zone->finishWork && zone->pharosRange != 0)
    SubmitChevrons(list, (zone->realSafeDis() * zone->pharosData.targetRange / zone->pharosRange).ToFloat());
}

// SubmitChevrons marks where the edge will stop. The chevrons point to the ground that stays safe.
void ZoneView::SubmitChevrons(SceneList& list, float next) const {
  const Vec3 eye = list.Eye().Column(3);
  const auto submit = [&](Vec3 tip, Vec3 ahead) {
    if ((tip - eye).SqrLength() > kChevronsInSight * kChevronsInSight) return;
    const Vec3 aside = Vec3{ahead.z, 0, -ahead.x} * (kChevronWidth / 2), stroke = ahead * kChevronStroke;
    const Vec3 foot = tip - ahead * kChevronDepth;
    for (const Vec3 end : {foot + aside, foot - aside}) {
      const auto corner = [this](Vec3 point) { return SceneList::Corner{point, {}, Pack(colour.WithAlpha(0.75f))}; };
      list.AddQuad({corner(tip), corner(end), corner(end - stroke), corner(tip - stroke)}, {}, order);
    }
  };
  if (isLine) {
    const int all = RoundToInt(kZonePieces * kLinePiece / kChevronsApart);
    for (int i = 0; i < all; ++i) submit({kLineFrom + float(i) * kChevronsApart, kOverTheFloors, next}, {0, 0, 1});
    return;
  }
  const int all = RoundToInt(2 * kPi * next / kChevronsApart);
  for (int i = 0; i < all; ++i) {
    const float turn = 2 * kPi * float(i) / float(all);
    const Vec3 outwards{std::sin(turn), 0, std::cos(turn)};
    submit(Owner().Position() + outwards * next + Vec3{0, kOverTheFloors, 0}, -outwards);
  }
}

TYPES(ZoneView);

}  // namespace game
