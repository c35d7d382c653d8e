#include "engine/render/QuadPass.h"

#include "engine/assets/Resources.h"
#include "engine/core/Log.h"
#include "engine/render/Shaders.h"

namespace engine {
namespace {

constexpr uint8_t kWhitePixel[] = {255, 255, 255, 255};
constexpr int kTriangleCorners[] = {0, 1, 2, 0, 2, 3};

void SetNamedValues(const gl::Program& program, const Material& material) {
  for (const auto& [name, value] : material.values) glUniform4fv(program.Uniform(name.c_str()), 1, &value.x);
  int unit = 1;
  for (const auto& [name, texture] : material.textures) {
    if (!texture) continue;
    texture->Bind(unit);
    glUniform1i(program.Uniform(name.c_str()), unit++);
  }
}

}  // namespace

QuadPass::QuadPass() : white_(1, 1, Texture::Format::Rgba8, kWhitePixel) {
  using Corner = SceneList::Corner;
  layout_.Bind();
  buffer_.Bind(GL_ARRAY_BUFFER);
  gl::Attribute(0, 3, GL_FLOAT, sizeof(Corner), offsetof(Corner, position));
  gl::Attribute(1, 2, GL_FLOAT, sizeof(Corner), offsetof(Corner, uv));
  gl::Attribute(2, 4, GL_UNSIGNED_BYTE, sizeof(Corner), offsetof(Corner, colour));
}

void QuadPass::Draw(std::span<const SceneList::Quad> quads) {
  if (quads.empty()) return;
  corners_.clear();
  for (const SceneList::Quad& quad : quads)
    for (const int corner : kTriangleCorners) corners_.push_back(quad.corners[corner]);
  layout_.Bind();
  buffer_.Fill(GL_ARRAY_BUFFER, corners_);

  glEnable(GL_BLEND);
  glDepthMask(GL_FALSE);
  for (size_t first = 0, end = 0; first < quads.size(); first = end) {
    const SceneList::Paint paint = quads[first].paint;
    while (end < quads.size() && quads[end].paint == paint) ++end;
    const bool isMask = paint.texture && paint.texture->PixelFormat() == Texture::Format::R8;
    if (!Prepare(paint, isMask ? Use::Mask : Use::Quad)) continue;
    const bool additive = paint.material && paint.material->additive;
    glBlendFuncSeparate(GL_SRC_ALPHA, additive ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA, GL_ZERO, GL_ONE);
    glDrawArrays(GL_TRIANGLES, GLint(first * 6), GLsizei((end - first) * 6));
  }
  glDepthMask(GL_TRUE);
  glDisable(GL_BLEND);
}

void QuadPass::Cover(const Texture* source, const Material& material) {
  const gl::Program* program = Prepare({&material, source}, Use::Pass);
  if (!program) return;
  glUniform4fv(program->Uniform("materialColour"), 1, &material.colour.r);
  noInputs_.Bind();
  glDisable(GL_BLEND);
  glDrawArrays(GL_TRIANGLES, 0, 3);
}

const gl::Program* QuadPass::Prepare(SceneList::Paint paint, Use use) {
  static const std::string kNoShader;
  const std::string& shader = paint.material ? paint.material->shader : kNoShader;
  const auto [entry, isNew] = programs_[size_t(use)].try_emplace(shader);
  std::unique_ptr<gl::Program>& program = entry->second;
  if (isNew) Guarded(shader, [&] { program = Compile(shader, use); });  // a broken shader is reported once
  if (!program) return nullptr;

  program->Use();
  if (paint.material) SetNamedValues(*program, *paint.material);
  (paint.texture ? *paint.texture : white_).Bind(0);
  return program.get();
}

std::unique_ptr<gl::Program> QuadPass::Compile(const std::string& shader, Use use) {
  using namespace shaders;
  std::string shade(use == Use::Mask ? kMaskMaterial : kPlainMaterial);
  if (!shader.empty()) shade = Resources::ReadFile(shader).value_or("");
  if (use == Use::Pass) return std::make_unique<gl::Program>(kPassVertex, Join({kMaterialInputs, shade, kPassEnding}));
  return std::make_unique<gl::Program>(Join({kFrame, kQuadVertex}),
                                       Join({kFrame, kMaterialInputs, shade, kQuadEnding}));
}

}  // namespace engine
