#pragma once

#include "ui/framework/controls/lists/PrototypeList.h"

class AbstractWindow;
class BasicButton;
class IOfferData;
class Image;
class OfferIconBase;

/// A carousel of offers: arrows and dots around the window of one offer. The arrows replace that window by
/// the window of the previous or next offer. When the player closes the window, the carousel closes, too.
class ActionsGroupScreen final : public Component {
    COMPONENT(ActionsGroupScreen, Component)

public:
    void Init(const std::vector<OfferIconBase*>& icons, const OfferIconBase* selectedIcon);
    void Next() { Turn(1); }
    void Prev() { Turn(-1); }
    void CloseClick();

private:
    void Turn(int pages);
    Promise<> ShowWindow();
    void TakeIn(AbstractWindow* window);
    void Leave();

    Ref<BasicButton> left;
    Ref<BasicButton> right;
    Ref<Image> indicatorTemplate;
    Ref<Object> HOLDER;
    Ref<BasicButton> UIBlockCloser;

    std::vector<Ref<IOfferData>> _pages;
    PrototypeList<Image> _indicators;
    std::size_t _currentIndex = 0;
    Ref<AbstractWindow> _window;
    Subscription _opening;
    bool _isWindowLoad = false;
};
