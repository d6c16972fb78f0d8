/*
 * Keeps the last 60 steps for a fault report, and a fingerprint of all the steps noted so far.
 */
#include "devtools/wander/Diary.h"

#include "engine/time/Clock.h"
#include "foundation/Format.h"

static constexpr std::size_t StepsTold = 60;

void Diary::Note(std::string step) {
    _lastSteps.push_back(Format("frame {}: {}", Clock::Frame(), step));
    Mix(_lastSteps.back());
    LogMessage("[Wanderer] " + _lastSteps.back());
    if (_lastSteps.size() > StepsTold) _lastSteps.pop_front();
}

void Diary::NoteTap(std::string step) {
    ++_taps;
    Note(std::move(step));
}

void Diary::Mix(std::string_view fact) {
    // Each letter changes the value that the next one is mixed into, so the order of steps counts,
    // and so do their frame numbers.
    for (const unsigned char letter : fact) _fingerprint = (_fingerprint ^ letter) * 0x100000001b3;
}

std::string Diary::Tell(std::string_view fault) const {
    std::string text = Format("Seed {}, after {} taps: {}\nThe last steps:", _seed, _taps, fault);
    for (const std::string& step : _lastSteps) text += "\n  " + step;
    return text;
}
