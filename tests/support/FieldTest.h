#pragma once
#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/hub/MultiGameManager.h"
#include "sample/server/field/FieldBot.h"
#include "sample/server/field/Room.h"
#include "tests/support/OnlineTest.h"
#include "tests/support/ground/Player.h"

/*
A player in the field who joined it in the same way as in the real game.

    class PotionTest : public FieldTest {};
    TEST_F(PotionTest, Heals) {
        Join({.job = 2, .level = 10, .map = 102, .items = {{3001, 5}}});  // see Hero.h
        FieldBot isa(server, {.name = "Isa", .map = 102});                // another player
        OnServer([](::User& user) { PlayedBy(user).hp = 1; });
        Tap("potion"), Wait(1);                                           // see Player.h
        EXPECT_GT(Own().HP, 1);
    }
*/
class FieldTest : public ::Playing<OnlineTest> {
protected:
    using ::Playing<OnlineTest>::Playing;

    /// Signs in, creates the character and plays it. Returns once it stands on the ground of its map.
    void Join(const Hero& hero = {});
    /// The first step of Join, for tests that do something in between.
    DCharSimpleInfo MakeCharacter(const Hero& hero = {});
    DCharSimpleInfo Listed(int cid); // what the lobby would list for this character; call after signing in
    void UntilPlaying(int mapIndex);
    /// Takes the portal with this map event number, without walking there.
    void TakePortal(int eventNo);
    void LoseConnection(); // returns once the client is reconnecting
    /// Returns to the character list and plays another character of the account.
    void PlayInstead(const DCharSimpleInfo& other, int mapIndex = 101);
    /// Signs in again after a Sleep, with the account saved on the phone, and plays its first hero, or the one with
    /// this name, where they left off.
    void PlayOn(const std::string& name = "");
    /// Returns to the title, signs in to a second account (always the same one) and plays this character.
    void JoinFromAnotherAccount(const Hero& hero = {});

    bool playsInTheDark = false; // whether the power saving mode starts when the player is idle
    static MultiGameManager& Hub() { return *MultiGameManager::Instance(); }
    static UserCharacterData& Own();
    static PlayerCharacterInit& Me() { return *CharacterManager::Instance()->PlayerCharacter(); }
    static Ref<PlayerCharacterInit> Seen(int cid) { return CharacterManager::Instance()->GetPlayerCharacterInit(cid); }
    static Vector2 PixelOf(const PlayerCharacterInit& character); // in map pixels, y downwards

    void Frame(double seconds = 0) override;
    /// Runs `work` on the server with this player's connection, then waits until both sides have handled all messages.
    void OnServer(const std::function<void(::User&)>& work);
    void Push(const Protocol* command, const std::shared_ptr<GSObject>& message);
    /// Changes the server's replies to this command from now on; `throw Refused{code}` refuses the request.
    void ChangeAnswer(const Protocol* command, Answer change);
    /// Collects all requests with this command from now on. Read them while no message is on its way.
    const std::vector<std::shared_ptr<GSObject>>& Watch(const Protocol* command);

private:
    static std::string Token();
    std::vector<std::shared_ptr<void>> watched;
    double heardIn = 0;
};
