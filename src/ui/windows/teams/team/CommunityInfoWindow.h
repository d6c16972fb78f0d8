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

/// One team and its members, with what the player can do about it: join, leave, edit, and lead.
class CommunityInfoWindow : public AbstractWindow {
    COMPONENT(CommunityInfoWindow, AbstractWindow)
public:
    /// Null also for an id below 1.
    static CommunityInfoWindow* Of(int id);
    /// Resolved when the team has come, or has failed to.
    Promise<> LoadInfoPromise = Promise<>::Resolved();

private:
    void Init(int id);
    Promise<> LoadTeamInfo();
    /// The team may have turned the player down.
    Promise<> LookAgain();
    bool IsCurrent() const;
    void OnTeamsUpdated();

    void UpdateVisual();
    void ShowFacts();
    void ShowButtons();
    void ShowMembers();

    Promise<> Join();

    Ref<Loader> _loader;
    Ref<Object> _loaded; ///< all that is hidden until the team has come
    Ref<CommunityView> _summary;
    Ref<Text> _description, _language, _type, _minLevel, _score, _activity;
    Ref<ButtonText> _btnEdit, _btnEnter, _btnExit, _btnPending;
    Ref<CommunityParticipantItemView> _rowTemplate;
    Ref<CommunityInfoParticipantHintView> _hint;

    int _id = 0;
    Keep<GlobalCommunity> _community;
    PrototypeList<CommunityParticipantItemView> _rows;
    std::vector<std::string> _memberUids; ///< row by row
};
