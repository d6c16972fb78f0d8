#pragma once

#include "engine/core/Event.h"
#include "engine/data/Template.h"
#include "engine/scene/Object.h"

#include <deque>
#include <vector>

class ScrollRect;
class ScrollViewAdvanced;

/// The view of one element of a ScrollViewAdvanced. When the element scrolls out of sight, the view can be
/// reused for another element.
class ScrollItemViewContent : public Component {
    COMPONENT(ScrollItemViewContent, Component)
public:
    Keep<Counted> Data;
    ScrollViewAdvanced* Scroll();
    virtual void SetData(Counted* data) {}

private:
    Ref<ScrollViewAdvanced> _scroll;
};

/// A long scrolling list, in which only the elements in sight have a view. Each element has an empty
/// placeholder in the layout. For a column of equally high rows, use RecyclingList.
class ScrollViewAdvanced : public Component {
    COMPONENT(ScrollViewAdvanced, Component)
public:
    using List = std::vector<Keep<Counted>>;

    /// Raised for each newly created view, but not for a reused one.
    Event<ScrollItemViewContent*> OnCreate;

    /// Replaces the list's elements. `container` is any object that the views need; they get it by
    /// `Container()`.
    void Init(const List& data, Counted* container = nullptr);
    void Clear();
    /// Scrolls to this element at once.
    void ScrollToItem(std::size_t index);

    /// Sets the prototypes of the placeholders and of the views, and hides them.
    void SetTemplates(Object* container, ScrollItemViewContent* content);
    Counted* Container() const { return _owner; }
    std::size_t Count() const { return _items.size(); }
    /// The view that shows this element; null if there is none.
    ScrollItemViewContent* ViewOf(std::size_t index) const;
    /// An unused view whose `Data` is still this element; null if there is none.
    ScrollItemViewContent* GetFromCache(const Counted* data) const;

    void OnCreated() override;
    void OnEnabled() override { _changed = true; }
    void OnLateUpdate() override;

private:
    struct Item {
        Keep<Counted> data;
        Ref<Object> place;
        Ref<ScrollItemViewContent> view;
    };
    void Check();
    void Show(Item& item);
    void Hide(Item& item);

    Ref<ScrollRect> _scroll;
    Ref<Object> scrollContent;
    Ref<Object> containerTemplate;
    Ref<ScrollItemViewContent> contentTemplate;
    std::vector<Item> _items;
    std::deque<Ref<ScrollItemViewContent>> _spare;
    Ref<Counted> _owner;
    bool _changed = true;
};
