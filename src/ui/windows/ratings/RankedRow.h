#pragma once
#include "engine/scene/Object.h"

class Image;
class Text;
class UserData;
class UserProfileView;
struct ServerCommunityBySearch;

/// The bubble at a team's emblem, whose button opens the window about the team.
class LeaderboardHintView {
public:
    static void SetToCommunity(const Object* source, int teamId);
};

/// What the lines of all rankings have: a place or its medal, a player or a team, and a number. Templates
/// begin with `from="Ratings/Row"`. Rows are used again and again, so every setter overwrites all that it
/// touches.
class RankedRow : public Component {
    COMPONENT(RankedRow, Component)
protected:
    void SetPlace(int place, bool withMedal = true);
    void SetScore(int score);
    /// With the name and emblem of their team, if the template has room for them. The team may be null.
    void ShowPlayer(UserData* user, const ServerCommunityBySearch* team);
    void ShowTeam(const ServerCommunityBySearch& team);
    void SetEmblemShown(bool isShown);

    Ref<Text> _detail; ///< under the name

private:
    void ShowEmblem(const ServerCommunityBySearch* team);

    Ref<Text> _place, _nameText, _score;
    std::vector<Ref<Object>> _medals;
    Ref<Object> _ownBack;
    Ref<UserProfileView> _profileView;
    Ref<Image> _emblem;
};
