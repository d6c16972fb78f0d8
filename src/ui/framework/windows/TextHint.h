#pragma once

#include "ui/framework/windows/SimpleHintView.h"

#include <string>

class Item;
class Text;

/// A bubble with a title and a text, above its target; below it where there is no room above. It goes with
/// the target's window. Its tails are direct children whose pivots are their tips.
class TextHint : public SimpleHintView {
    COMPONENT(TextHint, SimpleHintView)
public:
    static constexpr float THRESHOLD_SIZE = 30; ///< kept free at each side of the screen

    using SimpleHintView::Show;
    void Show(const Object* target, const std::string& message) { Show(target, "", message); }
    void Show(const Object* target, const std::string& title, const std::string& message);
    void ShowItemInfo(const Object* target, const Item* item);
    /// Puts the bubble where it lies on the screen and one of its tails points at the target.
    void SetTarget(const Object* target);

    void OnUpdate() override;

protected:
    bool CloseOnAnyMouseDown() const override { return true; }
    /// Near an edge the bubble lies beside its target. With this, one that is too wide for that stays above.
    virtual bool StaysWhenTooWide() const { return true; }
    /// Rather below than above.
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
