/*
 * Tests the two arrows that page a horizontal scroll area. The fixture builds the panel switched
 * off, wires the controller's fields by name, and Open then sets the content's width and switches
 * the panel on.
 */
#include "foundation/ScrollBtnsController.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/ScrollRect.h"
#include "foundation/FoundationTest.h"

class ScrollBtnsControllerTest : public FoundationTest {
protected:
    ScrollBtnsControllerTest() {
        Object* canvas = Object::NewRect("Canvas");
        canvas->Add<Canvas>();
        _panel = Object::NewRect("panel", canvas);
        _panel->SetActive(false);
        _panel->SetSize({1000, 100});
        _content = Object::NewRect("content", _panel);
        // Anchored to the panel's left edge, so the position is the distance from there to the
        // content's centre: 1600 wide and flush left gives 800.
        _content->SetAnchors({0, 0.5f}, {0, 0.5f});
        auto* scroll = _panel->Add<ScrollRect>();
        scroll->SetContent(_content);
        scroll->vertical = false;
        _arrows = _panel->Add<ScrollBtnsController>();
        Wire("_scrollRect", scroll);
        Wire("_btnLeft", _left);
        Wire("_btnRight", _right);
    }
    /// As a template does it.
    void Wire(const char* field, Component* component) {
        // field must name a registered field of the controller, as row is used at once.
        const Field* row = ScrollBtnsController::StaticClass().FieldTable::Find(field);
        row->kind->setReference(row->In(_arrows), component);
    }
    void Open(float width) {
        _content->SetSize({width, 100});
        _panel->SetActive(true);
        _arrows->UpdateButtons(true);
        Engine::Frame();
    }
    void Expect(float place, bool left, bool right) const {
        EXPECT_EQ(_content->AnchoredPosition().x, place);
        EXPECT_EQ(_left->Owner()->ActiveSelf(), left);
        EXPECT_EQ(_right->Owner()->ActiveSelf(), right);
    }

    Object* _panel;
    Object* _content;
    ScrollBtnsController* _arrows;
    Button* _left = Object::NewRect("left")->Add<Button>();
    Button* _right = Object::NewRect("right")->Add<Button>();
};

TEST_F(ScrollBtnsControllerTest, ArrowsShowWhereThereIsMore) {
    // The panel shows 1000 of 1600, so 600 are hidden. The first click moves by 400, the second by
    // the 200 that remain.
    Open(1600);
    Expect(800, false, true);
    _right->Clicked.Raise();
    Engine::RunSeconds(0.4);
    Expect(400, true, true);
    _right->Clicked.Raise();
    Engine::RunSeconds(0.4);
    Expect(200, true, false);
    _left->Clicked.Raise();
    Engine::RunSeconds(0.1);
    // Clicked while the first slide still runs; together the two clicks cover all 600 back.
    _left->Clicked.Raise();
    Engine::RunSeconds(0.5);
    Expect(800, false, true);
}

TEST_F(ScrollBtnsControllerTest, WhatFitsDoesNotScroll) {
    // Content exactly as wide as the panel already counts as fitting.
    Open(1000);
    Expect(500, false, false);
    EXPECT_FALSE(_panel->Get<ScrollRect>()->horizontal);
}
