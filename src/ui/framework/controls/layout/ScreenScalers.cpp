/*
 * Fits pictures in the world to the camera's view, sizes objects by the height of the canvas, and
 * copies one camera's orthographic size to another. The picture scaler works at the start and
 * again on each change of the screen, while the other two check every frame.
 */
#include "ui/framework/controls/layout/ScreenScalers.h"

#include "engine/device/Screen.h"
#include "engine/draw/Camera.h"
#include "engine/ui/BoxCollider2D.h"
#include "engine/ui/Canvas.h"

COMPONENT_FIELDS(ScaleToFitScreen, FIELD(KeepAspectRatio), FIELD(ExpandWithAspect), FIELD(addBorder),
                 FIELD(centered), FIELD(target).Optional(), FIELD(sizeCollider).Optional());
COMPONENT_FIELDS(ScaleToFitScreenAnyCam);
COMPONENT_FIELDS(FixedScreenScaler);
COMPONENT_FIELDS(OrthographicCamScaler, FIELD(targetCam));

void ScaleToFitScreen::SetSizeCollider(BoxCollider2D* box) {
    sizeCollider = box;
}

void ScaleToFitScreen::OnStart() {
    Screen::Changed().Add(this, [this] { Resize(); });
    Resize();
}

void ScaleToFitScreen::Resize() {
    Object* scaled = target ? target.Get() : Owner().Get();
    const BoxCollider2D* box = sizeCollider ? sizeCollider.Get() : scaled->Get<BoxCollider2D>();
    if (!box) return;
    // A box on the picture itself counts without its scale, because that scale is the result here.
    // A box elsewhere counts with its own.
    const Vector2 own = box->Owner() == scaled ? box->size : box->size * Vector2(box->Owner()->Scale());

    const Vector2 low = Camera::Main().ViewToWorld({0, 0});
    const Vector2 high = Camera::Main().ViewToWorld({1, 1});
    const Vector2 view = high - low + Vector2{addBorder, addBorder};
    // A box without width or height gives a scale of 0 and not a division by zero.
    const auto share = [](float need, float has) { return has == 0 ? 0 : need / has; };
    Vector2 scale{share(view.x, own.x), share(view.y, own.y)};
    // A view of 20 by 10 and a box of 10 by 10 give 2 and 1: expanding uses 2 for both, fitting
    // uses 1.
    if (KeepAspectRatio)
        scale = ExpandWithAspect ? Vector2{std::max(scale.x, scale.y), std::max(scale.x, scale.y)}
                                 : Vector2{std::min(scale.x, scale.y), std::min(scale.x, scale.y)};
    if (centered) scaled->SetPosition((low + high) / 2);
    scaled->SetScale({scale.x, scale.y, 1});
}

void FixedScreenScaler::CalculateScale(bool force) {
    const float height = Screen::CanvasSize().y;
    if (height == _height && !force) return;
    _height = height;
    const float scale = height / Canvas::ReferenceSize().y;
    Owner()->SetScale({scale, scale, Owner()->Scale().z});
}

void OrthographicCamScaler::OnUpdate() {
    if (auto* cam = Get<Camera>(); cam && targetCam) cam->SetOrthographicSize(targetCam->OrthographicSize());
}
