/*
 * Gives touch tests a canvas with an event system and a finger to move over it in canvas units.
 * Press, Move and Release each turn to Pointer and then run one frame, so that the touch has been
 * worked through when they return; a Tap therefore takes two frames. Tests that need several
 * touches within one frame call Pointer themselves with Pixels.
 */
#pragma once

#include "EngineTest.h"
#include "engine/device/Screen.h"
#include "engine/scene/Object.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"

/// A root canvas on a screen with one pixel for each canvas unit, and a finger. Places are canvas units from
/// the screen's middle.
class InterfaceTest : public EngineTest {
protected:
    InterfaceTest() {
        canvas = Object::NewRect("Canvas");
        canvas->Add<Canvas>();
        canvas->Add<EventSystem>();
    }

    static Object* Box(const char* name, Object* parent, Vector2 place, Vector2 size) {
        Object* box = Object::NewRect(name, parent);
        box->SetSize(size);
        box->SetAnchoredPosition(place);
        return box;
    }
    static Object* Touchable(const char* name, Object* parent, Vector2 place, Vector2 size) {
        Object* box = Box(name, parent, place, size);
        box->Add<Image>();
        return box;
    }

    // Right only while the screen has 720 by 1280 pixels, whose middle is {360, 640}: {5, 5}
    // becomes {365, 645}.
    static Vector2 Pixels(Vector2 place) { return place + Vector2{360, 640}; }
    static void Press(Vector2 place) {
        Pointer::Press(Pixels(place));
        Engine::Frame();
    }
    static void Move(Vector2 place) {
        Pointer::Move(Pixels(place));
        Engine::Frame();
    }
    static void Release() {
        Pointer::Release();
        Engine::Frame();
    }
    static void Tap(Vector2 place) {
        Press(place);
        Release();
    }

    Object* canvas = nullptr;
};
