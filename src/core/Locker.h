#pragma once

#include "engine/core/Observable.h"
#include "engine/scene/Object.h"

#include <string>
#include <vector>

class Locker;

/// Locks the player's input under a key until this object is released or destroyed. As a local variable of a
/// coroutine, the object also ends its lock when the coroutine fails or is destroyed.
class LockHold {
public:
    LockHold() = default;
    LockHold(Locker* locker, std::string key);
    LockHold(LockHold&& other) noexcept;
    LockHold& operator=(LockHold&& other) noexcept;
    ~LockHold() { Release(); }
    void Release();

private:
    Ref<Locker> _locker;
    std::string _key;
};

/// Blocks the player's touches while something runs that must not be interrupted. Every lock has a key, and
/// input is free when no key is locked. While input is locked, the component's object covers the interface
/// and catches the touches.
class Locker : public Component {
    COMPONENT(Locker, Component)
public:
    static inline bool ENABLE_LOG = true;

    /// Locks input for as long as the returned object exists. Does nothing if there is no HUD.
    ///
    ///     const LockHold lock = Locker::Hold("Shuffle");
    [[nodiscard]] static LockHold Hold(std::string key);

    /// Frees the player's input for as long as this object exists, whatever keys are locked. The keys take
    /// effect again afterwards.
    class Suspension {
    public:
        explicit Suspension(Locker* locker);
        Suspension(const Suspension&) = delete;
        ~Suspension();

    private:
        const Ref<Locker> _locker;
    };

    Observable<bool> IsLocked;

    /// Locks input under this key. If the key is locked several times, `Unlock` ends only one of these locks.
    void Lock(const std::string& key);
    void Lock(const std::vector<std::string>& keys);
    void LockOnce(const std::string& key);
    void LockOnce(const std::vector<std::string>& keys);
    void Unlock(const std::string& key);
    void UnlockAll(const std::string& key);
    void ClearAllLocks();

    bool IsLockedByKey(const std::string& key) const;
    std::vector<std::string> GetAllLocks() const { return _lockedByKey; }
    std::string GetAllLocksString() const;

    void OnCreated() override;

private:
    void Log(const char* what, const std::string& key) const;
    void LogAll() const;
    void Update();

    std::vector<std::string> _lockedByKey;
    int _suspensions = 0;
};
