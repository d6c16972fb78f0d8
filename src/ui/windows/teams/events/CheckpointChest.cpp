/*
 * Draws one chest of a team event and answers taps on it. Init() must come first, as it sets the
 * event, the number and the points that the other methods use. OnProgressChanged() then fetches
 * the chest's status, and SetStatus() turns it into pictures and an animation. The open button
 * takes the reward, while a tap on the chest itself only shows a hint.
 */
#include "ui/windows/teams/events/CheckpointChest.h"

#include "core/Utils.h"
#include "engine/ui/Text.h"
#include "foundation/AbstractAnimationController.h"
#include "profile/RewardScreens.h"
#include "ui/framework/controls/buttons/SetUpButton.h"
#include "ui/framework/windows/HintFactory.h"
#include "ui/framework/windows/TextItemCountsHint.h"
#include "ui/windows/reward/ChestView.h"

COMPONENT_FIELDS(CheckpointChest, FIELD(_chest), FIELD(_openedImage), FIELD(_needToPanel), FIELD(_openButton),
                 FIELD(_needPointsText), FIELD(_selfButton));

void CheckpointChest::Init(UserCommunityEventTeamChest* event, int index) {
    _event = event;
    _id = index + 1;
    _needPoints = event->ChestsValues[index];
    _needPointsText->Set(std::to_string(_needPoints));
    // The remainder lets the looks repeat when there are more chests than looks.
    _chest->AddSkin(std::to_string(_id % ChestView::Looks));
    _chest->UpdateSkin();
    _selfButton->SetOnClick(this, [this] { OnChestClick(); });
    SetUpButton(_openButton, "unlock", this, [this] { OnOpenButtonClick(); });

    // The last chest's points stand for the full length. With chests at 100, 300 and 400 points,
    // the second one is placed at 0.75 of the parent's width. The lower limit of 1 prevents a
    // division by zero.
    const float share =
        static_cast<float>(_needPoints) / static_cast<float>(std::max(event->ChestsValues.back(), 1));
    Owner()->SetAnchoredPosition({share * Owner()->Parent()->Size().x, Owner()->AnchoredPosition().y});
}

void CheckpointChest::OnProgressChanged() {
    const Status status = _event->GetUserChestsStatus().Get(_id, Status::UnAvailable);
    // _currentStatus is empty at first, so the first call always draws the chest. Later calls with
    // the same status don't restart the animation.
    if (std::exchange(_currentStatus, status) != status) SetStatus(status);
}

void CheckpointChest::SetStatus(Status status) {
    const bool isAhead = status == Status::UnAvailable;
    // Exactly one of the panel, the button and the opened image is active. In a locked event, each
    // chest that isn't ahead gets the opened image.
    const bool isWaiting =
        !_event->IsEventLocked() && (status == Status::Available || status == Status::NeedContribution);
    _needToPanel->SetActive(isAhead);
    _openButton->Owner()->SetActive(isWaiting);
    _openedImage->SetActive(!isAhead && !isWaiting);
    if (isAhead)
        _chest->Play("st_0-1");
    else if (isWaiting)
        _chest->Play("st_1", true);
    else
        _chest->PlaySequence({"st_1-2", "st_2"}, true);
}

Promise<> CheckpointChest::OnOpenButtonClick() {
    if (_event->Score() < 1) co_return Say("event_chest_hint_zeropoints");
    if (_currentStatus != Status::Available) co_return;
    co_await _event->TakeChestReward(_id);
    // The chest's figure is hidden while the reward's window shows the chest.
    const Ref<Object> figure = _chest->Owner();
    figure->SetActive(false);
    co_await RewardScreens::ShowChest({.Items = _event->RewardsOf(_id),
                                       .ChestTemplateId = _id,
                                       .ChestPosition = figure->Position(),
                                       .Others = OtherWindows::Minimize});
    // The check covers a chest that was destroyed while the reward's window was open.
    if (figure) figure->SetActive(true);
}

void CheckpointChest::OnChestClick() const {
    if (_event->IsEventLocked()) return Say("event_chest_hint_eventlocked");
    // With 300 points needed and a group score of 120, the text gets the number 180.
    const auto showRewards = [&](const char* key) {
        if (auto* hint = HintFactory::Create<TextItemCountsHint>())
            hint->Show(_selfButton->Owner(), _event->RewardsOf(_id),
                       Game::Localize(key, {std::to_string(_needPoints - _event->GroupScore)}));
    };
    // Before the first OnProgressChanged() there is no status, and the chest counts as not yet
    // reached.
    switch (_currentStatus.value_or(Status::UnAvailable)) {
    case Status::UnAvailable:
        return showRewards("event_chest_chesthint");
    case Status::NeedContribution:
        return showRewards("event_chest_hint_zeropoints");
    case Status::Available:
        return Say(_event->Score() > 0 ? "event_chest_hint_rewardavailable" : "event_chest_hint_zeropoints");
    case Status::Taken:
        return Say("event_chest_hint_chestopened");
    case Status::TakenBeforeJoin:
        return Say("event_chest_hint_takenbeforejoin");
    }
}

/// Shows a text for a moment, in the middle of the screen's width, where a long text has room.
void CheckpointChest::Say(const char* key) const {
    Utils::ShowFloatingText(Vector3(0, Owner()->Position().y), Game::Localize(key));
}
