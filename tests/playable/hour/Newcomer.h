#pragma once
#include "tests/playable/hour/RealClient.h"

class Kit2dUIItem;
class UserCharacterData;

/// Plays like a person who doesn't know the game: reads the dialogues, taps highlighted buttons, moves the joystick as
/// the hand shows, and otherwise taps the first quest in the tracker. Knows no list of steps, and reacts only to what
/// is on the screen.
class Newcomer : public RealClient {
protected:
    /// Dawdles: sometimes pauses or walks away.
    enum class Manner { Straight, Dawdles };
    Manner manner = Manner::Straight;

    void MakeHero(const std::string& job);
    /// Plays until `holds` returns true. Fails if there is no progress, if a highlighted button doesn't react, or if a
    /// panel is in the wrong place.
    void PlayUntil(const std::function<bool()>& holds);

    int falls = 0;

    static UserCharacterData& Own();
    static int Level(); // 0 if there is no hero yet

private:
    using Button = Ref<Kit2dUIItem>;

    void Step(double seconds) override;
    void Look();
    Button Find(std::initializer_list<const char*> captionsOrNames);
    bool TapAny(std::initializer_list<const char*> captionsOrNames);
    void TapWhenThere(const Target& target);

    // Each of these does one action, and returns false if there was nothing to do.
    bool Answer();
    bool Dream();
    bool FollowTheLesson();
    bool WatchTheDraw();
    bool PutAside();
    bool Survive();
    bool FollowTheTracker();
    bool Stray();
    bool DreamAmidMonsters();
    Vector2 WayOfTheHand();
    void Push(Vector2 way, double seconds, bool jumps = false);

    void Note(const std::string& deed);
    std::string Progress();
    void ExpectProgress();
    void ExpectPanelsInPlace();
    [[noreturn]] void Stumble(const std::string& over);

    std::multimap<std::string, Button> seen; // by name and caption
    std::deque<std::string> deeds;           // the newcomer's last actions
    std::string progress;
    double progressedAt = 0, lookedOverAt = 0, deafSince = 0, untoldSince = 0, straysAt = 60, dreamsAt = 0;
    int strays = 0, framesLedTooEarly = 0;
};
