/*
 * Makes a card an ordinary item that also knows its album's id. Owning the card means having an
 * amount of at least 1, and IsCardCollection lets AllCards recognise cards among all items.
 */
#pragma once

#include "config/items/Item.h"

class StaticCardCollection;

/// A card of an album.
class StaticCardCollectionItem : public Item {
public:
    int CollectionId = 0;
    int Stars = 0;

    std::string IconPath() const override { return IconIn("img/card_collections/"); }
    bool IsCardCollection() const override { return true; }

    bool UserHasCard() const { return UserAmount() >= 1; }
    bool IsUnseen() const { return IsNotViewed(); }
    void SetViewed(bool value) const { SaveViewed(value); }
    StaticCardCollection* Collection() const;

    RECORD(StaticCardCollectionItem);
};
