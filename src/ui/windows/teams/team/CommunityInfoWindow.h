#pragma once

#include "social/teams/GlobalCommunity.h"
#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/framework/windows/AbstractWindow.h"

class ButtonText;
class CommunityInfoParticipantHintView;
class CommunityParticipantItemView;
class CommunityView;
class Loader;
class Text;

/// Shows a team and its members. Buttons let the player join, leave or edit the team, and promote, demote or
/// remove members.
class CommunityInfoWindow : public AbstractWindow {
    COMPONENT(CommunityInfoWindow, AbstractWindow)
public:
    /// Opens the window about the team with this id. Null for an id below 1, or if no window can open now.
    static CommunityInfoWindow* Of(int id);
    /// Resolved when the team has loaded, or has failed to load.
    Promise<> LoadInfoPromise = Promise<>::Resolved();

private:
    void Init(int id);
    Promise<> LoadTeamInfo();
    /// Loads the team again, because it may have refused the player's request to join it.
    Promise<> LookAgain();
    bool IsCurrent() const;
    void OnTeamsUpdated();

    void UpdateVisual();
    void ShowFacts();
    void ShowButtons();
    void ShowMembers();

    Promise<> Join();

    Ref<Loader> _loader;
    Ref<Object> _loaded; ///< the part of the window that is hidden until the team has loaded
    Ref<CommunityView> _summary;
    Ref<Text> _description, _language, _type, _minLevel, _score, _activity;
    Ref<ButtonText> _btnEdit, _btnEnter, _btnExit, _btnPending;
    Ref<CommunityParticipantItemView> _rowTemplate;
    Ref<CommunityInfoParticipantHintView> _hint;

    int _id = 0;
    Keep<GlobalCommunity> _community;
    PrototypeList<CommunityParticipantItemView> _rows;
    std::vector<std::string> _memberUids; ///< the members' uids, in the order of the rows
};
