#pragma once

#include "engine/core/Kind.h"
#include "engine/scene/Object.h"

#include <string>
#include <string_view>
#include <vector>

/// An object tree described by assets/templates/PATH.xml, read when it is first wanted and copied from then
/// on. Components hold one as a field to make rows, chips and effects of; code makes one from a path:
///     auto* window = Template("Windows/TeamWindow").Make<TeamWindow>(canvas);
/// The files' language is described in assets/README.md.
class Template {
public:
    Template() = default;
    explicit Template(std::string path)
        : _path(std::move(path)) {}

    const std::string& Path() const { return _path; }
    /// Is there such a template, and can it be read?
    explicit operator bool() const { return Get(); }

    /// The tree that copies are made of. It is no part of the scene: never active, and changing it changes
    /// every later copy. Null, without a log line, when there is no such file.
    Object* Get() const;

    /// A copy below a parent, or at the scene's root. Throws MissingObject when there is no such template.
    Object* Make(ParentRef parent = {}) const;
    /// A copy, seen as the component of this class on its root.
    template <class T>
    T* Make(ParentRef parent = {}) const {
        return Make(parent)->template Get<T>();
    }

    bool operator==(const Template& other) const { return _path == other._path; }

    static bool Exists(const std::string& path);
    /// Reads every template anew and lists what is wrong: broken files, references without a target, pictures
    /// and other assets that are not there.
    static std::vector<std::string> CheckAll();
    /// Drops all that was read. Copies stay as they are.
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
