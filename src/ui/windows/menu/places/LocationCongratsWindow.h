#pragma once

#include "core/Locker.h"
#include "ui/framework/windows/AbstractWindow.h"

class Image;
class Text;

/// Shows how the ribbon of a finished location is cut. Closes by itself.
class LocationCongratsWindow : public AbstractWindow {
    COMPONENT(LocationCongratsWindow, AbstractWindow)
public:
    static LocationCongratsWindow* Of();

    void OnDestroyed() override;

protected:
    bool AnimationOnAppear() const override { return false; }
    bool AnimationOnDisappear() const override { return false; }
    void OnAwake() override;
    void OnAnimationEnd() override;
    void OnClose() override { _lock.Release(); }

private:
    Ref<Object> title;
    Ref<Text> titleText;
    Ref<Object> chief;
    Ref<Image> back;
    float animTimeOut = 2; ///< seconds until the title leaves

    LockHold _lock;
};
