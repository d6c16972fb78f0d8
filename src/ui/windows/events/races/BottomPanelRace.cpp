/*
 * Fills two small panels, one for a race and one for a contest, with player cards copied from a
 * prototype. The race panel lists the racers of an inited race, or else shows an invitation with a
 * start button. The contest panel shows at most five cards and keeps its time text up to date.
 */
#include "ui/windows/events/races/BottomPanelRace.h"

#include "config/SoundManager.h"
#include "core/Game.h"
#include "engine/time/DelayedCall.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/races/GlobalRaces.h"
#include "foundation/Format.h"
#include "profile/UserData.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/controls/items/ItemCountView.h"
#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/framework/windows/WindowsController.h"

COMPONENT_FIELDS(BottomPanelRaceView);
COMPONENT_FIELDS(BottomPanelRace, FIELD(_title), FIELD(_initText), FIELD(_viewTemplate), FIELD(_initPanel),
                 FIELD(_picture), FIELD(_initBtn), FIELD(_startReward));
COMPONENT_FIELDS(BottomPanelContest, FIELD(_title), FIELD(_timerText), FIELD(_viewTemplate));

void BottomPanelRaceView::Init(const EventUserData& user, const EventRatingData& rating, int needScores,
                               bool forceShowPlace) {
    ShowPlayer(user, rating);
    // A negative score is raised to 0 only beside a goal: -1 with a goal of 10 gives "0/10", but
    // "-1" without a goal.
    _score->Set(needScores < 1 ? Format("{}", user.Scores)
                               : Format("{}/{}", std::max(user.Scores, 0), needScores));
    ShowPlace(user.Place, forceShowPlace);
}

void BottomPanelRace::ShowCurrent(Object* holder) {
    UserRaceBase* race = GlobalRaces::CurrentRace();
    if (race && race->IsActive()) Template("Races/BottomPanelRace").Make<BottomPanelRace>(holder)->Init(race);
}

void BottomPanelRace::Init(UserRaceBase* race) {
    _title->Set(race->Title());
    // Set up before the branch below, so that the invitation goes away with the race just as the
    // list of racers does.
    GameTime::EverySecond(this, [this, race = Keep(race)] {
        if (!race->IsActive()) Owner()->Destroy();
    });
    if (!race->IsInited()) return Invite(race);
    const std::vector<EventUserData> racers = race->Room.RatingData.GetUsers();
    // Goes from the last racer to the first, so the card of the first racer is created last.
    for (auto racer = racers.rbegin(); racer != racers.rend(); ++racer)
        CopyOfPrototype(_viewTemplate.Get())->Init(*racer, race->Room.RatingData, race->NeedScores, false);
}

void BottomPanelRace::Invite(UserRaceBase* race) {
    _initPanel->SetActive(true);
    _picture->SetPicture(Picture::Load("hud/icons/" + race->Type()));
    _initText->Set(Game::Localize("event_" + race->Type() + "_start_text"));
    // The reward is optional. Without one its whole holder is hidden, and the value is read only
    // after the check.
    _startReward->Owner()->SetActive(race->StartReward().has_value());
    if (race->StartReward()) _startReward->SetItemCount(*race->StartReward());
    SetUpButton(_initBtn, "start", this, [race = Keep(race)] {
        Game::Windows->CloseAllScreens();
        race->OnIconClick({});
    });
    PlayAppearSound(race->Type());
}

void BottomPanelRace::PlayAppearSound(const std::string& type) {
    static constexpr struct {
        const char* type;
        float delay;
        void (SoundManager::*play)();
    } sounds[] = {{"mouse", 0.5f, &SoundManager::PlaySoundRaceMouseAppear},
                  {"picnic", 0.4f, &SoundManager::PlaySoundRacePicnicAppear},
                  {"tip", 0.4f, &SoundManager::PlaySoundRaceTipAppear},
                  {"delivery", 0.4f, &SoundManager::PlaySoundRaceDeliveryDrop}};
    // A type that is not in the table stays silent. "mouse" waits 0.5 unscaled seconds before its
    // sound, the others 0.4.
    for (const auto& sound : sounds)
        if (sound.type == type && Game::Sound)
            DelayedCall::UnscaledWait(sound.delay, this).Then(this, [play = sound.play] {
                std::invoke(play, Game::Sound.Get());
            });
}

void BottomPanelContest::Init(UserRoomEvent* contest) {
    constexpr std::size_t shown = 5;
    _title->Set(contest->Title());
    GameTime::NowAndEverySecond(
        this, [this, contest = Keep(contest)] { _timerText->Set(contest->TimeLeftString()); });
    if (!contest->IsInited()) return;

    std::vector<EventUserData> best = contest->Room.RatingData.GetUsers();
    // A player below the fifth place takes over the last card: at place 8 of 20, best[4] gets
    // best[7]. Place 0 fails the first test, and a place beyond the list fails the second, as does
    // a negative one, which the cast makes huge.
    if (const auto place = static_cast<std::size_t>(contest->Room.Place());
        place > shown && place <= best.size())
        best[shown - 1] = best[place - 1];
    // Has to follow the replacement, because that reads an entry past the fifth. A list of 3 keeps
    // its 3 entries.
    best.resize(std::min(best.size(), shown));
    // The -1 makes each card show the bare score without a goal.
    for (auto line = best.rbegin(); line != best.rend(); ++line)
        CopyOfPrototype(_viewTemplate.Get())->Init(*line, contest->Room.RatingData, -1, true);
}
