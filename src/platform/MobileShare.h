#pragma once

#include "engine/core/Promise.h"
#include "engine/device/Sharing.h"

/// Opens the system's sheet for passing a text on to others, one at a time.
class MobileShare : public Counted {
public:
    /// A device need not tell what has become of its sheet. After so many seconds it is taken for closed.
    static constexpr float LongestWait = 10;

    /// While a sheet is open the answer is "not shared", at once.
    Promise<ShareResult> ShareText(std::string title, std::string text, Sharing::Picture picture = {});

private:
    bool _isProcessing = false;
};
