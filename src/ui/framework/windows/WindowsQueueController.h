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

/// Where the queue finds the offers and events that its standing entries are about. Without one there is
/// nothing to show.
class PopupSources : public Counted {
public:
    virtual PopupData* TeamBattle() const { return nullptr; }
    virtual PopupData* TeamChest() const { return nullptr; }
    /// The cup that runs, or the one that must be brought to its end.
    virtual PopupData* Cup() const { return nullptr; }
    /// The player's offers of one kind, in their stored order.
    virtual std::vector<PopupData*> Offers(std::string_view type) const { return {}; }
    /// The invitation of friends while it runs and isn't fulfilled.
    virtual PopupData* InviteFriends() const { return nullptr; }
    virtual PopupData* SoftUpdate() const { return nullptr; }

    struct Race {
        PopupData* event = nullptr;
        bool isAvailable = false;
        bool isInited = false; ///< the player has joined
        bool isCompleted = false;
        bool isCoolingDown = false; ///< the next one may not begin yet
    };
    virtual Race CurrentRace() const { return {}; }

    /// An icon appeared in the HUD.
    Event<PopupData*> IconAdded;
};

/// Shows the windows that come by themselves while the player is idle in the menu, one after another, each
/// when all others have closed and all rewards have landed. Those of offers and events wait until the player
/// is on the main tab. Entries have names, and each name waits only once. When the player acts in one of the
/// windows, or a tutorial begins, the rest is dropped.
class WindowsQueueController : public Counted {
public:
    static constexpr const char* TAG = "[WindowsQueueController] ";

    Service<PopupSources> Sources;
    /// The end of the present run, or of the last one.
    Promise<> QueueDeferred = Promise<>::Pending();

    /// Fills in the standing entries: at each start of the game.
    void Init();
    /// Runs the queue. Resolved when it has run empty or was dropped; rejected, with nothing changed, while a
    /// tutorial or a level runs or the game still loads.
    Promise<> Check();

    using Entry = Callback<Promise<>()>;
    void AddToQueue(Entry func, const std::string& name) { Add({std::move(func), name, false}); }
    /// The window may be null.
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
    /// Taps the icon; resolved when the window that it opened has closed, and all others too.
    Promise<> Show(Ref<PopupData> data);
    Promise<> WaitForWindow(Ref<PopupData> data);
    PopupData* DueRace(std::string_view type) const;
    PopupData* FirstDueOffer(std::string_view type) const;
    void OnWindowClosed(AbstractWindow* window);
    void OnWindowAction(AbstractWindow* window);
    void StopWatching();

    std::vector<Waiting> _queue;
    bool _started = false;

    /// What the running entry waits for.
    Ref<PopupData> _shown;
    Promise<> _shownEnd;
    Subscription _closed;
    Subscription _acted;
    Subscription _iconAdded;
};
