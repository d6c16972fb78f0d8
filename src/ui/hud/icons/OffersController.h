#pragma once

#include "config/SortingData.h"
#include "engine/draw/Picture.h"
#include "engine/scene/Object.h"

class IOfferData;
class OfferIconBase;
class OffersPanel;

/// Keeps the icons of offers and events on the main tab: once a second it adds those that are due, and takes
/// away those that are over. A tap on an icon opens its offer or event through OnIconClick.
class OffersController final : public Component {
    COMPONENT(OffersController, Component)

public:
    /// An icon was put into a panel, or taken out of one.
    static inline Event<IOfferData*> OfferAddEvent;
    static inline Event<IOfferData*> OfferRemoveEvent;

    /// The HUD's; null while it has no content.
    static OffersController* Current();
    /// In the data's main panel; null when there is none.
    static OfferIconBase* GetOfferIcon(const IOfferData* data);
    /// One rule for coming and going, or an icon would do both every second.
    static bool WantsIcon(const IOfferData* data);
    static void OnIconClick(IOfferData* data, bool byUser);
    /// For an event that has just been joined: on to the next level, if there is one.
    static void TryOpenLevelEnterWindow();

    void Init();
    /// Adds the icons that are due, refreshes all, and removes those that are over.
    void OnUpdateIcons();
    /// Loads an icon for the panel, if one is due.
    void UpdateIcon(OffersPanel* panel, IOfferData* data);
    void RemoveIcon(OfferIconBase* icon);

    void ShowAll(bool needVisibleUnlock);
    void HideAll(bool needVisibleLock);

    OffersPanel* GetPanelByType(OffersPanelType type) const;
    std::vector<OfferIconBase*> AllIcons() const;
    /// Of the icons whose reward grows with a level's difficulty.
    std::vector<Picture> GetAllImages() const;

    /// Tells each data that its icon is gone: before the HUD's content is.
    void Clear();

private:
    Promise<> AddIconToPanel(Keep<IOfferData> data, Ref<OffersPanel> panel);

    std::vector<Ref<OffersPanel>> _panels;
    Subscription _timerListener;
};
