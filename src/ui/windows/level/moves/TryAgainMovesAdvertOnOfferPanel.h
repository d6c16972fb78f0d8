#pragma once

#include "engine/scene/Object.h"

class ButtonText;
class GameStats;
class ItemCountView;
class LevelEndAdvertPanel2Steps;
class OfferFASmallPanel;
class Text;
class TryAgainWindow;

/// The panel below an offer for real money in the window "out of moves". Sells moves for coins. Can also
/// offer moves for an advert, or the small pack of the offer "first aid".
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
