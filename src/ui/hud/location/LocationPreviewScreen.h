#pragma once

#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class BasicButton;

/// Lies over the preview of a location, with the button that ends it. A window that opens ends it, too: it
/// would lie below.
class LocationPreviewScreen : public Component {
    COMPONENT(LocationPreviewScreen, Component)
public:
    /// Resolved when the player has seen enough.
    Promise<> CancellationPromise;

    void Hide();

    void OnCreated() override;
    void OnEnabled() override;

private:
    Ref<BasicButton> _btnCancel;
};
