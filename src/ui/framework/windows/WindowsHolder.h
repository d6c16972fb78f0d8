#pragma once

#include "engine/core/OrderedMap.h"

#include <string>
#include <string_view>

class AbstractWindow;

/// All windows of the game: which classes there are, where their templates lie, and how code that knows only
/// a window's name opens it.
class WindowsHolder {
public:
    /// Template paths by window class.
    static const OrderedMap<std::string, std::string>& Windows();

    /// In the source of a window that opens without being told anything:
    /// static const bool KNOWN = WindowsHolder::KnowOpener("ExitWindow", []() -> AbstractWindow* { … });
    using Opener = AbstractWindow* (*)();
    static bool KnowOpener(const char* className, Opener of);
    /// Null, with a log line, for a window that needs to be told something; null, too, when it is refused.
    static AbstractWindow* Open(const std::string& className);

private:
    static OrderedMap<std::string, Opener>& Openers();
};
