#pragma once

#include "ui/framework/controls/lists/KeyedList.h"
#include "ui/windows/events/common/ParticipantView.h"

/// The base of the rows in a RankingList. The derived class decides how a row shows the prize.
class RankingRow : public ParticipantView {
    COMPONENT(RankingRow, ParticipantView)
public:
    void UpdateView(const EventUserData& line, const std::vector<ItemCount>& prize);

protected:
    virtual void ShowPrize(int place, const std::vector<ItemCount>& prize) = 0;
};

/// A scrolling list of the players in a cup or league, in the order of their places. The current player's row
/// always stays in sight (StickyScrollController).
class RankingList final : public Component {
    COMPONENT(RankingList, Component)
public:
    using PrizeOf = std::function<std::vector<ItemCount>(int place)>;
    enum class Players { ShownOnce, ShownAnew };
    /// Shows the players, or updates the list. A row that exists already gets a new name, picture and team
    /// only with `Players::ShownAnew`.
    void Show(const EventRatingData& rating, const PrizeOf& prizeOf, Players players = Players::ShownOnce);

private:
    RankingRow* PinnedRow(RankingRow* own);

    Ref<RankingRow> _row;
    Ref<Object> _txtNotFound;
    KeyedList<RankingRow> _rows;
};
