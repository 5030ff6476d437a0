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

/// Text input for one line, with the phone's or the desktop's keyboard. Only one can be open at a time, and it is
/// closed when this object is destroyed.
class OnScreenKeyboard {
public:
    /// `secure` is for passwords: it doesn't show what an input method is composing.
    static std::shared_ptr<OnScreenKeyboard> Open(std::string text, KeyboardType type = {}, bool secure = false);
    void Show() const; // shows the keyboard again if the player has closed it
    ~OnScreenKeyboard() { Close(); }

    /// Including the text that an input method is still composing at the end.
    std::string Text() const { return typed + composing; }
    bool Holds(std::string_view text) const; // like Text() == text, but without a copy
    void SetText(std::string_view text);
    bool Active() const;               // until it is confirmed or closed, or another line is opened
    bool Done() const { return done; } // the player confirmed the text
    void Close();

    static bool Visible();
    /// How many pixels the keyboard covers at the bottom of the screen; 0 if the device hasn't reported it.
    static int Height();
    static void SetHeight(int pixels);

    // Input of a device or a test, for the open line.
    enum class Key : int { Backspace, Enter, Cancel };
    static void Type(std::string_view text); // also for pasting; replaces the text being composed
    static void Compose(std::string_view text);
    static void Press(Key key);
    static bool Handle(const SDL_Event& event); // true if the open line used the event

private:
    OnScreenKeyboard() = default;
    std::string Allowed(std::string_view text) const;

    std::string typed, composing;
    KeyboardType type{};
    bool secure = false, done = false;
};
