#pragma once

#include "engine/data/Template.h"
#include "ui/hud/icons/IconsGroupBase.h"

class BasicButton;
class Text;

/// One icon for the grouped offers of the right panel, with the shortest of their countdowns. It opens the
/// carousel of their windows.
class ActionsGroup final : public IconsGroupBase {
    COMPONENT(ActionsGroup, IconsGroupBase)

public:
    /// In their order.
    static std::vector<OfferIconBase*> GetOfferIcons();
    /// The carousel begins at this icon, or at the first.
    void OnClick(const OfferIconBase* icon = nullptr);

    void OnCreated() override;

private:
    bool NeedShowAlarm() const override;
    void OnTimer() override;

    Ref<Text> timer;
    Ref<BasicButton> button;
    Template groupScreenTemplate;
};
