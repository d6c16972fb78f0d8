#pragma once
#include "engine/scene/Object.h"
#include "events/teams/UserCommunityEventTeamChest.h"

class AbstractAnimationController;
class BasicButton;
class ButtonText;
class Text;

/// One chest on the bar of the team chest. It rattles while the player may open it, and tells what it holds.
class CheckpointChest final : public Component {
    COMPONENT(CheckpointChest, Component)
public:
    /// It takes its place along its parent, which is as long as the bar.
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
    int _id = 0; ///< from 1
    int _needPoints = 0;
    std::optional<Status> _currentStatus;
};
