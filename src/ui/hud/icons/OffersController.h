#pragma once

#include "config/SortingData.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Object.h"

class IOfferData;
class OfferIconBase;
class OffersPanel;

/// Keeps the icons of offers and events on the main tab: once a second it adds those that are due, and
/// removes those that are over.
class OffersController final : public Component {
    COMPONENT(OffersController, Component)

public:
    /// Raised when an icon is added to a panel, or removed from one.
    static inline Event<IOfferData*> OfferAddEvent;
    static inline Event<IOfferData*> OfferRemoveEvent;

    /// The HUD's controller of icons. Null while the HUD has no content.
    static OffersController* Current();
    /// The icon of an offer or event in its main panel. Null if there is none.
    static OfferIconBase* GetOfferIcon(const IOfferData* data);
    /// True if this offer or event should have an icon now.
    static bool WantsIcon(const IOfferData* data);
    static void OnIconClick(IOfferData* data, bool byUser);
    /// Usually opens the start window of the next level.
    static void TryOpenLevelEnterWindow();

    void Init();
    /// Adds the icons that are due, refreshes all, and removes those that are over.
    void OnUpdateIcons();
    /// Adds an icon for this offer or event to the panel, if it should be there and isn't yet.
    void UpdateIcon(OffersPanel* panel, IOfferData* data);
    void RemoveIcon(OfferIconBase* icon);

    void ShowAll(bool needVisibleUnlock);
    void HideAll(bool needVisibleLock);

    OffersPanel* GetPanelByType(OffersPanelType type) const;
    std::vector<OfferIconBase*> AllIcons() const;
    /// The pictures of all icons whose offer or event gives more points for harder levels. Leaves out events
    /// that are over, and those that the player hasn't joined.
    std::vector<Picture> GetAllImages() const;

    /// Removes all icons. Called before the HUD's content is destroyed.
    void Clear();

private:
    Promise<> AddIconToPanel(Keep<IOfferData> data, Ref<OffersPanel> panel);

    std::vector<Ref<OffersPanel>> _panels;
    Subscription _timerListener;
};
