#pragma once

#include "ui/framework/windows/AbstractWindow.h"

class AbstractAnimationController;
class ButtonText;
class Image;
class ParticleSystem;
class Text;
class UserLocation;

/// Shows a new location behind a padlock. When the player unlocks it, the scene behind the menu changes to
/// this location.
class NewLocationWindow : public AbstractWindow {
    COMPONENT(NewLocationWindow, AbstractWindow)
public:
    /// Opens the window for the next location, if there is one. The player moves on to that location by
    /// unlocking it.
    static NewLocationWindow* Of();
    /// Opens the window for the current location, to which the player has moved on already. The player can't
    /// close this window without unlocking the location.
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
