#pragma once

#include "ui/framework/controls/lists/KeyedList.h"
#include "ui/windows/events/common/ParticipantView.h"

/// One line of a RankingList. Its kinds differ in how they show the prize.
class RankingRow : public ParticipantView {
    COMPONENT(RankingRow, ParticipantView)
public:
    void UpdateView(const EventUserData& line, const std::vector<ItemCount>& prize);

protected:
    virtual void ShowPrize(int place, const std::vector<ItemCount>& prize) = 0;
};

/// The players of a room in the order of their places, to be scrolled; the player's own line stays in
/// sight by a StickyScrollController. The template is Events/Ranking, with a RankingRow called "Row" put in.
class RankingList final : public Component {
    COMPONENT(RankingList, Component)
public:
    using PrizeOf = std::function<std::vector<ItemCount>(int place)>;
    enum class Players { ShownOnce, ShownAnew };
    /// Also for each change: rows move, come and go, and the list stays where it was scrolled to. Names,
    /// faces and teams follow only if they are to be shown anew.
    void Show(const EventRatingData& rating, const PrizeOf& prizeOf, Players players = Players::ShownOnce);

private:
    RankingRow* PinnedRow(RankingRow* own);

    Ref<RankingRow> _row;
    Ref<Object> _txtNotFound;
    KeyedList<RankingRow> _rows;
};
