#pragma once
#include "sample/server/field/Veteran.h"
#include "tests/support/FieldTest.h"
#include "tests/support/ground/Twin.h"

/*
Two real clients in one world. Rowan's client and the server run in the test's own process, Briar's client in a second
one. Both processes run the same test, but each executes only the blocks with its own name. Meanwhile, the other one
runs the same number of frames.

    TEST_F(PartyTogetherTest, BriarIsInvited) {
        Meet();
        Rowan([&] { Touch(), Tap("invitePartyButton"); });
        Briar([&] { Tap("Accept"), Picture("party_briar"); });
    }

They share no variables: a value that one process stores isn't visible in the other.
*/
class TogetherTest : private Twin, public FieldTest {
protected:
    TogetherTest();

    /// Both join; by default they are next to each other in the town.
    void Meet(Hero rowan = Veteran(), const Hero& briar = SecondVeteran());
    void Rowan(const std::function<void()>& deeds) { Plays(IsFirst(), deeds); }
    void Briar(const std::function<void()>& deeds) { Plays(!IsFirst(), deeds); }

    /// The other player's character in this client.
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
