/*
 * Notes in Play whether the clip is that of a double bomb, so that ShakeBoard leaves the matching
 * explosion.
 */
#include "gameplay/show/TntLook.h"

#include "gameplay/show/ParticlesView.h"

COMPONENT_FIELDS(TntLook, FIELD(_boom), FIELD(_doubleBoom));

void TntLook::Play(std::string_view clip, bool loop) {
    _isDouble = clip == "collect_2";
    ChipBaseLook::Play(clip, loop);
}

void TntLook::ShakeBoard() {
    Leave(_isDouble ? _doubleBoom : _boom);
    ChipBaseLook::ShakeBoard();
}
