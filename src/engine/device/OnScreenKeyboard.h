#pragma once
#include <memory>
#include <string>
#include <string_view>

union SDL_Event;

enum class KeyboardType : int { Default, ASCIICapable, NumberPad, EmailAddress };
constexpr std::string_view EnumName(KeyboardType type) {
    constexpr std::string_view names[] = {"Default", "ASCIICapable", "NumberPad", "EmailAddress"};
    return static_cast<size_t>(type) < std::size(names) ? names[static_cast<size_t>(type)] : "";
}

/// One line of typing, on the phone's keyboard or the desktop's. Only one is open at a time; it closes with its end.
class OnScreenKeyboard {
public:
    /// A secure one is for passwords: it shows nothing of what an input method is composing.
    static std::shared_ptr<OnScreenKeyboard> Open(std::string text, KeyboardType type = {}, bool secure = false);
    void Show() const; // again, should the player have put it away
    ~OnScreenKeyboard() { Close(); }

    /// With what an input method is still composing at its end.
    std::string Text() const { return typed + composing; }
    bool Holds(std::string_view text) const; // the same as Text() == text, without making it
    void SetText(std::string_view text);
    bool Active() const;               // until it is confirmed or closed, or another one opens
    bool Done() const { return done; } // confirmed
    void Close();

    static bool Visible();
    /// The pixels that it covers at the bottom of the screen; 0 unless the device has said so.
    static int Height();
    static void SetHeight(int pixels);

    // What a device reports, or a test plays. It goes to the open one.
    enum class Key : int { Backspace, Enter, Cancel };
    static void Type(std::string_view text); // or paste; it replaces what was being composed
    static void Compose(std::string_view text);
    static void Press(Key key);
    static bool Handle(const SDL_Event& event); // true if the open one took it

private:
    OnScreenKeyboard() = default;
    std::string Allowed(std::string_view text) const;

    std::string typed, composing;
    KeyboardType type{};
    bool secure = false, done = false;
};
