#pragma once

#include "engine/core/Promise.h"
#include "engine/device/Sharing.h"

/// Opens the system's sheet for passing a text on to others, one at a time.
class MobileShare : public Counted {
public:
    /// While a sheet is open the answer is "not shared", at once.
    Promise<ShareResult> ShareText(std::string title, std::string text, Sharing::Picture picture = {});

private:
    bool _isProcessing = false;
};
