#pragma once

#include "engine/time/DelayedCall.h"
#include "gameplay/board/TouchController.h"

class BoostUseScreen;
class GameBoostButton;
class Item;

/// The boosters below the board. A tap opens the booster's screen and lets the player aim; only when the aim
/// is taken is one spent and handed to the level. Another tap, on any booster, takes it back.
class GameBoostsPanel : public Component {
    COMPONENT(GameBoostsPanel, Component)

public:
    void Init(PlayfieldView* level);
    const std::vector<Ref<GameBoostButton>>& BoostButtons() const { return _buttons; }

    void BoostSelected(Item* item, GameBoostButton* button);
    bool IsBoostOpened() const { return _screen; }
    /// Nothing is spent. Does nothing while no booster is being aimed.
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
