/*
 * Plays a finger on the screen against the buttons and checks what they answer. Callbacks append
 * words such as down, sound and click to one story string, so the order of the words shows the
 * order of events; reading it through Story() also empties it for the next step. MakeButton sets
 * up a button with these callbacks, the pointer helpers press, move and release it and run a
 * frame, and Width tells whether it is shrunk.
 */
#include "WindowsTest.h"

#include "engine/draw/ParticleSystem.h"
#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollRect.h"
#include "engine/ui/Text.h"
#include "net/records/ServerUser.h"
#include "platform/adverts/AdvertisingController.h"
#include "profile/UserData.h"
#include "profile/adverts/UserAds.h"
#include "ui/framework/controls/buttons/BasicToggle.h"
#include "ui/framework/controls/buttons/ButtonTextIconTimer.h"
#include "ui/framework/controls/buttons/IgnoresHastyTaps.h"
#include "ui/framework/controls/texts/FloatingText.h"

namespace {
/// A finger that presses, moves and lets go, and what the button makes of it.
class ButtonTest : public WindowsTest {
protected:
    template <class T = BasicButton>
    T* MakeButton(Object* parent = nullptr, bool engineButton = true) {
        Object* object = Object::NewRect("Button", parent ? parent : canvas);
        object->Add<Image>();
        if (engineButton) object->Add<Button>();
        T* button = object->Add<T>();
        button->SetSound(canvas, [this] { Say("sound"); });
        button->OnDownCallback.Add(canvas, [this] { Say("down"); });
        button->SetOnClick(canvas, [this] { Say("click"); });
        return button;
    }
    void Say(const std::string& what) { story += (story.empty() ? "" : " ") + what; }
    static void Press(Vector2 place) { Do(&Pointer::Press, place); }
    static void Move(Vector2 place) { Do(&Pointer::Move, place); }
    static void Release() {
        Pointer::Release();
        Engine::Frame();
    }
    static void Tap(Vector2 place = {}) {
        Press(place);
        Release();
    }
    static float Width(const BasicButton* button) { return button->Owner()->Scale().x; }

private:
    // Places count from the button in the middle of the canvas: {200, 0} becomes {560, 640}. The
    // frame makes a press and a following move two separate events.
    static void Do(void (*what)(Vector2), Vector2 place) {
        what(place + Vector2{360, 640});
        Engine::Frame();
    }
};
} // namespace

TEST_F(ButtonTest, ATapIsAPressASoundAndAClick) {
    // With an engine Button the sound comes before the click, without one after it.
    for (const bool engineButton : {true, false}) {
        BasicButton* button = MakeButton(nullptr, engineButton);
        Press({});
        Engine::RunSeconds(0.1);
        EXPECT_FLOAT_EQ(Width(button), 0.95f);
        Release();
        EXPECT_EQ(Story(), engineButton ? "down sound click" : "down click sound");
        Engine::RunSeconds(0.3);
        EXPECT_FLOAT_EQ(Width(button), 1);
        button->Owner()->DestroyNow();
    }
}

TEST_F(ButtonTest, WhatHasNoAnswerJustNowNeitherSoundsNorShrinks) {
    BasicButton* button = MakeButton();
    bool hasAnswer = false;
    button->AnswersOnlyWhile([&hasAnswer] { return hasAnswer; });
    Press({});
    Engine::RunSeconds(0.1);
    EXPECT_EQ(Width(button), 1);
    Release();
    EXPECT_EQ(Story().find("sound"), std::string::npos);
    hasAnswer = true;
    Tap();
    EXPECT_EQ(Story(), "down sound click");
}

TEST_F(ButtonTest, LettingGoBesideItIsNoClick) {
    BasicButton* button = MakeButton();
    Press({});
    Engine::RunSeconds(0.1);
    Move({200, 0});
    EXPECT_EQ(Width(button), 1);
    Move({});
    Engine::RunSeconds(0.1);
    EXPECT_FLOAT_EQ(Width(button), 0.95f);
    Move({200, 0});
    Release();
    EXPECT_EQ(Story(), "down");
    EXPECT_EQ(Width(button), 1);
}

TEST_F(ButtonTest, ADragOfTheListBehindItIsNoClick) {
    Object* list = Object::NewRect("List", canvas);
    list->SetSize({400, 400});
    list->Add<Image>();
    Object* content = Object::NewRect("Content", list);
    // 500 higher than the list, so there is something to scroll and the list can take the drag.
    content->SetSize({400, 900});
    list->Add<ScrollRect>()->SetContent(content);
    BasicButton* button = MakeButton(content);
    Press({});
    Move({0, 30});
    Release();
    EXPECT_EQ(Story(), "down");
    EXPECT_EQ(Width(button), 1);
}

TEST_F(ButtonTest, LockedOnesMayStillTakeTouches) {
    const struct {
        bool locked, touchable;
        const char* story;
    } cases[] = {{true, false, ""}, {false, false, "down sound click"}, {true, true, "down sound click"}};
    BasicButton* button = MakeButton();
    for (const auto& [locked, touchable, expected] : cases) {
        button->SetLock(locked, touchable);
        Tap();
        EXPECT_EQ(Story(), expected);
        EXPECT_EQ(button->Get<Image>()->material.Look().grey, locked);
    }
    button->SetLock(true, false); // locked already: changes nothing
    Tap();
    // Still the third case's answer: a touchable that comes with a lock already on is not taken
    // over.
    EXPECT_EQ(Story(), "down sound click");
}

TEST_F(ButtonTest, APriceIsPaidByThoseWhoCanHaveSeenIt) {
    // Ends the loop for those who never pay, and doubles as their expected number of taps.
    constexpr int Never = 40;
    // Seconds before the first tap, seconds from one tap to the next, and the tap that pays.
    // Waiting 0.7 pays at once; after 0.05 and pauses of 0.5 it is the third tap, about 1.05
    // seconds in; with pauses of 0.3 none of 40 taps pays.
    const struct {
        double first, pause;
        int paidBy;
    } tappers[] = {{0.7, 1, 1},    {0.1, 1, 2},        {0.3, 0.5, 2},     {0.5, 0.38, 2},
                   {0.05, 0.5, 3}, {0.05, 0.3, Never}, {0.5, 0.12, Never}};
    for (const auto& [first, pause, paidBy] : tappers) {
        SCOPED_TRACE(testing::Message() << first << " and each " << pause);
        Engine::RunSeconds(1);
        BasicButton* button = MakeButton();
        button->Owner()->Add<IgnoresHastyTaps>();
        Engine::RunSeconds(first);
        int taps = 0;
        // A tap is counted after it is made, so the loop leaves the number of the tap that brought
        // the click, or 40 if none did.
        for (story.clear(); taps < Never && story.find("click") == std::string::npos; ++taps) {
            // A tap itself takes two frames, one for the press and one for the release, so they
            // are taken off the pause. At 60 frames a second a pause of 0.5 runs for about 0.467,
            // and the presses stay 0.5 apart.
            if (taps > 0) Engine::RunSeconds(pause - 2.0 / Clock::FrameRate());
            Tap();
        }
        EXPECT_EQ(taps, paidBy);
        Story();
        button->Owner()->DestroyNow();
    }
}

/// Nobody taps as evenly as a clock, and a slow phone hears of each tap only with its next picture.
TEST_F(ButtonTest, APriceKnowsTheFingersPaceOnSlowPhonesToo) {
    // Between 0.24 and 0.38, about 0.31 on average. An even 0.38 pays at the second tap in the
    // test above; here the same gap stands among shorter ones and must not pay.
    constexpr double pauses[] = {0.27, 0.34, 0.38, 0.29, 0.24, 0.37, 0.33, 0.26, 0.31, 0.28};
    for (const int framesAPicture : {1, 6}) {
        BasicButton* button = MakeButton();
        button->Owner()->Add<IgnoresHastyTaps>();
        double tappedAt = Clock::UnscaledTime();
        for (int tap = 0; tap < 100; ++tap) {
            while (Clock::UnscaledTime() < tappedAt) Engine::RunFrames(framesAPicture);
            // The pointer is called directly, as the helpers run a frame and pass no time. A tap
            // that is delivered late thus still carries the moment the finger touched.
            Pointer::Press({360, 640}, tappedAt);
            Pointer::Release(tappedAt + 0.05);
            tappedAt += pauses[tap % std::size(pauses)];
        }
        // Not even a down: an ignored tap leaves no word at all.
        EXPECT_EQ(Story(), "") << framesAPicture;
        button->Owner()->DestroyNow();
        Engine::RunSeconds(1);
    }
}

TEST_F(ButtonTest, APriceTurnsPaleOnlyForThoseWhoTapTooSoon) {
    for (const bool tapsTooSoon : {false, true}) {
        BasicButton* button = MakeButton();
        const auto* look = button->Owner()->Add<IgnoresHastyTaps>();
        const auto alpha = [look] {
            Subtree below;
            look->Apply(below);
            return below.alpha;
        };
        Engine::RunSeconds(0.2);
        if (tapsTooSoon) Tap();
        EXPECT_EQ(alpha() < 0.6f, tapsTooSoon);
        // Goes on frame by frame until the button can be used. For those who wait, the alpha does
        // not drop below 1; for the others it stays below 1 up to then.
        for (Engine::RunSeconds(0.2); !CanvasGroup::Interactable(button->Owner()); Engine::Frame())
            EXPECT_EQ(alpha() < 1, tapsTooSoon);
        EXPECT_GT(alpha(), 0.9f);
        button->Owner()->DestroyNow();
        Engine::RunSeconds(1);
    }
}

TEST_F(ButtonTest, HiddenOnesComeBackAsTheyWere) {
    BasicButton* button = MakeButton();
    button->Owner()->Add<CanvasGroup>();
    button->OnCreated();
    button->SetLock(true);
    button->SetVisible(false);
    EXPECT_FALSE(button->Owner()->ActiveSelf());
    button->SetVisible(true);
    EXPECT_EQ(button->Group()->alpha, 0);
    Engine::RunSeconds(0.3);
    EXPECT_EQ(button->Group()->alpha, 1);
    EXPECT_FALSE(button->Touchable()) << "still locked";
    button->SetLock(false);
    EXPECT_TRUE(button->Touchable());
}

TEST_F(ButtonTest, AsksForASecondTap) {
    BasicButton* button = MakeButton();
    button->SetSound(canvas, [] {});
    FloatingText* asking = nullptr;
    // The first tap gets a text to fill and asks; a second tap in time gives the other answer. One
    // second later is in time, while 2.1 seconds later the tap counts as a first one again.
    button->SetOnClickAndDoubleClick(
        canvas,
        [&](FloatingText* text) {
            asking = text;
            text->SetText("100 coins?");
            Say("first");
        },
        [this] { Say("second"); });
    Tap();
    Engine::RunSeconds(1);
    Tap();
    EXPECT_EQ(Story(), "down first down second");
    ASSERT_TRUE(asking);
    EXPECT_EQ(asking->GetText(), "100 coins?");
    Tap();
    Engine::RunSeconds(2.1);
    Tap();
    EXPECT_EQ(Story(), "down first down first") << "too late";
    // The last tap has left a question open; setting a plain click drops it, and both taps below
    // are clicks.
    button->SetOnClick(canvas, [this] { Say("click"); });
    Tap();
    Tap();
    EXPECT_EQ(Story(), "down click down click");
}

TEST_F(ButtonTest, RewardsThatArriveKeepItSparkling) {
    Object* object = Object::NewRect("Button", canvas);
    object->SetActive(false);
    auto* particles = Object::NewRect("DropParticleSystem", object)->Add<ParticleSystem>();
    auto* button = object->Add<BasicButton>();
    button->SetDropParticles(particles);
    object->SetActive(true);
    // Four arrivals half a second apart keep the particles on for two seconds, and 1.1 seconds
    // after the last they are off. An arrival starts the wait anew; otherwise they would be gone
    // by the third check.
    for (int i = 0; i < 4; ++i) {
        button->OnItemDropArrival();
        Engine::RunSeconds(0.5);
        EXPECT_TRUE(particles->Owner()->ActiveSelf());
    }
    Engine::RunSeconds(0.6);
    EXPECT_FALSE(particles->Owner()->ActiveSelf());
}

TEST_F(ButtonTest, CountsDown) {
    auto* button = MakeButton<ButtonTextIconTimer>();
    int done = 0;
    // The timer goes by this held time: it jumps two seconds while the engine runs 1.1, enough for
    // the end to be noticed.
    Clock::HoldUtc(1000);
    GameTime::MarkNotActual();
    button->SetupTimer(2, canvas, [&] { ++done; });
    EXPECT_EQ(button->TimeLeft(), 2);
    Clock::HoldUtc(1002);
    Engine::RunSeconds(1.1);
    EXPECT_EQ(done, 1);
    // With nothing left to count the callback runs within the call itself, and the three seconds
    // after it show that it does not run again.
    button->SetupTimer(0, canvas, [&] { ++done; });
    EXPECT_EQ(done, 2);
    Engine::RunSeconds(3);
    EXPECT_EQ(done, 2);
    Clock::HoldUtc(-1);
}

TEST_F(ButtonTest, AToggleTellsItsFirstValueToo) {
    auto* toggle = MakeButton<BasicToggle>();
    // Added after the toggle was made, yet it hears the first value, off, without a tap. Later
    // values follow their click.
    toggle->OnValueChanged.Add(canvas, [this](bool on) { Say(on ? "on" : "off"); });
    Engine::Frame();
    Tap();
    Tap();
    EXPECT_EQ(Story(), "off down sound click on down sound click off");
}

namespace {
/// Its adverts fail as soon as they are shown.
struct ScriptedAdverts : AbstractMobileAdvertising {
    ScriptedAdverts() { Inited = true; }
    std::string Name() const override { return "scripted"; }
    void UpdateData(const ServerSettings&) override {}
    void StartShowReward() override { OnRewardFailedToShow(""); }
    void StartShowInterstitial() override {}
};
} // namespace

TEST_F(ButtonTest, AdvertsAreOfferedOnlyWhileThereAreSome) {
    Game::User = ::Make<UserData>();
    Game::User->Ads = ::Make<UserAds>();
    // Type 5 and the partner's name tie the parts together: the advert here, the partner entered
    // under that name, and the button set up for type 5.
    Game::User->Ads->Update(ReadJson<ServerUser>(R"({"adverts": {"5": {"type": "reward",
        "partners": [{"id": 1, "partner": "scripted", "available": true}]}}})"),
                            false);
    Game::AdvertisingController = ::Make<AdvertisingController>();
    const auto adverts = ::Make<ScriptedAdverts>();
    Game::AdvertisingController->Partners["scripted"] = adverts;
    BasicButton* button = MakeButton();
    bool allowed = true;
    button->SetupAdRewardButton(
        UserAdType(5), canvas, [](const AdOptions&) {}, [this] { Say("shown"); }, [&] { return allowed; });
    // The fourth case takes the permission away and the fifth gives it back, so the button has to
    // ask again and may not keep its first answer.
    const struct {
        bool available, loaded, allowed;
        const char* story;
    } cases[] = {
        {false, false, true, ""},
        {true, false, true, "down sound sound"}, // and a text that says: still loading
        {true, true, true, "down sound shown"},
        {true, true, false, ""},
        {true, true, true, "down sound shown"},
    };
    for (const auto& one : cases) {
        using State = ScriptedAdverts::State;
        adverts->CurrentRewardState = one.loaded      ? State::LOADED
                                      : one.available ? State::LOADING
                                                      : State::NONE;
        allowed = one.allowed;
        Engine::RunSeconds(3);
        Tap();
        EXPECT_EQ(Story(), one.story) << (&one - cases);
    }
}

TEST_F(ButtonTest, OneThatIsLockedBeforeItWasEverActiveStaysLocked) {
    Object* tab = Object::NewRect("Tab", canvas);
    tab->SetActive(false);
    Object* object = Object::NewRect("Button", tab);
    object->Add<Image>();
    auto* engineButton = object->Add<Button>();
    engineButton->Clicked.Add(canvas, [this] { Say("click"); });
    // The lock is set before the component was ever active, and waking up must not undo it.
    object->Add<BasicButton>()->SetLock(true);
    tab->SetActive(true);
    Tap();
    EXPECT_EQ(Story(), "");
    EXPECT_EQ(object->Get<Image>()->material, Material("greyed"));
}

TEST_F(ButtonTest, OneThatIsLockedIsGreyWithItsPrice) {
    auto* button = Template("Kit/PriceButton").Make<BasicButton>(canvas);
    const auto looks = [&] {
        std::vector<Color> colors;
        for (Image* image : button->Owner()->AllBelow<Image>())
            colors.push_back(image->material.ToBrush(image->color).color);
        for (Text* text : button->Owner()->AllBelow<Text>())
            colors.push_back(text->material.Look().outlineColor);
        return colors;
    };
    const auto free = looks();
    button->SetLock(true);
    // Red close to green is taken as grey; blue is not compared.
    for (const Color& color : looks()) EXPECT_NEAR(color.r, color.g, 0.1) << color.Hex();
    button->SetLock(false);
    EXPECT_EQ(looks(), free);
}

TEST_F(ButtonTest, ABlinkGoesOnAfterAPressThatIsNoClick) {
    BasicButton* button = MakeButton();
    button->StartBlinkAnimation(1);
    Press({});
    Move({200, 0});
    Release();
    // Taken after the finger slid off and let go. A blink that had stopped would leave the same
    // width 0.2 seconds later.
    const float width = Width(button);
    Engine::RunSeconds(0.2);
    EXPECT_NE(Width(button), width);
}
