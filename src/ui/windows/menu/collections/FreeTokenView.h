#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Promise.h"
#include "engine/scene/Object.h"

class ButtonText;
class Image;
class Item;
class Text;

/// A row with one gift from the team: a piece for a better bomb. The player takes the piece, or watches an
/// advert to exchange it for another.
class FreeTokenView final : public Component {
    COMPONENT(FreeTokenView, Component)

public:
    static constexpr const char* LOCK_KEY = "coll_change_anim";

    void Init(Item* token, Callback<> onChange, Callback<> onTake);
    Promise<> ChangeItemAnim(Item* newToken);
    /// Disables the row's buttons, because the player has taken the piece.
    void Spend();
    Item* Token() const { return _token; }

    Ref<Image> TokenImage;
    Ref<ButtonText> ButtonChange;

private:
    void Show(Item* token);
    void UpdateButtons();
    template <class News>
    void OnAdverts(const News&) {
        UpdateButtons();
    }

    Ref<Text> _name;
    Ref<ButtonText> _btnTake;
    Item* _token = nullptr;
};
