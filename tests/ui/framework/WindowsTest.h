/*
 * Builds a canvas, an event system and a window controller, and makes that controller the global
 * one, so code under test opens its windows here. Subscriptions to the controller's events feed
 * one string, which tests read and empty through Story. Helpers send key and pointer input and run
 * the frames that it needs.
 */
#pragma once

#include "GameTest.h"
#include "engine/draw/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/Pointer.h"
#include "ui/framework/windows/InfoWindow.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/TutorController.h"

/// A screen with the window system on it. Windows are told apart by their titles, and what happens to them is
/// written down in its order.
class WindowsTest : public GameTest {
protected:
    WindowsTest() {
        canvas = Object::NewRect("Canvas");
        canvas->Add<Canvas>();
        canvas->Add<EventSystem>();
        Game::TutorController = Make<TutorController>();
        windows = Object::New("Windows")->Add<WindowsController>();
        Game::Windows = windows;
        windows->WindowOpenEvent.Add(windows, [this](AbstractWindow* w) { Note("open", w); });
        windows->WindowClosedEvent.Add(windows, [this](AbstractWindow* w) { Note("close", w); });
        windows->WindowClosedAllEvent.Add(windows, [this](AbstractWindow* w) { Note("all closed", w); });
        windows->CurrentScreen.SubscribeChanges(windows,
                                                [this](const Ref<AbstractWindow>& w) { Note("current", w); });
    }

    // Null gives "-", and an info window loses its prefix: "InfoWindow Shop" becomes "Shop".
    static std::string TitleOf(const AbstractWindow* window) {
        const std::string name = window ? window->ClassName() : "-";
        const std::string known = "InfoWindow ";
        return name.starts_with(known) ? name.substr(known.size()) : name;
    }
    // Entries are joined with commas, as in "open A, current A".
    void Note(const std::string& what, const AbstractWindow* window) {
        story += (story.empty() ? "" : ", ") + what + " " + TitleOf(window);
    }
    /// What has happened since this was last asked.
    std::string Story() { return std::exchange(story, ""); }

    InfoWindow* Open(const std::string& title) { return InfoWindow::Of(title, ""); }
    static void Back() {
        Keyboard::Press(Key::Back);
        Engine::Frame();
    }
    // Aims at the middle of the object's rectangle, taken to world and then to screen coordinates.
    // Press and release get a frame each, so that they are not handled as one moment.
    static void TapOn(const Object* object) {
        const Rect box = object->OwnRect();
        Pointer::Press(Camera::Main().WorldToScreen(object->ToWorld(box.Center())));
        Engine::Frame();
        Pointer::Release();
        Engine::Frame();
    }

    Object* canvas;
    WindowsController* windows;
    std::string story;
};
