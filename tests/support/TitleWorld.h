#pragma once
#include "sample/files/Files.h"
#include "tests/support/OnlineTest.h"
#include "tests/support/ground/Player.h"

enum class IntroStateType : int;

/// A player before the real title, with the sample world's servers behind it. Open() starts it.
class TitleWorld : public Playing<OnlineTest> {
protected:
    explicit TitleWorld(std::optional<ProjectType> edition = {}, bool installed = false);

    /// Starts the app again, and waits until the title has heard from the servers.
    void Open();
    /// The same for one who has seen the logos and accepted the terms.
    void OpenMainScreen();
    /// Lets time pass, and the servers answer, until that state is shown.
    bool UntilShown(IntroStateType state);

    void OpenWorld() override;
    Files files;
};
