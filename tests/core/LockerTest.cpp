/*
 * Treats the input lock as an ordered list of string keys, in which one key may be held several
 * times and input stays locked while a key is left. Keys are taken and returned directly, saved
 * and restored as a whole, or held by coroutines that give them back when they end.
 */
#include "core/Locker.h"
#include "GameTest.h"

#include <gmock/gmock.h>

class LockerTest : public GameTest {
protected:
    Locker& _locker = *Game::Locker;
};

TEST_F(LockerTest, InputIsFreeWhenEveryKeyIsBack) {
    std::string seen;
    _locker.IsLocked.SubscribeChanges(&_locker, [&](bool locked) { seen += locked ? "1" : "0"; });
    const auto expect = [&](bool locked) {
        EXPECT_EQ(_locker.IsLocked, locked);
        EXPECT_EQ(_locker.Owner()->Active(), locked);
    };
    expect(false);
    // Two holds less one leave one, so input stays locked until UnlockAll.
    _locker.Lock("a");
    _locker.Lock("a");
    _locker.Unlock("a");
    expect(true);
    _locker.UnlockAll("a");
    expect(false);
    _locker.LockOnce("b");
    // The second LockOnce adds nothing, so a single Unlock is enough.
    _locker.LockOnce("b");
    _locker.Unlock("b");
    expect(false);
    _locker.Unlock("never held");
    // Two locked periods give two pairs; repeated locks and an unknown key report no change.
    EXPECT_EQ(seen, "1010");
}

TEST_F(LockerTest, TheWholeLockCanBeSetAsideAndPutBack) {
    _locker.Lock("");
    EXPECT_FALSE(_locker.IsLockedByKey(""));
    _locker.Lock(std::vector<std::string>{"a", "b", "a"});
    const auto saved = _locker.GetAllLocks();
    _locker.ClearAllLocks();
    EXPECT_FALSE(_locker.IsLocked);
    _locker.Lock(saved);
    EXPECT_THAT(_locker.GetAllLocks(), testing::ElementsAre("", "a", "b", "a"));
    _locker.UnlockAll("");
    EXPECT_EQ(_locker.GetAllLocksString(), "a b a");
}

namespace {
Promise<> Flow(Promise<> step) {
    const LockHold lock = Locker::Hold("flow");
    co_await std::move(step);
}
} // namespace

TEST_F(LockerTest, AChainLetsGoHoweverItEnds) {
    auto first = Promise<>::Pending(), second = Promise<>::Pending(), third = Promise<>::Pending();
    Flow(first);
    Flow(second);
    Flow(third);
    EXPECT_EQ(_locker.GetAllLocks().size(), 3u);
    first.Resolve();
    second.Reject();
    EXPECT_EQ(_locker.GetAllLocks().size(), 1u);
    third = nullptr; // nobody can end it any more
    EXPECT_FALSE(_locker.IsLocked);
}

TEST_F(LockerTest, WithoutAHudNothingIsHeld) {
    Game::Locker = nullptr;
    // Hold goes through Game::Locker, while _locker still names the earlier one and shows that it
    // was left alone.
    const LockHold lock = Locker::Hold("flow");
    EXPECT_FALSE(_locker.IsLocked);
}
