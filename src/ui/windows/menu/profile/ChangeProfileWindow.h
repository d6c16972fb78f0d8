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

/// The player tries on pictures and frames. Nothing is kept until the button for that is pressed.
class ChangeProfileWindow : public AbstractWindow {
    COMPONENT(ChangeProfileWindow, AbstractWindow)
public:
    /// "frame" opens it on the frames.
    static ChangeProfileWindow* Of(const std::string& itemType = "");

private:
    /// One of the two tabs.
    struct Choice {
        Ref<ProfileItemsList> list;
        std::vector<Keep<StaticProfileItem>> items;
        Service<StaticProfileItem> UserData::* present = nullptr; ///< may come late from another device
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
