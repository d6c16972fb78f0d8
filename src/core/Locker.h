#pragma once

#include "engine/core/Observable.h"
#include "engine/scene/Object.h"

#include <string>
#include <vector>

class Locker;

/// Holds a key of the input lock for as long as it lives, whatever way its scope ends. As a variable of a
/// coroutine it lets go when the chain ends, fails, or is dropped.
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

/// Keeps the player's touches from the game while something runs that must not be interrupted. Each flow
/// holds the lock under a key of its own; input is free when no key is held. The component's object is a
/// shade over the interface, active only while locked.
class Locker : public Component {
    COMPONENT(Locker, Component)
public:
    static inline bool ENABLE_LOG = true;

    /// const LockHold lock = Locker::Hold("Shuffle"); holds nothing while there is no HUD.
    [[nodiscard]] static LockHold Hold(std::string key);

    /// While one lives, input is free whatever keys are held; they go on being taken and given back.
    class Suspension {
    public:
        explicit Suspension(Locker* locker);
        Suspension(const Suspension&) = delete;
        ~Suspension();

    private:
        const Ref<Locker> _locker;
    };

    Observable<bool> IsLocked;

    /// A key that is locked twice must be unlocked twice.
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
