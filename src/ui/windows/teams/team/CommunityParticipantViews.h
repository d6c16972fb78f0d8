#pragma once

#include "social/teams/CommunityParticipant.h"
#include "ui/framework/windows/SimpleHintView.h"

class BasicButton;
class ButtonText;
class Text;
class UserProfileView;

/// A bubble with what the player may do with a member of the team: promote, demote or remove. If that is
/// nothing, the bubble doesn't appear.
class CommunityInfoParticipantHintView : public SimpleHintView {
    COMPONENT(CommunityInfoParticipantHintView, SimpleHintView)
public:
    static bool MayDoAnything(const CommunityParticipant& member);
    void SetTo(const Object* toTransform, const CommunityParticipant& participant);

private:
    using Roles = CommunityParticipant::Roles;

    float DELTA_OFFSET_Y() const override { return 108; }
    /// True if the player may give this role to the member now. Roles::REMOVED means to remove the member
    /// from the team.
    static bool MayGive(const CommunityParticipant& member, Roles role);
    void Ask(const char* question, const CommunityParticipant& member, Roles role);

    Ref<ButtonText> _btnPromote, _btnDemote, _btnKick;
};

/// A row for one member in the window about a team.
class CommunityParticipantItemView : public Component {
    COMPONENT(CommunityParticipantItemView, Component)
public:
    void Init(int place, const CommunityParticipant& participant, CommunityInfoParticipantHintView* hint);

private:
    Ref<BasicButton> _button;
    Ref<UserProfileView> _profileView;
    Ref<Object> _ownBack;
    std::vector<Ref<Object>> _medals;
    Ref<Text> _place, _memberName, _role, _helped, _level;
};
