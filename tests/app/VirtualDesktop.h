#pragma once

#include "engine/draw/Bitmap.h"
#include "engine/draw/PixelRegion.h"

#include <sys/types.h>

#include <functional>
#include <optional>
#include <string>
#include <vector>

/// An X server without a monitor, whose screen can be read. While it lives, windows open on it, with Mesa's
/// imitation of a graphics card. Throws when it can't be started: `tools/install-packages tests` brings it.
class VirtualDesktop {
public:
    VirtualDesktop(int width, int height);
    ~VirtualDesktop();
    VirtualDesktop(const VirtualDesktop&) = delete;

    /// As when its user is logged out by force.
    void End();

    /// What a person would see there now.
    Bitmap Look(const PixelRect& part) const;

    /// Its bars take the rest.
    static void LeaveFree(const PixelRect& part);

    // What a person does there with a mouse, wherever its pointer is.

    static void MovePointer(Vector2Int place);
    static void HoldButton(bool isDown);

    /// Call before a window is closed. That would unload its driver, and all that the driver's statics hold
    /// would count as leaked.
    static void KeepDriverLoaded();

private:
    static void TouchWith(const std::function<void(struct _XDisplay*)>& finger);
    void SetVariable(const char* name, const std::string& value);

    std::string _folder;
    pid_t _server = 0;
    std::vector<std::pair<const char*, std::optional<std::string>>> _formerVariables;
};
