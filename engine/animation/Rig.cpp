#include "engine/animation/Rig.h"

#include "engine/render/Model.h"

namespace engine {
namespace {

// RestAngles reads the angles from the model's file, because curves add to them and a rotation can be written as more
// than one set of angles.
Vec3 RestAngles(const Object& part) {
  const Model* model = part.GetAbove<Model>();
  const int index = model && model->Data() ? model->Data()->PartIndex(part.name) : -1;
  return index >= 0 ? model->Data()->parts[index].turn : part.LocalRotation().EulerAngles();
}

// BlendAngles turns each angle the short way round.
Vec3 BlendAngles(Vec3 from, Vec3 to, float t) {
  return to + Vec3{DeltaAngle(to.x, from.x), DeltaAngle(to.y, from.y), DeltaAngle(to.z, from.z)} * (1 - t);
}

PartPose Blend(const PartPose& from, const PartPose& to, float t) {
  return {Lerp(from.at, to.at, t), BlendAngles(from.turn, to.turn, t), Lerp(from.size, to.size, t),
          BlendAngles(from.spin, to.spin, t)};
}

}  // namespace

void Rig::Switch(Object& root, const Clip* clip, float blendSeconds) {
  std::erase_if(joints_, [](const Joint& joint) { return !joint.object; });
  for (Joint& joint : joints_) joint.blendFrom = joint.shown;
  blendLength_ = blendSeconds;
  blended_ = 0;
  tracks_.clear();
  if (!clip) return;
  for (const Curve& curve : clip->curves)
    if (Object* part = curve.part.empty() ? &root : root.FindBelow(curve.part))
      tracks_.push_back({&curve, JointOf(*part)});
}

void Rig::Pose(float clipTime, float passed) {
  blended_ += passed;
  for (Joint& joint : joints_) joint.wanted = {};
  for (const Track& track : tracks_) track.curve->change.Set(joints_[track.joint].wanted, track.curve->At(clipTime));

  for (Joint& joint : joints_) {
    Object* part = joint.object.Get();
    if (!part) continue;
    const PartPose before = joint.shown;
    joint.shown =
        blended_ < blendLength_ ? Blend(joint.blendFrom, joint.wanted, blended_ / blendLength_) : joint.wanted;
    // Only values that a curve changes are written, so that other code may move the rest.
    if (joint.shown.at != before.at) part->SetLocalPosition(joint.rest.at + joint.shown.at);
    if (joint.shown.turn != before.turn || joint.shown.spin != before.spin)
      part->SetLocalRotation(Quat::Euler(joint.rest.turn + joint.shown.turn) * Quat::Euler(joint.shown.spin));
    if (joint.shown.size != before.size) part->SetLocalScale(joint.rest.size * joint.shown.size);
  }
}

size_t Rig::JointOf(Object& part) {
  for (size_t i = 0; i < joints_.size(); ++i)
    if (joints_[i].object == &part) return i;
  joints_.push_back({.object = &part, .rest = {part.LocalPosition(), RestAngles(part), part.LocalScale()}});
  return joints_.size() - 1;
}

}  // namespace engine
