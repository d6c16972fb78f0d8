#include "devtools/OutsideDialog.h"

#include "engine/data/Template.h"
#include "engine/device/OutsideServices.h"
#include "engine/scene/Scene.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/Engine.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Moment.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "flow/GameRoot.h"
#include "ui/framework/controls/buttons/ButtonText.h"

#include <cmath>

COMPONENT_FIELDS(OutsideDialog, FIELD(_content), FIELD(_title), FIELD(_text), FIELD(_picture), FIELD(_yes),
                 FIELD(_no), FIELD(_time).Optional(), FIELD(_thanks).Optional());

using Ending = SimulatedAnswer::Ending;

namespace {
constexpr float ThanksSeconds = 1.1f;

/// How a kind of question looks.
struct Look {
    const char* kind;
    const char* title;
    const char* picture;
    const char* yes;
    const char* thanks;
};
constexpr Look Looks[] = {
    {"buy", "Toy store", "icons/icon_Money1_2", "Pay", "Paid, with play money!"},
    {"sign in", "Your account", "profile/ava_fox", "Sign in", "Welcome!"},
    {"share", "For your friends", "ui/icon_share", "Share", "They will love it!"},
    {"review", "Five stars?", "icons/Star", "Write", "Thank you!"},
    {"", "One question", "ui/icon_question", "Yes", "All right!"},
};
const Look& LookOf(const std::string& kind) {
    const Look* look = Looks;
    while (*look->kind && look->kind != kind) ++look;
    return *look;
}

struct Poster {
    const char* title;
    const char* text;
    const char* picture;
};
constexpr Poster Posters[] = {
    {"Purr & Whisk", "The only bakery that is run\nby its cat", "chips/cat"},
    {"Hamster Gym", "Wheels in all sizes.\nSnacks on every floor", "chips/hamster"},
    {"Brave Toaster", "It pops. It drops.\nIt never burns", "chips/toaster"},
};
} // namespace

void OutsideDialog::SwitchOn() {
    OutsideServices::Simulate();
    Simulation::SetPerson(&OutsideDialog::Ask);
}

Promise<SimulatedAnswer> OutsideDialog::Ask(const Simulation::Question& question) {
    const auto* canvas = Scene::First<Canvas>();
    if (question.text.empty() || !canvas) return Promise<SimulatedAnswer>::Resolved(SimulatedAnswer{});
    const bool isAdvert = question.kind == "advert";
    auto* dialog =
        Template(isAdvert ? "Outside/Advert" : "Outside/Question").Make<OutsideDialog>(canvas->Owner());
    if (isAdvert)
        dialog->PlayAdvert(question.seconds);
    else
        dialog->ShowQuestion(question);
    dialog->Appear();
    return dialog->_answer;
}

void OutsideDialog::Appear() {
    _no->SetOnClick(this, [this] { Close(Ending::Cancel); });
    ScaleTween(_content, 1, 0.3f).From(Vector3(0.7f, 0.7f, 1)).Ease(Easing::OutBack).Unscaled();
}

void OutsideDialog::ShowQuestion(const Simulation::Question& question) {
    const Look& look = LookOf(question.kind);
    _title->Set(look.title);
    _text->Set(question.text);
    _picture->SetPicture(Picture::Load(look.picture));
    _thanks->Set(look.thanks);
    if (auto* label = _yes->Owner()->Get<ButtonText>()) label->SetText(look.yes);
    _yes->SetOnClick(this, &OutsideDialog::Accept);
}

void OutsideDialog::Accept() {
    _yes->Owner()->Parent()->SetActive(false);
    _thanks->Owner()->SetActive(true);
    ScaleTween(_picture->Owner(), 1.2f, 0.15f).Ease(Easing::OutQuad).BackAndForth(2).Unscaled();
    DelayedCall::Tied(this, ThanksSeconds, [this] { Close(Ending::Success); }).Unscaled();
}

/// Who closes it before its end has not seen it.
void OutsideDialog::PlayAdvert(float seconds) {
    static std::size_t count = 0;
    const Poster& poster = Posters[count++ % std::size(Posters)];
    _title->Set(poster.title);
    _text->Set(poster.text);
    _picture->SetPicture(Picture::Load(poster.picture));
    _yes->SetOnClick(this, [this] { Close(Ending::Success); });
    MoveTween(_picture->Owner(), Vector3(0, 0.4f), 0.5f)
        .Relative()
        .Ease(Easing::OutQuad)
        .BackAndForth(Tween::Endless)
        .Unscaled();
    const auto show = [this, seconds](float left) {
        _time->SetValue(1 - left / seconds);
        _thanks->Set(std::to_string(static_cast<int>(std::ceil(left))));
    };
    Tween::Value(this, seconds, 0.f, seconds, show).Ease(Easing::Linear).Unscaled().OnComplete(this, [this] {
        _time->Owner()->SetActive(false);
        _no->Owner()->SetActive(false);
        _yes->Owner()->SetActive(true);
    });
}

void OutsideDialog::Close(Ending ending) {
    Owner()->Destroy();
    Answer(ending);
}

namespace {
void SetUp() {
    GameRoot::OpenLoaded();
    Engine::Frame();
    Template("Level/Background").Make();
}
const Moment store("Outside/Store", [] {
    SetUp();
    OutsideDialog::Ask({"buy", "Buy \"A handful of coins\" for $0.99?\nNo real money is taken."});
});
const Moment advert("Outside/Advert", [] {
    SetUp();
    OutsideDialog::Ask({"advert", "An advert", 5});
});
} // namespace
