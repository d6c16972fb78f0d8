#include "engine/data/Preferences.h"

#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Folders.h"

#include <cstdio>
#include <map>
#include <rapidjson/document.h>
#include <rapidjson/error/en.h>
#include <rapidjson/stringbuffer.h>
#include <rapidjson/writer.h>
#include <variant>

namespace {
using Value = std::variant<std::int32_t, std::string>;

struct Store {
    std::string path;
    std::map<std::string, Value> values;
    bool changed = false;

    explicit Store(std::string file)
        : path(std::move(file)) {
        if (!Files::Exists(path)) return;
        try {
            Read(Files::ReadBytes(path));
        } catch (const FileError& error) {
            LogError(error.what());
        }
    }

    void Read(const std::string& text) {
        rapidjson::Document document;
        document.Parse(text.data(), text.size());
        if (document.HasParseError() || !document.IsObject()) {
            const std::string reason =
                document.HasParseError() ? GetParseError_En(document.GetParseError()) : "No object";
            LogError("Broken preferences " + path + " at " + std::to_string(document.GetErrorOffset()) +
                     ": " + reason);
            std::rename(path.c_str(), (path + ".broken").c_str()); // the next flush would write over it
            return;
        }
        for (const auto& [key, value] : document.GetObject()) {
            if (value.IsInt()) values[{key.GetString(), key.GetStringLength()}] = value.GetInt();
            if (value.IsString())
                values[{key.GetString(), key.GetStringLength()}] =
                    std::string(value.GetString(), value.GetStringLength());
        }
    }

    std::string Written() const {
        rapidjson::StringBuffer buffer;
        rapidjson::Writer writer(buffer);
        writer.StartObject();
        for (const auto& [key, value] : values) {
            writer.Key(key.data(), static_cast<rapidjson::SizeType>(key.size()));
            if (const auto* text = std::get_if<std::string>(&value))
                writer.String(text->data(), static_cast<rapidjson::SizeType>(text->size()));
            else
                writer.Int(std::get<std::int32_t>(value));
        }
        writer.EndObject();
        return {buffer.GetString(), buffer.GetSize()};
    }
};

/// Read at first use, and again when another persistent folder was chosen.
Store& Present() {
    static std::unique_ptr<Store> store;
    std::string path = Folders::Persistent() + "/preferences.json";
    if (!store || store->path != path) store = std::make_unique<Store>(std::move(path));
    return *store;
}

template <class T>
const T* Find(const std::string& key) {
    const auto& values = Present().values;
    const auto found = values.find(key);
    return found == values.end() ? nullptr : std::get_if<T>(&found->second);
}

void Set(const std::string& key, Value value) {
    Store& store = Present();
    Value& place = store.values[key];
    store.changed = true;
    place = std::move(value);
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

bool Preferences::Flush() {
    Store& store = Present();
    if (!store.changed) return true;
    try {
        Files::MakeFolder(Folders::Persistent());
        Files::WriteBytes(store.path, store.Written());
    } catch (const FileError& error) {
        LogError(error.what());
        return false;
    }
    store.changed = false;
    return true;
}
