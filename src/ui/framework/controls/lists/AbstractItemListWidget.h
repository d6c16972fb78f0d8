#pragma once

#include "engine/core/Callback.h"
#include "engine/scene/ClassInfo.h"
#include "ui/framework/controls/lists/PrototypeList.h"

class Text;

/// The fields of a list widget that its template sets: the prototype "ItemTemplate", and perhaps a "Caption"
/// and a "Content" that becomes the parent of the views.
class ItemListWidgetBase : public Component {
    COMPONENT(ItemListWidgetBase, Component)

public:
    Object* GetContent() const { return _content ? _content : Owner(); }

protected:
    void SetCaption(const std::string& caption);
    /// Makes a click on the view call `onClick`. The view gets a button if it has none.
    static void MakeClickable(Component* view, std::function<void()> onClick);

    Ref<Object> _itemTemplate;

private:
    Ref<Object> _content;
    Ref<Text> _caption;
};

/// A list component with one view for each item. A derived class fills the views, and names
/// ItemListWidgetBase as its base in COMPONENT.
template <class TItem, class TView>
class AbstractItemListWidget : public ItemListWidgetBase {
public:
    using OnItemClick = Callback<void(Object* view, const TItem& item)>;

    PrototypeList<TView> Views;
    Event<TView*> InstanceCreated;

    void Init(const std::string& caption, const std::vector<TItem>& items, const OnItemClick& onClick = {}) {
        SetCaption(caption);
        Init(items, onClick);
    }

    void Init(const std::vector<TItem>& items, const OnItemClick& onClick = {}) {
        if (!Exists()) return;
        const auto show = [&](TView* view, const TItem& item) {
            OnViewCreate(view, item);
            InstanceCreated.Raise(view);
            if (onClick) MakeClickable(view, [onClick, view, item] { onClick(view->Owner(), item); });
        };
        Views.Fill(_itemTemplate->template Get<TView>(), items, show, GetContent());
        OnInited();
    }

    void SubscribeInstance(Counted* owner, std::function<void(TView*)> action) {
        SubscribeClear();
        InstanceCreated.Add(owner, std::move(action));
    }
    void SubscribeClear() { InstanceCreated.RemoveAll(); }

protected:
    virtual void OnInited() {}
    virtual void OnViewCreate(TView* view, const TItem& item) = 0;
};
