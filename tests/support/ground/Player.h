#pragma once
#include "engine/SceneObject.h"
#include "tests/support/ground/SampleWorld.h"

#include <source_location>

/*
A test plays as a person does: its fingers go through the real input manager, and it reads what is on the screen.

    class MailTest : public Playing<SampleWorld> {};   // or Playing<OnlineTest>
    TEST_F(MailTest, TakesAGift) {
        Tap("Mail");                                   // by caption, text id or node name
        Tap(Target("Claim").Beside("Iron Sword"));
        WaitFor("You received");
        EXPECT_EQ(Read("gold"), "1,200");
        Picture("mail");                               // build/pictures/mail.png, and its checks
    }

Each action first waits a little for its target. One that can't be done says why and ends the test.
*/

/// Something on the screen.
struct Target {
    /// A caption, or a node's name; "List/buy" is a "buy" anywhere below a "List".
    Target(std::string captionOrName) : text(std::move(captionOrName)) {}
    Target(const char* captionOrName) : text(captionOrName) {}
    Target(int textId);
    Target(Ref<SceneObject> object) : text(object->name), object(object) {}
    template <class T>
    Target(const Ref<T>& component) : Target(Ref(&component->Object())) {}

    // Where several fit.
    Target Nth(int index) const;              // from 0, in reading order, of those on the screen
    Target Beside(std::string caption) const; // the one in the same row or panel as this text

    std::string text, beside;
    Ref<SceneObject> object;
    int nth = -1;
};

class Player {
public:
    using Here = std::source_location;
    static constexpr double Patience = 5; // seconds of the test's clock

    void Tap(const Target& target, Here here = Here::current());
    /// Taps it if that can be done now, which a window of the server's may prevent at any frame.
    bool TryTap(const Target& target);
    void Hold(const Target& target, double seconds, Here here = Here::current());
    /// By so many layout pixels, y up; the finger rests before it lifts.
    void Drag(const Target& target, Vector2 by, Here here = Here::current());
    void Flick(const Target& target, Vector2 by, Here here = Here::current()); // lifts while it moves
    void TurnWheel(const Target& target, float notches, Here here = Here::current());
    /// Drags a list on, step by step, until the target shows.
    void ScrollTo(const Target& target, const Target& list, Vector2 step = {0, 60}, Here here = Here::current());
    /// Taps an input line, replaces its text and confirms.
    void Type(const Target& field, const std::string& text, Here here = Here::current());
    void Back();

    // Single fingers, for all else. Places are layout pixels from the middle of the screen.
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

    // What shows: not what is hidden, faded, scrolled away or under another window.
    std::vector<std::string> Shown(); // in reading order, without markup
    bool Sees(const Target& partOfAText);
    std::string Read(const Target& node, Here here = Here::current()); // the texts at and below it, a blank between
    /// Empty if it can be tapped now; else that it is hidden, blocked, covered, off screen...
    std::string WhyNot(const Target& target);
    bool CanTap(const Target& target) { return WhyNot(target).empty(); }

    /// A phone of this size, in pixels; 1280 x 720 at first.
    void UseScreen(int width, int height);
    /// Writes build/pictures/<name>.png and fails on each of Faults. Look at it.
    void Picture(const std::string& name, const std::vector<std::string>& exceptNodes = {},
                 Here here = Here::current());
    bool picturesShowNotices = false; // nor the map's banner, unless the test is about them
    /// Of the top window: what lies off the screen, texts that overlap or run out of their button or panel, missing
    /// texts and unfilled placeholders, buttons that can't be reached.
    std::vector<std::string> Faults(const std::vector<std::string>& exceptNodes = {});

protected:
    ~Player() = default;
    virtual void Step(double seconds) = 0; // one frame

private:
    bool Within(double seconds, const std::function<bool()>& done);
    void Swipe(Vector2 from, Vector2 by, double rest);
    [[noreturn]] void GiveUp(const std::string& why, Here here);
    std::map<int, Vector2> fingers; // in pixels of the screen
};

/// DELAY, in seconds: the player waits longer, as the server's answers do (FieldTest).
double SlowLine();

/// A fixture with a player in it. With a server, both sides have heard all after each of the player's frames.
template <class World>
class Playing : public World, public Player {
protected:
    using World::World;
    void Step(double seconds) override {
        this->Frame(seconds);
        if constexpr (requires { this->Settle(); }) this->Settle();
    }
};
