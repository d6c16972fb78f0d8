#pragma once

#include "ui/framework/windows/SimpleHintView.h"

#include <string>

class Item;
class Text;

/// A bubble with a title and a text. It lies above its target, or below it if there is no room above, and
/// disappears when the target can't be touched any more. Its tails are direct children whose pivots are their
/// tips.
class TextHint : public SimpleHintView {
    COMPONENT(TextHint, SimpleHintView)
public:
    /// The least distance from the sides of the screen, in canvas units; a bubble whose tail is at its left
    /// or right end may come closer.
    static constexpr float THRESHOLD_SIZE = 30;

    using SimpleHintView::Show;
    void Show(const Object* target, const std::string& message) { Show(target, "", message); }
    void Show(const Object* target, const std::string& title, const std::string& message);
    void ShowItemInfo(const Object* target, const Item* item);
    /// Moves the bubble above or below the target, so that one of its tails points at the target.
    void SetTarget(const Object* target);

    void OnUpdate() override;

protected:
    bool CloseOnAnyMouseDown() const override { return true; }
    /// Near a side of the screen, the bubble's tail is at its left or right end, and not in its middle. True
    /// if the tail stays in the middle when the bubble is too wide for that.
    virtual bool StaysWhenTooWide() const { return true; }
    /// True if the bubble must lie below its target, even if there is room above.
    virtual bool WantsBelow(Vector2 targetOnCanvas) const { return false; }

    Ref<Text> _title;
    Ref<Text> _message;

private:
    Object* ChooseTail(float x, float width, float limit) const;

    Ref<const Object> _target;
    Ref<Object> _leftPipka;
    Ref<Object> _centerPipka;
    Ref<Object> _rightPipka;
};
