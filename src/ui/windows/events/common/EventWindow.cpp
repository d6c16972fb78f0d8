/*
 * Supplies the shared parts of event windows: a timer that drives `OnTimer`, and a poster made of
 * a frame, a scene and a text. `ShowPoster` builds the poster first and calls `Follow` at the end,
 * so the first tick finds a filled window. Derived windows override `OnTimer` to change the text
 * or to close.
 */
#include "ui/windows/events/common/EventWindow.h"

#include "core/Game.h"
#include "engine/ui/Text.h"
#include "foundation/GameTime.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/windows/level/panels/ColorableObject.h"

COMPONENT_FIELDS(EventWindow, FIELD(_title), FIELD(_timerText));
COMPONENT_FIELDS(ResourcesGenericItemCountTemplate, FIELD(Texts), FIELD(ItemCounts));
COMPONENT_FIELDS(EventPosterWindow, FIELD(_infoText).Optional(), FIELD(_skeletonGraphicHolder).Optional(),
                 FIELD(_frame));

void EventWindow::Follow(UserEvent* userEvent) {
    // Must be set before the timer starts, because `OnTimer` reads it in the immediate first call.
    _userEvent = userEvent;
    _title->Set(userEvent->Title());
    GameTime::NowAndEverySecond(this, [this] {
        // Ticks can still come while the window is closing.
        if (!IsClosing()) OnTimer();
    });
}

void EventWindow::ForceClose() {
    // Set before the base call, so that code which runs during closing can already read
    // `IsForced`.
    _isForced = true;
    AbstractWindow::ForceClose();
}

void EventWindow::OnTimer() {
    _timerText->Set(_userEvent->TimeLeftString());
}

void EventPosterWindow::ShowPoster(UserEvent* userEvent, const std::string& scene, const std::string& text) {
    _frame->SetByColor(userEvent->EnterWindowColor());
    if (_infoText) _infoText->Set(text);
    if (_skeletonGraphicHolder) {
        AddScene(scene, _skeletonGraphicHolder);
        if (userEvent->HasGenericRewardData()) AddGenericLayer(*userEvent);
    }
    Follow(userEvent);
}

Object* EventPosterWindow::AddScene(const std::string& path, Object* holder) {
    if (const Template scene = Template(path)) return scene.Make(holder);
    LogError("asset not found: " + path);
    return nullptr;
}

void EventPosterWindow::AddGenericLayer(const UserEvent& userEvent) {
    // Created after the main scene in the same holder.
    const Object* scene = AddScene(userEvent.GenericTextLayerPath(), _skeletonGraphicHolder);
    const auto* layer = scene ? scene->Get<ResourcesGenericItemCountTemplate>() : nullptr;
    if (!layer) return;
    const std::vector<std::string> keys = userEvent.GenericTextsToShow();
    // The shorter list sets the limit: 3 keys and 2 labels fill 2 labels. Surplus labels keep the
    // template's text.
    for (std::size_t i = 0; i < std::min(keys.size(), layer->Texts.size()); ++i)
        layer->Texts[i]->Set(Game::Localize(keys[i]));
    const std::vector<ItemCount> items = userEvent.GenericRewardToShow();
    for (std::size_t i = 0; i < std::min(items.size(), layer->ItemCounts.size()); ++i)
        layer->ItemCounts[i]->SetItemCount(items[i]);
}
