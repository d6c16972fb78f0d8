#pragma once

#include "core/Locker.h"
#include "engine/device/Simulation.h"
#include "engine/scene/Component.h"

class BasicButton;
class Image;
class Slider;
class Text;

/// The world outside of the desktop game: a store that takes play money, adverts of a café that isn't there,
/// accounts to sign in to. Whoever plays answers here for the simulated services, and so can see what the
/// game makes of a "no", too. It lies over everything and goes on while the game's time is held.
class OutsideDialog : public Component {
    COMPONENT(OutsideDialog, Component)
public:
    /// From now on the services are simulated, and ask the player.
    static void SwitchOn();
    /// In the game's language. Questions such as whether the store is there need nobody: they succeed.
    static Promise<SimulatedAnswer> Ask(const Simulation::Question& question);

    /// The back key is its own, as a phone's is.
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
    Ref<Text> _thanks;  ///< shown for a moment in place of a question's buttons
    Ref<Slider> _time;  ///< of an advert
    Ref<Text> _seconds; ///< that it still plays

    SimulatedAnswer::Ending _endingIfGone = SimulatedAnswer::Ending::Cancel;
    LockHold _lock;
    Promise<SimulatedAnswer> _answer = Promise<SimulatedAnswer>::Pending();
};
