#pragma once

#include "engine/core/Kind.h"
#include "engine/scene/Object.h"

#include <string>
#include <string_view>
#include <vector>

/// A tree of objects that assets/templates/PATH.xml describes. `Make` puts a copy of the tree into the scene:
///     auto* loader = Template("Kit/Spinner").Make<Loader>(parent);
/// assets/README.md describes the language of the files.
class Template {
public:
    Template() = default;
    explicit Template(std::string path)
        : _path(std::move(path)) {}

    const std::string& Path() const { return _path; }
    /// True if the template's file exists and can be read.
    explicit operator bool() const { return Get(); }

    /// The original tree, of which copies are made. A change to it changes later copies. Null if the file is
    /// missing or broken.
    Object* Get() const;

    /// Makes a copy below a parent, or at the scene's root. Throws MissingObject if the template's file is
    /// missing or broken.
    Object* Make(ParentRef parent = {}) const;
    /// Makes a copy, and returns the component of this class that its root object has.
    template <class T>
    T* Make(ParentRef parent = {}) const {
        return Make(parent)->template Get<T>();
    }

    bool operator==(const Template& other) const { return _path == other._path; }

    static bool Exists(const std::string& path);
    /// Reads every template that comes with the game, and returns a message for each fault, such as a
    /// reference without a target.
    static std::vector<std::string> CheckAll();
    /// Drops the cached original of every template. Copies are kept.
    static void ForgetAll();

private:
    std::string _path;
    mutable Ref<Object> _original;
};

template <>
struct TextForm<Template> {
    static bool Parse(Template& value, std::string_view path) {
        value = Template(std::string(path));
        return path.empty() || Template::Exists(value.Path());
    }
    static std::string Print(const Template& value) { return value.Path(); }
};
