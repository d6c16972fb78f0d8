#include "gameplay/show/chips/HolderLook.h"

#include "engine/anim/Skeleton.h"
#include "engine/time/DelayedCall.h"
#include "gameplay/chips/ChipBaseView.h"
#include "gameplay/chips/ChipClips.h"

COMPONENT_FIELDS(HolderLook, FIELD(_places), FIELD(_front).Optional());

/// Seconds until an item stands edge-on in the clip "turn". Its colour is changed at that moment.
constexpr float TurnSeconds = 0.1f;

void HolderLook::ShowItems(std::span<const ChipColor> items) {
    const bool isFirst = _shown.empty();
    _shown.resize(items.size());
    for (std::size_t i = 0; i < items.size(); ++i) {
        Skeleton& item = *_places[i];
        const ChipColor before = std::exchange(_shown[i], items[i]);
        if (items[i] == ChipColor::UNDEFINED) {
            if (before != items[i]) item.Play("collect", false);
        } else if (items[i] == before) {
            item.Play("idle_2", false);
        } else if (isFirst) {
            ShowItem(i, "idle");
        } else {
            item.Play("turn", false);
            DelayedCall::Tied(this, TurnSeconds, [this, i, color = items[i]] {
                if (_shown[i] == color) ShowItem(i, "appear"); // a hit may have taken the item meanwhile
            });
        }
    }
}

void HolderLook::ShowItem(std::size_t place, std::string_view clip) {
    const ChipType kind = Get<ChipBaseView>()->Type();
    _places[place]->SetAnimation(Animation::Load(ChipClips::PathOf(kind, _shown[place])));
    _places[place]->Play(clip, false);
}

void HolderLook::Play(std::string_view clip, bool loop) {
    ChipBaseLook::Play(clip, loop);
    if (_front) _front->Play(clip, loop);
}

/// Shows the holder being taken. A holder with a front part bursts, and is hidden at once.
void HolderLook::Collect(const Combination* hit) {
    ChipBaseLook::Collect(hit);
    if (_front) Hide(true);
}
