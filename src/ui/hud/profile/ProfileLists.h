/*
 * Binds two kinds of data to the views that show them. The base class works with a pair of item
 * and view types, and each list here only fills a view from its item in OnViewCreate.
 */
#pragma once

#include "profile/UserData.h"
#include "ui/framework/controls/lists/AbstractItemListWidget.h"
#include "ui/hud/profile/ProfileItemView.h"
#include "ui/hud/profile/UserAvatarView.h"

/// Pictures or frames to choose from.
class ProfileItemsList : public AbstractItemListWidget<Keep<StaticProfileItem>, ProfileItemView> {
    COMPONENT(ProfileItemsList, ItemListWidgetBase)
protected:
    void OnViewCreate(ProfileItemView* view, const Keep<StaticProfileItem>& item) override {
        view->Init(item);
    }
};

/// The faces of some players.
class UserAvatarsList : public AbstractItemListWidget<Keep<UserData>, UserAvatarView> {
    COMPONENT(UserAvatarsList, ItemListWidgetBase)
protected:
    void OnViewCreate(UserAvatarView* view, const Keep<UserData>& user) override { view->SetUser(user); }
};
