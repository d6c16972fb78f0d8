#pragma once

#include <list>
#include <string>
#include <string_view>
#include <vector>

class ClassInfo;

/// The position of something in a template's file, for messages.
struct TemplatePlace {
    /// The file's path below the assets folder; valid until the program ends.
    const std::string* file = nullptr;
    int line = 0;
};

/// A value in a template's file: an attribute, or an element whose attributes and child elements are its
/// `parts`.
struct TemplateValue {
    std::string key;
    std::string text;
    std::vector<TemplateValue> parts;
    TemplatePlace place;
    bool inherited = false; ///< true for one of `TemplateNode::traits` that comes from another template
};

struct TemplatePart {
    const ClassInfo* type;
    std::vector<TemplateValue> fields;
    TemplatePlace place;
};

/// The description of an object in template files, from which TemplateBuilder makes the object. It includes
/// what other templates add to the object.
struct TemplateNode {
    std::string name;
    std::vector<TemplateValue> traits; ///< the object's own attributes, such as its position and size
    std::list<TemplatePart> parts;     ///< the object's components
    std::vector<TemplateNode> children;
    TemplatePlace place;
    bool inherited = false;
    bool isSlot = false; ///< children that are added where the template is used go below this object

    const TemplateValue* Trait(std::string_view key) const;
};

/// Reads the numbers of a value such as "20", "200x60", "1 2 3" or "0.5,1".
std::vector<float> TemplateNumbers(const TemplateValue& value);

/// Logs a fault in a template's file. While Template::CheckAll runs, the fault is added to its result
/// instead.
void ReportTemplate(const TemplatePlace& place, const std::string& text);
