#pragma once
#include "config/items/ItemCount.h"
#include "events/EventRatingData.h"
#include "ui/framework/controls/lists/KeyedList.h"
#include "ui/windows/ratings/RankedRow.h"

class ItemCountView;
class ScrollRect;
class TextHolder;
class UserCommunityEvent;

/// The data of a row in the ranking of a team event. The row is about a member if `Player` is set, else about
/// a team.
struct TeamStanding {
    int Place = 0, Score = 0;
    Keep<UserData> Player;
    ServerCommunityBySearch Team;
    EventParticipantStatus Status = EventParticipantStatus::Play;
    std::optional<ItemCount> Reward;
    std::string RewardHint; ///< key of the text that a tap on the reward shows

    std::string Key() const { return Player ? Player->Uid() : "team " + std::to_string(Team.Id); }
    bool IsOwn() const;
};

class TeamStandingView final : public RankedRow {
    COMPONENT(TeamStandingView, RankedRow)
public:
    void Init(const TeamStanding& line);

private:
    Ref<ItemCountView> _reward;
};

/// A ranking of teams, or of the members of the player's team, in a team event. While the player must scroll
/// down to see their own row, a copy of it stays at the lower edge.
class TeamStandings final : public Component {
    COMPONENT(TeamStandings, Component)
public:
    /// Shows the members of the player's team. `keyPrefix` begins the keys of the dividers' texts, and
    /// `rewardHint` is the key of the text that a tap on a reward shows.
    void ShowMembers(const UserCommunityEvent& event, const std::string& keyPrefix,
                     const std::string& rewardHint);
    void Show(const std::vector<TeamStanding>& lines);
    void ScrollToTop();

    void OnCreated() override;

private:
    void CheckForHideMyItems();

    Ref<ScrollRect> _scroll;
    Ref<TeamStandingView> _rowTemplate, _pinnedRow;
    Ref<TextHolder> _zeroPointsDivider, _notParticipantDivider;
    Ref<Object> _notFound;
    KeyedList<TeamStandingView> _rows;
    Ref<TeamStandingView> _ownRow;
};
