#include "engine/device/OnScreenKeyboard.h"

#include "engine/PerRun.h"
#include "engine/Text.h"
#include "engine/draw/Screen.h"

#include <SDL.h>

namespace {

PerRun<OnScreenKeyboard*> current;
PerRun<std::string> composition; // as last sent by the input method, before any filtering
PerRun<std::string> settled;     // already added to a line, but the input method will still send it
PerRun<std::string> shortcutLetter; // the letter of the last key, if that was a shortcut
PerRun<int> height;

/// Adds the text being composed to the open line immediately. The input method only sends it a moment later, when the
/// next line may already be open.
void Settle() {
    if (composition->empty()) return;
    const std::string text = std::exchange(*composition, "");
    OnScreenKeyboard::Type(text);
    *settled = text;
}

void TakeOver(std::string_view text) {
    if (Text::ToLower(text) == *shortcutLetter) return shortcutLetter->clear();
    if (text == *settled) return settled->clear();
    const bool isKey = text.size() == 1 && text != *composition;
    const std::string begunAfterIt = isKey ? *composition : "";
    OnScreenKeyboard::Type(text);
    OnScreenKeyboard::Compose(begunAfterIt);
}

void Paste() {
    char* text = SDL_GetClipboardText();
    OnScreenKeyboard::Type(text);
    SDL_free(text);
}

bool HandleKey(const SDL_Keysym& key) {
    using enum OnScreenKeyboard::Key;
    const auto press = [](OnScreenKeyboard::Key which) {
        // while a text is being composed, the key belongs to the input method
        if (composition->empty() || which == Enter) OnScreenKeyboard::Press(which);
        return true;
    };
    const bool isShortcut = key.mod & (KMOD_CTRL | KMOD_GUI);
    const bool isLatin = key.sym < 128 || (key.sym & SDLK_SCANCODE_MASK);
    // SDL sends the letters of other scripts even with Ctrl
    *shortcutLetter = isShortcut && !isLatin ? Text::FromCode(static_cast<char32_t>(key.sym)) : "";
    if (isShortcut && (key.sym == SDLK_v || (!isLatin && key.scancode == SDL_SCANCODE_V))) return Paste(), true;
    switch (key.sym) {
    case SDLK_BACKSPACE: return press(Backspace);
    case SDLK_RETURN:
    case SDLK_KP_ENTER: return press(Enter);
    case SDLK_ESCAPE:
    case SDLK_AC_BACK: return press(Cancel);
    case SDLK_PASTE: Paste(); return true;
    default: return false;
    }
}

} // namespace

std::shared_ptr<OnScreenKeyboard> OnScreenKeyboard::Open(std::string text, KeyboardType type, bool secure) {
    if (*current) (*current)->Close();
    std::shared_ptr<OnScreenKeyboard> keyboard(new OnScreenKeyboard);
    keyboard->typed = std::move(text);
    keyboard->type = type;
    keyboard->secure = secure;
    *current = keyboard.get();
    keyboard->Show();
    return keyboard;
}

void OnScreenKeyboard::Show() const {
    if (!Screen::IsOpen()) return;
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1"); // without this, SDL splits up a long composition
    SDL_StartTextInput();
}

void OnScreenKeyboard::Close() {
    if (!Active()) return;
    Settle();
    *current = nullptr;
    if (Screen::IsOpen()) SDL_StopTextInput();
}

bool OnScreenKeyboard::Active() const { return *current == this; }
bool OnScreenKeyboard::Visible() { return *current; }
int OnScreenKeyboard::Height() { return Visible() ? *height : 0; }
void OnScreenKeyboard::SetHeight(int pixels) { *height = pixels; }

bool OnScreenKeyboard::Holds(std::string_view text) const {
    return text.starts_with(typed) && text.substr(typed.size()) == composing;
}

void OnScreenKeyboard::SetText(std::string_view text) {
    // If the new text only shortens the composition, it stays a composition: the input method will send it again.
    if (!composing.empty() && text.starts_with(typed)) {
        composing = text.substr(typed.size());
    } else {
        typed = text;
        composing.clear();
    }
}

/// A desktop's keyboard has all keys, so characters that don't fit the keyboard type are removed here.
std::string OnScreenKeyboard::Allowed(std::string_view text) const {
    std::string allowed;
    for (const char32_t c : ::Text::Codes(text)) {
        const bool digit = c >= '0' && c <= '9';
        const bool fits = type == KeyboardType::NumberPad ? digit : type == KeyboardType::Default || c < 127;
        if (fits && c >= ' ' && c != 127) allowed += ::Text::FromCode(c);
    }
    return allowed;
}

void OnScreenKeyboard::Type(std::string_view text) {
    OnScreenKeyboard* open = *current;
    if (!open) return;
    open->typed += open->Allowed(text);
    open->composing.clear();
}

void OnScreenKeyboard::Compose(std::string_view text) {
    OnScreenKeyboard* open = *current;
    if (!open) return;
    *composition = text;
    if (!text.empty()) settled->clear();
    if (!open->secure) open->composing = open->Allowed(text);
}

void OnScreenKeyboard::Press(Key key) {
    OnScreenKeyboard* open = *current;
    if (!open) return;
    if (key != Key::Backspace) {
        open->done = key == Key::Enter;
        return open->Close();
    }
    std::string& text = open->typed;
    while (!text.empty() && (text.back() & 0xC0) == 0x80) text.pop_back();
    if (!text.empty()) text.pop_back();
}

bool OnScreenKeyboard::Handle(const SDL_Event& event) {
    switch (event.type) {
    case SDL_TEXTINPUT: TakeOver(event.text.text); break;
    case SDL_TEXTEDITING: Compose(event.edit.text); break;
    case SDL_TEXTEDITING_EXT:
        Compose(event.editExt.text);
        SDL_free(event.editExt.text);
        break;
    case SDL_KEYDOWN: return Visible() && HandleKey(event.key.keysym);
    default: return false;
    }
    return Visible();
}
