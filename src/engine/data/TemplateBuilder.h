#pragma once

#include "engine/core/Counted.h"

#include <string>
#include <vector>

class Object;
struct TemplateNode;

/// Makes the objects that a template describes, once; from then on they are copied. References are found when
/// the whole tree stands: by the name the file gives, or by the field's own name where it gives none.
class TemplateBuilder {
public:
    static Object* Build(const TemplateNode& node, Object* parent);
    /// References that the file neither gives nor leaves out on purpose, and for which no object below has
    /// the name and the class. Noted only while templates are checked.
    static inline std::vector<std::string>* unbound = nullptr;
};
