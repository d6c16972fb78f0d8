#pragma once

#include "engine/core/Counted.h"

#include <string>
#include <vector>

class Object;
struct TemplateNode;

/// Builds the tree of objects that a template's file describes. References get their targets after the whole
/// tree was built: the object with the name that the file gives, or else with the field's own name.
class TemplateBuilder {
public:
    static Object* Build(const TemplateNode& node, Object* parent);
    /// Gets a message for each required reference that the file doesn't mention, if no fitting object has the
    /// field's name. Null unless Template::CheckAll runs.
    static inline std::vector<std::string>* unbound = nullptr;
};
