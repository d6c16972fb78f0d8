/*
 * Fills a ranking with one row per player and keeps a pinned copy of the current player's row in
 * step with it. Rows are keyed by user id, and a row and its copy go through the same update.
 */
#include "ui/windows/events/common/RankingList.h"

#include "engine/ui/Text.h"
#include "profile/UserData.h"
#include "ui/windows/events/common/StickyScrollController.h"

COMPONENT_FIELDS(RankingRow);
COMPONENT_FIELDS(RankingList, FIELD(_row).Optional(), FIELD(_txtNotFound));

void RankingRow::UpdateView(const EventUserData& line, const std::vector<ItemCount>& prize) {
    _score->Set(std::to_string(line.Scores));
    ShowPlace(line.Place, true);
    ShowPrize(line.Place, prize);
}

void RankingList::Show(const EventRatingData& rating, const PrizeOf& prizeOf, Players players) {
    const std::vector<EventUserData> lines = rating.GetUsers();
    _txtNotFound->SetActive(lines.empty());
    const auto show = [&](RankingRow* row, const EventUserData& line, bool isNew) {
        RankingRow* pinned = line.User->IsCurrent() ? PinnedRow(row) : nullptr;
        for (RankingRow* view : {row, pinned}) {
            if (!view) continue;
            // A new pinned copy is made before the row is filled, so it needs ShowPlayer as well.
            if (isNew || players == Players::ShownAnew) view->ShowPlayer(line, rating);
            view->UpdateView(line, prizeOf(line.Place));
        }
    };
    _rows.Update(_row.Get(), lines, [](const EventUserData& line) { return line.User->Uid(); }, show);
}

RankingRow* RankingList::PinnedRow(RankingRow* own) {
    // The mark must come first, because Element() searches for it and makes the copy when it finds
    // it.
    own->Owner()->GetOrAdd<StickyScrollElement>();
    auto* sticky = Get<StickyScrollController>();
    return sticky->Element() ? sticky->Clone()->Get<RankingRow>() : nullptr;
}
