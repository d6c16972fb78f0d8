#pragma once

#include "ui/windows/reward/RewardAbstractWindow.h"

/// Shows the rewards that an object has collected for the player, such as the till of the café pass, in a row
/// below the object's picture.
class ObjectRewardWindow final : public RewardAbstractWindow {
    COMPONENT(ObjectRewardWindow, RewardAbstractWindow)

public:
    enum class ObjectType { None = 0, Cashbox = 1 };

    struct ObjectItem {
        ObjectType type = ObjectType::None;
        Ref<Object> root;
        Ref<Text> rewardText;
        /// Prototype of the views in the row of rewards.
        Ref<ItemCountViewWithTape> rewardTemplate;

        RECORD(ObjectItem);
    };

    /// Opens the window. If the title is empty, the window says "You got".
    static ObjectRewardWindow* Of(ObjectType type, const Rewards& rewards, const std::string& title = "");

private:
    Promise<> Present(ObjectType type, Rewards rewards);

    std::vector<ObjectItem> objectViews;
};

ENUM_NAMES(ObjectRewardWindow::ObjectType, ENUM_NAME(None), ENUM_NAME(Cashbox));
