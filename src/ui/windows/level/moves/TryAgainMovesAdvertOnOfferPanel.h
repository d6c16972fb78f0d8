#pragma once

#include "engine/scene/Object.h"

class ButtonText;
class GameStats;
class ItemCountView;
class LevelEndAdvertPanel2Steps;
class OfferFASmallPanel;
class Text;
class TryAgainWindow;

/// What stands under an offer in the window "out of moves": the moves for coins in short, and with them the
/// advert, or else the small pack of first aid.
class TryAgainMovesAdvertOnOfferPanel : public Component {
    COMPONENT(TryAgainMovesAdvertOnOfferPanel, Component)
public:
    void Init(TryAgainWindow* window, const Keep<GameStats>& stats, bool needAdvert);

private:
    Ref<Text> _movesCount;
    Ref<ButtonText> _btnTryAgain;
    Ref<ItemCountView> _price;
    Ref<LevelEndAdvertPanel2Steps> _advertPanel;
    Ref<OfferFASmallPanel> _smallFirstAid;
};
