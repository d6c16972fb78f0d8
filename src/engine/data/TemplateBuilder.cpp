/*
 * Builds live objects from a parsed template, in two passes. The first creates the whole tree with
 * its layouts, components and plain field values, and notes each component together with the part
 * it came from. The second sets the components' references, which has to wait because a reference
 * may point to an object that is created later. Values are set by the shape of a field's kind,
 * recursively for records, lists, maps and optionals. Faults in values are reported with their
 * place in the template, and the build goes on.
 */
#include "engine/data/TemplateBuilder.h"

#include "engine/data/Template.h"
#include "engine/data/TemplateNode.h"
#include "engine/scene/Object.h"

#include <algorithm>
#include <deque>

namespace {
/// The text in a template's file for a field that is empty on purpose, such as a reference.
constexpr std::string_view Nothing = "-";

// --- The object's own attributes: position, size, scale ---

/// Reads anchors, which are shares of a rectangle's size: words such as "top right", or numbers for one or
/// two points.
void ReadAnchors(const TemplateValue& value, Vector2& min, Vector2& max) {
    // A single digit anywhere selects the form with numbers. One number counts for both axes, two
    // are one point, and four are the lower and the upper corner: 0, 0, 1, 1 spans the whole
    // parent. Without any number, `min` and `max` stay as they are.
    if (value.text.find_first_of("0123456789") != std::string::npos) {
        const std::vector<float> shares = TemplateNumbers(value);
        if (shares.size() == 1) min = max = {shares[0], shares[0]};
        if (shares.size() >= 2) min = max = {shares[0], shares[1]};
        if (shares.size() == 4) max = {shares[2], shares[3]};
        return;
    }
    // An axis that no word mentions stays in the middle: "top" gives (0.5, 1), and "top right"
    // gives (1, 1).
    min = {0.5f, 0.5f};
    if (value.text.find("left") != std::string::npos) min.x = 0;
    if (value.text.find("right") != std::string::npos) min.x = 1;
    if (value.text.find("bottom") != std::string::npos) min.y = 0;
    if (value.text.find("top") != std::string::npos) min.y = 1;
    max = min;
}

// The attributes that place a rectangle along one axis. `near` is the edge at anchor 0, which is
// left or bottom, and `far` is the edge at anchor 1.
struct AxisNames {
    const char* near;
    const char* far;
    const char* shift;
};

// Translates a node's attributes into a layout or a position. It keeps a reference to the node, so
// the node must outlive it.
class NodeTraits {
public:
    explicit NodeTraits(const TemplateNode& node)
        : _node(node) {}

    // "position", "x" and "y" are left out of this list, because objects without a rectangle use
    // them too.
    bool HasRect() const {
        for (const char* trait :
             {"left", "right", "top", "bottom", "width", "height", "size", "pivot", "anchors"})
            if (_node.Trait(trait)) return true;
        return false;
    }

    // The order matters: `PlaceAlong` needs the final pivot and size, and may replace the anchors
    // that were read first.
    Layout2D Layout() const {
        Layout2D layout;
        if (const TemplateValue* anchors = _node.Trait("anchors"))
            ReadAnchors(*anchors, layout.anchorMin, layout.anchorMax);
        // A pivot is one point, so the same member is passed as both `min` and `max`.
        if (const TemplateValue* pivot = _node.Trait("pivot"))
            ReadAnchors(*pivot, layout.pivot, layout.pivot);
        layout.sizeOffset = Pair("size", layout.sizeOffset);
        // "width" and "height" win over "size": a size of 100 with a height of 40 gives 100 by 40.
        layout.sizeOffset = {Number("width", layout.sizeOffset.x), Number("height", layout.sizeOffset.y)};
        layout.position = Pair("position", {});
        PlaceAlong({"left", "right", "x"}, layout.anchorMin.x, layout.anchorMax.x, layout.pivot.x,
                   layout.position.x, layout.sizeOffset.x);
        PlaceAlong({"bottom", "top", "y"}, layout.anchorMin.y, layout.anchorMax.y, layout.pivot.y,
                   layout.position.y, layout.sizeOffset.y);
        return layout;
    }

    Vector3 Position() const {
        // Missing numbers become 0 through `resize`, which also makes the three indexes below
        // valid. "x" and "y" replace the first two numbers.
        std::vector<float> place = Numbers("position");
        place.resize(3);
        return {Number("x", place[0]), Number("y", place[1]), place[2]};
    }

    Vector3 Scale() const {
        // One number scales all three axes, while two leave z at 1: 2 gives (2, 2, 2), and 2, 3
        // gives (2, 3, 1).
        const std::vector<float> scale = Numbers("scale");
        if (scale.empty()) return {1, 1, 1};
        return scale.size() == 1 ? Vector3(scale[0], scale[0], scale[0]) : Vector3(scale[0], scale[1], 1);
    }

    // Falls back to `otherwise` both when the attribute is missing and when it has no numbers.
    float Number(const char* key, float otherwise) const {
        const std::vector<float> numbers = Numbers(key);
        return numbers.empty() ? otherwise : numbers[0];
    }

private:
    std::vector<float> Numbers(const char* key) const {
        const TemplateValue* value = _node.Trait(key);
        return value ? TemplateNumbers(*value) : std::vector<float>();
    }
    // A single number counts for both axes.
    Vector2 Pair(const char* key, Vector2 otherwise) const {
        const std::vector<float> numbers = Numbers(key);
        if (numbers.empty()) return otherwise;
        return {numbers[0], numbers.size() > 1 ? numbers[1] : numbers[0]};
    }

    /// Anchors a rectangle on one axis. A distance from one edge of the parent, such as "left", ties the
    /// rectangle to that edge; distances from both edges stretch it between them.
    void PlaceAlong(const AxisNames& names, float& min, float& max, float pivot, float& position,
                    float& size) const {
        const bool near = _node.Trait(names.near);
        const bool far = _node.Trait(names.far);
        if (near || far) {
            // Only the near edge gives the anchors 0 and 0, only the far edge 1 and 1, and both
            // give 0 and 1.
            min = near ? 0 : 1;
            max = far ? 1 : 0;
            const float fromNear = Number(names.near, 0);
            const float fromFar = Number(names.far, 0);
            // Between stretched anchors, the size is the difference from the parent's size. With
            // left 10, right 20 and pivot 0.5, the size is -30 and the position 10 - 15 = -5. With
            // only right 20 and a size of 100, the position is -20 - 50 = -70.
            if (near && far) size = -fromNear - fromFar;
            position = near ? fromNear + size * pivot : -fromFar - size * (1 - pivot);
        }
        // The shift is added to what the edges or "position" gave, so "left" and "x" can be
        // combined.
        position += Number(names.shift, 0);
    }

    const TemplateNode& _node;
};

// --- Finding objects by their names ---

/// True if an object has the name of a field. "_okButton" and "OkButton" count as equal.
bool IsNamedAfter(std::string_view object, std::string_view field) {
    while (field.starts_with('_')) field.remove_prefix(1);
    while (object.starts_with('_')) object.remove_prefix(1);
    // Only the first letters are compared without regard to case; the rest must be equal. The
    // sizes are compared before index 0 is read, so empty names don't get that far.
    const auto upper = [](char c) { return c >= 'a' && c <= 'z' ? c - 32 : c; };
    return object.size() == field.size() && !field.empty() && upper(object[0]) == upper(field[0]) &&
           object.substr(1) == field.substr(1);
}

/// The target for a reference of class `type`: the object itself, or its component of that class. Null if the
/// object has none.
Counted* Target(Object* object, const ClassInfo& type) {
    // Classes are compared by the address of their ClassInfo. An object isn't a component of
    // itself, so a reference to Object needs this case.
    if (&type == &Object::StaticClass()) return object;
    return object->Get(type);
}

/// Searches an object and all objects below it, breadth first, for the first one that `fits` and has a
/// `Target`. Leaves out the child `searched`.
template <class F>
Counted* FindTarget(Object* top, const ClassInfo& type, F fits, const Object* searched = nullptr) {
    // The queue makes an object close to `top` win over a deeper one of the same name.
    std::deque<Object*> queue{top};
    while (!queue.empty()) {
        Object* object = queue.front();
        queue.pop_front();
        // An object that fits but lacks the wanted component doesn't end the search; its children
        // are still queued.
        if (Counted* target = fits(*object) ? Target(object, type) : nullptr) return target;
        for (const auto& child : object->Children())
            if (child != searched) queue.push_back(child);
    }
    return nullptr;
}

// --- Setting the fields of components ---

class FieldSetter {
public:
    FieldSetter(Object* owner, const Object* apart)
        : _owner(owner)
        , _apart(apart) {}

    // Sets a member of any kind. Containers call this again for their elements, until a reference
    // or a plain value is reached.
    void Set(const Kind& kind, void* member, const TemplateValue& value) const {
        switch (kind.shape) {
        case Shape::Reference:
            return SetReference(kind, member, value);
        case Shape::Record:
            return SetRecord(kind, member, value);
        case Shape::List:
            return SetList(kind, member, value);
        case Shape::Map:
            return SetMap(kind, member, value);
        case Shape::Optional:
            if (value.text == Nothing) return kind.clear(member);
            // A value that is already present is reused, so a record in it keeps the fields that
            // the template doesn't mention.
            return Set(*kind.element, kind.count(member) ? kind.at(member, 0) : kind.append(member), value);
        case Shape::Property: {
            // The lambda captures nothing, so what it needs goes through the void pointer. The
            // context lives on this stack frame and is valid only until `Set` returns.
            struct Context {
                const FieldSetter* setter;
                const Kind* kind;
                const TemplateValue* value;
            } context{this, kind.element, &value};
            return kind.visit(
                member, true,
                [](void* present, void* into) {
                    const auto& [setter, element, text] = *static_cast<Context*>(into);
                    setter->Set(*element, present, *text);
                },
                &context);
        }
        default:
            break;
        }
        // For a kind without `reset`, "-" is parsed below like any other text.
        if (value.text == Nothing && kind.shape == Shape::Value && kind.reset) return kind.reset(member);
        // For numbers and texts, <item value="…"/> means the same as <item>…</item>.
        const std::string& text = value.parts.size() == 1 ? value.parts[0].text : value.text;
        if (!ParseMember(kind, member, text))
            ReportTemplate(value.place, "\"" + text + "\" is not possible for " + value.key);
    }

private:
    void SetReference(const Kind& kind, void* member, const TemplateValue& value) const {
        const ClassInfo& type = kind.target();
        // Clears the reference first, so it is null if the search below fails.
        kind.setReference(member, nullptr);
        if (value.text == Nothing || value.text.empty()) return;
        Counted* target = nullptr;
        if (value.text == ".") {
            target = Target(_owner, type);
        } else if (value.text[0] == '@') {
            // This refers to the other template's original, not to a copy. `Get` may build that
            // template right now, in the middle of this build, and gives null if it can't. Only
            // its root object is considered.
            Object* other = Template(value.text.substr(1)).Get();
            if (other) target = Target(other, type);
        } else {
            target = FindNear(value.text, type);
        }
        if (target) return kind.setReference(member, target);
        ReportTemplate(value.place, "there is no " + std::string(type.Name()) + " \"" + value.text +
                                        "\" for " + value.key);
    }

    /// Finds the nearest object with this name or path that fits `type`. The search starts from the
    /// component's own object, then from its parent, and so on.
    Counted* FindNear(std::string_view path, const ClassInfo& type) const {
        const auto slash = path.rfind('/');
        const std::string_view name = slash == path.npos ? path : path.substr(slash + 1);
        const Object* searched = nullptr;
        // Each step up leaves out the branch that has just been searched. For a name, that means
        // the owner's own tree first, then its siblings with their trees, and so on. The search
        // stops at `_apart`, so it doesn't leave the template.
        for (Object* top = _owner; top && top != _apart; searched = top, top = top->Parent()) {
            if (slash == path.npos) {
                const auto isIt = [&](Object& o) { return o.Name() == name; };
                if (Counted* target = FindTarget(top, type, isIt, searched)) return target;
            } else if (Object* object = top->Find(path)) {
                // If the object at this path has no fitting component, the search goes on from the
                // next parent.
                if (Counted* target = Target(object, type)) return target;
            }
        }
        return nullptr;
    }

    void SetRecord(const Kind& kind, void* member, const TemplateValue& value) const {
        const FieldTable& fields = kind.fields();
        // Only the fields that the template names are set. "key" is accepted without a message
        // even if the record has no such field, because it can name an entry of a map.
        for (const TemplateValue& part : value.parts)
            if (const Field* field = fields.Find(part.key))
                Set(*field->kind, field->In(member), part);
            else if (part.key != "key")
                ReportTemplate(part.place, std::string(fields.Name()) + " has no field " + part.key);
    }

    void SetList(const Kind& kind, void* member, const TemplateValue& value) const {
        // The template's list replaces the present one. Nested elements win over the text, which
        // is split only if there are none.
        kind.clear(member);
        for (const TemplateValue& part : value.parts) Set(*kind.element, kind.append(member), part);
        if (!value.parts.empty() || value.text == Nothing) return;
        // "A/*" stands for all children of A that the list can refer to, in their order.
        if (kind.element->shape == Shape::Reference && value.text.ends_with("/*"))
            return AddChildren(kind, member, value);
        // Values such as points are separated by semicolons, because they can contain commas.
        const char separator =
            kind.element->shape == Shape::Value || value.text.find(';') != std::string::npos ? ';' : ',';
        // For a list of references, "Ok, Cancel" gives the items "Ok" and "Cancel". For a list of
        // points, "1,2; 3,4" gives "1,2" and "3,4". An empty text leaves the list empty.
        std::string_view rest = value.text;
        while (!rest.empty()) {
            // `find` returns npos for the last item, so the end is limited to the size. The same
            // limit below keeps `remove_prefix` in range. A separator at the very end adds no
            // further item.
            const auto end = std::min(rest.find(separator), rest.size());
            std::string_view item = rest.substr(0, end);
            rest.remove_prefix(std::min(end + 1, rest.size()));
            while (item.starts_with(' ')) item.remove_prefix(1);
            while (item.ends_with(' ')) item.remove_suffix(1);
            // Each item carries the place of the whole value, so that a message about it can name
            // the line.
            Set(*kind.element, kind.append(member), {value.key, std::string(item), {}, value.place});
        }
    }

    void AddChildren(const Kind& kind, void* member, const TemplateValue& value) const {
        const std::string parentName = value.text.substr(0, value.text.size() - 2);
        const ClassInfo& type = kind.element->target();
        // The cast is valid because `FindNear` returns the object itself when it is asked for
        // Object's class.
        auto* parent =
            static_cast<Object*>(parentName == "." ? _owner : FindNear(parentName, Object::StaticClass()));
        if (!parent)
            return ReportTemplate(value.place, "there is no object \"" + parentName + "\" for " + value.key);
        // Only direct children count. Those without a fitting target are skipped without a
        // message.
        for (const auto& child : parent->Children())
            if (Counted* target = Target(child, type))
                kind.element->setReference(kind.append(member), target);
    }

    /// Fills a map from attributes, as in <Chips RED="…" BLUE="…"/>, or from one element for each entry. The
    /// element has the key as its name or as its attribute "key".
    void SetMap(const Kind& kind, void* member, const TemplateValue& value) const {
        kind.clear(member);
        for (const TemplateValue& part : value.parts) {
            std::string key = part.key;
            // Works on a copy, because the key is taken out of the entry and the template's node
            // must stay unchanged.
            TemplateValue entry = part;
            for (std::size_t i = 0; i < entry.parts.size(); ++i)
                if (entry.parts[i].key == "key") {
                    key = entry.parts[i].text;
                    // Without its key, an entry such as <item key="RED" value="5"/> has one part
                    // left, and `Set` then reads that part as the plain value.
                    entry.parts.erase(entry.parts.begin() + static_cast<std::ptrdiff_t>(i));
                    break;
                }
            // A null element means that the map can't take this key. The entry is reported, and
            // the others are still read.
            if (void* element = kind.insert(member, key))
                Set(*kind.element, element, entry);
            else
                ReportTemplate(part.place, "\"" + key + "\" is no key of " + value.key);
        }
    }

    Object* _owner;
    // Where `FindNear` stops climbing. This object itself isn't searched.
    const Object* _apart;
};

// --- Building the tree of objects ---

struct Made {
    // Links a component to its part of the template, for the second pass. `part` points into the
    // node that `Build` was given, so that node must stay in place until `Bind` is done.
    Component* component;
    const TemplatePart* part;
};

// Null means that the template doesn't mention the field, which lets `Bind` search by name. That
// differs from "-", which is a value and keeps the reference empty.
const TemplateValue* FindValue(const TemplatePart& part, std::string_view key) {
    for (const TemplateValue& value : part.fields)
        if (value.key == key) return &value;
    return nullptr;
}

void AddComponent(Object& object, const TemplatePart& part, const FieldSetter& setter,
                  std::vector<Made>& made) {
    // Such a component is left out of `made` too, so `Bind` doesn't see it. The rest of the object
    // is still built.
    if (!part.type->CanBeMade())
        return ReportTemplate(part.place, std::string(part.type->Name()) + " cannot be made by itself");
    Component* component = object.Add(*part.type);
    made.push_back({component, &part});
    const auto& references = part.type->References();
    for (const TemplateValue& value : part.fields) {
        const Field* field = part.type->FieldTable::Find(value.key);
        // A key that isn't a field switches the component on or off; any text but "false" and "0"
        // means on. References are skipped here and left to `Bind`.
        if (!field)
            component->SetEnabled(value.text != "false" && value.text != "0");
        else if (std::ranges::find(references, field) == references.end())
            setter.Set(*field->kind, field->In(component), value);
    }
}

// Creates an object with its components, then its children in the same way, so `made` lists
// parents before their children. `parent` must not be null.
Object* BuildTree(const TemplateNode& node, Object* parent, const Object* apart, std::vector<Made>& made) {
    Object* object = Object::New(node.name, parent);
    const NodeTraits traits(node);
    // Below a parent with a rectangle, an object gets a layout even if it has no such attributes
    // itself.
    if (parent->HasRect() || traits.HasRect())
        object->SetLayout(traits.Layout());
    else
        object->SetLocalPosition(traits.Position());
    if (node.Trait("scale")) object->SetScale(traits.Scale());
    if (node.Trait("rotation")) object->SetRotation(traits.Number("rotation", 0));
    // "UI" is the one layer known by name. Others are given as numbers, and a text without a
    // number means 0.
    if (const TemplateValue* layer = node.Trait("layer"))
        object->SetLayer(layer->text == "UI" ? LayerUI : static_cast<int>(traits.Number("layer", 0)));
    for (const TemplatePart& part : node.parts) AddComponent(*object, part, FieldSetter(object, apart), made);
    for (const TemplateNode& child : node.children) BuildTree(child, object, apart, made);
    // Comes last, so the object keeps its initial state while its components and children are
    // added.
    if (const TemplateValue* active = node.Trait("active"))
        object->SetActive(active->text != "false" && active->text != "0");
    return object;
}

// Sets a component's references: by the template's value if there is one, otherwise by the field's
// own name.
void Bind(const Made& made, const Object* apart) {
    Object* owner = made.component->Owner();
    for (const Field* field : made.part->type->References()) {
        void* member = field->In(made.component);
        if (const TemplateValue* value = FindValue(*made.part, field->key)) {
            FieldSetter(owner, apart).Set(*field->kind, member, *value);
            // A given value settles the matter even if its target wasn't found; there is no second
            // search by name.
            continue;
        }
        // Lists and other containers of references are filled only from the template, not by name.
        if (field->kind->shape != Shape::Reference) continue;
        // This search goes down from the owner, which is included, and doesn't climb to its
        // parents as `FindNear` does. A field "_okButton" finds the nearest object "OkButton" that
        // has a component of the right class.
        Counted* target = FindTarget(owner, field->kind->target(),
                                     [&](Object& object) { return IsNamedAfter(object.Name(), field->key); });
        if (target)
            field->kind->setReference(member, target);
        else if (TemplateBuilder::unbound && !field->isOptional)
            TemplateBuilder::unbound->push_back(
                *made.part->place.file + ":" + std::to_string(made.part->place.line) + ": " + owner->Name() +
                ": " + made.part->type->Name() + "." + field->key + " is not bound");
    }
}
} // namespace

Object* TemplateBuilder::Build(const TemplateNode& node, Object* parent) {
    std::vector<Made> made;
    // The parent is also passed as `apart`, which keeps searches for names within the new tree.
    Object* root = BuildTree(node, parent, parent, made);
    // Starts only when the whole tree exists. Bound any earlier, a reference to a later sibling
    // would find nothing.
    for (const Made& one : made) Bind(one, parent);
    return root;
}
