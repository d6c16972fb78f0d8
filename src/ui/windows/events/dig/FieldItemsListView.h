#pragma once

#include "ui/framework/controls/lists/PrototypeList.h"

class FieldItemTemplate;
class Image;
class Text;
struct LocalTempleField;

/// One thing of the recipe: a shadow until it is found.
class FieldItemIconView final : public Component {
    COMPONENT(FieldItemIconView, Component)
public:
    static constexpr float FADE_TIME = 0.2f; ///< of SetTaken

    void Init(const FieldItemTemplate& item, bool isTaken);
    void SetTaken(bool isTaken);

private:
    Ref<Image> _silhouette, _collected;
};

/// The recipe of the field's cocktail: all that the field hides.
class FieldItemsListView final : public Component {
    COMPONENT(FieldItemsListView, Component)
public:
    void Init(int fieldIndex, const LocalTempleField& field, const std::vector<FieldItemTemplate*>& items);
    /// Null if there is none.
    FieldItemIconView* GetFieldItemIconView(int id) const;

private:
    Ref<Text> _title;
    Ref<FieldItemIconView> _iconViewTemplate;
    PrototypeList<FieldItemIconView> _icons;
};
