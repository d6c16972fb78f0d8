#pragma once

#include "engine/core/Callback.h"
#include "engine/scene/Object.h"

#include <optional>

class BasicButton;
class Image;
class StaticCardCollection;
class StaticCardCollectionItem;
class Text;

/// One card of an album, with its name and stars. Doesn't change by itself when the player gets the card. The
/// template is Kit/Card.
class CardCollectionView final : public Component {
    COMPONENT(CardCollectionView, Component)

public:
    /// Shows this card. `needActive` decides whether it looks owned or missing; without a value, the player's
    /// cards decide. If `needNew` is true, an owned card that the player hasn't looked at yet is marked as
    /// new.
    CardCollectionView* Init(StaticCardCollectionItem* card, std::optional<bool> needActive, bool needNew);

    StaticCardCollectionItem* CardCollectionItem() const;
    StaticCardCollection* CardCollection() const;
    bool IsActive() const { return _isActive; }

    void SetAsActive() { ShowAs(true); }
    void SetAsDeactive() { ShowAs(false); }
    CardCollectionView* SetInteractable(Callback<void(CardCollectionView*)> onCardClick);
    void SetChoosed(bool choosed) { _chosenMark->SetActive(choosed); }

private:
    void SetStars();
    void ShowAs(bool owned);

    Ref<Image> _nameBack;
    Ref<Text> _nameText;
    Ref<Image> _ownedImage;
    Ref<Object> _missingImage;
    std::vector<Ref<Object>> _stars; ///< the side stars, nearest to the middle first, then the middle star
    Ref<Object> _newBalloon;
    Ref<Text> _newText;
    Ref<BasicButton> _button;
    Ref<Object> _chosenMark;

    Ref<StaticCardCollectionItem> _card;
    bool _needNew = false;
    bool _isActive = false;
};
