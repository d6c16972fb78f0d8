/*
 * Swaps the picture from level 3 upward, and hides the chip after the base class has handled its
 * collection.
 */
#include "gameplay/show/FragmentLook.h"

#include "engine/draw/SpriteRenderer.h"

COMPONENT_FIELDS(FragmentLook);

void FragmentLook::ShowLevel(int level) {
    Content()->Get<SpriteRenderer>()->picture =
        Picture::Load(level > 2 ? "chips/fragment_3" : "chips/fragment");
}

void FragmentLook::Collect(const Combination* hit) {
    ChipBaseLook::Collect(hit);
    Hide(true);
}
