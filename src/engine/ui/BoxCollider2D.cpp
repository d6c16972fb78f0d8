/*
 * Follows one press on a box in the world and reports it to the handlers on the box's object.
 * RunStep picks the box when the press begins and keeps it in `held` until the press ends, so the
 * pointer may leave the box meanwhile. BeginFrame gives the press up if an interface object now
 * covers the point where it began.
 */
#include "engine/ui/BoxCollider2D.h"

#include "engine/draw/Camera.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneLists.h"
#include "engine/ui/Pointer.h"

#include <cmath>

COMPONENT_FIELDS(BoxCollider2D, FIELD(size), FIELD(offset));

namespace {
Ref<BoxCollider2D> held;

void TellHeld(const char* hook, void (ColliderHandler::*call)()) {
    if (held)
        Tell<ColliderHandler>(held->Owner(), hook, [=](ColliderHandler& handler) { (handler.*call)(); });
}

void Lose() {
    TellHeld("OnColliderLost", &ColliderHandler::OnColliderLost);
    held = nullptr;
}
} // namespace

bool BoxCollider2D::Contains(Vector2 world) const {
    Affine toLocal;
    // Without an inverse, as with a scale of 0, the box can't be hit.
    if (!Owner()->ToWorld().Inverse(toLocal)) return false;
    const Vector2 way = toLocal * world - offset;
    return std::abs(way.x) <= size.x / 2 && std::abs(way.y) <= size.y / 2;
}

BoxCollider2D* BoxCollider2D::At(Vector2 world) {
    BoxCollider2D* front = nullptr;
    for (BoxCollider2D* box : Scene::All<BoxCollider2D>())
        if (box->ActiveAndEnabled() && box->Contains(world) &&
            (!front || box->Owner()->Position().z <= front->Owner()->Position().z))
            front = box;
    return front;
}

BoxCollider2D* BoxCollider2D::AtPointer() {
    return At(Camera::Main().ScreenToWorld(Pointer::Position()));
}

void BoxCollider2D::BeginFrame() {
    if (held && Pointer::FrontAt(Pointer::PressPosition())) Lose();
}

void BoxCollider2D::RunStep() {
    if (Pointer::Pressed()) {
        // A press that starts over the interface holds no box, so the hooks that follow reach
        // nobody.
        held = Pointer::OverInterface() ? nullptr : AtPointer();
        TellHeld("OnColliderDown", &ColliderHandler::OnColliderDown);
    } else if (Pointer::Held()) {
        TellHeld("OnColliderHold", &ColliderHandler::OnColliderHold);
    } else if (Pointer::Cancelled()) {
        Lose();
    } else if (Pointer::Released()) {
        TellHeld("OnColliderUp", &ColliderHandler::OnColliderUp);
        held = nullptr;
    }
}
