#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class BasicButton;

/// The button that ends the preview of a location. A window that opens ends the preview, too.
class LocationPreviewScreen : public Component {
    COMPONENT(LocationPreviewScreen, Component)
public:
    /// Resolved when the player ends the preview, or when a window opens.
    Promise<> CancellationPromise;

    void Hide();

    void OnCreated() override;
    void OnEnabled() override;

private:
    Ref<BasicButton> _btnCancel;
};
