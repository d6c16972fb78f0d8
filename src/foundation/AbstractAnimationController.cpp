/*
 * Keeps the promises of started animations, so that code waiting for an animation's end isn't left
 * waiting when it is replaced, hidden or destroyed. `EndPlay` counts its calls, and `PlaySequence`
 * compares that count to learn whether someone else has taken over the object.
 */
#include "foundation/AbstractAnimationController.h"

#include "engine/core/Random.h"
#include "engine/time/Clock.h"
#include "engine/time/Streams.h"

COMPONENT_FIELDS(AbstractAnimationController, FIELD(DefaultMixDuration));

Promise<> AbstractAnimationController::PlaySequence(std::vector<std::string> animations, bool loopLast) {
    for (std::size_t i = 0; i < animations.size(); ++i) {
        if (CannotPlay()) throw ExpectedError("No animated object");
        Promise<> play = Play(animations[i], loopLast && i + 1 == animations.size());
        // Read after `Play`, so that an `EndPlay` within that call isn't mistaken for another
        // animation.
        const std::uint32_t count = _plays;
        co_await std::move(play);
        // If the object is gone, the loop goes on instead, and the next round throws. After the
        // last animation, the sequence just ends.
        if (count != _plays && !CannotPlay()) co_return; // another animation was started
    }
}

void AbstractAnimationController::StopOnTime(float share) {
    GoToTime(share);
    Pause();
}

void AbstractAnimationController::GoToRandomTime() {
    GoToTime(Random::Share());
}

Tween AbstractAnimationController::AlphaTween(float endAlpha, float duration) {
    return Tween::To(
        this, [this] { return Alpha(); }, [this](float alpha) { SetAlpha(alpha); }, endAlpha, duration);
}

void AbstractAnimationController::SetCurrent(const std::string& animation) {
    _current = animation;
    if (!animation.empty()) LastPlayedAnimation = animation;
}

void AbstractAnimationController::EndPlay() {
    ++_plays;
    // A copy, because code that resumes in `ResolveOnce` may put a new promise into the field.
    const Promise<> play = currentPlayAnimationPromise;
    if (!play.IsPending()) return;
    play.ResolveOnce();
    // Code that waited for the end may have started another animation just now. Resolving that animation's
    // promise, too, could make the code start the next one, and so on without end.
    if (currentPlayAnimationPromise.IsPending()) _displaced.push_back(currentPlayAnimationPromise);
}

Promise<> AbstractAnimationController::OverAtOnce() {
    constexpr int MostInAFrame = 8;
    if (_frame != Clock::Frame()) _overInFrame = 0;
    _frame = Clock::Frame();
    // The first eight calls in a frame are resolved at once, and the ninth waits for the next
    // frame.
    return ++_overInFrame > MostInAFrame ? Streams::NextFrame() : Promise<>::Resolved();
}

void AbstractAnimationController::OnDisabled() {
    const Promise<> play = currentPlayAnimationPromise;
    if (!play.IsPending()) return;
    // An object that is hidden and shown again within a frame keeps its animation. The captured
    // `play` makes sure that the promise of a later animation isn't resolved instead.
    Streams::NextFrame().Then(this, [this, play] {
        if (!ActiveAndEnabled()) play.ResolveOnce();
    });
}

void AbstractAnimationController::OnDestroyed() {
    // Set before the promises are resolved, so that code resumed by them already finds that it
    // can't play.
    _gone = true;
    if (currentPlayAnimationPromise) currentPlayAnimationPromise.ResolveOnce();
    for (const Promise<>& play : std::exchange(_displaced, {})) play.ResolveOnce();
}
