#pragma once

#include "core/PopupData.h"
#include "core/Service.h"
#include "engine/core/Callback.h"
#include "engine/core/Event.h"
#include "engine/core/Promise.h"

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class AbstractWindow;

/// Supplies WindowsQueueController with the offers and events that it may show. This base class has none.
class PopupSources : public Counted {
public:
    virtual PopupData* TeamBattle() const { return nullptr; }
    virtual PopupData* TeamChest() const { return nullptr; }
    /// The cup that is running, or one that is over and must still be ended.
    virtual PopupData* Cup() const { return nullptr; }
    /// The offers and events of this type.
    virtual std::vector<PopupData*> Offers(std::string_view type) const { return {}; }
    /// The offer "frnd3", which rewards inviting friends. Null if the offer is not running, or if the player
    /// has taken a reward of it.
    virtual PopupData* InviteFriends() const { return nullptr; }
    virtual PopupData* SoftUpdate() const { return nullptr; }

    struct Race {
        PopupData* event = nullptr;
        bool isAvailable = false;
        bool isInited = false; ///< true if the player has joined the race
        bool isCompleted = false;
        bool isCoolingDown = false; ///< true while the player must wait before racing again
    };
    virtual Race CurrentRace() const { return {}; }

    /// Raised when an offer or event gets an icon in the menu.
    Event<PopupData*> IconAdded;
};

/// Opens windows by itself in the menu, one after another. Windows of offers and events wait until the player
/// is on the menu's main tab. The remaining entries are dropped when WindowsController::WindowSomeAction is
/// raised for one of these windows, and when a tutorial begins. They stay when a level begins.
class WindowsQueueController : public Counted {
public:
    static constexpr const char* TAG = "[WindowsQueueController] ";

    Service<PopupSources> Sources;
    /// The promise of the queue's latest run. Resolved when that run has ended.
    Promise<> QueueDeferred = Promise<>::Pending();

    /// Adds the entries for offers and events. Called whenever the game has been loaded.
    void Init();
    /// Runs the queue. Resolved when the queue is empty or was dropped. Rejected if the queue can't run now,
    /// mostly because a tutorial or a level is running.
    Promise<> Check();

    using Entry = Callback<Promise<>()>;
    void AddToQueue(Entry func, const std::string& name) { Add({std::move(func), name, false}); }
    /// Adds an entry that opens a window. `open` may return null if the window is refused.
    void AddToQueue(Callback<const AbstractWindow*()> open, const std::string& name) {
        AddToQueue(Entry(nullptr, [open] { return EndOf(open()); }), name);
    }
    void RemoveFromQueue(const std::string& name);
    void ClearQueue(const std::string& key);
    void Free();
    void OnOfferIconAdd(PopupData* iconData);

    std::vector<std::string> Names() const;

private:
    struct Waiting {
        Entry run;
        std::string name;
        bool isForMainTab;
    };
    void Add(Waiting entry);
    static Promise<> EndOf(const AbstractWindow* window);
    Promise<> InternalCheck();
    /// Does what a tap on the icon of this offer or event does, if its window is due. Never resolved if
    /// WindowsController::WindowSomeAction is raised for that window.
    Promise<> Show(Ref<PopupData> data);
    Promise<> WaitForWindow(Ref<PopupData> data);
    PopupData* DueRace(std::string_view type) const;
    PopupData* FirstDueOffer(std::string_view type) const;
    void OnWindowOpened(AbstractWindow* window);
    void OnWindowClosed(AbstractWindow* window);
    void OnWindowAction(AbstractWindow* window);
    void StopWatching();

    std::vector<Waiting> _queue;
    bool _started = false;

    /// The offer or event that the running entry shows.
    Ref<PopupData> _shown;
    Promise<> _shownEnd;
    Subscription _closed;
    Subscription _acted;
    Subscription _iconAdded;
    Subscription _opened;
};
