/*
 * Turns a tap on the button, or else the image, of its own object into a call of the window's
 * `Close`.
 */
#include "ui/framework/windows/WindowCloser.h"

#include "engine/scene/Object.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"
#include "foundation/ObservableUtils.h"
#include "ui/framework/windows/AbstractWindow.h"

COMPONENT_FIELDS(WindowCloser, FIELD(ParentWindow).Optional());

void WindowCloser::OnStart() {
    const auto close = [this] {
        // Tested at each tap, so disabling the component later works too. A direct call of `Close`
        // skips this test.
        if (!Enabled()) return;
        Pointer::NotePutAway();
        Close();
    };
    if (auto* button = Get<Button>())
        _click = button->OnClick(this, close);
    else if (auto* image = Get<Image>())
        _click = ObservableUtils::OnClickAsObservable(image, this, close);
}

void WindowCloser::Close() {
    if (!ParentWindow) ParentWindow = Owner()->NearestAbove<AbstractWindow>();
    if (ParentWindow) ParentWindow->Close();
}
