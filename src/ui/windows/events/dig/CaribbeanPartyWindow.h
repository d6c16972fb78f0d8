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

/// The island party: a bar on the beach, and before it the field that is dug. It leads its views through each
/// strike of the pickaxe and each field's end, and closes with the last field or the last second.
class CaribbeanPartyWindow final : public EventWindow {
    COMPONENT(CaribbeanPartyWindow, EventWindow)
public:
    static CaribbeanPartyWindow* Of(UserTempleBase* dig);

protected:
    void OnShow() override;
    void OnTimer() override;
    /// Without a pickaxe left, some are offered.
    void OnClose() override;

private:
    UserTempleBase& Dig() const;
    bool IsOver() const;
    void Init(UserTempleBase* dig);
    void ShowCurrentField();

    Promise<> OnBlockClick(Ref<CaribbeanBlockView> block);
    /// Takes and shows what the field has ready: things that lie free and, if the field is finished, its
    /// reward. `struck` is the block whose strike has freed them, if there was one.
    Promise<> Harvest(Ref<CaribbeanBlockView> struck = nullptr);
    /// Until the chest is open.
    Promise<> ServeCocktail(int field);
    /// And then the next field, or the end.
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
    Ref<CanvasGroup> _container; ///< what fades between two fields
    Ref<Object> _hint;
    Ref<ParticleSystem> _changeFieldParticles;

    bool _firstTime = false;
    std::int64_t _lastHintTime = 0;
};
