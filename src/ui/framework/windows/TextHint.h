#pragma once

#include "ui/framework/windows/SimpleHintView.h"

#include <string>

class Item;
class Text;

/// A bubble with a title and a text, above or below its target. It disappears when the target can't be
/// touched any more. Its tails are direct children whose pivots are their tips.
class TextHint : public SimpleHintView {
    COMPONENT(TextHint, SimpleHintView)
public:
    /// The distance that a bubble should keep from the left and right sides of the screen, in canvas units.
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
    /// True if a bubble that is too wide for its left or right tail uses the middle one.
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
