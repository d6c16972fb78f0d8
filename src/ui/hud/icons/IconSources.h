#pragma once

#include "ui/framework/windows/WindowsQueueController.h"

class IOfferData;

/// Gives the player's offers and events to the HUD's icons and to the queue of windows. Stores none of them,
/// so that the same object still works after a reload.
class IconSources final : public PopupSources {
public:
    IconSources();

    /// All offers and events that can have an icon.
    static std::vector<Keep<IOfferData>> All();

    std::vector<PopupData*> Offers(std::string_view type) const override;
    PopupData* SoftUpdate() const override;
    PopupData* TeamBattle() const override;
    PopupData* TeamChest() const override;
    PopupData* InviteFriends() const override;
    PopupData* Cup() const override;
    Race CurrentRace() const override;
};
