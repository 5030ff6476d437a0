#pragma once
#include "sample/server/Edition.h"
#include "sample/server/field/Veteran.h"
#include "tests/game/quest/QuestWorld.h"
#include "tests/support/InTurns.h"

#include <random>

/// Plays the veteran hero at random. It knows no windows by name: it taps any button that can be reached, preferring
/// those tried least. Sometimes it goes directly to places that are hard to reach: menu entries and NPCs.
class Monkey : public InTurns<QuestWorld> {
protected:
    explicit Monkey(int seed, std::optional<ProjectType> edition = {});
    ~Monkey() override;

    /// Plays at least this many actions and visits up to `placesAtMost` places. Failures list the last actions.
    void Roam(int deeds, size_t placesAtMost = 1000);

    /// Ends the app and the server after each day, and checks that everything was saved.
    void RoamForDays(int days, int deedsADay);

    /// From now on, one of `oneIn` replies contains an error.
    void GarbleReplies(int oneIn);
    /// Receives wrong messages for each command of the game server, and continues to play after each one.
    void HearGarbledPushes();

    static int Setting(const char* name, int otherwise);
    int Roll(int sides) { return static_cast<int>(dice() % static_cast<unsigned>(sides)); }
    const std::vector<std::string>& Trail() const { return trail; }

private:
    void Begin();
    void RoamOn(int deeds);
    void HearAll();
    void DoSomething();
    void ExpectNoErrors();
    void ExpectSamePossessions(); // on client and server
    std::string Told(size_t deeds = 8) const;

    // Touches and keys
    void TapAButton();
    void TapTwice();
    void TapTwoAtOnce();
    void HoldAButton();
    void TapAnywhere();
    void Drag();
    void TurnTheWheel();
    void HoldKeys();
    void TypeSomething();
    void PressBack();
    void BackOutOfAll(); // the back key must close all windows that it can, and the character must then react again
    void Idle();
    void LeaveTheApp();

    // Places and events that random actions would hardly ever reach
    struct Place {
        std::string name;
        int map; // 0: any map
        std::function<void()> enter;
    };
    void ListPlaces();
    void GoSomewhereNew();
    void PassSomeone();
    void WinAFight();
    void Fall();
    void GetCompany();

    // The connection
    void SlowTheLine();
    void CatchUp();
    void CutTheLine();
    void FindBack();
    void SignInAgain(int map = 0); // 0: the last map
    void Return(int map = 0);      // from the title
    void SleepOverIt();

    // Aiming
    void DeclineToQuit();
    void Down(Vector2 place) {
        DeclineToQuit();
        Press(place);
    }
    Vector2 Anywhere();
    Vector2 AButton(const std::string& deed);

    void Pass(double seconds);
    void Note(const std::string& deed);
    float Share() { return (static_cast<float>(Roll(1000)) + 0.5f) / 1000; }
    template <class T>
    T OneOf(std::initializer_list<T> choices) {
        return choices.begin()[Roll(static_cast<int>(choices.size()))];
    }

    const int seed;
    std::mt19937 dice;
    int cid = 0;
    std::vector<Place> places; // the places that aren't visited yet; the last element is the next one
    std::vector<std::string> trail;
    std::map<std::string, int> tried;           // how often each button was tapped, by its path
    std::map<std::string, std::string> visited; // the windows seen so far, each with the button that first opened it
    std::string lastButton;
    std::set<const UIControlType*> backedOutOf;
    std::optional<FieldBot> company;
    std::set<std::string> reported;
    int lagsFor = 0, awayFor = 0; // for how many more actions

    bool isLiedTo = false; // whether the client receives wrong messages, so that errors are allowed
    std::atomic<int> garbledOneIn = 0;
    std::mt19937 noise; // used on the server's thread
};
