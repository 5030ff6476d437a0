#pragma once
#include "sample/files/Files.h"
#include "tests/support/FieldTest.h"

/*
A phone and a world that are there for days. Each night the app and the server end; later both start anew, with what the
phone and the world have kept.

    Join({.level = 10});
    Sleep(24);  // hours
    PlayOn();
*/
class Week : public FieldTest {
protected:
    explicit Week(const Start& start = {{}, true});

    enum class End {
        Closed, // by the player
        Killed, // by the system, the server too: nobody leaves, and the phone keeps what it had saved
        Lost,   // the phone has nothing left afterwards
    };
    void Sleep(double hours, End end = End::Closed);
    /// With the hero of that name, as the phone's own guest.
    void PlayOn(const std::string& name = "Rowan");

    /// The windows that come by themselves. He puts each aside.
    std::vector<std::string> Greetings();
    void ExpectSamePossessions();

private:
    void OpenWorld();
    Files files;
};
