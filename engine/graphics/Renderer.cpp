#include "engine/graphics/Renderer.h"

#include "engine/device/Screen.h"
#include "engine/graphics/BatchPainter.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Drawable.h"
#include "engine/graphics/DrawingOrder.h"
#include "engine/graphics/Gpu.h"
#include "engine/graphics/Picture.h"
#include "engine/time/Clock.h"
#include "engine/time/Frame.h"

namespace {

DrawingOrder order;
BatchPainter painter;
Renderer::Cost cost;

void PaintSeen(const Camera* camera, const Matrix& toPicture) {
    painter.Begin(camera, toPicture);
    for (Drawable* drawable : order.Now()) {
        if (!drawable->isAlive() || !drawable->IsSeenBy(camera)) continue;
        drawable->Draw(painter);
        painter.Clip(nullptr, {});
        painter.Fade(1);
    }
}

/// Pixels of the screen to -1 to 1.
Matrix FromScreen() {
    return {{2 / Screen::size().x, 0}, {0, 2 / Screen::size().y}, {-1, -1}};
}

void TargetScreen() {
    Gpu::Target(nullptr, Screen::width(), Screen::height());
}

const FrameWork work(Stage::Picture, Renderer::DrawFrame, Renderer::place);

}  // namespace

void Renderer::Start() {
    Gpu::Start();
}

void Renderer::Stop() {
    Gpu::Stop();
}

bool Renderer::isStarted() {
    return Gpu::isOn();
}

void Renderer::Draw(const Camera& camera) {
    if (!Gpu::isOn()) return;
    bool clears = camera.clear() == Camera::Clear::Color;
    bool takesSamples = camera.smoothsEdges() && camera.target() && clears;
    takesSamples ? Gpu::TargetSamples(camera.pixelWidth(), camera.pixelHeight())
                 : Gpu::Target(camera.target(), camera.pixelWidth(), camera.pixelHeight());
    if (clears) Gpu::Clear(camera.background());
    PaintSeen(&camera, camera.viewToWorld().Inverse());
    painter.Finish();
    if (takesSamples) Gpu::Resolve(*camera.target());
}

void Renderer::DrawFrame() {
    if (!Gpu::isOn()) return;
    painter.ResetCounts();
    auto& cameras = Camera::all();
    // Nothing is left of what others drew on the screen before the last one clears it.
    const Camera* lastToClear = nullptr;
    for (const Camera* camera : cameras)
        if (!camera->target() && camera->clear() == Camera::Clear::Color) lastToClear = camera;
    // What was shown last may be left in the screen's picture, so somebody has to clear it.
    TargetScreen();
    Gpu::Clear(lastToClear ? lastToClear->background() : Color{0, 0, 0, 1});
    // All that goes to the screen goes out together, so that an overlay can hide what the cameras see.
    bool isLeft = !lastToClear;
    for (Camera* camera : cameras) {
        isLeft |= camera == lastToClear;
        if (camera->target()) {
            painter.Finish();
            Draw(*camera);
            TargetScreen();
        } else if (isLeft) {
            PaintSeen(camera, camera->viewToWorld().Inverse());
        }
    }
    PaintSeen(nullptr, FromScreen());
    painter.Finish();
    cost = {painter.calls(), painter.cornersDrawn()};
    if (Clock::frame() > 1) Gpu::WarmUp();
}

Bitmap Renderer::ReadFrame() {
    if (!Gpu::isOn()) return Bitmap(Screen::width(), Screen::height());
    TargetScreen();
    return Gpu::Read(Screen::width(), Screen::height());
}

Renderer::Cost Renderer::lastCost() {
    return cost;
}
