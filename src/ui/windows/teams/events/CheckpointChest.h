#pragma once
#include "engine/scene/Object.h"
#include "events/teams/UserCommunityEventTeamChest.h"

class AbstractAnimationController;
class BasicButton;
class ButtonText;
class Text;

/// A chest on the progress bar of the event "team chest". A tap on the chest shows its rewards or a hint.
class CheckpointChest final : public Component {
    COMPONENT(CheckpointChest, Component)
public:
    /// Prepares the chest, and places it on the progress bar at the number of points that it needs. The
    /// chest's parent must be as long as the bar.
    void Init(UserCommunityEventTeamChest* event, int index);
    void OnProgressChanged();

private:
    using Status = UserCommunityEventTeamChest::ChestStatus;

    void SetStatus(Status status);
    Promise<> OnOpenButtonClick();
    void OnChestClick() const;
    void Say(const char* key) const;

    Ref<AbstractAnimationController> _chest;
    Ref<Object> _openedImage, _needToPanel;
    Ref<ButtonText> _openButton;
    Ref<Text> _needPointsText;
    Ref<BasicButton> _selfButton;

    Keep<UserCommunityEventTeamChest> _event;
    int _id = 0; ///< the chest's number, from 1
    int _needPoints = 0;
    std::optional<Status> _currentStatus;
};
