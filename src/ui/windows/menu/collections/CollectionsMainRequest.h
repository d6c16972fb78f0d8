#pragma once

#include "engine/core/Promise.h"
#include "ui/framework/controls/lists/PrototypeList.h"
#include "ui/windows/menu/collections/FreeTokenView.h"

class ChatItemRequestBtn;
class TweenSliderFloat;

/// Lists the pieces that the player has got from the team. The player puts each one on its shelf, or
/// exchanges it for another.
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
    Ref<Object> _descContanier; ///< shown if the list is empty
    Ref<Text> _desc;
    Ref<ChatItemRequestBtn> _btnRequestCollection;

    PrototypeList<FreeTokenView> _views;
};
