#pragma once

#include "events/UserEventScheduled.h"
#include "net/records/ServerEventData.h"

/// Lists the events of one family, such as the races. Each type of event in the server's timetable has one
/// object at most. A derived class lists its kinds of events:
///
///     GlobalRaces::GlobalRaces()
///         : GlobalEventScheduled({KindOf<UserEventTipRace, &ServerRaces::Tip>("tip"), …}) {}
template <class TEvent, class TData, class TItem = ServerScheduleItem>
class GlobalEventScheduled : public Counted {
public:
    OrderedMap<std::string, Keep<TEvent>> All; ///< the events by their types
    Event<> Updated;

    /// The first event that the player has joined, or that is available; null if there is none.
    TEvent* Current() const {
        for (const auto& [type, event] : All)
            if (event->IsInited() || event->IsAvailable()) return event;
        return nullptr;
    }

    void Update(const TData* data) {
        if (!data) return;
        if (data->Schedule) UpdateSchedules(data->Schedule);
        OnDataUpdate(*data);
        Updated.Raise();
    }

    void UpdateSchedules(std::vector<TItem> schedules) {
        serverSchedules = std::move(schedules);
        ChooseSchedules();
    }

    /// The first entry of the timetable with this type that runs now, and whose level the player has reached;
    /// null if there is none.
    const TItem* HasScheduleCanJoin(const std::string& type) const {
        for (const TItem& item : serverSchedules)
            if (item.Type == type && item.IsActive() && item.HaveLevel() && ValidateScheduleCanJoin(item))
                return &item;
        return nullptr;
    }

    /// Creates an event of this type. Null if this family of events has no such type.
    Keep<TEvent> CreateEvent(const std::string& type) const {
        const auto kind = std::ranges::find(_kinds, type, &EventKind::type);
        return kind == _kinds.end() ? nullptr : kind->make();
    }

    virtual void Dispose() {
        while (!All.Empty()) Drop(All.At(0).first);
        serverSchedules.clear();
        Updated.RemoveAll();
    }

protected:
    struct EventKind {
        std::string type;
        Keep<TEvent> (*make)();
        const ServerEventData* (*record)(const TData&);
    };
    template <class T, auto Record>
    static EventKind KindOf(std::string type) {
        return {std::move(type), []() -> Keep<TEvent> { return Make<T>(); },
                [](const TData& data) -> const ServerEventData* { return (data.*Record).Get(); }};
    }
    explicit GlobalEventScheduled(std::vector<EventKind> kinds)
        : _kinds(std::move(kinds)) {}

    virtual bool ValidateScheduleCanJoin(const TItem& item) const { return true; }
    /// True if the player no longer takes part in the event, and this entry of the timetable needs a new
    /// object.
    virtual bool IsSpent(const TEvent& event, const TItem& item) const {
        return event.IsDisposed && event.ScheduleId != item.Id;
    }
    /// True if the object of an event is dropped when a record says that the player has left the event.
    virtual bool DropsEndedEvents() const { return true; }

    virtual void OnDataUpdate(const TData& data) {
        for (const EventKind& kind : _kinds)
            if (const ServerEventData* record = kind.record(data)) UpdateUserEvent(kind.type, *record);
    }

    virtual void UpdateUserEvent(const std::string& type, const ServerEventData& record) {
        const Keep<TEvent> event = All.Get(type);
        if (!event) return;
        static_cast<UserEventScheduled*>(event)->Update(record);
        if (record.Id.value_or(1) >= 1) return;
        if (DropsEndedEvents()) Drop(type);
        ChooseSchedules();
    }

    virtual void AddNewEvent(int id, const std::string& type) {
        const Keep<TEvent> event = CreateEvent(type);
        if (!event) return;
        if (const Keep<TEvent> former = std::exchange(All[type], event)) former->Free();
    }

    void Drop(std::string type) {
        const Keep<TEvent> event = All.Get(type);
        if (All.Remove(type)) event->Free();
    }

    /// Assigns an entry of the timetable to each type of event: the one that HasScheduleCanJoin finds, or
    /// else the first one.
    void ChooseSchedules() {
        std::vector<TItem> chosen;
        for (const TItem& first : serverSchedules) {
            if (std::ranges::count(chosen, first.Type, &TItem::Type)) continue;
            const TItem* joinable = HasScheduleCanJoin(first.Type);
            chosen.push_back(joinable ? *joinable : first);
        }
        for (const TItem& item : chosen) {
            const Keep<TEvent> known = All.Get(item.Type);
            if (!known || IsSpent(*known, item)) AddNewEvent(item.Id, item.Type);
            if (const Keep<TEvent> event = All.Get(item.Type)) event->UpdateSchedule(item);
        }
    }

    std::vector<TItem> serverSchedules;

private:
    const std::vector<EventKind> _kinds;
};
