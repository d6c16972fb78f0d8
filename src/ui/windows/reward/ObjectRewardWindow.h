#pragma once

#include "ui/windows/reward/RewardAbstractWindow.h"

/// What a thing of the game has gathered for the player, in a row under its picture.
class ObjectRewardWindow final : public RewardAbstractWindow {
    COMPONENT(ObjectRewardWindow, RewardAbstractWindow)

public:
    enum class ObjectType { None = 0, Cashbox = 1 };

    struct ObjectItem {
        ObjectType type = ObjectType::None;
        Ref<Object> root;
        Ref<Text> rewardText;
        Ref<ItemCountViewWithTape> rewardTemplate; ///< in its row, outside of the root

        RECORD(ObjectItem);
    };

    /// "You got" without a title.
    static ObjectRewardWindow* Of(ObjectType type, const Rewards& rewards, const std::string& title = "");

private:
    Promise<> Present(ObjectType type, Rewards rewards);

    std::vector<ObjectItem> objectViews;
};

ENUM_NAMES(ObjectRewardWindow::ObjectType, ENUM_NAME(None), ENUM_NAME(Cashbox));
