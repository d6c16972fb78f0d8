#pragma once

#include "core/Service.h"
#include "engine/draw/Graphic.h"
#include "engine/scene/Object.h"
#include "engine/time/Tween.h"

class AdBannerView;
class BasicButton;
class CookView;
class GameStats;
class HUDIngameBottomPanel;
class HUDIngameTopPanel;
class Image;
class IngameContextPanel;
class PlayfieldView;
class TargetsPanel;
class Text;

/// The panels around the board: above it the moves or the time, the goals and the cook; below it the boosters
/// and the settings.
class InGameHUD : public Component {
    COMPONENT(InGameHUD, Component)

public:
    /// Null while the HUD has no content.
    static InGameHUD* Current();

    Ref<HUDIngameTopPanel> TopPanel;
    Ref<HUDIngameBottomPanel> BottomPanel;
    Ref<::TargetsPanel> TargetsPanel;
    Ref<AdBannerView> AdBanner;
    /// The cook who is shown in the present level.
    Ref<CookView> Cook;

    /// Blocks touches on the panel below the board, or allows them again.
    void BlockClicks(bool value) const { _blockRaycastPanel->SetActive(value); }
    bool IsBoostOpened() const;
    void CloseControls() const;
    Vector3 MovesGlobalPosition() const;
    void SetLayerToAllCanvas(SortingLayer layer) const;

    void OnCreated() override;
    void OnEnabled() override;

private:
    void OnLevelChanged();
    void ChooseCook(PlayfieldView& level);
    void ShowMoves(const GameStats& stats);
    void StopBlinking();
    void ShowGoals(const PlayfieldView& level) const;

    Ref<Object> _blockRaycastPanel;
    Ref<Object> _movesPanel, _timePanel;
    Ref<Text> _movesCount, _time;
    Ref<Image> _timeRedBlinking;
    Ref<BasicButton> _btnSettings;
    Ref<IngameContextPanel> _contextPanel;
    Ref<CookView> _cookNormal, _cookBonus, _cookFire;

    Service<GameStats> _stats; ///< keeps the shown goals in memory
    Subscription _movesSubscribe, _targetsSubscribe, _goalsSubscribe;
    Tween _blinkTween, _bounce;
};
