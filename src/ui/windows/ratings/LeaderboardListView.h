#pragma once
#include "engine/ui/RecyclingList.h"
#include "events/ratings/GlobalRating.h"

class LeaderboardModeSelector;
class LeaderboardPlayerItemView;
class Loader;

/// A leaderboard that asks for its pages as it is scrolled, always one ahead of the reader. Opened again
/// soon, it shows what the game holds and leaves the server alone.
class LeaderboardListView : public Component, public RowSource {
    COMPONENT(LeaderboardListView, Component)
public:
    static constexpr int PAGE_ITEM_COUNT = 50;

    void Show();
    /// Without force, only when the last answer is old enough: else the game's own rows are shown again.
    Promise<> LoadPage(int page, bool force);

    void OnCreated() override;
    void OnEnabled() override;

protected:
    virtual bool IsOfTeams() const = 0;
    /// Takes all that the game holds of this mode. False when the last page has brought nobody new.
    virtual bool TakeItems() = 0;
    /// The rows have moved or changed.
    virtual void OnRowsChanged() {}
    bool IsWorld() const;

    Ref<RecyclingList> _list;

private:
    struct ModeState {
        bool isInProcess = false;
        std::int64_t lastRequestTime = 0;
        std::optional<int> nextPage = 1; ///< until all pages are there
    };

    /// An answer for the mode that is shown.
    void ProcessData(int page, bool needCheckNewPages);
    void ExplainEmptiness(const Failure& why);
    void OnScrolled();

    Ref<LeaderboardModeSelector> _modeSelector;
    Ref<Object> _notFound;
    Ref<Loader> _loader;
    ModeState _modes[2];   ///< the country, the world
    Subscription _nextTry; ///< of a list that is still empty
};

/// While the player's own row lies further down, a copy of it stays at the lower edge.
class LeaderboardPlayers final : public LeaderboardListView {
    COMPONENT(LeaderboardPlayers, LeaderboardListView)
public:
    int GetItemCount() override { return static_cast<int>(_items.size()); }
    void SetCell(Object* cell, int index) override;

private:
    bool IsOfTeams() const override { return false; }
    bool TakeItems() override;
    void OnRowsChanged() override;

    Ref<LeaderboardPlayerItemView> _pinnedRow;
    GlobalRating::UserPages::Entries _items;
    std::optional<int> _ownIndex;
};

class LeaderboardTeams final : public LeaderboardListView {
    COMPONENT(LeaderboardTeams, LeaderboardListView)
public:
    int GetItemCount() override { return static_cast<int>(_items.size()); }
    void SetCell(Object* cell, int index) override;

private:
    bool IsOfTeams() const override { return true; }
    bool TakeItems() override;

    GlobalRating::TeamPages::Entries _items;
};
