// A Model component shows a model of content/Models, or a few solids of its own. The model's parts become child objects
// of the same names, for clips to move and for other things to hang on. A child that exists already is taken as the
// part of its name.
#pragma once

#include "engine/render/ModelData.h"
#include "engine/render/Renderer.h"

namespace engine {

class Model : public Renderer {
 public:
  std::string model;  // such as "figures/dog"; change it with SetModel
  std::vector<Solid> solids;
  bool rigid = false;  // makes no children and draws the model in one piece
  bool castsShadow = true;
  std::optional<Color> silhouette;  // the colour in which the model shows through things in front of it
  FIELDS(Model, model, solids, rigid, castsShadow, silhouette)

  void SetModel(std::string name);
  const ModelData* Data() const { return data_.get(); }

  void OnCreated() override { Assemble(); }
  void Submit(SceneList& list) override;

 private:
  void Assemble();

  std::shared_ptr<const ModelData> data_;
  std::vector<Ref<Object>> parts_;
  std::unique_ptr<Mesh> ownMesh_;
};

}  // namespace engine
