#pragma once

#include "ui/windows/events/common/EventWindow.h"

class BasicButton;
class CanvasGroup;
class CaribbeanBlockView;
class CaribbeanChestsProgressView;
class CaribbeanCocktailView;
class CaribbeanCookerView;
class CaribbeanPlayfieldView;
class FieldItemsListView;
class ParticleSystem;
class UserTempleBase;

/// The main window of the island party: a field of sand in which the player digs for fruit, and a bar where
/// the fruit becomes a cocktail. The window closes after the last field, or when the event's time is up.
class CaribbeanPartyWindow final : public EventWindow {
    COMPONENT(CaribbeanPartyWindow, EventWindow)
public:
    static CaribbeanPartyWindow* Of(UserTempleBase* dig);

protected:
    void OnShow() override;
    void OnTimer() override;
    void OnClose() override;

private:
    UserTempleBase& Dig() const;
    bool IsOver() const;
    void Init(UserTempleBase* dig);
    void ShowCurrentField();

    Promise<> OnBlockClick(Ref<CaribbeanBlockView> block);
    /// Gives the player the fruit that lies free and, after the last fruit, the field's reward. `struck` is
    /// the cell that the player has just dug up.
    Promise<> Harvest(Ref<CaribbeanBlockView> struck = nullptr);
    /// Shows how the cook takes the field's cocktail. Resolved when the field's chest is open.
    Promise<> ServeCocktail(int field);
    /// Shows the field's reward, and then the next field. After the last field, ends the event.
    Promise<> ShowReward(std::vector<ItemCount> reward);
    void FinishEvent();

    void CheckHint();
    void HideHint();

    Ref<Text> _picksCount;
    Ref<BasicButton> _infoBtn;
    Ref<CaribbeanPlayfieldView> _playfieldView;
    Ref<FieldItemsListView> _itemsList;
    Ref<CaribbeanCocktailView> _cocktail;
    Ref<CaribbeanCookerView> _cooker;
    Ref<CaribbeanChestsProgressView> _chests;
    Ref<CanvasGroup> _container; ///< the part of the window that fades out between two fields
    Ref<Object> _hint;
    Ref<ParticleSystem> _changeFieldParticles;

    bool _firstTime = false;
    std::int64_t _lastHintTime = 0;
};
