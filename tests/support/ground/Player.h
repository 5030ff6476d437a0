#pragma once
#include "engine/SceneObject.h"
#include "tests/support/ground/SampleWorld.h"

#include <source_location>

/*
A test plays as a person does: its touches go through the real input manager, and it reads the texts on the screen.

    class MailTest : public Playing<SampleWorld> {};   // or Playing<OnlineTest>
    TEST_F(MailTest, TakesAGift) {
        Tap("Mail");                                   // by caption, text id or node name
        Tap(Target("Claim").Beside("Iron Sword"));
        WaitFor("You received");
        EXPECT_EQ(Read("gold"), "1,200");
        Picture("mail");                               // build/pictures/mail.png, and its checks
    }

Each action first waits a little for its target. If the action isn't possible, it reports why and ends the test.
*/

/// Something on the screen.
struct Target {
    /// A caption or the name of a node; "List/buy" is a "buy" anywhere below a "List".
    Target(std::string captionOrName) : text(std::move(captionOrName)) {}
    Target(const char* captionOrName) : text(captionOrName) {}
    Target(int textId);
    Target(Ref<SceneObject> object) : text(object->name), object(object) {}
    template <class T>
    Target(const Ref<T>& component) : Target(Ref(&component->Object())) {}

    // If several objects match.
    Target Nth(int index) const;              // from 0, in reading order; counts only objects that can be tapped
    Target Beside(std::string caption) const; // the target in the same row or panel as this text

    std::string text, beside;
    Ref<SceneObject> object;
    int nth = -1;
};

class Player {
public:
    using Here = std::source_location;
    static constexpr double Patience = 5; // in seconds of the test's clock

    void Tap(const Target& target, Here here = Here::current());
    /// Taps the target if possible. Use it if the server may open a window over the target at any time.
    bool TryTap(const Target& target);
    void Hold(const Target& target, double seconds, Here here = Here::current());
    /// Drags by `by`, in layout pixels, y up, and pauses before lifting the finger.
    void Drag(const Target& target, Vector2 by, Here here = Here::current());
    void Flick(const Target& target, Vector2 by, Here here = Here::current()); // lifts the finger while moving
    void TurnWheel(const Target& target, float notches, Here here = Here::current());
    /// Drags a list step by step until the target is visible.
    void ScrollTo(const Target& target, const Target& list, Vector2 step = {0, 60}, Here here = Here::current());
    /// Taps an input field, replaces its text and confirms.
    void Type(const Target& field, const std::string& text, Here here = Here::current());
    void Back();

    // For all other gestures: single fingers. Positions are layout pixels from the centre of the screen.
    Vector2 PlaceOf(const Target& target, Here here = Here::current());
    void Press(Vector2 place, int finger = 0);
    void Move(Vector2 place, int finger = 0);
    void Lift(int finger = 0);
    void TapAt(Vector2 place) {
        Press(place);
        Lift();
    }

    void Wait(double seconds);
    void WaitFor(const Target& partOfAText, Here here = Here::current());
    void WaitUntilGone(const Target& partOfAText, Here here = Here::current());

    // Visible texts: not hidden, faded out, scrolled away or behind another window.
    std::vector<std::string> Shown(); // in reading order, without markup
    bool Sees(const Target& partOfAText);
    std::string Read(const Target& node, Here here = Here::current()); // the node's texts, separated by spaces
    /// Empty if the target can be tapped now; otherwise the reason, such as hidden, blocked, covered or off screen.
    std::string WhyNot(const Target& target);
    bool CanTap(const Target& target) { return WhyNot(target).empty(); }

    /// Changes the phone's screen size, in pixels; it is 1280 x 720 by default.
    void UseScreen(int width, int height);
    /// Writes build/pictures/<name>.png and reports each of its Faults as a failure. Look at the picture, too.
    void Picture(const std::string& name, const std::vector<std::string>& exceptNodes = {},
                 Here here = Here::current());
    bool picturesShowNotices = false; // notices are hidden by default, as they may cover other things
    /// Returns the faults of the top window: parts off the screen, texts that overlap or don't fit their button or
    /// panel, missing texts, unfilled placeholders, and buttons that can't be reached.
    std::vector<std::string> Faults(const std::vector<std::string>& exceptNodes = {});

protected:
    ~Player() = default;
    virtual void Step(double seconds) = 0; // runs one frame

private:
    bool Within(double seconds, const std::function<bool()>& done);
    void Swipe(Vector2 from, Vector2 by, double rest);
    [[noreturn]] void GiveUp(const std::string& why, Here here);
    std::map<int, Vector2> fingers; // in screen pixels
};

/// The DELAY setting, in seconds: the player waits longer, because the server's replies take longer (see FieldTest).
double SlowLine();

/// Adds a player to a fixture. With a server, all messages have been handled after each of the player's frames.
template <class World>
class Playing : public World, public Player {
protected:
    using World::World;
    void Step(double seconds) override {
        this->Frame(seconds);
        if constexpr (requires { this->Settle(); }) this->Settle();
    }
};
