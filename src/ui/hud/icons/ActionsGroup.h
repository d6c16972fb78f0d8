#pragma once

#include "engine/data/Template.h"
#include "ui/hud/icons/IconsGroupBase.h"

class BasicButton;
class Text;

/// An icon that stands for several offers of the right panel, and shows the shortest of their countdowns. A
/// tap opens the offers' windows in a carousel.
class ActionsGroup final : public IconsGroupBase {
    COMPONENT(ActionsGroup, IconsGroupBase)

public:
    /// The icons that belong to the carousel, in the order of the right panel.
    static std::vector<OfferIconBase*> GetOfferIcons();
    /// Opens the carousel with the offer of this icon, or with the first offer if `icon` is null.
    void OnClick(const OfferIconBase* icon = nullptr);

    void OnCreated() override;

private:
    bool NeedShowAlarm() const override;
    void OnTimer() override;

    Ref<Text> timer;
    Ref<BasicButton> button;
    Template groupScreenTemplate;
};
