#pragma once

#include "engine/scene/Component.h"

#include <variant>

class BasicButton;
class Text;

/// Lets the player choose one of the given values with two arrows.
class PropertySelector : public Component {
    COMPONENT(PropertySelector, Component)
public:
    using Value = std::variant<int, std::string>;
    struct IdValue {
        PropertySelector::Value Value;
        std::string Name; ///< the text that the player sees
    };

    void Init(std::vector<IdValue> fields, int index = 0);
    int Index() const { return _index; }
    void SetIndex(int index);

    template <class T>
    T Data() const {
        return _fields.empty() ? T() : std::get<T>(_fields[static_cast<std::size_t>(_index)].Value);
    }
    /// Selects this value. Selects the first one if the value isn't among those offered.
    void SetData(const Value& value);

private:
    Ref<BasicButton> _leftArrow, _rightArrow;
    Ref<Text> _chosen;
    std::vector<IdValue> _fields;
    int _index = 0;
};
