#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class AbstractAnimationController;
class ButtonText;
class Image;
class ParticleSystem;
class Text;
class UserLocation;

/// A location behind a padlock. When the player opens it, it takes the place of the one behind the menu.
class NewLocationWindow : public AbstractWindow {
    COMPONENT(NewLocationWindow, AbstractWindow)
public:
    /// For the next location, to which the player then moves on.
    static NewLocationWindow* Of();
    /// For the one that the player has been brought to already; there is no way round it.
    static NewLocationWindow* OfCurrentLocation();

private:
    void Init(const UserLocation* location, bool needAdvance);
    Promise<> Unlock(bool needAdvance);

    Ref<Text> _title;
    Ref<Text> _locationName;
    Ref<Image> _icon;
    Ref<Image> _iconGrey;
    Ref<ButtonText> _btnUnlock;
    Ref<Object> _btnClose;
    Ref<AbstractAnimationController> _lock;
    Ref<ParticleSystem> _lockParticles;
};
