#pragma once

#include <list>
#include <string>
#include <string_view>
#include <vector>

class ClassInfo;

/// Where something stands in a template file.
struct TemplatePlace {
    const std::string* file = nullptr; ///< below the assets folder; kept for the whole run
    int line = 0;
};

/// An attribute or an element with what is in it.
struct TemplateValue {
    std::string key;
    std::string text;
    std::vector<TemplateValue> parts;
    TemplatePlace place;
    bool inherited = false; ///< stated by a template that this one is built on
};

struct TemplatePart {
    const ClassInfo* type;
    std::vector<TemplateValue> fields;
    TemplatePlace place;
};

/// What template files say about an object, before it is made. Templates that are put into others or built on
/// others are joined in this form, so that names, classes and fields are looked up once, in the whole tree.
struct TemplateNode {
    std::string name;
    std::vector<TemplateValue> traits; ///< of the object itself: place, size, active
    std::list<TemplatePart> parts;     ///< its components
    std::vector<TemplateNode> children;
    TemplatePlace place;
    bool inherited = false;
    bool isSlot = false; ///< new children of whoever uses the template go here

    const TemplateValue* Trait(std::string_view key) const;
};

/// The numbers of "20", "200x60", "1 2 3", "0.5,1".
std::vector<float> TemplateNumbers(const TemplateValue& value);

/// Logs what is wrong with a template, and remembers it while templates are checked.
void ReportTemplate(const TemplatePlace& place, const std::string& text);
