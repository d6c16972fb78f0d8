#pragma once
#include "engine/ui/RecyclingList.h"
#include "events/ratings/GlobalRating.h"

class LeaderboardModeSelector;
class LeaderboardPlayerItemView;
class Loader;

/// A ranking that requests further pages from the server while the player scrolls.
class LeaderboardListView : public Component, public RowSource {
    COMPONENT(LeaderboardListView, Component)
public:
    static constexpr int PAGE_ITEM_COUNT = 50;

    void Show();
    /// Requests a page from the server and shows it. Without `force`, the request may be skipped if the last
    /// one was recent.
    Promise<> LoadPage(int page, bool force);

    void OnCreated() override;
    void OnEnabled() override;

protected:
    virtual bool IsOfTeams() const = 0;
    /// Takes over all rows that are known for the selected mode, world or country. False if the last page has
    /// brought no new ones.
    virtual bool TakeItems() = 0;
    /// Called when the rows have been scrolled or replaced.
    virtual void OnRowsChanged() {}
    bool IsWorld() const;

    Ref<RecyclingList> _list;

private:
    struct ModeState {
        bool isInProcess = false;
        std::int64_t lastRequestTime = 0;
        std::optional<int> nextPage = 1; ///< empty when no further page is to be requested
    };

    /// Shows the rows that have come for the selected mode, and decides whether there are further pages.
    void ProcessData(int page, bool needCheckNewPages);
    void ExplainEmptiness(const Failure& why);
    void OnScrolled();

    Ref<LeaderboardModeSelector> _modeSelector;
    Ref<Object> _notFound;
    Ref<Loader> _loader;
    ModeState _modes[2];   ///< first for the country, then for the world
    Subscription _nextTry; ///< requests the list again if it is empty after a failure
};

/// The ranking of players. While the player's own row is further down, a copy of it stays at the lower edge.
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
