#pragma once
#include "tests/playable/hour/RealClient.h"

class Kit2dUIItem;
class UserCharacterData;

/// Someone who plays for the first time. He reads what people say, taps what is lit, pushes the pad as the hand shows,
/// and else does what stands on top of the tracker. He knows no list of steps: what comes next is what he sees.
class Newcomer : public RealClient {
protected:
    /// How he strays from the road now and then.
    enum class Manner { Straight, Dawdles };
    Manner manner = Manner::Straight;

    void MakeHero(const std::string& job);
    /// Until it holds. It fails where he stands still, where a lit button doesn't answer and where a panel is out of
    /// place.
    void PlayUntil(const std::function<bool()>& holds);

    int falls = 0;

    static UserCharacterData& Own();
    static int Level(); // 0 before there is a hero

private:
    using Button = Ref<Kit2dUIItem>;

    void Step(double seconds) override;
    void Look();
    Button Find(std::initializer_list<const char*> captionsOrNames);
    bool TapAny(std::initializer_list<const char*> captionsOrNames);
    void TapWhenThere(const Target& target);

    // One deed each; false if there is nothing of the kind to do.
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
    std::deque<std::string> deeds;           // the last ones
    std::string progress;
    double progressedAt = 0, lookedOverAt = 0, deafSince = 0, untoldSince = 0, straysAt = 60, dreamsAt = 0;
    int strays = 0, framesLedTooEarly = 0;
};
