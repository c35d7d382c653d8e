#include "engine/render/Mesh.h"

#include "engine/core/PerWorld.h"
#include "engine/render/Gl.h"

namespace engine {
namespace {

struct MeshCount {
  uint32_t made = 0;
};

Vec3 MiddleOf(const SolidFace& face) {
  Vec3 sum;
  for (const Vec3 corner : face) sum += corner;
  return sum / float(face.size());
}

// FaceOutwards turns the face round, if need be, so that it looks away from `inside`, and returns its normal.
Vec3 FaceOutwards(SolidFace& face, Vec3 inside) {
  Vec3 area;
  for (size_t i = 2; i < face.size(); ++i) area += Cross(face[i - 1] - face[0], face[i] - face[0]);
  const Vec3 normal = area.SqrLength() > 0 ? area / area.Length() : Vec3::Up();
  if (Dot(normal, MiddleOf(face) - inside) >= 0) return normal;
  std::reverse(face.begin(), face.end());
  return -normal;
}

Vec3 RoundNormal(Vec3 point, Vec3 size) {
  return {point.x / (size.x * size.x), point.y / (size.y * size.y), point.z / (size.z * size.z)};
}

std::array<int8_t, 4> PackNormal(Vec3 normal) {
  const auto pack = [](float value) { return int8_t(std::clamp(RoundToInt(value * 127), -127, 127)); };
  return {pack(normal.x), pack(normal.y), pack(normal.z), 0};
}

}  // namespace

PackedColour Pack(Color colour) {
  const auto pack = [](float value) { return uint8_t(Clamp01(value) * 255 + 0.5f); };
  return {pack(colour.r), pack(colour.g), pack(colour.b), pack(colour.a)};
}

struct Mesh::OnCard {
  gl::VertexArray layout;
  gl::Buffer vertices;
  gl::Buffer indices;
};

Mesh::Mesh() : serial_(PerWorld<MeshCount>().made++) {}
Mesh::~Mesh() = default;

void Mesh::Reserve(size_t vertices, size_t indices) {
  vertices_.reserve(vertices);
  indices_.reserve(indices);
}

void Mesh::Add(const Solid& solid, const Mat4& frame) {
  const Mat4 placement = frame * Mat4::Trs(solid.at, Quat::Euler(solid.turn), Vec3::One());
  const PackedColour day = Pack(PaletteColour(solid.colour).WithAlpha(solid.glow ? 1 : 0));
  const PackedColour night = solid.night.empty() ? day : Pack(PaletteColour(solid.night).WithAlpha(1));

  std::vector<SolidFace> faces = FacesOf(solid);
  Vec3 inside;
  for (const SolidFace& face : faces) inside += MiddleOf(face) / float(faces.size());

  for (SolidFace& face : faces) {
    const Vec3 flat = FaceOutwards(face, inside);
    const auto first = uint32_t(vertices_.size());
    for (const Vec3 corner : face) {
      const Vec3 position = placement.TransformPoint(corner);
      const Vec3 normal = solid.smooth ? RoundNormal(corner, solid.size) : flat;
      if (vertices_.empty()) box_ = {position, position};
      box_.Include(position);
      vertices_.push_back({position, PackNormal(placement.TransformVector(normal).Normalized()), day, night});
    }
    for (uint32_t i = 2; i < face.size(); ++i) indices_.insert(indices_.end(), {first, first + i - 1, first + i});
  }
}

void Mesh::Add(const Mesh& other, const Mat4& frame) {
  const auto first = uint32_t(vertices_.size());
  const float toUnit = 1 / (127 * frame.Column(0).Length());
  for (Vertex vertex : other.vertices_) {
    const Vec3 normal{float(vertex.normal[0]), float(vertex.normal[1]), float(vertex.normal[2])};
    vertex.normal = PackNormal(frame.TransformVector(normal) * toUnit);
    vertex.position = frame.TransformPoint(vertex.position);
    if (vertices_.empty()) box_ = {vertex.position, vertex.position};
    box_.Include(vertex.position);
    vertices_.push_back(vertex);
  }
  for (const uint32_t index : other.indices_) indices_.push_back(first + index);
}

void Mesh::Bind() const {
  if (!onCard_) Upload();
  onCard_->layout.Bind();
}

void Mesh::Upload() const {
  GLint boundBefore = 0;
  glGetIntegerv(GL_ARRAY_BUFFER_BINDING, &boundBefore);
  onCard_ = std::make_unique<OnCard>();
  onCard_->layout.Bind();
  onCard_->indices.Fill(GL_ELEMENT_ARRAY_BUFFER, indices_, GL_STATIC_DRAW);
  onCard_->vertices.Fill(GL_ARRAY_BUFFER, vertices_, GL_STATIC_DRAW);
  gl::Attribute(0, 3, GL_FLOAT, sizeof(Vertex), offsetof(Vertex, position));
  gl::Attribute(1, 4, GL_BYTE, sizeof(Vertex), offsetof(Vertex, normal));
  gl::Attribute(2, 4, GL_UNSIGNED_BYTE, sizeof(Vertex), offsetof(Vertex, day));
  gl::Attribute(3, 4, GL_UNSIGNED_BYTE, sizeof(Vertex), offsetof(Vertex, night));
  for (const GLuint input : {4, 5, 6, 7}) {
    glEnableVertexAttribArray(input);
    glVertexAttribDivisor(input, 1);
  }
  glBindBuffer(GL_ARRAY_BUFFER, GLuint(boundBefore));
}

}  // namespace engine
