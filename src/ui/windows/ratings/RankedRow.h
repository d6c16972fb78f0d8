#pragma once
#include "engine/scene/Object.h"

class Image;
class Text;
class UserData;
class UserProfileView;
struct ServerCommunityBySearch;

/// Shows a bubble at a team's emblem, with a button that opens the window about the team.
class LeaderboardHintView {
public:
    static void SetToCommunity(const Object* source, int teamId);
};

/// The base of rows in a ranking: a rank or its medal, a player or a team, and a number. Rows are reused for
/// other players, so each setter must overwrite all that it has set before.
class RankedRow : public Component {
    COMPONENT(RankedRow, Component)
protected:
    void SetPlace(int place, bool withMedal = true);
    void SetScore(int score);
    /// Shows a player, with the name and emblem of the player's team. The team may be null.
    void ShowPlayer(UserData* user, const ServerCommunityBySearch* team);
    void ShowTeam(const ServerCommunityBySearch& team);
    void SetEmblemShown(bool isShown);

    Ref<Text> _detail; ///< the line below the name

private:
    void ShowEmblem(const ServerCommunityBySearch* team);

    Ref<Text> _place, _nameText, _score;
    std::vector<Ref<Object>> _medals;
    Ref<Object> _ownBack;
    Ref<UserProfileView> _profileView;
    Ref<Image> _emblem;
};
