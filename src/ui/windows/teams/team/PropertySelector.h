#pragma once

#include "engine/scene/Component.h"

#include <variant>

class BasicButton;
class Text;

/// One of a few values, between two arrows. It doesn't wrap around.
class PropertySelector : public Component {
    COMPONENT(PropertySelector, Component)
public:
    using Value = std::variant<int, std::string>;
    struct IdValue {
        PropertySelector::Value Value;
        std::string Name; ///< as it is shown
    };

    void Init(std::vector<IdValue> fields, int index = 0);
    int Index() const { return _index; }
    void SetIndex(int index);

    template <class T>
    T Data() const {
        return _fields.empty() ? T() : std::get<T>(_fields[static_cast<std::size_t>(_index)].Value);
    }
    /// The first one, for a value that isn't among them.
    void SetData(const Value& value);

private:
    Ref<BasicButton> _leftArrow, _rightArrow;
    Ref<Text> _chosen;
    std::vector<IdValue> _fields;
    int _index = 0;
};
