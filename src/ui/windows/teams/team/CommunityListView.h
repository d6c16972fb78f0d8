#pragma once

#include "engine/ui/RecyclingList.h"
#include "social/teams/GlobalCommunities.h"
#include "ui/framework/windows/AbstractWindow.h"

class BasicButton;
class ButtonText;
class CommunityListView;
class CommunityView;
class InputField;
class Loader;

/// A row in the list of teams. A tap on the row opens the window about the team. A tap on its button joins
/// the team, or asks it to accept the player.
class CommunityListItemView : public Component {
    COMPONENT(CommunityListItemView, Component)
public:
    void Init(const ServerCommunityBySearch& community, CommunityListView* list);

private:
    Promise<> Join(int id, Ref<CommunityListView> list);

    Ref<CommunityView> _summary;
    Ref<BasicButton> _btnSelf;
    Ref<ButtonText> _btnJoin;
};

/// A list of teams for a player who wants to join one: those that the server suggests, or those that a search
/// has found.
class CommunityListView : public Component, public RowSource {
    COMPONENT(CommunityListView, Component)
public:
    Promise<> UpdateList(std::string search);
    void SearchAgain();
    void ResetSearch();

    int GetItemCount() override { return static_cast<int>(_found.size()); }
    void SetCell(Object* cell, int index) override;
    void OnStart() override;
    void OnEnabled() override;

private:
    void Show(const GlobalCommunities::Found& data);

    Ref<InputField> _searchInput;
    Ref<BasicButton> _btnReset;
    Ref<ButtonText> _btnSearch, _btnAutoFind;
    Ref<Object> _notFound;
    Ref<RecyclingList> _list;
    Ref<Loader> _loader;

    std::vector<ServerCommunityBySearch> _found;
    bool _isInited = false;   ///< false if OnEnabled() must fill the list's rows
    int _lastLevelUpdate = 0; ///< the player's level when the list was loaded; 0 to load it again
};

/// A window with the list of teams, for a player who has a team already. It opens from the settings.
class CommunitySearchWindow : public AbstractWindow {
    COMPONENT(CommunitySearchWindow, AbstractWindow)
public:
    static CommunitySearchWindow* Of();
};
