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

    /// The windows that come by themselves. He puts each aside.
    std::vector<std::string> Greetings();
    void ExpectSamePossessions();

private:
    void OpenWorld() override;
    Files files;
};
