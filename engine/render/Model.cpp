#include "engine/render/Model.h"

#include "engine/render/SceneList.h"
#include "engine/scene/TypeTable.h"

namespace engine {

void Model::SetModel(std::string name) {
  for (const Ref<Object>& part : std::exchange(parts_, {})) DestroyNow(part.Get());
  model = std::move(name);
  Assemble();
}

void Model::Assemble() {
  data_ = model.empty() ? nullptr : ModelData::Load(model);
  parts_.clear();
  if (!data_ || rigid) return;
  for (const ModelPart& part : data_->parts) {
    const int holderIndex = data_->PartIndex(part.in);
    Object& holder = holderIndex >= 0 && holderIndex < int(parts_.size()) ? *parts_[holderIndex] : Owner();
    Object* present = holder.FindChild(part.name);
    Object& pivot = present ? *present : holder.AddChild(part.name);
    pivot.SetLocalPosition(part.at);
    pivot.SetLocalRotation(Quat::Euler(part.turn));
    parts_.push_back(&pivot);
  }
}

void Model::Submit(SceneList& list) {
  const Mat4& placement = Owner().WorldMatrix();
  if (placement.Column(0) == Vec3{}) return;  // a scale of 0 hides the model with its lamps

  const MeshLook look{Pack(colour), silhouette ? Pack(*silhouette) : PackedColour{}, castsShadow};
  if (!ownMesh_ && !solids.empty()) {
    ownMesh_ = std::make_unique<Mesh>();
    for (const Solid& solid : solids) ownMesh_->Add(solid);
  }
  if (ownMesh_) list.AddMesh(*ownMesh_, placement, look);
  if (!data_) return;

  list.AddMesh(parts_.empty() ? data_->WholeMesh() : data_->PartMesh(-1), placement, look);
  for (size_t i = 0; i < parts_.size(); ++i) {
    const Object* part = parts_[i].Get();
    if (part && part->IsActive()) list.AddMesh(data_->PartMesh(int(i)), part->WorldMatrix(), look);
  }
  data_->SubmitFurnishings(list, placement, look);
}

TYPES(Model);

}  // namespace engine
