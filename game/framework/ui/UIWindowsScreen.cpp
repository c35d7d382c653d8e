// How UIWindows fits the canvas and the cameras to the screen, and converts points between the world, the screen and
// the canvas.
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/visuals/Image.h"
#include "game/framework/ui/UIWindows.h"

namespace game {
namespace {

constexpr Vec2 kReference{UIWindows::developWidth, UIWindows::developHeight};

}  // namespace

ui::Canvas* UIWindows::canvas() {
  HOOK(&UIWindows::canvas);
  const Ref<Object> node = Manager()._TraCanvas;
  return node ? node->Get<ui::Canvas>() : nullptr;
}

void UIWindows::_FitCanvas() {
  HOOK(&UIWindows::_FitCanvas, this);
  screenWidth = ui::ScreenSize().x;
  screenHeight = ui::ScreenSize().y;
  screenRate = screenHeight / screenWidth;
  heightRate = developRate / screenRate;
  widthRate = screenRate / developRate;
  auto* scaler = _TraCanvas ? _TraCanvas->Get<ui::CanvasScaler>() : nullptr;
  if (!scaler) return;
  scaler->SetReference(kReference);
  scaler->SetMatch(developRate <= screenRate ? 0 : 1);
}

// FollowScreen fits them again when the size of a desktop window changes.
void UIWindows::FollowScreen() {
  if (ui::ScreenSize() == Vec2{screenWidth, screenHeight}) return;
  _FitCanvas();
  for (const Ref<Component>& camera : std::exchange(fittedCameras_, {})) _FitCamera(static_cast<Camera*>(camera.Get()));
}

void UIWindows::FitCamera(Camera* camera) {
  HOOK(&UIWindows::FitCamera, camera);
  Manager()._FitCamera(camera);
}

void UIWindows::_FitCamera(Camera* camera) {
  HOOK(&UIWindows::_FitCamera, this, camera);
  if (!camera) return;
  camera->viewport = developRate <= screenRate ? Rect{0, (1 - heightRate) / 2, 1, heightRate}
                                               : Rect{(1 - widthRate) / 2, 0, widthRate, 1};
  std::erase_if(fittedCameras_, [&](const Ref<Component>& other) { return !other || other.Get() == camera; });
  fittedCameras_.push_back(camera);
}

void UIWindows::_CanvasCover() {
  HOOK(&UIWindows::_CanvasCover, this);
  Object* cover = CreateParentTrans("CanvasCover");
  if (!cover) return;
  const std::pair<const char*, Vec2> kEdges[] = {{"CanvasCoverU", {0.5f, 1}},
                                                 {"CanvasCoverD", {0.5f, 0}},
                                                 {"CanvasCoverL", {0, 0.5f}},
                                                 {"CanvasCoverR", {1, 0.5f}}};
  for (const auto& [name, edge] : kEdges) {
    Object& bar = cover->AddChild(name);
    auto& box = bar.Add<ui::Rectangle>();
    box.SetAnchors(edge, edge);
    box.SetPivot(Vec2{1, 1} - edge);
    box.SetSize(kReference);
    box.SetAnchoredPosition({});
    bar.Add<ui::Image>().color = Color::Black();
  }
}

ui::Canvas* UIWindows::RootCanvas(Object* node) {
  HOOK(&UIWindows::RootCanvas, node);
  auto* nearest = node ? node->GetAbove<ui::Canvas>() : nullptr;
  return nearest ? &nearest->Root() : nullptr;
}

Vec3 UIWindows::ScreenToCanvasPoint(Vec3 point, ui::Canvas* root) {
  HOOK(&UIWindows::ScreenToCanvasPoint, point, root);
  if (!root) root = canvas();
  if (!root) return {};
  const Vec2 screen = ui::ScreenSize();
  const Vec2 local = Vec2{point.x / screen.x - 0.5f, point.y / screen.y - 0.5f} * root->Box().Size();
  return root->Owner().ToWorld({local.x, local.y, 0});
}

Vec3 UIWindows::WorldToCanvasPoint(Vec3 world, ui::Canvas* root) {
  HOOK(&UIWindows::WorldToCanvasPoint, world, root);
  const Camera* camera = Camera::Main();
  return camera ? ScreenToCanvasPoint(camera->WorldToScreen(world), root) : Vec3{};
}

}  // namespace game
