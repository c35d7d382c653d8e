#include "engine/ui/draw/CanvasPass.h"

#include "engine/render/Gl.h"
#include "engine/render/Texture.h"

namespace engine::ui {
namespace {

constexpr std::string_view kVertexShader = R"(
layout(location = 0) in vec2 aPosition;
layout(location = 1) in vec4 aUvAndLocal;
layout(location = 2) in vec4 aShape;
layout(location = 3) in vec4 aFill;
layout(location = 4) in vec4 aEdge;
uniform vec2 uScreen;
out vec4 vUvAndLocal;
out vec4 vFill;
flat out vec4 vShape;
flat out vec4 vEdge;

void main() {
  vUvAndLocal = aUvAndLocal;
  vFill = aFill;
  vShape = aShape;
  vEdge = aEdge;
  gl_Position = vec4(aPosition / uScreen * 2.0 - 1.0, 0.0, 1.0);
})";

constexpr std::string_view kFragmentShader = R"(
in vec4 vUvAndLocal;
in vec4 vFill;
flat in vec4 vShape;  // half size, radius, edge width
flat in vec4 vEdge;
uniform sampler2D uPicture;
uniform float uStraightAlpha;
#if CLIPS
uniform vec4 uClipBox;  // middle, half size
uniform vec2 uClipLook;  // radius, 1 / height of the fading band
#endif
out vec4 colour;

float DepthInBox(vec2 point, vec2 halfSize, float radius) {
  vec2 beyond = abs(point) - halfSize + radius;
  return radius - length(max(beyond, 0.0)) - min(max(beyond.x, beyond.y), 0.0);
}

void main() {
  vec4 texel = texture(uPicture, vUvAndLocal.xy);
  texel.rgb *= mix(1.0, texel.a, uStraightAlpha);
  float depth = DepthInBox(vUvAndLocal.zw, vShape.xy, vShape.z) + 0.5;
  float covered = clamp(depth, 0.0, 1.0);
  float filled = clamp(depth - vShape.w, 0.0, 1.0);
  colour = vFill * texel * filled + vEdge * (covered - filled);
#if CLIPS
  vec2 inClip = gl_FragCoord.xy - uClipBox.xy;
  colour *= clamp(DepthInBox(inClip, uClipBox.zw, uClipLook.x) + 0.5, 0.0, 1.0);
  colour *= clamp((inClip.y + uClipBox.w) * uClipLook.y, 0.0, 1.0);
#endif
})";

constexpr std::string_view kPlainShader = R"(
in vec4 vFill;
out vec4 colour;

void main() { colour = vFill; })";

void Prepare(const DrawList& list, Vec2 screen) {
  if (list.preparations.empty()) return;
  GLint target = 0;
  glGetIntegerv(GL_FRAMEBUFFER_BINDING, &target);
  for (const auto& pass : list.preparations) pass();
  glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(target));
  glViewport(0, 0, static_cast<GLsizei>(screen.x), static_cast<GLsizei>(screen.y));
}

}  // namespace

struct CanvasPass::Card {
  struct BoxShader {
    explicit BoxShader(bool clips)
        : program(kVertexShader, (clips ? "#define CLIPS 1\n" : "#define CLIPS 0\n") + std::string(kFragmentShader)) {}

    gl::Program program;
    GLint screen = program.Uniform("uScreen");
    GLint straightAlpha = program.Uniform("uStraightAlpha");
    GLint clipBox = program.Uniform("uClipBox");
    GLint clipLook = program.Uniform("uClipLook");
  };

  BoxShader whole{false}, clipped{true};
  gl::Program plain{kVertexShader, kPlainShader};
  GLint plainScreen = plain.Uniform("uScreen");
  gl::VertexArray layout;
  gl::Buffer vertices;
  gl::Buffer indices;
  size_t indexedQuads = 0;

  void IndexQuads(size_t quads) {
    if (quads <= indexedQuads) return;
    indexedQuads = quads * 2;
    std::vector<uint32_t> list;
    for (uint32_t i = 0; i < indexedQuads * 4; i += 4) list.insert(list.end(), {i, i + 1, i + 2, i, i + 2, i + 3});
    indices.Fill(GL_ELEMENT_ARRAY_BUFFER, list, GL_STATIC_DRAW);
  }

  void UseFor(const Batch& batch) const {
    if (!batch.texture) return plain.Use();
    const bool clips = batch.clip != Clip();
    const BoxShader& shader = clips ? clipped : whole;
    shader.program.Use();
    glUniform1f(shader.straightAlpha, batch.straightAlpha);
    if (clips) {
      const Vec2 middle = batch.clip.area.Center();
      const Vec2 half = batch.clip.area.Size() * 0.5f;
      glUniform4f(shader.clipBox, middle.x, middle.y, half.x, half.y);
      glUniform2f(shader.clipLook, std::min({batch.clip.radius, half.x, half.y}), 1 / std::max(batch.clip.fade, 0.5f));
    }
    batch.texture->Bind(0);
  }

  void Draw(const Batch& batch) const {
    UseFor(batch);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.quads * 6), GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(batch.firstQuad * 6 * sizeof(uint32_t)));
  }
};

CanvasPass::CanvasPass() : card_(std::make_unique<Card>()) {
  card_->layout.Bind();
  card_->vertices.Bind(GL_ARRAY_BUFFER);
  gl::Attribute(0, 2, GL_FLOAT, sizeof(Vertex), offsetof(Vertex, position));
  gl::Attribute(1, 4, GL_FLOAT, sizeof(Vertex), offsetof(Vertex, uv));
  gl::Attribute(2, 4, GL_FLOAT, sizeof(Vertex), offsetof(Vertex, halfSize));
  gl::Attribute(3, 4, GL_UNSIGNED_BYTE, sizeof(Vertex), offsetof(Vertex, fill));
  gl::Attribute(4, 4, GL_UNSIGNED_BYTE, sizeof(Vertex), offsetof(Vertex, edge));
  glBindVertexArray(0);
}

CanvasPass::~CanvasPass() = default;

void CanvasPass::Draw(const DrawList& list, Vec2 screen) {
  if (list.batches.empty()) return;
  Prepare(list, screen);
  card_->layout.Bind();
  card_->vertices.Fill(GL_ARRAY_BUFFER, list.vertices);
  card_->IndexQuads(list.Quads());
  card_->plain.Use();
  glUniform2f(card_->plainScreen, screen.x, screen.y);
  for (const Card::BoxShader* shader : {&card_->whole, &card_->clipped}) {
    shader->program.Use();
    glUniform2f(shader->screen, screen.x, screen.y);
  }
  glDisable(GL_CULL_FACE);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  for (const Batch& batch : list.batches) card_->Draw(batch);
  glDisable(GL_BLEND);
  glBindVertexArray(0);
}

}  // namespace engine::ui
