#pragma once
#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/hub/MultiGameManager.h"
#include "sample/server/field/FieldBot.h"
#include "sample/server/field/Room.h"
#include "tests/support/OnlineTest.h"
#include "tests/support/ground/Player.h"

/*
A player in the field, who came there through the real join.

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

    /// Signs in, makes the character and plays it. Returns when it stands on the ground of its map.
    void Join(const Hero& hero = {});
    /// The halves of that, for a test that has something to do in between.
    DCharSimpleInfo MakeCharacter(const Hero& hero = {});
    DCharSimpleInfo Listed(int cid); // after a sign-in, as the lobby would show it
    void UntilPlaying(int mapIndex);
    /// By the portal that is this map event, without walking there.
    void TakePortal(int eventNo);
    void LoseConnection(); // returns once the client is making a new one
    /// Over the list of characters, to another of the account's.
    void PlayInstead(const DCharSimpleInfo& other, int mapIndex = 101);
    /// After a Sleep, as whom the phone remembers: with his first hero, or the one of that name, from where he was.
    void PlayOn(const std::string& name = "");
    /// Over the title, to a new account with that character.
    void JoinFromAnotherAccount(const Hero& hero = {});

    bool playsInTheDark = false; // whether the screen goes dark when nobody touches it
    static MultiGameManager& Hub() { return *MultiGameManager::Instance(); }
    static UserCharacterData& Own();
    static PlayerCharacterInit& Me() { return *CharacterManager::Instance()->PlayerCharacter(); }
    static Ref<PlayerCharacterInit> Seen(int cid) { return CharacterManager::Instance()->GetPlayerCharacterInit(cid); }
    static Vector2 PixelOf(const PlayerCharacterInit& character); // in its map, y downwards

    void Frame(double seconds = 0) override;
    /// Runs on the server with this player's connection; then both sides have heard all.
    void OnServer(const std::function<void(::User&)>& work);
    void Push(const Protocol* command, const std::shared_ptr<GSObject>& message);
    /// From now on the server changes its answers so; `throw Refused{code}` refuses.
    void ChangeAnswer(const Protocol* command, Answer change);
    /// Gathers, from now on, what the server is sent under that command. Read it while all is settled.
    const std::vector<std::shared_ptr<GSObject>>& Watch(const Protocol* command);

private:
    static std::string Token();
    std::vector<std::shared_ptr<void>> watched;
    double heardIn = 0;
};
