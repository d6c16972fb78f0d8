/*
 * Maps between world, view and screen, with the camera's position at the middle of the screen. The
 * height of the visible area comes from OrthographicSize and its width from the screen's
 * proportions, so a wider screen shows more. The screen conversions go through the view, and z is
 * passed on unscaled.
 */
#include "engine/draw/Camera.h"

#include "engine/device/Screen.h"
#include "engine/scene/Scene.h"

COMPONENT_FIELDS(Camera, KEY("size", _size));

Camera& Camera::Main() {
    static Ref<Camera> main;
    // The camera found last stays the main one while it is active; only then is the scene searched
    // again.
    if (main && main->ActiveAndEnabled()) return *main;
    main = Scene::First<Camera>();
    if (!main) {
        Object* object = Object::New("Main Camera");
        object->SetPosition({0, 0, -10});
        Scene::KeepAcrossScenes(object);
        main = object->Add<Camera>();
    }
    return *main;
}

float Camera::OrthographicSize() const {
    // A canvas 1000 units high gives 5, so 100 canvas units make one world unit.
    return _size > 0 ? _size : Screen::CanvasSize().y / 2 * 0.01f;
}

Vector3 Camera::ScreenToWorld(Vector3 pixels) const {
    return ViewToWorld({pixels.x / static_cast<float>(Screen::Width()),
                        pixels.y / static_cast<float>(Screen::Height()), pixels.z});
}

Vector3 Camera::WorldToScreen(Vector3 world) const {
    const Vector3 share = WorldToView(world);
    return {share.x * static_cast<float>(Screen::Width()), share.y * static_cast<float>(Screen::Height()),
            share.z};
}

Vector3 Camera::ViewToWorld(Vector3 share) const {
    const float height = OrthographicSize() * 2;
    const float width = height * static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height());
    return Owner()->Position() + Vector3((share.x - 0.5f) * width, (share.y - 0.5f) * height, share.z);
}

Vector3 Camera::WorldToView(Vector3 world) const {
    const float height = OrthographicSize() * 2;
    const float width = height * static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height());
    const Vector3 way = world - Owner()->Position();
    return {way.x / width + 0.5f, way.y / height + 0.5f, way.z};
}

Affine Camera::ToPixels() const {
    const float scale = static_cast<float>(Screen::Height()) / (OrthographicSize() * 2);
    const Vector3 eye = Owner()->Position();
    // The minus sign turns y around, because rows count downwards. At 1000 pixels and size 5, the
    // scale is 100, and a point 1 above the camera lands in row 500 - 100 = 400.
    return {{scale, 0},
            {0, -scale},
            {static_cast<float>(Screen::Width()) / 2 - eye.x * scale,
             static_cast<float>(Screen::Height()) / 2 + eye.y * scale}};
}
