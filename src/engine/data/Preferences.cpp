/*
 * Keeps one store of preferences in memory and writes it to a JSON file on Flush. All access goes
 * through Present, which loads the store on first use and again when the persistent folder's path
 * changes. Setting and deleting only alter the map and mark the store as changed. A store whose
 * file couldn't be opened still works in memory, but Flush refuses to write it.
 */
#include "engine/data/Preferences.h"

#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/data/Json.h"

#include <limits>
#include <map>
#include <variant>

namespace {
using Value = std::variant<std::int32_t, std::string>;

struct Store {
    std::string path;
    std::map<std::string, Value> values;
    bool changed = false;
    bool isClosed = false; ///< the file may exist, but can't be opened

    explicit Store(std::string file)
        : path(std::move(file)) {
        try {
            Read(Files::ReadBytes(path));
        } catch (const FileError& error) {
            if (error.IsMissing()) return;
            LogError(error.what());
            isClosed = error.IsClosed();
            // A closed file may still hold good values, so it stays in place, and `isClosed` keeps
            // Flush from writing over it.
            if (!isClosed) Files::PutAside(path);
        }
    }

    void Read(const std::string& text) {
        std::string fault;
        const Json all = Json::Parse(text, fault);
        if (!all.IsMap()) {
            LogError("Broken preferences " + path + ":" + (fault.empty() ? "1:1: no object" : fault));
            Files::PutAside(path); // renames the broken file, because the next flush would write over it
            return;
        }
        using Number = std::numeric_limits<std::int32_t>;
        // Other kinds of values and integers beyond 32 bits are passed over, so the next written
        // file lacks them.
        for (const auto& [key, value] : all.Members()) {
            if (value.IsText()) values[key] = value.Text();
            if (value.IsInteger() && value.Integer() >= Number::min() && value.Integer() <= Number::max())
                values[key] = static_cast<std::int32_t>(value.Integer());
        }
    }

    std::string Written() const {
        Json all = Json::Map();
        for (const auto& [key, value] : values)
            std::visit([&, &name = key](const auto& one) { all.Set(name, one); }, value);
        return all.Print();
    }
};

std::unique_ptr<Store> present;

/// The preferences of the present persistent folder. Reads their file if they aren't in memory.
Store& Present() {
    std::string path = Folders::Persistent() + "/preferences.json";
    // A store for another path replaces the present one, together with its unwritten changes.
    if (!present || present->path != path) present = std::make_unique<Store>(std::move(path));
    return *present;
}

template <class T>
const T* Find(const std::string& key) {
    const auto& values = Present().values;
    const auto found = values.find(key);
    // Gives null for an unknown key and also for a value of the other type, so both lead to the
    // caller's `missing`.
    return found == values.end() ? nullptr : std::get_if<T>(&found->second);
}

void Set(const std::string& key, Value value) {
    Store& store = Present();
    // Passes `value` as a copy, because it is still needed for the comparison and the move below.
    const auto [place, isNew] = store.values.try_emplace(key, value);
    if (!isNew && place->second == value) return; // an equal value is no reason to write the file again
    place->second = std::move(value);
    store.changed = true;
}
} // namespace

bool Preferences::Has(const std::string& key) {
    return Present().values.contains(key);
}

std::int32_t Preferences::GetNumber(const std::string& key, std::int32_t missing) {
    const auto* value = Find<std::int32_t>(key);
    return value ? *value : missing;
}

std::string Preferences::GetText(const std::string& key, const std::string& missing) {
    const auto* value = Find<std::string>(key);
    return value ? *value : missing;
}

void Preferences::SetNumber(const std::string& key, std::int32_t value) {
    Set(key, value);
}
void Preferences::SetText(const std::string& key, std::string value) {
    Set(key, std::move(value));
}

void Preferences::Delete(const std::string& key) {
    if (Present().values.erase(key)) Present().changed = true;
}

void Preferences::Forget() {
    present.reset();
}

bool Preferences::IsClosed() {
    // Only a closed store is dropped, so that the next Present reads the file again. An open one
    // keeps its changes.
    if (Present().isClosed) present.reset();
    return Present().isClosed;
}

bool Preferences::Flush() {
    Store& store = Present();
    // Comes before the check for a closed file: with nothing to write, Flush succeeds even then.
    if (!store.changed) return true;
    if (store.isClosed) return false;
    try {
        Files::MakeFolder(Folders::Persistent());
        Files::WriteBytes(store.path, store.Written());
    } catch (const FileError& error) {
        LogError(error.what());
        return false;
    }
    // Reached only after a successful write, so a failed Flush is tried in full the next time.
    store.changed = false;
    return true;
}
