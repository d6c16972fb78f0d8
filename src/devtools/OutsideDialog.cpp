/*
 * Turns the requests of the simulated services into dialogs that a person answers. `SwitchOn`
 * registers `Ask`, which makes a dialog from a template, fills it as a question or an advert, and
 * returns its promise while that is still pending. The buttons end in `Close`, which destroys the
 * dialog and resolves the promise. A dialog that disappears in another way answers from
 * `OnDestroyed` with `_endingIfGone`, so the caller isn't left waiting. Tweens and delays are
 * unscaled, because the game's time may stand still meanwhile. The moments at the end open the
 * dialogs in prepared states.
 */
#include "devtools/OutsideDialog.h"

#include "core/Game.h"
#include "devtools/hand/Hand.h"
#include "engine/data/Template.h"
#include "engine/device/LastingSecret.h"
#include "engine/device/OutsideServices.h"
#include "engine/device/SimulatedAdverts.h"
#include "engine/device/SimulatedServices.h"
#include "engine/scene/Scene.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/Engine.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Keyboard.h"
#include "engine/ui/Moment.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "flow/GameRoot.h"
#include "platform/adverts/AbstractMobileAdvertising.h"
#include "ui/framework/controls/buttons/ButtonText.h"

#include <cmath>
#include <map>

COMPONENT_FIELDS(OutsideDialog, FIELD(_content), FIELD(_title), FIELD(_text), FIELD(_picture), FIELD(_yes),
                 FIELD(_no), FIELD(_thanks).Optional(), FIELD(_time).Optional(), FIELD(_seconds).Optional());

using Ending = SimulatedAnswer::Ending;

namespace {
constexpr float ThanksSeconds = 1.1f;

/// The picture and the texts of one dialog. Its texts have the keys "outside_NAME_title", "outside_NAME_text"
/// and so on.
struct Look {
    const char* name;
    const char* picture;

    std::string Words(const char* part, const std::vector<std::string>& details = {}) const {
        return Game::Localize(std::string("outside_") + name + "_" + part, details);
    }
};
const std::map<std::string, Look> Questions = {
    {"buy", {"buy", "outside/store"}},
    {"sign in", {"sign_in", "outside/account"}},
    {"share", {"share", "outside/letter"}},
    {"review", {"review", "outside/stars"}},
};
constexpr Look Posters[] = {
    {"bakery", "outside/bakery"}, {"gym", "outside/gym"}, {"toaster", "outside/toaster"}};

// The constant matters only for its initialiser, which registers the answer during static
// initialisation. The advert code can thus ask whether a dialog is open without knowing this
// class.
const bool KNOWN =
    AbstractMobileAdvertising::IsInGameWindow.Answer([] { return Scene::First<OutsideDialog>() != nullptr; });
} // namespace

void OutsideDialog::SwitchOn() {
    OutsideServices& services = OutsideServices::All();
    // Keeps simulated services that exist already, because a prepared `Moment` may have loaded an advert
    // there.
    if (!dynamic_cast<SimulatedAdverts*>(services.adverts.Get())) services.Simulate();
    // The game's server trusts whoever sends an account's id. So each person's id is a secret that other
    // users of this computer can't guess.
    services.newAccounts = []() -> Keep<SignIn> {
        const auto accounts = Make<SimulatedSignIn>();
        accounts->profile.id = LastingSecret::OfPerson("account");
        return accounts;
    };
    Simulation::SetPerson(&OutsideDialog::Ask);
}

Promise<SimulatedAnswer> OutsideDialog::Ask(const Simulation::Question& question) {
    const auto* canvas = Scene::First<Canvas>();
    const bool isAdvert = question.kind == "advert";
    // Without a canvas there is nothing to put a dialog on, so the request gets the default answer
    // at once instead of waiting for a tap that can't come.
    if (!canvas || !(isAdvert || Questions.contains(question.kind)))
        return Promise<SimulatedAnswer>::Resolved(SimulatedAnswer{});
    auto* dialog =
        Template(isAdvert ? "Outside/Advert" : "Outside/Question").Make<OutsideDialog>(canvas->Owner());
    if (isAdvert)
        dialog->PlayAdvert(question.seconds);
    else
        dialog->ShowQuestion(question);
    dialog->Appear();
    return dialog->_answer;
}

void OutsideDialog::OnUpdate() {
    if (!Keyboard::Pressed(Key::Back)) return;
    // The order matters: while `_no` is shown, the back key cancels. When an advert has ended,
    // `_no` is hidden and `_yes` is shown, so the same key closes the advert as watched. The
    // return keeps one key press from raising both buttons.
    for (const auto& button : {_no, _yes})
        if (button->Owner()->Active()) return button->onClick().Raise();
}

void OutsideDialog::Appear() {
    Pointer::IgnoreTapsOnUnread(); // a tap that was meant for something else must not buy anything
    // Kept in a member, so that the lock outlasts this method.
    _lock = Locker::Hold("OutsideDialog");
    _no->SetOnClick(this, [this] { Close(Ending::Cancel); });
    ScaleTween(_content, 1, 0.3f).From(Vector3(0.7f, 0.7f, 1)).Ease(Easing::OutBack).Unscaled();
}

void OutsideDialog::ShowQuestion(const Simulation::Question& question) {
    // `at` throws for an unknown kind. `Ask` has already answered such questions without a dialog.
    const Look& look = Questions.at(question.kind);
    _title->Set(look.Words("title"));
    _text->Set(look.Words("text", question.details));
    _picture->SetPicture(Picture::Load(look.picture));
    _thanks->Set(look.Words("thanks"));
    if (auto* label = _yes->Owner()->Get<ButtonText>()) label->SetText(look.Words("yes"));
    // `agreed` is copied into the handler, because the question may be gone by the time the player
    // taps.
    _yes->SetOnClick(this, [this, agreed = question.agreed] {
        // Set before `agreed` runs. From here on the request counts as successful, even if the
        // dialog is destroyed before the thanks are over.
        _endingIfGone = Ending::Success;
        if (agreed) agreed();
        ShowThanks();
    });
}

void OutsideDialog::ShowThanks() {
    // Hides the button together with its surroundings, so a second tap during the thanks can't run
    // `agreed` again.
    _yes->Owner()->Parent()->SetActive(false);
    _thanks->Owner()->SetActive(true);
    ScaleTween(_picture->Owner(), 1.08f, 0.15f).Ease(Easing::OutQuad).BackAndForth(2).Unscaled();
    DelayedCall::Tied(this, ThanksSeconds, [this] { Close(Ending::Success); }).Unscaled();
}

/// Plays an advert of so many seconds. If the player closes it earlier, it doesn't count as watched.
void OutsideDialog::PlayAdvert(float seconds) {
    // Shared by all dialogs and never reset, so the posters take turns for as long as the program
    // runs: the fourth advert has count 3, and 3 % 3 shows the bakery again.
    static std::size_t count = 0;
    const Look& poster = Posters[count++ % std::size(Posters)];
    _title->Set(poster.Words("title"));
    _text->Set(poster.Words("text"));
    _picture->SetPicture(Picture::Load(poster.picture));
    _yes->SetOnClick(this, [this] { Close(Ending::Success); });
    MoveTween(_picture->Owner(), Vector3(0, 0.16f), 0.6f)
        .Relative()
        .Ease(Easing::OutQuad)
        .BackAndForth(Tween::Endless)
        .Unscaled();
    // `left` falls from `seconds` to 0. With 1.2 of 5 seconds left, the bar stands at 1 - 0.24 =
    // 0.76 and the label says 2. Rounding up keeps the label from showing 0 before the advert has
    // ended. `seconds` must be above zero, since the bar divides by it.
    const auto show = [this, seconds](float left) {
        _time->SetValue(1 - left / seconds);
        _seconds->Set(std::to_string(static_cast<int>(std::ceil(left))));
    };
    // The value runs over as many seconds as it counts, and linearly, so it drops by one per
    // second. Another easing would make the label count unevenly.
    Tween::Value(this, seconds, 0.f, seconds, show).Ease(Easing::Linear).Unscaled().OnComplete(this, [this] {
        _time->Owner()->SetActive(false);
        _seconds->Owner()->Parent()->SetActive(false);
        _no->Owner()->SetActive(false);
        _yes->Owner()->SetActive(true);
    });
}

// `OnDestroyed` answers as well when the object goes, so the promise has to accept a second
// attempt to resolve it.
void OutsideDialog::Close(Ending ending) {
    Owner()->Destroy();
    Answer(ending);
}

namespace {
void Show(const Simulation::Question& question) {
    Engine::Frame();
    Template("Level/Background").Make();
    OutsideDialog::Ask(question);
}

/// Opens this many adverts, each with the next poster, and hides all but the last one.
void ShowAdvert(int number) {
    // Skipping to a poster works by using up the ones before it: for number 2, the loop opens and
    // hides the bakery, and `Show` then presents the gym. This holds only if no advert was opened
    // earlier in the same run, because the poster count goes on.
    GameRoot::OpenLoaded();
    for (int i = 1; i < number; ++i) {
        OutsideDialog::Ask({"advert", {}, 5});
        Scene::First<OutsideDialog>()->Owner()->SetActive(false);
    }
    // The third advert lasts one second instead of five, so that its end is reached soon.
    Show({"advert", {}, number == 3 ? 1.f : 5.f});
}

const Moment store("Outside/Store", [] {
    GameRoot::OpenLoaded();
    Show({"buy", {Game::Localize("bank_1"), "$0.99"}});
});
const Moment paid("Outside/Store/Paid", [] {
    Moment::Start("Outside/Store");
    // Half a second outlasts the 0.3 seconds in which the dialog grows to its size. The tap then
    // leads to the thanks, which stay for 1.1 seconds.
    Engine::RunSeconds(0.5);
    Hand::Tap("Yes");
});
const Moment signIn("Outside/SignIn", [] {
    GameRoot::OpenLoaded();
    Show({"sign in", {"Robin Baker"}});
});
const Moment share("Outside/Share", [] {
    GameRoot::OpenLoaded();
    Show({"share", {Game::Localize("invite_friend_mobile_title")}});
});
const Moment review("Outside/Review", [] {
    GameRoot::OpenLoaded();
    Show({"review"});
});
const Moment advert("Outside/Advert", [] { ShowAdvert(1); });
const Moment secondAdvert("Outside/Advert/Second", [] { ShowAdvert(2); });
const Moment endedAdvert("Outside/Advert/Ended", [] { ShowAdvert(3); });
} // namespace
