#pragma once

/// What the windows that are open do when a new one comes.
enum class OtherWindows {
    Close,    ///< While the top one may not close, nothing opens.
    Minimize, ///< The top one fades out, and comes back after the new one.
    Stay,     ///< The top one is still seen below the new one.
};
