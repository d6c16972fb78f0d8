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

/// One found team. The row opens it, its button joins it.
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

/// The teams that the server suggests, or that a search has found; never the player's own.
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
    bool _isInited = false;   ///< a hidden list can't be filled
    int _lastLevelUpdate = 0; ///< the player's, when the list came
};

/// The same list for a player who has a team already.
class CommunitySearchWindow : public AbstractWindow {
    COMPONENT(CommunitySearchWindow, AbstractWindow)
public:
    static CommunitySearchWindow* Of();
};
