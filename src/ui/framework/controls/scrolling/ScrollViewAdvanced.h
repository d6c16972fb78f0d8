#pragma once

#include "engine/core/Event.h"
#include "engine/data/Template.h"
#include "engine/scene/Object.h"

#include <deque>
#include <vector>

class ScrollRect;
class ScrollViewAdvanced;

/// Shows one element of a ScrollViewAdvanced at a time; it is lent to whatever element comes into view.
class ScrollItemViewContent : public Component {
    COMPONENT(ScrollItemViewContent, Component)
public:
    Keep<Counted> Data;
    ScrollViewAdvanced* Scroll();
    virtual void SetData(Counted* data) {}

private:
    Ref<ScrollViewAdvanced> _scroll;
};

/// A long list whose elements may differ in size. Each has a light place holder in the layout; only those
/// that overlap the scroll view hold a view, and views that leave are used again. For equal rows take the
/// engine's RecyclingList, which needs no place holders.
class ScrollViewAdvanced : public Component {
    COMPONENT(ScrollViewAdvanced, Component)
public:
    using List = std::vector<Keep<Counted>>;

    /// Told of each new view, not of those that are used again.
    Event<ScrollItemViewContent*> OnCreate;

    /// Builds the list anew. `container` is whatever the views need to know of their owner.
    void Init(const List& data, Counted* container = nullptr);
    void Clear();
    /// Brings this element to the scroll view's own place.
    void ScrollToItem(std::size_t index);

    /// What place holders and views are copied from.
    void SetTemplates(Object* container, ScrollItemViewContent* content);
    Counted* Container() const { return _owner; }
    std::size_t Count() const { return _items.size(); }
    /// The view that an element holds now, or null.
    ScrollItemViewContent* ViewOf(std::size_t index) const;
    /// The spare view that showed this element last, or null.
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
