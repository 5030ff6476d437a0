#pragma once
#include "sample/server/Edition.h"
#include "sample/server/field/Veteran.h"
#include "tests/game/quest/QuestWorld.h"
#include "tests/support/InTurns.h"

#include <random>

/// Plays at random as the veteran. It knows no window by name: it tries whatever a finger can reach, the least tried
/// first, and now and then goes where only a long way leads: to each entry of the menu, and to everyone on the maps.
class Monkey : public InTurns<QuestWorld> {
protected:
    explicit Monkey(int seed, std::optional<ProjectType> edition = {});
    ~Monkey() override;

    /// Until it has done so much and been to so many places, if there are as many. Whatever fails names the last deeds.
    void Roam(int deeds, size_t placesAtMost = 1000);

    /// Each night the app and the server end, and it comes back to what it had.
    void RoamForDays(int days, int deedsADay);

    /// From now on the server says something wrong in one of so many replies.
    void GarbleReplies(int oneIn);
    /// Hears something wrong under each command of the game server, and plays on each time.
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
    void ExpectSamePossessions(); // on both sides
    std::string Told(size_t deeds = 8) const;

    // Fingers and keys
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
    void BackOutOfAll(); // the key closes all that it may, and then the character can be steered
    void Idle();
    void LeaveTheApp();

    // Where chance alone would hardly ever lead, and what it would hardly ever bring
    struct Place {
        std::string name;
        int map; // 0: any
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
    void SignInAgain(int map = 0); // 0: where it was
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
    std::vector<Place> places; // still to go to, the next one last
    std::vector<std::string> trail;
    std::map<std::string, int> tried;           // by the button's path
    std::map<std::string, std::string> visited; // windows, with the button after which each first opened
    std::string lastButton;
    std::set<const UIControlType*> backedOutOf;
    std::optional<FieldBot> company;
    std::set<std::string> reported;
    int lagsFor = 0, awayFor = 0; // deeds

    bool isLiedTo = false; // so that it may complain
    std::atomic<int> garbledOneIn = 0;
    std::mt19937 noise; // the server's
};
