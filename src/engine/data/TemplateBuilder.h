#pragma once

#include "engine/core/Counted.h"

#include <string>
#include <vector>

class Object;
struct TemplateNode;

/// Builds the tree of objects that a template's file describes. References get their targets after the whole
/// tree was built. A reference that the file leaves out gets its target by the field's own name.
class TemplateBuilder {
public:
    static Object* Build(const TemplateNode& node, Object* parent);
    /// Collects a message for each required reference whose target isn't found. Null unless
    /// Template::CheckAll runs.
    static inline std::vector<std::string>* unbound = nullptr;
};
