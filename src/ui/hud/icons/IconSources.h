#pragma once

#include "ui/framework/windows/WindowsQueueController.h"

class IOfferData;

/// Where the HUD's icons and the queue of pop-ups find the player's offers and the live events. It keeps
/// nothing, so it outlasts a reload.
class IconSources final : public PopupSources {
public:
    IconSources();

    /// Whatever may want an icon; contests and leagues never do.
    static std::vector<Keep<IOfferData>> All();

    std::vector<PopupData*> Offers(std::string_view type) const override;
    PopupData* SoftUpdate() const override;
    PopupData* TeamBattle() const override;
    PopupData* TeamChest() const override;
    PopupData* InviteFriends() const override;
    PopupData* Cup() const override;
    Race CurrentRace() const override;
};
