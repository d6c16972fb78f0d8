#pragma once

#include "engine/core/OrderedMap.h"

#include <string>
#include <string_view>

class AbstractWindow;

/// Lists all windows of the game with their templates, and opens a window for code that knows only its name.
class WindowsHolder {
public:
    /// The path of each window's template, by the name of the window's class.
    static const OrderedMap<std::string, std::string>& Windows();

    /// A function that opens a window without any parameters. The window's source registers it:
    ///
    ///     const bool KNOWN = WindowsHolder::KnowOpener("ExitWindow", []() -> AbstractWindow* { … });
    using Opener = AbstractWindow* (*)();
    static bool KnowOpener(const char* className, Opener of);
    /// Opens a window by the name of its class. Null if the window is refused or has no registered opener.
    static AbstractWindow* Open(const std::string& className);

private:
    static OrderedMap<std::string, Opener>& Openers();
};
