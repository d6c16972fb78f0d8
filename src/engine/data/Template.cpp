#include "engine/data/Template.h"

#include "engine/core/Log.h"
#include "engine/data/Folders.h"
#include "engine/data/TemplateBuilder.h"
#include "engine/data/TemplateReader.h"

#include <algorithm>
#include <filesystem>
#include <map>

namespace {
struct Originals {
    Keep<Object> holder = Object::NewApart("Templates");
    std::map<std::string, Ref<Object>> byPath;
};
/// The cache of all templates' originals. It is never deleted, because the originals' destructors could
/// use static data that the program's end has destroyed already.
Originals& All() {
    static auto* all = new Originals;
    return *all;
}

std::vector<std::string>* problems = nullptr;
} // namespace

void ReportTemplate(const TemplatePlace& place, const std::string& text) {
    const std::string where = *place.file + ":" + std::to_string(place.line);
    if (problems)
        problems->push_back(where + ": " + text);
    else
        WriteLog(LogKind::Error, text, where);
}

Object* Template::Get() const {
    if (_original || _path.empty()) return _original;
    const auto known = All().byPath.find(_path);
    if (known != All().byPath.end()) return _original = known->second;
    static int within = 0; // how many templates are being built now: one may refer to others
    constexpr int MostWithin = 50;
    if (within > MostWithin) return nullptr;
    const auto node = TemplateReader::Read(_path);
    if (node) {
        All().byPath[_path]; // if the template refers to itself, the reference gets null
        ++within;
        _original = TemplateBuilder::Build(*node, All().holder);
        --within;
    }
    // A broken template is cached as null, so that a second `Get` doesn't log its fault again. A missing one
    // is looked for again, because it may be downloaded meanwhile.
    if (node || Exists(_path)) All().byPath[_path] = _original;
    return _original;
}

Object* Template::Make(ParentRef parent) const {
    const Object* original = Get();
    if (!original) throw MissingObject("There is no template \"" + _path + "\"");
    return Object::Copy(original, parent);
}

bool Template::Exists(const std::string& path) {
    return TemplateReader::Exists(path);
}

std::vector<std::string> Template::CheckAll() {
    namespace fs = std::filesystem;
    std::vector<std::string> paths;
    std::error_code error;
    const fs::path folder = Folders::Assets() + "/templates";
    for (const auto& entry : fs::recursive_directory_iterator(folder, error))
        if (entry.path().extension() == ".xml")
            paths.push_back(entry.path().lexically_relative(folder).replace_extension().generic_string());
    std::ranges::sort(paths);

    ForgetAll();
    std::vector<std::string> found;
    problems = TemplateBuilder::unbound = &found;
    for (const std::string& path : paths) Template(path).Get();
    problems = TemplateBuilder::unbound = nullptr;
    ForgetAll();
    // Removes repeated messages: a fault in one template may be found again in templates built on it.
    std::vector<std::string> once;
    for (std::string& problem : found)
        if (std::ranges::find(once, problem) == once.end()) once.push_back(std::move(problem));
    return once;
}

void Template::ForgetAll() {
    TemplateReader::Forget();
    All().byPath.clear();
    All().holder->DestroyNow();
    All().holder = Object::NewApart("Templates");
}
