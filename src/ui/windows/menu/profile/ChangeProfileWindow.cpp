/*
 * Lets the player try on profile pictures and frames, and stores them only when the save button is
 * pressed. Each tab has a `Choice`, which joins a list, its items and the field of `UserData` with
 * the present item. A tap sets `tried`, which `Selected` prefers to the present item, and
 * `UpdateVisual` redraws the marks, the preview and the name from that.
 */
#include "ui/windows/menu/profile/ChangeProfileWindow.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "engine/ui/Text.h"
#include "profile/UserData.h"
#include "ui/framework/controls/buttons/BasicToggle.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/controls/lists/AbstractItemListWidget.h"
#include "ui/framework/windows/OpenWindowUpdates.h"
#include "ui/framework/windows/TextHint.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/profile/ForeignText.h"
#include "ui/hud/profile/ProfileItemView.h"
#include "ui/hud/profile/UserAvatarView.h"
#include "ui/windows/menu/profile/NameChangeWindow.h"

/// A list of profile pictures or frames from which the player chooses.
class ProfileItemsList : public AbstractItemListWidget<Keep<StaticProfileItem>, ProfileItemView> {
    COMPONENT(ProfileItemsList, ItemListWidgetBase)
protected:
    void OnViewCreate(ProfileItemView* view, const Keep<StaticProfileItem>& item) override {
        view->Init(item);
    }
};
COMPONENT_FIELDS(ProfileItemsList);

COMPONENT_FIELDS(ChangeProfileWindow, FIELD(_title), FIELD(_username), FIELD(_userAvatarView),
                 FIELD(_editUsername), FIELD(_avatarsTab), FIELD(_framesTab), FIELD(_avatarList),
                 FIELD(_framesList), FIELD(_pages), FIELD(_save), FIELD(_hint));

namespace {
/// Index at which new items are inserted into a list, so that they appear near the top.
constexpr int PlaceOfNewItems = 2;
} // namespace

// Falls back in this order: the item tried in this window, the player's own item, the first item
// of the list. The last step needs `items` not to be empty.
StaticProfileItem* ChangeProfileWindow::Choice::Selected() const {
    if (tried) return tried;
    // `present` points to a member of `UserData`, so the same line reads either the picture or the
    // frame.
    StaticProfileItem* own = Game::User->*present;
    return own ? own : items.front().Get(); // the default picture or frame
}

ChangeProfileWindow* ChangeProfileWindow::Of(const std::string& itemType) {
    return Game::Windows->ScreenChange<ChangeProfileWindow>(
        OtherWindows::Stay, [&](ChangeProfileWindow* window) { window->Init(itemType); });
}

void ChangeProfileWindow::Init(const std::string& itemType) {
    _title->Set(Game::Localize("change_profile"));
    _editUsername->SetOnClick(this, &ChangeProfileWindow::ChangeName);
    SetUpButton(_save, "save", this, &ChangeProfileWindow::SaveAndClose);
    _avatarsTab->SetText(Game::Localize("avatar"));
    _framesTab->SetText(Game::Localize("frame"));

    // Both choices must be set before `_pages.Init`, whose callback hands them to `Fill`.
    _avatars = {_avatarList, Game::Static->Items->GetAvatars(true), &UserData::Avatar};
    _frames = {_framesList, Game::Static->Items->GetAvatarFrames(true), &UserData::AvatarFrame};
    _pages.SetDefaultIndex(itemType == "frame" ? 1 : 0);
    _pages.Init(this, {}, [this](Object* page, bool isSelected, int index) {
        page->SetActive(isSelected);
        if (isSelected) Fill(index == 0 ? _avatars : _frames);
    });
    // Reacts to changes of the stored picture and frame. A tap on an item changes only `tried`, so
    // `OnItemClick` has to redraw by itself.
    OpenWindowUpdates::Follow(
        this, [] { return std::pair(Game::User->Avatar.Get(), Game::User->AvatarFrame.Get()); },
        [this](const auto&) { UpdateVisual(); });
    // `Follow` would ignore taps for a moment after each change of the name.
    OpenWindowUpdates::EverySecond(this, [this] { ForeignText::Show(_username, Game::User->FirstName()); });
}

void ChangeProfileWindow::Fill(Choice& choice) {
    // The callbacks keep a reference to `choice`, so `Fill` must get the window's own `_avatars`
    // or `_frames`, not a local copy.
    choice.list->Init(choice.items,
                      {this, [this, &choice](Object* view, const Keep<StaticProfileItem>& item) {
                           OnItemClick(choice, view, item);
                       }});
    MarkSelected(choice);
    for (ProfileItemView* view : choice.list->Views) {
        view->Owner()->SetName(view->Item->ModelId);
        // The selected item doesn't answer taps. The condition asks `Selected` anew, so it follows
        // later choices.
        view->Get<BasicButton>()->AnswersOnlyWhile(
            [&choice, view] { return choice.Selected()->Id != view->Item->Id; });
        if (!view->Item->IsUnseen()) continue;
        // Index 2 + 1 = 3 is the third place after the prototype. Each unseen item goes there and
        // pushes the earlier ones back, so of two that stood far down the list, the later one ends
        // up in front.
        view->Owner()->SetIndex(PlaceOfNewItems + 1); // + 1 for the list's prototype
        view->ShowUnlock();
    }
}

void ChangeProfileWindow::MarkSelected(const Choice& choice) {
    for (ProfileItemView* view : choice.list->Views)
        view->SetSelected(view->Item->Id == choice.Selected()->Id);
}

void ChangeProfileWindow::OnItemClick(Choice& choice, const Object* view, StaticProfileItem* item) {
    // An item that isn't available only shows its hint. It doesn't become `tried`, so a tap on it
    // changes neither the preview nor what is saved.
    if (!item->IsAvailable()) return _hint->Show(view, item->Description());
    choice.tried = item;
    UpdateVisual();
}

void ChangeProfileWindow::ChangeName() {
    // Shows a new name as soon as the other window closes, not only at the next tick of
    // `EverySecond`.
    WhenClosed(NameChangeWindow::Of()).Then(this, [this] {
        if (!IsClosing()) UpdateVisual();
    });
}

void ChangeProfileWindow::SaveAndClose() {
    // Saves both tabs, even if the player has changed only one. For an untouched tab, `Selected`
    // gives the present item or, if there is none, the first of the list.
    Game::User->SetAvatar(_avatars.Selected(), _frames.Selected());
    Close();
}

void ChangeProfileWindow::UpdateVisual() {
    for (const Choice* choice : {&_avatars, &_frames}) MarkSelected(*choice);
    _userAvatarView->SetAvatar(_avatars.Selected());
    _userAvatarView->SetFrame(_frames.Selected());
    ForeignText::Show(_username, Game::User->FirstName());
}
