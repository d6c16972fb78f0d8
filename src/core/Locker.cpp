/*
 * Keeps a list of lock keys, in which a key can stand several times, and a count of suspensions.
 * Each change to either ends in `Update`, which alone decides whether input is locked and switches
 * the covering object. `LockHold` and `Suspension` tie a lock or a pause to the lifetime of an
 * object.
 */
#include "core/Locker.h"

#include "core/Game.h"
#include "core/Util.h"
#include "core/Utils.h"
#include "engine/core/Log.h"

#include <algorithm>

COMPONENT_FIELDS(Locker);

namespace {
std::string Joined(const std::vector<std::string>& keys, char between) {
    std::string text;
    // The separator is added only once there is text before it: "a" and "b" with ',' give "a,b".
    for (const std::string& key : keys) (text += text.empty() ? "" : std::string(1, between)) += key;
    return text;
}
} // namespace

LockHold::LockHold(Locker* locker, std::string key)
    : _locker(locker)
    , _key(std::move(key)) {
    if (_locker) _locker->Lock(_key);
}

LockHold::LockHold(LockHold&& other) noexcept
    : _locker(std::exchange(other._locker, nullptr))
    , _key(std::move(other._key)) {}

LockHold& LockHold::operator=(LockHold&& other) noexcept {
    if (this == &other) return *this;
    // Ends the lock held so far. Its key would otherwise stay in the list with no holder to remove
    // it.
    Release();
    _locker = std::exchange(other._locker, nullptr);
    _key = std::move(other._key);
    return *this;
}

void LockHold::Release() {
    // Clearing the pointer first makes a second call do nothing. A repeated `Unlock` could end
    // another holder's lock under the same key.
    if (Locker* locker = std::exchange(_locker, nullptr)) locker->Unlock(_key);
}

Locker::Suspension::Suspension(Locker* locker)
    : _locker(locker) {
    if (!_locker) return;
    ++_locker->_suspensions;
    _locker->Update();
}

Locker::Suspension::~Suspension() {
    if (!_locker) return;
    --_locker->_suspensions;
    _locker->Update();
}

LockHold Locker::Hold(std::string key) {
    return LockHold(Game::Locker, std::move(key));
}

void Locker::Lock(const std::string& key) {
    _lockedByKey.push_back(key);
    Log("Lock", key);
    Update();
}

void Locker::Lock(const std::vector<std::string>& keys) {
    if (keys.empty()) return;
    _lockedByKey.insert(_lockedByKey.end(), keys.begin(), keys.end());
    LogAll();
    Update();
}

void Locker::LockOnce(const std::string& key) {
    if (!Util::Has(_lockedByKey, key)) Lock(key);
}

void Locker::LockOnce(const std::vector<std::string>& keys) {
    if (keys.empty()) return;
    for (const std::string& key : keys) Utils::AddOnce(_lockedByKey, key);
    LogAll();
    Update();
}

void Locker::Unlock(const std::string& key) {
    // Removes one entry at most: after two locks under "Shuffle", one is left and input stays
    // locked. An unknown key changes nothing.
    const auto held = std::ranges::find(_lockedByKey, key);
    if (held != _lockedByKey.end()) _lockedByKey.erase(held);
    Log("Unlock", key);
    Update();
}

void Locker::UnlockAll(const std::string& key) {
    std::erase(_lockedByKey, key);
    Log("UnlockAll", key);
    Update();
}

void Locker::ClearAllLocks() {
    _lockedByKey.clear();
    Update();
}

bool Locker::IsLockedByKey(const std::string& key) const {
    return !key.empty() && Util::Has(_lockedByKey, key);
}

std::string Locker::GetAllLocksString() const {
    return Joined(_lockedByKey, ' ');
}

void Locker::OnCreated() {
    // `Update` acts only on a change, so the object's first state must be set here.
    Owner()->SetActive(IsLocked);
}

void Locker::Log(const char* what, const std::string& key) const {
    if (ENABLE_LOG) LogMessage(std::string(what) + " " + key + " " + std::to_string(_lockedByKey.size()));
}

void Locker::LogAll() const {
    LogMessage("MultyLock " + Joined(_lockedByKey, ',') + " " + std::to_string(_lockedByKey.size()));
}

void Locker::Update() {
    // With one key and two suspensions, input stays free until both suspensions have ended.
    const bool locked = !_lockedByKey.empty() && _suspensions == 0;
    if (locked == IsLocked) return;
    // Comes before `IsLocked` changes, so its subscribers find the object already switched.
    Owner()->SetActive(locked);
    IsLocked = locked;
}
