#pragma once

#include "engine/core/Promise.h"
#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/windows/menu/collections/FreeTokenView.h"

class ChatItemRequestBtn;
class TweenSliderFloat;

/// The recipes that the player's team has sent: each becomes a piece when it is taken.
class CollectionsMainRequest final : public Component {
    COMPONENT(CollectionsMainRequest, Component)

public:
    void Init();
    void UpdatePanel(bool needStartFromZero);

    void OnEnabled() override { UpdatePanel(false); }

private:
    void UpdateSlider(bool needStartFromZero);
    static Promise<> ChangeToken(Ref<FreeTokenView> view);
    Promise<> TakeToken(Ref<FreeTokenView> view);

    Ref<TweenSliderFloat> _progressSlider;
    Ref<Text> _progressText;
    Ref<FreeTokenView> _tokenTemplate;
    Ref<Object> _descContanier; ///< while there is none
    Ref<Text> _desc;
    Ref<ChatItemRequestBtn> _btnRequestCollection;

    PrototypeList<FreeTokenView> _views;
};
