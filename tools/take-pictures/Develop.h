// What is done to pictures after they have been taken.
#pragma once

#include <functional>

#include "engine/core/Math.h"
#include "engine/render/Texture.h"

namespace pictures::develop {

using engine::Rect;
using engine::Texture;
using engine::Vec2;

// Halved makes one pixel of four, for smooth edges.
std::unique_ptr<Texture> Halved(const Texture& picture);

// CutOut returns what both pictures show before their backgrounds. They differ by what shines through, so the edges are
// clean on any background.
std::unique_ptr<Texture> CutOut(const Texture& onWhite, const Texture& onBlack);

// A Shade tells how dark the ground behind a pixel of a cut-out is, from 0 to 1. LayBehind adds it to the cut-out.
using Shade = std::function<float(int x, int y)>;
Shade SoftShadow(Vec2 middle, Vec2 radius);
// CastShadow is what the subject of both cut-out's pictures casts on a ground. It needs those pictures for as long as
// it is used, and two more before black: with the subject on the ground, and of the bare ground.
Shade CastShadow(const Texture& onWhite, const Texture& onBlack, const Texture& onGround, const Texture& bareGround);
void LayBehind(Texture& cutOut, const Shade& shade);

// Covered returns the smallest rectangle around all that is solid in a cut-out, as shares of its size from the lower
// left corner.
Rect Covered(const Texture& cutOut);

// ToSmallPng writes a file with a palette, which is a third as large as one without.
std::string ToSmallPng(const Texture& picture);

}  // namespace pictures::develop
