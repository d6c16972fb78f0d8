#pragma once

#include "engine/core/TextForms.h"
#include "engine/time/Easing.h"

#include <vector>

/// A value that changes during a clip. Each key has a time, the value at that time, and the easing by which
/// the value goes there from the key before (by default InOutSine). Before the first key and after the last
/// the value is constant.
template <class T>
class Track {
public:
    struct Key {
        float time = 0;
        T value{};
        Easing::Name easing = Easing::InOutSine;
        bool operator==(const Key&) const = default;
    };

    Track() = default;
    explicit Track(std::vector<Key> keys)
        : _keys(std::move(keys)) {}

    bool Empty() const { return _keys.empty(); }
    float End() const { return _keys.empty() ? 0 : _keys.back().time; }
    const std::vector<Key>& Keys() const { return _keys; }

    /// The value at this time. The track must not be empty.
    T At(float time) const {
        std::size_t next = 0;
        while (next < _keys.size() && _keys[next].time <= time) ++next;
        if (next == 0 || next == _keys.size()) return _keys[next ? next - 1 : 0].value;
        const Key &a = _keys[next - 1], &b = _keys[next];
        return Between(a.value, b.value, Easing::At(b.easing, (time - a.time) / (b.time - a.time)));
    }
    /// The value of the last key up to this time, or else of the first key. Meant for values that can't be
    /// interpolated, such as pictures. The track must not be empty.
    const T& KeyAt(float time) const {
        std::size_t key = 0;
        while (key + 1 < _keys.size() && _keys[key + 1].time <= time) ++key;
        return _keys[key].value;
    }
    bool operator==(const Track&) const = default;

private:
    static float Between(float a, float b, float share) { return a + (b - a) * share; }
    static Vector2 Between(Vector2 a, Vector2 b, float share) { return a + (b - a) * share; }
    static Color Between(const Color& a, const Color& b, float share) { return Mix(a, b, share); }

    std::vector<Key> _keys;
};

/// Reads and writes a track as "0 1; 0.2 1.1; 0.35 1 OutQuad": the time and value of each key, and perhaps an
/// easing. A single value without a time is constant.
template <class T>
struct TextForm<Track<T>> {
    static bool Parse(Track<T>& track, std::string_view text) {
        std::vector<typename Track<T>::Key> keys;
        while (!text.empty()) {
            std::string_view part = Cut(text, ';');
            std::string_view words[4];
            int count = 0;
            while (!part.empty() && count < 4)
                if (const std::string_view word = Cut(part, ' '); !word.empty()) words[count++] = word;
            if (count == 0) continue;
            if (count > 3) return false;
            auto& key = keys.emplace_back();
            double time = 0;
            if (count > 1 && !ParseReal(words[0], time)) return false;
            if (!ParseOne(key.value, words[count > 1 ? 1 : 0])) return false;
            Easing easing = key.easing;
            if (count > 2 && (!TextForm<Easing>::Parse(easing, words[2]) || easing.OwnCurve())) return false;
            key.time = static_cast<float>(time);
            key.easing = easing.Way();
            if (keys.size() > 1 && key.time < keys[keys.size() - 2].time) return false;
        }
        track = Track<T>(std::move(keys));
        return true;
    }
    static std::string Print(const Track<T>& track) {
        std::string text;
        for (const auto& key : track.Keys()) {
            if (!text.empty()) text += "; ";
            text += PrintReal(key.time) + ' ';
            if constexpr (std::is_same_v<T, float>)
                text += PrintReal(key.value);
            else if constexpr (std::is_same_v<T, std::string>)
                text += key.value;
            else
                text += TextForm<T>::Print(key.value);
            if (key.easing != Easing::InOutSine) text += ' ' + TextForm<Easing>::Print(key.easing);
        }
        return text;
    }

private:
    static std::string_view Cut(std::string_view& text, char at) {
        const std::size_t end = std::min(text.find(at), text.size());
        const std::string_view part = text.substr(0, end);
        text.remove_prefix(std::min(end + 1, text.size()));
        return part;
    }
    static bool ParseOne(T& value, std::string_view word) {
        if constexpr (std::is_same_v<T, std::string>) {
            value = word;
            return true;
        } else if constexpr (std::is_same_v<T, float>) {
            double number;
            if (!ParseReal(word, number)) return false;
            value = static_cast<float>(number);
            return true;
        } else {
            return TextForm<T>::Parse(value, word);
        }
    }
};
