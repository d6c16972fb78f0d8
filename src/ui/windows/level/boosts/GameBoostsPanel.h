#pragma once

#include "engine/time/DelayedCall.h"
#include "gameplay/board/TouchController.h"

class BoostUseScreen;
class GameBoostButton;
class Item;

/// The buttons of the boosters below the board. A booster is used only when the player has chosen a target on
/// the board or has tapped "Use" in BoostUseScreen.
class GameBoostsPanel : public Component {
    COMPONENT(GameBoostsPanel, Component)

public:
    void Init(PlayfieldView* level);
    const std::vector<Ref<GameBoostButton>>& BoostButtons() const { return _buttons; }

    void BoostSelected(Item* item, GameBoostButton* button);
    bool IsBoostOpened() const { return _screen; }
    /// Closes BoostUseScreen, if it is open, without using up the booster.
    void CloseScreen();

    void OnDisabled() override { CloseScreen(); }

private:
    using Cells = std::vector<Ref<CellView>>;

    bool CanSelect() const;
    void OpenScreen(const Item* item, GameBoostButton* button);
    Promise<Cells> Aim(const Item* item);
    void Use(Item* item, const Cells& cells);

    std::vector<Ref<GameBoostButton>> _buttons;
    Ref<PlayfieldView> _playFieldView;
    Ref<GameBoostButton> _selectedButton;
    Ref<BoostUseScreen> _screen;
    Ref<Object> _selectedParticle;
    DelayedCall _barsRise;
};
