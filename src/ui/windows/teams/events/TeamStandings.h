#pragma once
#include "config/items/ItemCount.h"
#include "events/EventRatingData.h"
#include "ui/framework/controls/lists/KeyedList.h"
#include "ui/windows/ratings/RankedRow.h"

class ItemCountView;
class ScrollRect;
class TextHolder;
class UserCommunityEvent;

/// One line of a team's event: a member, or else a team.
struct TeamStanding {
    int Place = 0, Score = 0;
    Keep<UserData> Player;
    ServerCommunityBySearch Team;
    EventParticipantStatus Status = EventParticipantStatus::Play;
    std::optional<ItemCount> Reward;
    std::string RewardHint; ///< the key of what a tap on the reward says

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

/// The ranking of the team chest, and both rankings of the team battle. A row stays with its player when
/// players overtake each other. A divider stands above players without points, and one above those who stay
/// out. While the player's own row lies further down, a copy of that row stays at the lower edge.
class TeamStandings final : public Component {
    COMPONENT(TeamStandings, Component)
public:
    /// The dividers' keys begin with `keyPrefix`.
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
