#pragma once

/// What happens to the open windows when a new window opens.
enum class OtherWindows {
    Close,    ///< the open windows close; if the top one must not close, the new window doesn't open
    Minimize, ///< the top window is hidden, and appears again after the new one has closed
    Stay,     ///< the top window stays visible below the new one
};
