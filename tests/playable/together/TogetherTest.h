#pragma once
#include "sample/server/field/Veteran.h"
#include "tests/support/FieldTest.h"
#include "tests/support/ground/Twin.h"

/*
Two real clients in one world. Rowan's runs in the test's own process, as does the server, Briar's in a second one. Both
go through the same test, and each plays only what stands under its name; the other's time passes with it, frame by
frame.

    TEST_F(PartyTogetherTest, BriarIsInvited) {
        Meet();
        Rowan([&] { Touch(), Tap("invitePartyButton"); });
        Briar([&] { Tap("Accept"), Picture("party_briar"); });
    }

What one of them notes in a variable, the other doesn't know.
*/
class TogetherTest : private Twin, public FieldTest {
protected:
    TogetherTest();

    /// Both play, side by side in the town if not said otherwise.
    void Meet(Hero rowan = Veteran(), const Hero& briar = SecondVeteran());
    void Rowan(const std::function<void()>& deeds) { Plays(IsFirst(), deeds); }
    void Briar(const std::function<void()>& deeds) { Plays(!IsFirst(), deeds); }

    /// The other one, as the own client has them.
    Ref<PlayerCharacterInit> Other();
    void Touch() {
        Tap(Other()->modelRoot);
        Wait(0.3);
    }

    void Frame(double seconds = 0) override;
    void Step(double seconds) override { Frame(seconds); }

private:
    void Plays(bool isOwn, const std::function<void()>& deeds);
    void PassFrame(double seconds);
    void Rest();
    bool BothAreAtRest();
    bool leads = false;
};
