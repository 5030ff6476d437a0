#pragma once
#include "sample/files/Files.h"
#include "tests/support/FieldTest.h"

/*
A game over several days. Sleep ends the app and the server, and restarts both some hours later with the saved data of
the phone and the world.

    Join({.level = 10});
    Sleep(24);  // hours
    PlayOn();
*/
class Week : public FieldTest {
protected:
    explicit Week(const Start& start = {{}, true});

    /// Closes the windows that open automatically, and returns their names.
    std::vector<std::string> Greetings();
    void ExpectSamePossessions();

private:
    void OpenWorld() override;
    Files files;
};
