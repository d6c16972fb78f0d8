/*
 * Puts pictures of the player and a random choice of other players on one shelf, then sends each
 * one up to a new shelf or down into the fire. SetupUsers() has to run first, because it creates
 * the pictures that ShowUsers() fades in and PlayJump() moves. The target objects go to the new
 * shelf at once, and the pictures fly after them with small random delays.
 */
#include "ui/windows/events/hunger/FireHungerCrowd.h"

#include "config/SoundManager.h"
#include "core/Game.h"
#include "core/Utils.h"
#include "engine/time/DelayedCall.h"
#include "engine/time/ObjectTweens.h"
#include "engine/ui/CanvasGroup.h"
#include "events/hunger/UserHungerBase.h"
#include "foundation/TweenUtils.h"
#include "ui/hud/profile/UserAvatarView.h"
#include "ui/windows/events/hunger/HungerCrowdNumbers.h"

COMPONENT_FIELDS(FireHungerCrowd, FIELD(_jumpPositions), FIELD(_avatarTargetGroup), FIELD(_userAvatarTarget),
                 FIELD(_botAvatarsTarget), FIELD(_loseAvatarsTargetMin), FIELD(_loseAvatarsTargetMax),
                 FIELD(_userAvatarCanvasGroup), FIELD(_userAvatarTemplate));

namespace {
constexpr float SHOW_USERS_DURATION = 0.2f, WAIT_BOTS_JUMP = 0.15f, BOTS_JUMP_PAUSE = 0.05f;
constexpr float JUMP_DURATION = 0.35f, JUMP_DOWN_DURATION = 0.75f;
constexpr float JumpHeight = 2;
constexpr float BurnTime = 0.53f; ///< seconds from the start of a fall until the fire burns the avatar
} // namespace

int FireHungerCrowd::PlatformOf(const UserHungerBase& hunger, int score) const {
    const int last = static_cast<int>(_jumpPositions.size()) - 1;
    // The integer division spreads the scores over the shelves. With 5 shelves and a NeedScore of
    // 7, score 3 gives 3 * 4 / 7 = 1, and the top shelf 4 is reached only at score 7. A negative
    // score ends on shelf 0.
    return std::clamp(score * last / std::max(hunger.NeedScore, 1), 0, last);
}

void FireHungerCrowd::SetupUsers(const UserHungerBase& hunger) {
    _userAvatarCanvasGroup->alpha = 0;
    MoveTargetsTo(PlatformOf(hunger, hunger.LastSeenScore));

    const auto count = std::min<std::size_t>(HungerCrowdNumbers::Standing(hunger), _botAvatarsTarget.size());
    UserHungerBase::Players faces = hunger.Others();
    // Draws only from the first LastSeenPlayersCount - 1 others, as the player is counted too. The
    // lower bound keeps faces[i] in range below. Standing() never exceeds the number of others, so
    // the bounds cannot cross.
    faces.resize(std::clamp<int>(hunger.LastSeenPlayersCount - 1, count, faces.size()));
    Utils::Shuffle(faces);

    _botAvatars.resize(count);
    // Pictures are created from the back row to the front, and the player's comes last.
    for (std::size_t i = count; i-- > 0;) _botAvatars[i] = AddAvatar(faces[i], _botAvatarsTarget[i]);
    _userAvatar = AddAvatar(Game::User.Get(), _userAvatarTarget);
}

UserAvatarView* FireHungerCrowd::AddAvatar(const UserData* user, const Object* place) {
    UserAvatarView* avatar = CopyOfPrototype(_userAvatarTemplate.Get());
    avatar->SetUser(user);
    avatar->Owner()->SetScale(place->Scale());
    avatar->Owner()->SetPosition(place->Position());
    return avatar;
}

void FireHungerCrowd::MoveTargetsTo(int platform) {
    _avatarTargetGroup->SetPosition(_jumpPositions[platform]->Position());
}

void FireHungerCrowd::ShowUsers() {
    FadeTween(_userAvatarCanvasGroup.Get(), 1, SHOW_USERS_DURATION);
}

void FireHungerCrowd::PlayJump(const UserHungerBase& hunger) {
    // The targets must move first, since Jump() reads the position of its target when it is
    // called.
    MoveTargetsTo(PlatformOf(hunger, hunger.CurrentScore));
    // A player who stays in jumps first, at 0.1 s, and the others follow from 0.25 s. If the
    // player is out, the others start from 0.1 s.
    const float crowdDelay = WAIT_BEFORE_JUMP + (hunger.IsLose ? 0 : WAIT_BOTS_JUMP);
    const auto soon = [crowdDelay] { return crowdDelay + Random::Real(0, BOTS_JUMP_PAUSE); };

    for (int falling = HungerCrowdNumbers::Falling(hunger, static_cast<int>(_botAvatars.size())); falling > 0;
         --falling) {
        // Those at the back fall. Taking them from the end of the list keeps each remaining
        // picture at the index of its own target.
        Fall(_botAvatars.back()->Owner(), soon() + WAIT_BEFORE_JUMP);
        _botAvatars.pop_back();
    }
    for (std::size_t i = 0; i < _botAvatars.size(); ++i)
        Jump(_botAvatars[i]->Owner(), _botAvatarsTarget[i], soon());

    if (hunger.IsLose)
        Fall(_userAvatar->Owner(), soon() + WAIT_BEFORE_JUMP);
    else
        Jump(_userAvatar->Owner(), _userAvatarTarget, WAIT_BEFORE_JUMP);
}

void FireHungerCrowd::Jump(Object* avatar, const Object* place, float delay) {
    Fly(avatar, place->Position(), 0.65f, JUMP_DURATION, delay).OnComplete(avatar, [avatar] {
        TweenUtils::OnSelectAnimation(avatar);
    });
}

void FireHungerCrowd::Fall(Object* avatar, float delay) {
    const Vector3 low = _loseAvatarsTargetMin->Position(), high = _loseAvatarsTargetMax->Position();
    Fly(avatar, {Random::Real(low.x, high.x), Random::Real(low.y, high.y)}, 0.5f, JUMP_DOWN_DURATION, delay);
    TurnTween(avatar, Random::Real(-160, 160), JUMP_DOWN_DURATION).Delay(delay);
    // With a delay of 0.35 s, the picture changes colour at 0.88 s, before the fall ends at 1.1 s.
    DelayedCall::Tied(avatar, delay + BurnTime, [avatar] {
        Game::Sound->PlaySound("kx_players_burned");
        Utils::SetColor(avatar, Color{0.55f, 0.36f, 0.3f, 1});
    });
}

Tween FireHungerCrowd::Fly(Object* avatar, Vector3 target, float apexShare, float seconds, float delay) {
    const Vector3 start = avatar->Position();
    // The middle point of the curve lies above the higher end, so even a fall begins with a hop.
    const Vector3 apex{std::lerp(start.x, target.x, apexShare), std::max(start.y, target.y) + JumpHeight};
    DelayedCall::Tied(avatar, delay, [] { Game::Sound->PlaySound("kx_players_jump"); });
    return TweenUtils::Bezier2Tween(avatar, start, apex, target, seconds, true, Easing::InSine).Delay(delay);
}
