/*
 * Turns a template's XML file into a tree of TemplateNode, with the content of the templates it
 * uses copied in. A FileReader walks the elements of one file recursively: Apply fills a node,
 * Include first puts a template's content there, and Set finds the component field or object
 * attribute that a value belongs to. Content from a template is marked as inherited, so that the
 * using file can change it by name. Included files are cached in KnownFiles with their Extent,
 * which counts again at each use, and a flag there stops cycles.
 */
#include "engine/data/TemplateReader.h"

#include "engine/data/Files.h"
#include "engine/data/Folders.h"
#include "engine/scene/ClassInfo.h"

#include <algorithm>
#include <deque>
#include <map>
#include <pugixml.hpp>
#include <set>

namespace {
constexpr std::string_view PlainObject = "Object";
constexpr std::string_view OneMore = "also."; ///< <also.Button …/> inside an object adds another component

/// The names of an object's own attributes. Where a template is used, an attribute of the first or second
/// list removes the template's attributes of the same list: "left" removes "right".
constexpr std::string_view HorizontalTraits[] = {"left", "right", "x"};
constexpr std::string_view VerticalTraits[] = {"top", "bottom", "y"};
constexpr std::string_view OtherTraits[] = {"active", "layer",   "size",     "width", "height",
                                            "pivot",  "anchors", "position", "scale", "rotation"};

template <std::size_t N>
bool IsIn(const std::string_view (&names)[N], std::string_view name) {
    return std::find(std::begin(names), std::end(names), name) != std::end(names);
}

bool IsTrait(std::string_view name) {
    return name == "stretch" || IsIn(HorizontalTraits, name) || IsIn(VerticalTraits, name) ||
           IsIn(OtherTraits, name);
}

// A set keeps its strings at fixed addresses while others are added, so a TemplatePlace may hold
// this pointer long after its FileReader is gone.
const std::string* KeptName(std::string name) {
    static std::set<std::string> names;
    return &*names.insert(std::move(name)).first;
}

const ClassInfo* ComponentClass(std::string_view name) {
    return name == PlainObject ? nullptr : ClassInfo::Find(name);
}

// An exact key wins: "speed" looks for "speed" first and then for "_speed". FieldTable is named
// because ClassInfo has its own Find, for classes.
const Field* FindField(const ClassInfo& type, std::string_view key) {
    if (const Field* field = type.FieldTable::Find(key)) return field;
    return type.FieldTable::Find("_" + std::string(key));
}

void MarkInherited(TemplateNode& node) {
    node.inherited = true;
    for (TemplateValue& trait : node.traits) trait.inherited = true;
    for (TemplateNode& child : node.children) MarkInherited(child);
}

/// Finds the node of this name that is nearest below `above`, by a breadth-first search. Null if there is
/// none.
TemplateNode* FindNode(TemplateNode& above, std::string_view name, bool inheritedOnly) {
    std::deque<TemplateNode*> queue{&above};
    while (!queue.empty()) {
        TemplateNode* node = queue.front();
        queue.pop_front();
        for (TemplateNode& child : node->children) {
            // Skips the child together with everything below it.
            if (inheritedOnly && !child.inherited) continue;
            if (child.name == name) return &child;
            queue.push_back(&child);
        }
    }
    return nullptr;
}

/// Finds the node that gets new children of `node`: the slot from its template, or else `node` itself.
TemplateNode& Slot(TemplateNode& node) {
    // A slot counts once its node is inherited. In the file that declares the slot, new siblings
    // of it therefore still go below `node`; in a file that uses this template, they go into the
    // slot.
    std::deque<TemplateNode*> queue{&node};
    while (!queue.empty()) {
        TemplateNode* slot = queue.front();
        queue.pop_front();
        if (slot->isSlot && slot->inherited) return *slot;
        for (TemplateNode& child : slot->children)
            if (child.inherited) queue.push_back(&child);
    }
    return node;
}

/// The size of a template. It is limited, because the reader is recursive and a server may send templates.
struct Extent {
    int elements = 0, levels = 0; ///< including the templates that this one uses
};
constexpr Extent Largest{5000, 50};

// Unwinds the recursion of one file up to FileReader::Read, which reports it and returns nothing.
// A file that includes the failed one goes on without it.
struct TooLarge : std::runtime_error {
    using runtime_error::runtime_error;
};

class FileReader {
public:
    FileReader(const std::string& path, std::string source)
        : _file(KeptName("templates/" + path + ".xml"))
        , _source(std::move(source)) {
        for (std::size_t i = 0; i < _source.size(); ++i)
            if (_source[i] == '\n') _lines.push_back(static_cast<std::ptrdiff_t>(i) + 1);
    }

    std::optional<TemplateNode> Read() {
        pugi::xml_document document;
        const auto result = document.load_buffer(_source.data(), _source.size(),
                                                 pugi::parse_default | pugi::parse_trim_pcdata);
        if (!result) {
            ReportTemplate({_file, LineAt(result.offset)}, result.description());
            return {};
        }
        const pugi::xml_node root = document.document_element();
        TemplateNode node;
        const std::string_view name = std::string_view(*_file).substr(_file->rfind('/') + 1);
        try {
            Apply(node, root);
        } catch (const TooLarge& error) {
            ReportTemplate(Place(root), error.what());
            return {};
        }
        // Apply has named the root after its tag or its template. Without a name of its own it
        // takes the file's: "templates/Kit/Button.xml" gives "Button", as the last 4 characters
        // are the extension.
        if (!root.attribute("name")) node.name = name.substr(0, name.size() - 4);
        return node;
    }
    const Extent& Size() const { return _extent; }

private:
    // Elements add up, while levels keep the deepest point. `_level` counts the elements that are
    // open now: a template of 3 levels used by an element at level 2 reaches level 5. Apply and
    // ToValue call this before they go deeper, so the recursion within a file stops at the limit.
    void Grow(const Extent& by) {
        _extent.elements += by.elements;
        _extent.levels = std::max(_extent.levels, _level + by.levels);
        if (_extent.elements > Largest.elements || _extent.levels > Largest.levels)
            throw TooLarge("the template is too large");
    }

    int LineAt(std::ptrdiff_t offset) const {
        return static_cast<int>(std::upper_bound(_lines.begin(), _lines.end(), offset) - _lines.begin());
    }
    TemplatePlace Place(const pugi::xml_node& xml) const { return {_file, LineAt(xml.offset_debug())}; }

    /// Adds the content of an XML element to a node, which may have content from a template already.
    void Apply(TemplateNode& node, const pugi::xml_node& xml) {
        Grow({1, 1});
        ++_level;
        const std::string tag = xml.name();
        const TemplatePlace place = Place(xml);
        const ClassInfo* type = ComponentClass(tag);
        // An inherited node came from a template and is only changed here, so its content stays
        // and `from` has no effect on it.
        if (!node.inherited) {
            node.name = tag;
            const auto from = xml.attribute("from");
            if (from && !type && tag != PlainObject)
                ReportTemplate(place, "there is no component class " + tag);
            if (from)
                Include(node, from.value(), place);
            else if (!type && tag != PlainObject)
                Include(node, "Kit/" + tag, place);
        }
        node.place = place;
        // Must follow Include, which replaces the whole node and its parts. Later additions leave
        // the pointer valid, because `parts` is a std::list.
        TemplatePart* own = type ? &PartOf(node, *type, place) : nullptr;
        AddAll(node, xml.attribute("also").value(), place);
        // The components from `also` exist by now, so attributes can set their fields. This
        // element's children don't: "Title.text" as an attribute finds an object "Title" that came
        // with the template, but not one written inside this element.
        for (const pugi::xml_attribute& attribute : xml.attributes()) {
            const std::string_view key = attribute.name();
            if (key == "name")
                node.name = attribute.value();
            else if (key == "slot")
                node.isSlot = std::string_view(attribute.value()) != "false";
            else if (key != "from" && key != "also")
                Set(node, own, {std::string(key), attribute.value(), {}, place});
        }
        for (const pugi::xml_node& child : xml.children()) ApplyChild(node, own, child);
        --_level;
    }

    void ApplyChild(TemplateNode& node, TemplatePart* own, const pugi::xml_node& xml) {
        if (xml.type() != pugi::node_element) return;
        const std::string_view tag = xml.name();
        // Always adds a component, even a second one of the same class, whereas the attribute
        // `also` reuses a fitting one through PartOf.
        if (tag.starts_with(OneMore)) {
            const ClassInfo* type = ComponentClass(tag.substr(OneMore.size()));
            if (!type)
                return ReportTemplate(Place(xml),
                                      "there is no component class " + std::string(tag.substr(5)));
            TemplatePart part{type, {}, Place(xml)};
            for (TemplateValue& value : ToValue(xml).parts) SetField(part, std::move(value));
            node.parts.push_back(std::move(part));
            return;
        }
        // A tag that names neither a class nor a template in Kit is a value of the surrounding
        // element. A new file in Kit thus turns elements of its name from values into child
        // objects.
        if (tag != PlainObject && !ComponentClass(tag) && !TemplateReader::Exists("Kit/" + std::string(tag)))
            return Set(node, own, ToValue(xml));
        const std::string_view name = xml.attribute("name").value();
        // The search is limited to inherited nodes, so two new children may share a name without
        // being merged.
        TemplateNode* known = name.empty() ? nullptr : FindNode(node, name, true);
        if (known) return Apply(*known, xml);
        TemplateNode child;
        Apply(child, xml);
        Slot(node).children.push_back(std::move(child));
    }

    TemplateValue ToValue(const pugi::xml_node& xml) {
        Grow({1, 1});
        ++_level;
        TemplateValue value{xml.name(), xml.text().as_string(), {}, Place(xml)};
        for (const pugi::xml_attribute& attribute : xml.attributes())
            value.parts.push_back({attribute.name(), attribute.value(), {}, value.place});
        for (const pugi::xml_node& child : xml.children())
            if (child.type() == pugi::node_element) value.parts.push_back(ToValue(child));
        --_level;
        return value;
    }

    void Include(TemplateNode& node, const std::string& path, const TemplatePlace& place);

    /// Finds the node's component of this class, or adds one. A component of a base class is changed to this
    /// class.
    static TemplatePart& PartOf(TemplateNode& node, const ClassInfo& type, const TemplatePlace& place) {
        // If an inherited part has class A and the tag names its subclass B, the part becomes a B
        // and keeps the field values it has. If the part is a B and A is asked for, it is used as
        // it is.
        for (TemplatePart& part : node.parts) {
            if (type.IsA(*part.type)) part.type = &type;
            if (part.type->IsA(type)) return part;
        }
        return node.parts.emplace_back(TemplatePart{&type, {}, place});
    }

    void AddAll(TemplateNode& node, std::string_view names, const TemplatePlace& place) {
        while (!names.empty()) {
            const auto end = std::min(names.find(' '), names.size());
            const std::string_view name = names.substr(0, end);
            names.remove_prefix(std::min(end + 1, names.size()));
            if (name.empty()) continue;
            if (const ClassInfo* type = ComponentClass(name))
                PartOf(node, *type, place);
            else
                ReportTemplate(place, "there is no component class " + std::string(name));
        }
    }

    /// Assigns a value to a field of the element's main component, to an attribute of the object itself, or
    /// to a field of its other components. "Title.text" is the "text" of the component or the object "Title".
    void Set(TemplateNode& node, TemplatePart* own, TemplateValue value) {
        // The first dot splits the key. For an object "Panel", "Panel.Title.text" arrives there as
        // "Title.text" and is split again. Components of this node are tried before objects below
        // it.
        if (const auto dot = value.key.find('.'); dot != std::string::npos) {
            const std::string owner = value.key.substr(0, dot);
            value.key.erase(0, dot + 1);
            if (owner == PlainObject && IsTrait(value.key)) return SetTrait(node, std::move(value));
            for (TemplatePart& part : node.parts)
                if (part.type->Name() == owner) return SetField(part, std::move(value));
            if (TemplateNode* below = FindNode(node, owner, false)) {
                // "Title.size" is the size of the text's letters, and not of its rectangle.
                TemplatePart* main =
                    value.key == "size" && !below->parts.empty() ? &below->parts.front() : nullptr;
                return Set(*below, main, std::move(value));
            }
            return ReportTemplate(value.place, "there is no \"" + owner + "\" to set its " + value.key);
        }
        // The order decides between equal names: an exact field of the main component, the
        // object's attributes, the main component's field with an underscore, then the other
        // components. So "width" goes to a field "width", but to the object if the component has
        // just "_width".
        if (own && (own->type->FieldTable::Find(value.key) || value.key == "enabled"))
            return SetField(*own, std::move(value));
        if (IsTrait(value.key)) return SetTrait(node, std::move(value));
        if (own && FindField(*own->type, value.key)) return SetField(*own, std::move(value));
        for (TemplatePart& part : node.parts)
            if (FindField(*part.type, value.key)) return SetField(part, std::move(value));
        ReportTemplate(value.place, "\"" + node.name + "\" knows nothing called " + value.key);
    }

    // A later value overwrites the earlier one of the same key, and clears its `inherited` mark
    // when the new value has none.
    static void Replace(std::vector<TemplateValue>& values, TemplateValue value) {
        for (TemplateValue& known : values)
            if (known.key == value.key) return void(known = std::move(value));
        values.push_back(std::move(value));
    }

    static void SetField(TemplatePart& part, TemplateValue value) {
        if (value.key != "enabled") {
            const Field* field = FindField(*part.type, value.key);
            if (!field)
                return ReportTemplate(value.place,
                                      std::string(part.type->Name()) + " has no field " + value.key);
            // Stores the key from the table, so that "speed" and "_speed" for the same field
            // replace each other.
            value.key = field->key;
        }
        Replace(part.fields, std::move(value));
    }

    static void SetTrait(TemplateNode& node, TemplateValue value) {
        if (value.key == "stretch") {
            const std::vector<float> distances = TemplateNumbers(value);
            std::size_t i = 0;
            // Two numbers are for the horizontal and the vertical edges: "10,20" gives left and
            // right 10, top and bottom 20, as i / 2 runs 0, 0, 1, 1. Four numbers go to the edges
            // in turn. With another count the first number serves all edges, or 0 if there is
            // none.
            for (const char* edge : {"left", "right", "top", "bottom"}) {
                const std::size_t shared = distances.size() == 2 ? i / 2 : 0;
                const float distance = distances.empty() ? 0 : distances[distances.size() == 4 ? i : shared];
                SetTrait(node, {edge, PrintReal(distance), {}, value.place});
                ++i;
            }
            return;
        }
        // If the template has "left" and the using file sets "right", "left" goes away. If that
        // file then sets "left" too, both stay, because its "right" isn't inherited. This must run
        // before `value` is moved, as it reads the key.
        const auto dropInherited = [&](const auto& axis) {
            if (IsIn(axis, value.key))
                std::erase_if(node.traits, [&](const TemplateValue& trait) {
                    return trait.inherited && IsIn(axis, trait.key);
                });
        };
        dropInherited(HorizontalTraits);
        dropInherited(VerticalTraits);
        Replace(node.traits, std::move(value));
    }

    const std::string* _file;
    std::string _source;
    std::vector<std::ptrdiff_t> _lines{0}; ///< the offset at which each line of the file begins
    Extent _extent;
    int _level = 0;
};

// While `reading` is true, meeting the file again means a cycle. An entry without a `node` is read
// again at its next use.
struct Known {
    std::optional<TemplateNode> node;
    Extent extent;
    bool reading = false;
};
std::map<std::string, Known, std::less<>>& KnownFiles() {
    static std::map<std::string, Known, std::less<>> files;
    return files;
}

std::string FilePath(const std::string& path) {
    return Folders::Asset("templates/" + path + ".xml");
}

std::optional<TemplateNode> ReadFile(const std::string& path, Extent& extent) {
    std::optional<std::string> source = Files::TryReadBytes(FilePath(path));
    if (!source) return {};
    FileReader reader(path, std::move(*source));
    std::optional<TemplateNode> node = reader.Read();
    extent = reader.Size();
    return node;
}

void FileReader::Include(TemplateNode& node, const std::string& path, const TemplatePlace& place) {
    const auto found = KnownFiles().find(path);
    // TemplateReader::Read doesn't flag its own file. If A uses A, Read("A") includes A once, and
    // the use inside that second reading is refused.
    if (found != KnownFiles().end() && found->second.reading)
        return ReportTemplate(place, "\"" + path + "\" would contain itself");
    // This reference stays valid while nested calls add entries, because a std::map doesn't move
    // them.
    Known& known = KnownFiles()[path];
    if (!known.node) {
        // A nested file's levels are known only after it was read, so Grow can't stop a long chain
        // of files that use each other. This counts the files open at the moment instead.
        if (std::ranges::count_if(KnownFiles(), [](const auto& file) { return file.second.reading; }) >
            Largest.levels)
            throw TooLarge("too many templates are built on each other");
        known.reading = true;
        known.node = ReadFile(path, known.extent);
        known.reading = false;
    }
    if (!known.node) return ReportTemplate(place, "there is no template \"" + path + "\"");
    Grow(known.extent);
    node = *known.node;
    node.name = path.substr(path.rfind('/') + 1);
    MarkInherited(node);
    node.inherited = false; // the node itself is new: only its content comes from the template
}
} // namespace

std::vector<float> TemplateNumbers(const TemplateValue& value) {
    std::vector<float> numbers;
    std::string_view rest = value.text;
    while (!rest.empty()) {
        const auto end = std::min(rest.find_first_of(" ,x"), rest.size());
        double number = 0;
        // A faulty number is reported but still gets an entry, so those after it keep their
        // positions. Empty pieces get none: "1, 2" gives two numbers.
        if (end > 0 && !ParseReal(rest.substr(0, end), number))
            ReportTemplate(value.place, "\"" + value.text + "\" is no number for " + value.key);
        if (end > 0) numbers.push_back(static_cast<float>(number));
        rest.remove_prefix(std::min(end + 1, rest.size()));
    }
    return numbers;
}

const TemplateValue* TemplateNode::Trait(std::string_view key) const {
    for (const TemplateValue& trait : traits)
        if (trait.key == key) return &trait;
    return nullptr;
}

bool TemplateReader::Exists(const std::string& path) {
    const auto known = KnownFiles().find(path);
    return (known != KnownFiles().end() && known->second.node) || Files::Exists(FilePath(path));
}

std::optional<TemplateNode> TemplateReader::Read(const std::string& path) {
    Extent extent;
    return ReadFile(path, extent);
}

// Must not run during a Read, as Include holds a reference into this map. The places in nodes read
// earlier stay valid, because KeptName's strings aren't dropped.
void TemplateReader::Forget() {
    KnownFiles().clear();
}
