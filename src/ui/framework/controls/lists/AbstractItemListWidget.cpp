/*
 * Holds the parts of the list widgets that don't depend on the types of item and view.
 */
#include "ui/framework/controls/lists/AbstractItemListWidget.h"

#include "engine/ui/Text.h"
#include "ui/framework/controls/buttons/BasicButton.h"

COMPONENT_FIELDS(ItemListWidgetBase, FIELD(_itemTemplate), FIELD(_content).Optional(),
                 FIELD(_caption).Optional());

void ItemListWidgetBase::SetCaption(const std::string& caption) {
    // A template without a caption is allowed, and then the text is dropped.
    if (_caption) _caption->Set(caption);
}

void ItemListWidgetBase::MakeClickable(Component* view, std::function<void()> onClick) {
    view->Owner()->GetOrAdd<BasicButton>()->SetOnClick(view, std::move(onClick));
}
