#include "engine/ui/draw/CanvasDrawer.h"

#include "engine/core/Clock.h"
#include "engine/core/PerWorld.h"
#include "engine/render/Graphics.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Diagnostics.h"
#include "engine/ui/draw/CanvasPass.h"
#include "engine/ui/visuals/Entrance.h"
#include "engine/ui/visuals/Group.h"
#include "engine/ui/visuals/Mask.h"
#include "engine/ui/visuals/Visual.h"

namespace engine::ui {
namespace {

void TakeOver(Brush& brush, const Rectangle::Parts& parts, const Mapping& space) {
  if (parts.control) brush.control = parts.control;
  if (parts.group) brush.alpha *= Clamp01(parts.group->alpha);
  if (!parts.entrance) return;
  const float arrival = parts.entrance->Arrival();
  brush.alpha *= arrival;
  brush.offset += space.Direction(parts.entrance->from) * (1 - arrival);
}

// InheritedBrush is the brush of a canvas with its own order: the canvas fades and moves with the objects above it, but
// their masks do not cut it.
Brush InheritedBrush(const Rectangle& rectangle) {
  Rectangle* parent = rectangle.ParentRectangle();
  if (!parent) return {};
  Brush brush = InheritedBrush(*parent);
  TakeOver(brush, parent->Gathered(), parent->ToScreen());
  return brush;
}

void ClipTo(Painter& painter, const Mask& mask, const Area& area) {
  const float scale = painter.space.Scale();
  Clip& clip = painter.brush.clip;
  const Area own = painter.space.BoundsOf(area).Moved(painter.brush.offset);
  const Area both = own.Within(clip.area);
  const float fade = own.min.y >= clip.area.min.y ? mask.fade * scale : clip.fade;
  clip = {both, mask.radius * scale, fade};
}

// EachQuad calls visit(batch, first vertex) for the quads from `begin` up to `end`.
template <class F>
void EachQuad(const DrawList& list, size_t begin, size_t end, F visit) {
  for (const Batch& batch : list.batches) {
    const size_t last = std::min(end, batch.firstQuad + batch.quads);
    for (size_t quad = std::max(begin, batch.firstQuad); quad < last; ++quad) visit(batch, &list.vertices[quad * 4]);
  }
}

void Fade(Rgba8& color, float alpha) {
  for (uint8_t& channel : color) channel = static_cast<uint8_t>(channel * alpha);
}

}  // namespace

CanvasDrawer::CanvasDrawer(Canvases& canvases) : canvases_(canvases) {
  PerWorld<Graphics>().AddOverlay([this](int width, int height) {
    Draw({static_cast<float>(width), static_cast<float>(height)});
  });
}

CanvasDrawer::~CanvasDrawer() = default;

void CanvasDrawer::Draw(Vec2 screen) {
  if (!pass_) pass_ = std::make_unique<CanvasPass>();
  pass_->Draw(Paint(screen), screen);
}

const DrawList& CanvasDrawer::Paint(Vec2 screen) {
  if (!atlas_) atlas_ = std::make_unique<Atlas>();
  std::swap(list_, lastList_);
  std::swap(spans_, lastSpans_);
  if (std::exchange(paintedFrame_, Clock::FrameNumber()) + 1 == Clock::FrameNumber()) KeepGhosts();
  PaintCanvases(screen);
  if (atlas_->Overflowed()) {
    atlas_->Clear();
    PaintCanvases(screen);
  }
  if (atlas_->Overflowed() && atlas_->Grow()) PaintCanvases(screen);  // a single frame has filled the atlas
  if (const auto* diagnostics = PerWorldIfMade<Diagnostics>()) {
    Painter painter(*atlas_, list_, screen);
    diagnostics->Paint(painter);
  }
  return list_;
}

void CanvasDrawer::PaintCanvases(Vec2 screen) {
  list_.vertices.clear();
  list_.batches.clear();
  list_.preparations.clear();
  spans_.clear();
  for (Ghost& ghost : ghosts_) ghost.isPainted = false;
  canvases_.LayOut();
  Painter painter(*atlas_, list_, screen);
  for (Canvas* canvas : canvases_.InOrder()) {
    canvas_ = canvas;
    painter.brush = InheritedBrush(canvas->Box());
    PaintTree(painter, canvas->Box(), false);
    PaintGhosts([canvas](const Ghost& ghost) { return ghost.canvas == canvas; });
  }
  PaintGhosts([](const Ghost&) { return true; });  // ghosts whose canvas has gone as well
}

void CanvasDrawer::PaintTree(Painter& painter, Rectangle& rectangle, bool insideSpan) {
  const Mapping space = rectangle.ToScreen();
  const Rectangle::Parts& parts = rectangle.Gathered();
  if (space.IsCollapsed()) return;
  const bool startsSpan = parts.entrance && !insideSpan;
  if (startsSpan) {
    PaintGhosts([&](const Ghost& ghost) {
      const auto isThis = [&](const Ref<Entrance>& window) { return window.Get() == parts.entrance; };
      return ghost.canvas == canvas_ && std::ranges::none_of(ghost.below, isThis);
    });
  }
  const Brush outer = painter.brush;
  const size_t firstQuad = list_.Quads();
  TakeOver(painter.brush, parts, space);

  if (painter.brush.alpha > 0) {
    painter.space = space;
    for (Visual* visual : parts.visuals) visual->Draw(painter, rectangle.ArrangedArea());
    if (parts.mask) ClipTo(painter, *parts.mask, rectangle.ArrangedArea());
    for (Rectangle* child : parts.children) {
      if (!SortsByItself(child->Gathered())) PaintTree(painter, *child, insideSpan || parts.entrance);
    }
  }
  if (startsSpan) {
    spans_.push_back({parts.entrance, canvas_, firstQuad, list_.Quads(), space.Direction(parts.entrance->from)});
  }
  painter.brush = outer;
}

void CanvasDrawer::KeepGhosts() {
  const auto progress = [](const Ghost& ghost) { return ProgressSince(ghost.leftAt, Entrance::kLeaveSeconds); };
  std::erase_if(ghosts_, [&](const Ghost& ghost) { return progress(ghost) >= 1; });
  for (const Span& last : lastSpans_) {
    if (last.entrance && last.entrance->IsRunning() && IsShown(last.entrance->Owner())) continue;
    Ghost ghost{.travel = last.travel, .leftAt = Clock::RealTime(), .canvas = last.canvas};
    for (const Span* span = lastSpans_.data(); span != &last; ++span) ghost.below.push_back(span->entrance);
    EachQuad(lastList_, last.begin, last.end, [&](const Batch& batch, const Vertex* quad) {
      ghost.list.Add(quad, batch.texture, batch.straightAlpha, batch.clip);
    });
    const auto liesAbove = [&](const Ghost& other) { return std::ranges::count(other.below, last.entrance) > 0; };
    ghosts_.insert(std::ranges::find_if(ghosts_, liesAbove), std::move(ghost));
  }
}

void CanvasDrawer::PaintGhosts(FunctionRef<bool(const Ghost&)> isNext) {
  for (Ghost& ghost : ghosts_) {
    if (ghost.isPainted || !isNext(ghost)) continue;
    ghost.isPainted = true;
    Paint(ghost);
  }
}

void CanvasDrawer::Paint(const Ghost& ghost) {
  const float progress = ProgressSince(ghost.leftAt, Entrance::kLeaveSeconds);
  const float gone = progress * progress;
  const Vec2 offset = ghost.travel * gone;
  EachQuad(ghost.list, 0, ghost.list.Quads(), [&](const Batch& batch, const Vertex* first) {
    Vertex quad[] = {first[0], first[1], first[2], first[3]};
    for (Vertex& vertex : quad) {
      vertex.position += offset;
      Fade(vertex.fill, 1 - gone);
      Fade(vertex.edge, 1 - gone);
    }
    list_.Add(quad, batch.texture, batch.straightAlpha,
              {batch.clip.area.Moved(offset), batch.clip.radius, batch.clip.fade});
  });
}

}  // namespace engine::ui
