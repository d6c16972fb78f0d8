#pragma once

#include "ui/framework/controls/lists/PrototypeList.h"

class FieldItemTemplate;
class Image;
class Text;
struct LocalTempleField;

/// The icon of one fruit in a cocktail's recipe: a silhouette until the player has found the fruit.
class FieldItemIconView final : public Component {
    COMPONENT(FieldItemIconView, Component)
public:
    static constexpr float FADE_TIME = 0.2f; ///< seconds that SetTaken() takes

    void Init(const FieldItemTemplate& item, bool isTaken);
    void SetTaken(bool isTaken);

private:
    Ref<Image> _silhouette, _collected;
};

/// The recipe of the field's cocktail: an icon for each fruit that the field hides.
class FieldItemsListView final : public Component {
    COMPONENT(FieldItemsListView, Component)
public:
    void Init(int fieldIndex, const LocalTempleField& field, const std::vector<FieldItemTemplate*>& items);
    /// The icon of the fruit with this index. Null if there is none.
    FieldItemIconView* GetFieldItemIconView(int id) const;

private:
    Ref<Text> _title;
    Ref<FieldItemIconView> _iconViewTemplate;
    PrototypeList<FieldItemIconView> _icons;
};
