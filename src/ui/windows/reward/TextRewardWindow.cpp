/*
 * Opens the reward window with a title and a line of text in several variants, and answers the
 * requests for reward screens. The variants go through Open, which lets each adjust the new window
 * before Present starts. Present shows the rewards, invites the player to go on, waits for a tap
 * and collects. A single reward can instead fly in from the object it came from.
 */
#include "ui/windows/reward/TextRewardWindow.h"

#include "config/StaticData.h"
#include "config/items/Items.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "foundation/AbstractAnimationController.h"
#include "foundation/TweenUtils.h"
#include "profile/RewardScreens.h"
#include "ui/framework/controls/items/ItemCountViewWithTape.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/windows/reward/RewardAnimations.h"

COMPONENT_FIELDS(TextRewardTape, FIELD(_titleText), FIELD(_placeMedals));
COMPONENT_FIELDS(TextRewardWindow, FIELD(tape), FIELD(subtitleText), FIELD(_noAdsText));

namespace {
constexpr float ITEMS_ANIM_FLY_TIME = 1.2f, GrowTime = 0.6f, WaitForSourceFlight = 1.5f;
constexpr int LastPlaceWithMedal = 3;

using Window = TextRewardWindow;
// Initialising this array registers the handlers, so no other code here has to call them. Each
// handler opens its window and hands it to WhenClosed for the answer.
const bool KNOWN[] = {
    RewardScreens::ShowYouGot.Answer([](RewardScreens::Items items, OtherWindows others) {
        return Window::WhenClosed(Window::OfYouGot(items, others));
    }),
    RewardScreens::ShowYouGotWithNoAds.Answer([](RewardScreens::Items items, OtherWindows others) {
        return Window::WhenClosed(Window::OfYouGotWithNoAds(items, others));
    }),
    RewardScreens::ShowTempleFinish.Answer([](RewardScreens::Items items, bool isLast) {
        return Window::WhenClosed(Window::OfYouGotTempleFinish(items, isLast));
    }),
    RewardScreens::ShowPrizePlace.Answer([](RewardScreens::Items items, int place) {
        return Window::WhenClosed(Window::OfPrizePlace(items, place));
    }),
};
} // namespace

void TextRewardTape::Init(int place) {
    Owner()->SetActive(true);
    _titleText->Set(Game::Localize(RewardAbstractWindow::CONGRATS_TEXT));
    int medalPlace = 0;
    // Medals count from 1, so a place of -1 matches none and the tape appears without a medal.
    for (Object* medal : _placeMedals) medal->SetActive(++medalPlace == place);
    ScaleTween(Owner(), 1, RewardAbstractWindow::SCALE_TIME)
        .From(Vector3(0.5f, 0.5f, 1))
        .Ease(Easing::OutBack);
}

// --- Variants of the window ---

TextRewardWindow* TextRewardWindow::Open(const Rewards& rewards, OtherWindows others, const SetUp& setUp) {
    // Without a windows controller nothing opens, and the caller gets null.
    if (!Game::Windows) return nullptr;
    // Captures by reference, so it must run before Open returns.
    const auto init = [&](TextRewardWindow* window) {
        window->SetTitle(Game::Localize(GOT_TEXT));
        // Runs after the default title, so that a variant can replace it, and before Present,
        // which reads _adType, _sources and _needEndAnim.
        if (setUp) setUp(*window);
        // Present takes its own copy of the rewards, because as a coroutine it can outlive the
        // caller's list.
        window->Present(rewards);
    };
    return Game::Windows->ScreenChange<TextRewardWindow>(others, init);
}

TextRewardWindow* TextRewardWindow::OfYouGot(const Rewards& rewards, OtherWindows others) {
    return Open(rewards, others);
}

TextRewardWindow* TextRewardWindow::OfYouGotWithAds(const Rewards& rewards, UserAdType adType,
                                                    OtherWindows others) {
    return Open(rewards, others, [=](Window& window) { window._adType = adType; });
}

TextRewardWindow* TextRewardWindow::OfYouGotWithNoAds(const Rewards& rewards, OtherWindows others) {
    // With money and lives switched off, only freedom from adverts can still be preferred for the
    // middle.
    return Open(rewards, others,
                [](Window& window) { window.arc.forceMoneyCenter = window.arc.forceHPCenter = false; });
}

TextRewardWindow* TextRewardWindow::OfYouGotTempleFinish(const Rewards& rewards, bool isLast) {
    return Open(rewards, OtherWindows::Stay, [=](Window& window) {
        if (!isLast) return;
        // -1 counts as a place with a tape but matches no medal. The call also writes the text for
        // a prize place, so the event's own line must be set after it.
        window.SetupTextPrizePlace(-1);
        SetLine(window.subtitleText, Game::Localize("event_end_desc_caribbean"));
    });
}

TextRewardWindow* TextRewardWindow::OfPrizePlace(const Rewards& rewards, int place) {
    return Open(rewards, OtherWindows::Close, [=](Window& window) { window.SetupTextPrizePlace(place); });
}

TextRewardWindow* TextRewardWindow::OfComeBack(const Rewards& rewards) {
    return Open(rewards, OtherWindows::Close, [](Window& window) {
        window.SetTitle(Game::Localize("come_back"));
        SetLine(window.hintText, Game::Localize("event_chest_hint_rewardavailable"));
    });
}

TextRewardWindow* TextRewardWindow::OfGoldenCard(const Rewards& rewards, const Sources& sources) {
    return Open(rewards, OtherWindows::Close, [&](Window& window) {
        window._sources = sources;
        window.SetTitle(Game::Static->Items->WildCard()->Name());
        SetLine(window.subtitleText, Game::Localize(CONGRATS_TEXT));
    });
}

TextRewardWindow* TextRewardWindow::OfHUDLoading(const Rewards& rewards) {
    // Present then stops once the rewards are shown: it holds nothing back, and neither waits for
    // a tap nor collects.
    return Open(rewards, OtherWindows::Stay, [](Window& window) { window._needEndAnim = false; });
}

void TextRewardWindow::SetupTextPrizePlace(int place) {
    const bool hasTape = place <= LastPlaceWithMedal;
    if (hasTape) tape->Init(place);
    // The tape already carries the congratulation, so the title stays empty beside it. From place
    // 4 on there is no tape, and the title takes over the text.
    SetTitle(hasTape ? "" : Game::Localize(CONGRATS_TEXT));
    SetLine(subtitleText, Game::Localize("prize_place"));
}

// --- The window's coroutine ---

Promise<> TextRewardWindow::Present(Rewards rewards) {
    Begin();
    if (_needEndAnim) HoldBack(rewards);
    const Rewards shown = FixRewards(rewards);
    // Only a single reward can fly in, because the flight ends at the one-item view. With several
    // rewards, or no source for this one, the usual display is used.
    const Object* source = _sources && shown.size() == 1 ? (*_sources)[shown.front().Item()].Get() : nullptr;
    if (source) {
        SetupOneReward(shown.front());
        FlyInFrom(source);
    } else {
        ShowRewards(shown);
    }
    if (!_needEndAnim) co_return;

    if (_adType != UserAdType::NONE) {
        // Gets the rewards as they came in, not the fixed list, and must run before CheckAdButton,
        // which does nothing while _adReward is empty.
        InitAdReward(rewards, _adType);
        Invite();
        // Not awaited, so the window already accepts a tap while the rewards appear. In the other
        // branch the tap counts only after the wait.
        Pause(AppearTime()).Then(this, [this] { CheckAdButton(); });
    } else {
        if (std::ranges::any_of(shown, [](const ItemCount& reward) { return reward.Item()->IsNoAds(); }))
            SetLine(_noAdsText, Game::Localize("noads_reward_desc"));
        // The flight from a source takes 1.2 + 0.1 = 1.3 seconds, so 1.5 lets it land before the
        // invitation.
        co_await Pause(_sources ? WaitForSourceFlight : AppearTime());
        Invite();
    }
    co_await Tap();
    co_await Collect();
}

void TextRewardWindow::FlyInFrom(const Object* source) {
    // A copy flies and the source stays where it is. It is created under the source's parent to
    // start out like the source, and then moves to this window.
    Object* copy = Object::Copy(source, source->Parent());
    Utils::RemoveAllChilds(copy);
    copy->MoveTo(Owner());

    const Object* icon = oneItemView->Icon()->Owner();
    // Compares heights in world scale, because the copy and the icon can have differently scaled
    // parents. A copy 100 high and an icon 200 high give a growth of 2. The lower limit avoids a
    // division by zero for a copy without height.
    const float growth =
        icon->Size().y * icon->WorldScale().y / std::max(copy->Size().y * copy->WorldScale().y, 1e-3f);
    _appearing = TweenSequence(this);
    // Growth and rotation end after 0.6 seconds, well before the flight does, so the copy already
    // matches the icon when it lands. Then the real view takes its place and the rays open.
    _appearing
        .Append(TweenUtils::Bezier2Tween(copy, itemsControl->Position(), icon->Position(),
                                         ITEMS_ANIM_FLY_TIME + RewardAnimations::PER_ITEM_DELAY, true,
                                         Easing::OutBounce))
        .Join(ScaleTween(copy, copy->Scale() * growth, GrowTime).Ease(Easing::InOutCirc))
        .Join(RotateTween(copy, icon->Rotation(), GrowTime).Ease(Easing::InOutCirc))
        .AppendCall(this, [this, copy = Ref(copy)] {
            copy->Destroy();
            RewardAnimations::OpenRays(oneItemAnim);
            oneItemView->Owner()->SetActive(true);
        });
}

void TextRewardWindow::OnCardStep() {
    // These texts and the tape belong to the rewards as a whole, so they go when the cards get
    // their own step.
    SetLine(subtitleText, "");
    SetLine(_noAdsText, "");
    tape->Owner()->SetActive(false);
}
