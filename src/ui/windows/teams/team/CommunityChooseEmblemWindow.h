/*
 * Declares the emblem picker: a window that owns the current choice, and item views that show one
 * emblem each and report taps back to it.
 */
#pragma once

#include "social/teams/CommunityEmblem.h"
#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/framework/windows/AbstractWindow.h"

class BasicButton;
class ButtonText;
class Image;
class ScrollRectController;

// One emblem in the list. It doesn't mark itself when tapped; the window does that through
// SetSelected().
class CommunityChooseEmblemItemView : public Component {
    COMPONENT(CommunityChooseEmblemItemView, Component)
public:
    void Init(CommunityEmblem emblem, Callback<void(CommunityEmblem)> onSelectEmblem);
    // The active state of this object is the item's only record of being selected, and the button
    // reads it too.
    void SetSelected(bool selected) { _selection->SetActive(selected); }

private:
    Ref<Image> _picture;
    Ref<Object> _selection;
    Ref<BasicButton> _button;
};

/// Shows all emblems for teams, on several pages. `onSelectEmblem` is called when the player confirms a
/// choice with the window's button.
class CommunityChooseEmblemWindow : public AbstractWindow {
    COMPONENT(CommunityChooseEmblemWindow, AbstractWindow)
public:
    static CommunityChooseEmblemWindow* Of(CommunityEmblem emblem,
                                           Callback<void(CommunityEmblem)> onSelectEmblem);

private:
    void Init(CommunityEmblem emblem, Callback<void(CommunityEmblem)> onSelectEmblem);
    // Expects an id from 1 to EMBLEMS_COUNT, since the id minus 1 serves as an index.
    void Select(CommunityEmblem emblem);

    Ref<ButtonText> _btnChoose;
    Ref<ScrollRectController> _pages;
    Ref<CommunityChooseEmblemItemView> _itemTemplate;

    PrototypeList<CommunityChooseEmblemItemView> _items;
    // The marked emblem, which isn't reported until the player confirms.
    CommunityEmblem _current;
};
