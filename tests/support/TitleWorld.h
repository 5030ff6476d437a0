#pragma once
#include "sample/files/Files.h"
#include "tests/support/OnlineTest.h"
#include "tests/support/ground/Player.h"

enum class IntroStateType : int;

/// A player at the real title, with the sample world's servers. Call Open() to start it.
class TitleWorld : public Playing<OnlineTest> {
protected:
    explicit TitleWorld(std::optional<ProjectType> edition = {}, bool installed = false);

    /// Restarts the app and waits until the title has the servers' replies.
    void Open();
    /// Like Open, for a player who has already seen the logos and accepted the terms.
    void OpenMainScreen();
    /// Lets time pass while the servers reply, until the title is in this state.
    bool UntilShown(IntroStateType state);

    void OpenWorld() override;
    Files files;
};
