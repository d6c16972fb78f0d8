#pragma once

#include "config/items/StaticProfileItem.h"
#include "core/Service.h"
#include "ui/framework/controls/buttons/TabPages.h"
#include "ui/framework/windows/AbstractWindow.h"

class BasicToggle;
class ButtonText;
class ProfileItemView;
class ProfileItemsList;
class Text;
class TextHint;
class UserAvatarView;
class UserData;

/// Lets the player choose a profile picture and a frame. The choice is saved only when the player presses
/// "Save".
class ChangeProfileWindow : public AbstractWindow {
    COMPONENT(ChangeProfileWindow, AbstractWindow)
public:
    /// Opens the window. With "frame", the tab of the frames is selected, and otherwise that of the pictures.
    static ChangeProfileWindow* Of(const std::string& itemType = "");

private:
    /// The data of one tab: profile pictures or frames.
    struct Choice {
        Ref<ProfileItemsList> list;
        std::vector<Keep<StaticProfileItem>> items;
        /// The picture or frame in the player's profile.
        Service<StaticProfileItem> UserData::* present = nullptr;
        Keep<StaticProfileItem> tried;

        StaticProfileItem* Selected() const;
    };

    void Init(const std::string& itemType);
    void Fill(Choice& choice);
    void OnItemClick(Choice& choice, const Object* view, StaticProfileItem* item);
    static void MarkSelected(const Choice& choice);
    void ChangeName();
    void SaveAndClose();
    void UpdateVisual();

    Ref<Text> _title, _username;
    Ref<UserAvatarView> _userAvatarView;
    Ref<BasicButton> _editUsername;
    Ref<BasicToggle> _avatarsTab, _framesTab;
    TabPages _pages;
    Ref<ProfileItemsList> _avatarList, _framesList;
    Ref<ButtonText> _save;
    Ref<TextHint> _hint;

    Choice _avatars, _frames;
};
