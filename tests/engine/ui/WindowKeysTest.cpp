/*
 * Checks how keyboard events of a window become text and commands in an input field. The tests
 * build SDL events by hand and give them to WindowKeys in batches: Feed passes on each event,
 * closes the batch with Finish and runs two frames before the field is read. What shares a batch
 * matters, because a key's meaning can depend on text that comes after it.
 */
#include "engine/ui/WindowKeys.h"

#include "InterfaceTest.h"
#include "engine/device/Device.h"
#include "engine/ui/InputField.h"

#include <SDL.h>

#include <cstring>

namespace {
SDL_Event KeyEvent(Uint32 type, SDL_Keycode letter, SDL_Scancode place, int held = KMOD_NONE) {
    SDL_Event event{};
    event.type = type;
    // SDL's order is place, letter, modifiers, so the first two are swapped against the
    // parameters.
    event.key.keysym = {place, letter, static_cast<Uint16>(held), 0};
    return event;
}
SDL_Event TextEvent(const char* text) {
    SDL_Event event{};
    event.type = SDL_TEXTINPUT;
    // SDL 2 keeps 32 bytes here, the ending zero included, so only short texts fit.
    std::strcpy(event.text.text, text);
    return event;
}
SDL_Event EditEvent(const char* text) {
    SDL_Event event{};
    event.type = SDL_TEXTEDITING;
    std::strcpy(event.edit.text, text);
    return event;
}
constexpr SDL_Keycode CyrillicEf = 0x444, TurkishOe = 0xF6;

class WindowKeysTest : public InterfaceTest {
protected:
    WindowKeysTest() {
        field = Touchable("name", canvas, {0, 0}, {300, 50})->Add<InputField>();
        field->Select();
    }
    void Feed(std::initializer_list<SDL_Event> events) {
        for (const SDL_Event& event : events) WindowKeys::Take(event);
        WindowKeys::Finish();
        Engine::RunFrames(2);
    }
    InputField* field;
};
} // namespace

TEST_F(WindowKeysTest, CommandsWorkUnderEveryKeyboardAndTypeNothing) {
    // Ctrl+A selects "old", so "new" replaces it; otherwise "new" is added at the end. The "?"
    // shows whether the key typed its text as well. A Latin letter decides by itself; for a
    // Cyrillic one the key's place does.
    const struct {
        SDL_Keycode letter;
        SDL_Scancode place;
        int held;
        const char* value;
    } rows[] = {
        {SDLK_a, SDL_SCANCODE_A, KMOD_LCTRL, "new"},
        {SDLK_a, SDL_SCANCODE_Q, KMOD_RCTRL, "new"},                 // French
        {CyrillicEf, SDL_SCANCODE_A, KMOD_LCTRL, "new"},             // Russian
        {TurkishOe, SDL_SCANCODE_A, KMOD_LCTRL, "oldnew"},           // has its A elsewhere
        {SDLK_a, SDL_SCANCODE_A, KMOD_LCTRL | KMOD_RALT, "old?new"}, // types a sign
        {SDLK_a, SDL_SCANCODE_A, KMOD_NONE, "old?new"},
    };
    for (const auto& [letter, place, held, value] : rows) {
        field->Set("old");
        Feed({KeyEvent(SDL_KEYDOWN, letter, place, held), TextEvent("?"),
              KeyEvent(SDL_KEYUP, letter, place, held)});
        Feed({KeyEvent(SDL_KEYDOWN, SDLK_n, SDL_SCANCODE_N), TextEvent("new")});
        EXPECT_EQ(field->Get(), value);
    }
}

TEST_F(WindowKeysTest, AKeyThatPassesAnInputMethodWaitsForItsText) {
    const SDL_Event space = KeyEvent(SDL_KEYDOWN, SDLK_SPACE, SDL_SCANCODE_SPACE);
    Feed({EditEvent("दो")});
    // The space comes before the text the input method was still holding, yet it must end up
    // behind it.
    Feed({space, TextEvent(" "), KeyEvent(SDL_KEYUP, SDLK_SPACE, SDL_SCANCODE_SPACE), EditEvent(""),
          TextEvent("दो")});
    EXPECT_EQ(field->Get(), "दो ");
    Feed({EditEvent("स्त")});
    // Backspace waits for "ab" to be written down and then erases the "b".
    Feed({KeyEvent(SDL_KEYDOWN, SDLK_BACKSPACE, SDL_SCANCODE_BACKSPACE), TextEvent("ab"), EditEvent("")});
    EXPECT_EQ(field->Get(), "दो a") << "of what was written down, the end is erased";
    Feed({EditEvent("स्त")});
    Feed({space, TextEvent(" ")}); // kept by an input method that writes nothing down
    EXPECT_EQ(field->Get(), "दो a ");
}
