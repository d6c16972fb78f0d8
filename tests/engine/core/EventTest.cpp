/*
 * Exercises Event and Observable by letting listeners append words to a Hearer's text, which each
 * expectation then takes and compares whole. The exact string thus proves who was told, how often
 * and in which order. Listeners end themselves and others, add new ones, raise again, throw, or
 * destroy the very object that is calling them.
 */
#include "engine/core/Observable.h"

#include <gtest/gtest.h>
#include <string>

namespace {
struct Hearer : Counted {
    std::string text;
    void Hear(int value) { text += std::to_string(value) + " "; }
    void Finish() { End(); }
    // Empties the text as it returns it, so the next expectation sees only what was heard since.
    std::string Take() { return std::exchange(text, ""); }
};
} // namespace

TEST(Event, ListenersMayDoAnythingWhileItIsRaised) {
    const auto diary = Make<Hearer>(), mortal = Make<Hearer>();
    auto event = std::make_unique<Event<int>>();
    Subscription first, later;
    first = event->Add(diary, [&](int value) {
        diary->text += "first ";
        first.End();
        later.End();
        mortal->Finish();
        // Added during Raise(1), this listener is passed over by that round but heard by the
        // nested Raise(2), which begins later. The nested round finishes first, hence "2 new"
        // before "1"; "later" and "gone" ended before their turn in either.
        event->Add(diary, [&](int) { diary->text += "new "; });
        if (value < 2) event->Raise(value + 1);
    });
    later = event->Add(diary, [&](int) { diary->text += "later "; });
    event->Add(mortal, [&](int) { diary->text += "gone "; });
    event->Add(diary.Get(), &Hearer::Hear);
    event->Raise(1);
    EXPECT_EQ(diary->Take(), "first 2 new 1 ");

    // The event dies in the middle of its own round, yet the listener after this one must still be
    // called.
    event->Add(diary, [&](int) { event.reset(); });
    event->Add(diary, [&](int) { diary->text += "still told"; });
    event->Raise(3);
    EXPECT_EQ(diary->Take(), "3 new still told");
}

TEST(Event, WhatAListenerThrowsReachesWhoeverRaisedIt) {
    const auto diary = Make<Hearer>();
    Event<int> event;
    Subscription broken = event.Add([](int) { throw std::runtime_error("broken"); });
    event.Add(diary.Get(), &Hearer::Hear);
    EXPECT_THROW(event.Raise(1), std::runtime_error);
    EXPECT_EQ(diary->Take(), "");
    broken.End();
    event.Raise(2);
    EXPECT_EQ(diary->Take(), "2 ");
}

TEST(Event, EndedListenersDoNotPileUpWhileNobodyRaisesIt) {
    const auto diary = Make<Hearer>();
    const auto held = std::make_shared<int>();
    Event<> event;
    // Each listener holds a copy of the pointer, so the use count shows how many ended ones are
    // still stored. A few may wait for cleaning up, but not all 1000.
    for (int i = 0; i < 1000; ++i) event.Add(diary, [held] {}).End();
    EXPECT_LT(held.use_count(), 20);
}

TEST(Event, WhatAnEndedListenerHeldMayAddOthersAsItGoes) {
    const auto diary = Make<Hearer>();
    Event<> event;
    for (int i = 0; i < 40; ++i) {
        // The deleter runs when the last copy goes, which may be while the event is clearing out
        // ended listeners, and adds nine more at that moment.
        const std::shared_ptr<int> held(new int, [&](int* last) {
            delete last;
            for (int more = 0; more < 9; ++more) event.Add(diary, [&] { diary->text += "."; });
        });
        event.Add(diary, [held] {}).End();
    }
    event.Raise();
    // What the first round tells is dropped, since listeners may still be added during it. The
    // second must reach all 40 * 9 = 360.
    diary->Take();
    event.Raise();
    EXPECT_EQ(diary->Take(), std::string(40 * 9, '.'));
}

TEST(Observable, ChangesThatAnswerAChangeAreHeardByAllInOrder) {
    const auto diary = Make<Hearer>(), newcomer = Make<Hearer>();
    auto value = std::make_unique<Observable<int>>(0);
    value->SubscribeChanges(diary, [&](int now) {
        if (now == 1) {
            *value = 2;
            *value = 3;
            // The value is 3 already, though the others are still being told 1. The newcomer hears
            // 3 at once and must not hear the waiting changes to 2 and 3 again.
            value->Subscribe(newcomer, [&](int present) { newcomer->Hear(present); });
        }
        if (now == 3) value.reset();
    });
    value->SubscribeChanges(diary, [&](int now) { diary->Hear(now); });
    *value = 1;
    EXPECT_EQ(diary->Take(), "1 2 3 ");
    EXPECT_EQ(newcomer->Take(), "3 ") << "it was 3 already";
}

TEST(Observable, WhatASubscriberThrowsKeepsNobodyFromHearingEachChange) {
    const auto diary = Make<Hearer>();
    Observable<int> value(0);
    value.SubscribeChanges(diary, [&](int now) {
        if (now == 2) return;
        value = 2;
        throw std::runtime_error("broken");
    });
    value.SubscribeChanges(diary, [&](int now) { diary->Hear(now); });
    // Unlike with Event, a throw here doesn't cut off the later subscribers: both 1 and 2 are
    // delivered before the exception reaches the assignment.
    EXPECT_THROW(value = 1, std::runtime_error);
    EXPECT_EQ(diary->Take(), "1 2 ");
}

TEST(Observable, TellsThePresentValueThenChanges) {
    const auto diary = Make<Hearer>();
    const auto hear = [&](int value) { diary->Hear(value); };
    Observable<int> value(1);
    value.Subscribe(diary, hear);
    value.SubscribeChanges(diary, hear);
    EXPECT_EQ(diary->Take(), "1 ");
    value = 1;
    EXPECT_EQ(diary->Take(), "");
    value = 2;
    EXPECT_EQ(diary->Take(), "2 2 ");
    // An equal value is not sent by assignment, but SetAndSend sends it regardless.
    value.SetAndSend(2);
    EXPECT_EQ(diary->Take(), "2 2 ");
    value.End();
    value = 3;
    EXPECT_EQ(diary->Take(), "");
}
