#pragma once

#include "engine/core/Callback.h"
#include "engine/scene/Object.h"

#include <optional>

class BasicButton;
class Image;
class StaticCardCollection;
class StaticCardCollectionItem;
class Text;

/// One card of a collection, owned or missing, with its name and stars: Kit/Card. Its look is decided by
/// Init, and doesn't follow the player's cards afterwards.
class CardCollectionView final : public Component {
    COMPONENT(CardCollectionView, Component)

public:
    /// `needActive` forces the owned or the missing look. With `needNew` an unseen card says that it is new.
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
    std::vector<Ref<Object>> _stars; ///< from the inside outwards, and the middle one last
    Ref<Object> _newBalloon;
    Ref<Text> _newText;
    Ref<BasicButton> _button;
    Ref<Object> _chosenMark;

    Ref<StaticCardCollectionItem> _card;
    bool _needNew = false;
    bool _isActive = false;
};
