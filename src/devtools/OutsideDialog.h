#pragma once

#include "core/Locker.h"
#include "engine/device/Simulation.h"
#include "engine/scene/Component.h"

class BasicButton;
class Image;
class Slider;
class Text;

/// The dialogs of the simulated services in the desktop game, such as the store and adverts. The player
/// decides in them how the services answer. A dialog runs on while the game's time is stopped.
class OutsideDialog : public Component {
    COMPONENT(OutsideDialog, Component)
public:
    /// Simulates outside services such as the store and adverts, and lets the player decide how their
    /// requests end.
    static void SwitchOn();
    /// Shows the question in the game's language, and resolves with the player's answer. Questions without a
    /// dialog, such as whether the store can be reached, succeed at once.
    static Promise<SimulatedAnswer> Ask(const Simulation::Question& question);

    /// Handles the back key like a tap on the button that closes the dialog.
    void OnUpdate() override;
    void OnDestroyed() override { Answer(_endingIfGone); }

private:
    void ShowQuestion(const Simulation::Question& question);
    void PlayAdvert(float seconds);
    void Appear();
    void ShowThanks();
    void Close(SimulatedAnswer::Ending ending);
    void Answer(SimulatedAnswer::Ending ending) { _answer.ResolveOnce(SimulatedAnswer{ending}); }

    Ref<Object> _content;
    Ref<Text> _title;
    Ref<Text> _text;
    Ref<Image> _picture;
    Ref<BasicButton> _yes;
    Ref<BasicButton> _no;
    Ref<Text> _thanks;  ///< thanks that replace a question's buttons for a moment
    Ref<Slider> _time;  ///< the bar that shows how much of the advert has played
    Ref<Text> _seconds; ///< the seconds until the advert ends

    SimulatedAnswer::Ending _endingIfGone = SimulatedAnswer::Ending::Cancel;
    LockHold _lock;
    Promise<SimulatedAnswer> _answer = Promise<SimulatedAnswer>::Pending();
};
