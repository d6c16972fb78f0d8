/*
 * Animates the winning streak from the progress shown last to the present one, and then changes
 * the bomb icons to those of the new stage. Icons are created once per item id and kept in
 * addedItems, so two stages with the same bomb share one icon. ShowOnly decides which of them are
 * visible. The new progress is marked as shown as soon as the animation is set up, not when it
 * ends.
 */
#include "ui/windows/level/bonus/MouseBonusPanel.h"

#include "config/StaticData.h"
#include "config/progress/StaticWinBonus.h"
#include "core/Game.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Text.h"
#include "foundation/Format.h"
#include "profile/UserData.h"
#include "profile/UserWinBonusData.h"
#include "ui/framework/controls/items/UIChipView.h"
#include "ui/framework/controls/lists/PrototypeList.h"

COMPONENT_FIELDS(MouseBonusPanel, FIELD(_progress), FIELD(_fill), FIELD(_progressText), FIELD(_itemTemplate),
                 FIELD(brightParticleSystem), FIELD(_mouseHappy), FIELD(_mouseUnhappy),
                 FIELD(_whileEmpty).Optional(), FIELD(_canDiscard), FIELD(_progressDelay));

void MouseBonusPanel::OnStart() {
    UserWinBonusData& bonus = *Game::User->MouseBonus;
    const int was = bonus.LastShownProgress, now = bonus.Progress();
    // Both stages are built before ShowOnly runs, so icons created for the new stage are hidden
    // too until their turn comes.
    const Views before = ViewsOfStage(was), after = ViewsOfStage(now);
    // If the new stage of the winning streak has the same bombs as the old one, the bombs are hidden until
    // the animation ends.
    ShowOnly(was != now && std::ranges::is_permutation(before, after) ? Views() : before);
    _progress->SetLimits(0, static_cast<float>(bonus.Max()));
    ProgressAnimate(was, now);
    bonus.SetProgressShown();
}

MouseBonusPanel::Views MouseBonusPanel::ViewsOfStage(int stage) {
    Views views;
    for (const ItemCount& bomb : Game::Static->WinBonus->GetItems(stage)) {
        // A new id adds an empty entry. The reference points into the map, so assigning the copy
        // below also stores it for later stages.
        Ref<UIChipView>& view = addedItems[bomb.ItemId];
        if (!view) {
            view = CopyOfPrototype(_itemTemplate.Get());
            view->SetItem(bomb.Item(), true);
        }
        views.push_back(view);
    }
    return views;
}

void MouseBonusPanel::ShowOnly(const Views& views) const {
    for (const auto& [item, view] : addedItems) view->Owner()->SetActive(std::ranges::count(views, view) > 0);
    // Puts the icons into the order of `views`.
    for (const Ref<UIChipView>& view : views) view->Owner()->SetLast();
    if (_whileEmpty) _whileEmpty->SetActive(views.empty());
}

void MouseBonusPanel::ProgressAnimate(int was, int now) {
    constexpr Color White{1, 1, 1, 1}, Red{1, 0, 0, 1};
    // A fall from 3 to 0 shows the unhappy mouse, and the bar runs down from 3 while its colour
    // goes from white to red. If _canDiscard is false, the happy mouse is shown whatever the
    // change.
    const bool hasDropped = _canDiscard && was > now;
    _mouseHappy->SetActive(!hasDropped);
    _mouseUnhappy->SetActive(hasDropped);

    const auto from = static_cast<float>(_canDiscard ? was : 0), to = static_cast<float>(now);
    const Color fromColor = was > 0 ? White : Red, toColor = now > 0 ? White : Red;
    // Draws the starting state at once, because the tween waits for _progressDelay before its
    // first step.
    ShowProgress(from, fromColor);
    const auto step = [=, this](float share) {
        ShowProgress(std::lerp(from, to, share), Mix(fromColor, toColor, share));
        if (share >= 0.6f && brightParticleSystem) brightParticleSystem->SetActive(true);
    };
    // The icons change only when the bar has arrived, by default after 0.3 s of delay and 0.4 s of
    // movement. `now` is captured, so the icons match the value the bar ran to.
    Tween::Value(this, 0.f, 1.f, PROGRESS_DURATION, step).Delay(_progressDelay).OnComplete(this, [this, now] {
        ShowOnly(ViewsOfStage(now));
    });
}

void MouseBonusPanel::ShowProgress(float value, const Color& color) const {
    _fill->color = color;
    _progress->SetValue(value);
    // Rounds up the values in between. On the way from 3 down to 2, a value of 2.4 still reads as
    // 3, and the lower number appears only when it is reached.
    _progressText->Set(
        Format("{}/{}", static_cast<int>(std::ceil(value)), static_cast<int>(_progress->Max())));
}
