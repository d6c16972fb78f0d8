/*
 * Lets the player pick an emblem from a paged list and reports the pick only when it is confirmed.
 * Init() creates one item per emblem, and a tap on an item leads to Select(), which moves the mark
 * and scrolls to the item. The confirm button closes the window and passes on `_current`.
 */
#include "ui/windows/teams/team/CommunityChooseEmblemWindow.h"

#include "core/Game.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layouts.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/controls/items/IconPlacer.h"
#include "ui/framework/controls/scrolling/ScrollRectController.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(CommunityChooseEmblemItemView, FIELD(_picture), FIELD(_selection), FIELD(_button));
COMPONENT_FIELDS(CommunityChooseEmblemWindow, FIELD(_btnChoose), FIELD(_pages), FIELD(_itemTemplate));

void CommunityChooseEmblemItemView::Init(CommunityEmblem emblem,
                                         Callback<void(CommunityEmblem)> onSelectEmblem) {
    Owner()->SetName(CommunityEmblem::IMG_PREFIX + std::to_string(emblem.Id));
    IconPlacer::LoadEmblem(_picture, emblem.Path());
    _button->SetOnClick(this, [emblem, onSelectEmblem] { onSelectEmblem(emblem); });
    // A tap on the emblem that is already marked does nothing.
    _button->AnswersOnlyWhile([this] { return !_selection->ActiveSelf(); });
}

CommunityChooseEmblemWindow* CommunityChooseEmblemWindow::Of(CommunityEmblem emblem,
                                                             Callback<void(CommunityEmblem)> onSelectEmblem) {
    return Game::Windows->ScreenChange<CommunityChooseEmblemWindow>(
        OtherWindows::Stay,
        [&](CommunityChooseEmblemWindow* window) { window->Init(emblem, onSelectEmblem); });
}

void CommunityChooseEmblemWindow::Init(CommunityEmblem emblem,
                                       Callback<void(CommunityEmblem)> onSelectEmblem) {
    const Ref<CommunityChooseEmblemWindow> self = this;
    // The ids start at 1 and the items are added in their order, so the item at index i has the id
    // i + 1. Select() relies on this.
    for (int id = 1; id <= CommunityEmblem::EMBLEMS_COUNT; ++id)
        _items.Add(_itemTemplate)->Init({id}, {nullptr, [self](CommunityEmblem tapped) {
                                                   self->Select(tapped);
                                               }});
    SetUpButton(_btnChoose, "choose", this, [this, onSelectEmblem] {
        Close();
        onSelectEmblem(_current);
    });
    // The items need their final places before Select() scrolls to one of them.
    Layouts::RebuildNow(_itemTemplate->Owner()->Parent());
    // An id out of range is moved to the nearest valid one, so 0 marks the first emblem.
    Select({std::clamp(emblem.Id, 1, CommunityEmblem::EMBLEMS_COUNT)});
}

void CommunityChooseEmblemWindow::Select(CommunityEmblem emblem) {
    // `_current` has the id 0 only before the first selection, as Init() clamps the id to at least
    // 1.
    const bool isFirst = std::exchange(_current, emblem).Id == 0;
    // For the id 3, this marks the item at index 2, which is also the index scrolled to below.
    for (int i = 0; i < std::ssize(_items); ++i) _items[i]->SetSelected(i + 1 == emblem.Id);
    _pages->ScrollToItemIndexPage(emblem.Id - 1, isFirst);
}
