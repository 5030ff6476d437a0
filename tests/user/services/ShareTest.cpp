/*
 * Checks the windows for sharing a post and for inviting friends, along with the rewards that the
 * server gives for both. PostTest and InvitationTest open their window through the menu, and the
 * tests tap through it as a player would. The publisher's edition repeats some of the steps to
 * show that its own SDK is called. Several tests change the server's data or answers before the
 * window opens, because it shows what it was told at that time.
 */
#include "engine/Text.h"
#include "game/menu/BFMenuUI.h"
#include "sample/server/services/Invitations.h"
#include "tests/user/services/PhoneTest.h"
#include "user/character/UserCharacterData.h"
#include "user/services/PW.h"

using testing::Contains, testing::IsEmpty;
using Mood = StandIn::Mood;
using M = MenuItemType;

class PostTest : public PhoneTest {
protected:
    explicit PostTest(ProjectType edition = ProjectType::Castor_Global) : PhoneTest(edition) {}
    void Open() {
        Join({.level = 20});
        BFMenuUI::OpenUI(M::Facebook);
        Wait(0.5);
    }
    static int Potions() { return Own().hp_potion; }
    // Runs in two editions, so it checks only the window and the potions and leaves the services
    // to its callers. The first post brings 5 potions, the cancelled one none, and the last one
    // another 5, which makes 10.
    void PostAgainAndAgain() {
        Open();
        Picture("share_post");
        const int before = Potions();
        Tap("btnPost");
        Tap("Post/Caption");
        Wait(0.3);
        EXPECT_EQ(Potions(), before + 5);
        EXPECT_FALSE(CanTap("btnPost"));
        EXPECT_TRUE(Sees("gift: 1 min"));
        // About 1.8 seconds have passed since the post, so some 58 are left. The display must
        // round them up to 1 minute.
        Wait(1.5);
        EXPECT_TRUE(Sees("gift: 1 min")) << "after a second it must still show a full minute";
        Picture("share_countdown");
        Wait(61);
        Tap("btnPost");
        Back(); // the back key does the same as "Cancel"
        Wait(0.3);
        EXPECT_EQ(Potions(), before + 5);
        // This works at once, since a cancelled post doesn't start a new waiting period.
        Tap("btnPost");
        Tap("Post/Caption");
        Wait(0.3);
        EXPECT_EQ(Potions(), before + 10);
    }
};

TEST_F(PostTest, PostIsRewardedOncePerMinute) {
    AllowError("Sharing failed"); // logged for the cancelled post
    PostAgainAndAgain();
}

TEST_F(PostTest, PostThatOutlastsItsWindowIsRewarded) {
    Open();
    const int before = Potions();
    Tap("btnPost");
    // The window goes away while the post is still being written. The reward must not depend on
    // it.
    OrvaneUIManager::Instance()->CloseAllUI();
    Wait(0.3);
    Tap("Post/Caption");
    Wait(0.3);
    EXPECT_EQ(Potions(), before + 5);
}

TEST_F(PostTest, PostWithAnIdOrARefusalGivesNoReward) {
    Open();
    const int before = Potions();
    // A post that comes back with an id is logged as an error and earns nothing.
    ExpectError("post id is not empty");
    phone.social->postId = "17";
    Tap("btnPost");
    Tap("Post/Caption");
    Wait(0.3);
    ExpectError("Sharing failed");
    phone.social->mood = Mood::Fails;
    Tap("btnPost");
    Wait(0.3);
    EXPECT_EQ(Potions(), before);
    // Neither attempt starts the waiting period, so the player can try again immediately.
    EXPECT_TRUE(CanTap("btnPost"));
}

TEST_F(PostTest, WindowOpensEvenIfTheServerRefuses) {
    Join();
    // Must be replaced before the window opens, because that is when the reward is asked for.
    ChangeAnswer(Protocol::REQUEST_FACEBOOK_REWARD_INFO,
                 [](auto&, auto&, auto&) { throw Refused{ResultCode::NOT_EXISTS}; });
    BFMenuUI::OpenUI(M::Facebook);
    Wait(0.5);
    while (!Popups().empty()) Popup().Close();
    EXPECT_TRUE(Sees("Post about the game"));
    // The window is shown, but posting stays disabled as long as the reward is unknown.
    EXPECT_FALSE(CanTap("btnPost"));
}

class PublishersPostTest : public PostTest {
protected:
    // The SDK is started here so that it runs before the shared steps open the window.
    PublishersPostTest() : PostTest(ProjectType::Pollworth_TW) { PW::Init(true); }
};
TEST_F(PublishersPostTest, UsesThePublishersSdk) {
    PostAgainAndAgain();
    EXPECT_THAT(phone.publisher->calls, Contains("shareToFacebook"));
    // The same steps must not reach the social network's own service in this edition.
    EXPECT_THAT(phone.social->calls, IsEmpty());
}

class InvitationTest : public PhoneTest {
protected:
    explicit InvitationTest(ProjectType edition = ProjectType::Tessary_ENG) : PhoneTest(edition) {}
    void Open(int16_t level = 20) {
        Join({.level = level});
        BFMenuUI::OpenUI(M::Line);
        Wait(0.5);
    }
    // The code is written from inside the function given to OnServer. This relies on that function
    // having finished when OnServer returns.
    std::string OwnCode() {
        std::string code;
        OnServer([&](::User& user) { code = Invitations::Of(*user.account).code; });
        return code;
    }
    void Enter(const std::string& code) {
        TryTap("btnInput");
        Type("inputText", code);
        Tap("OK");
        Wait(0.3);
    }
};

TEST_F(InvitationTest, FriendCodeCanBeEnteredOnlyOnce) {
    FieldBot isa(server, {.name = "Isa"});
    // Field "3" of the answer is the player's own code, and field "1" is the number of friends who
    // have entered it.
    const std::string code = isa.Ask(Protocol::REQUEST_FRIEND_CODE_LIST)->GetString("3");
    Open();
    Picture("invitations");
    // Sent in lower case to show that the case doesn't matter: the code is still recognized as the
    // player's own.
    Enter(::Text::ToLower(OwnCode()));
    EXPECT_TRUE(Sees("to yourself"));
    Tap("OK");
    Enter("xyz");
    EXPECT_TRUE(Sees("eight digits"));
    Tap("OK");
    Enter("00000000");
    EXPECT_TRUE(Sees("Nobody has this code"));
    Tap("OK");
    const int gold = Own().Gold();
    // The three failed attempts haven't used up the one entry that each player has.
    Enter(::Text::ToLower(code));
    EXPECT_EQ(Own().Gold(), gold + 100);
    EXPECT_FALSE(CanTap("btnInput"));
    EXPECT_EQ(isa.Ask(Protocol::REQUEST_FRIEND_CODE_LIST)->GetInt("1"), 1);
}

TEST_F(InvitationTest, InvitationRewardsAreClaimedInOrder) {
    Open();
    const std::string code = OwnCode();
    // A list leaves its elements in place when it grows, so no bot is moved while it is connected.
    std::list<FieldBot> friends;
    for (int i = 0; i < 5; i++) {
        friends.emplace_back(server, Hero{.name = "Friend" + std::to_string(i)});
        friends.back().Ask(Protocol::REQUEST_REGISTER_FRIEND_CODE, Keys({{"1", code}}));
    }
    // The window was opened before the friends entered the code. It has to be opened again to show
    // their number.
    Tap("CloseButton");
    BFMenuUI::OpenUI(M::Line);
    Wait(0.5);
    EXPECT_TRUE(Sees("5/10"));
    // Five friends are enough for the second reward, but it stays locked until the one for three
    // has been taken. The reward for ten stays locked in any case.
    EXPECT_FALSE(CanTap(Target("btnReceive").Beside("Friends: 5")));
    Tap(Target("btnReceive").Beside("Friends: 3"));
    Wait(0.3);
    Tap(Target("btnReceive").Beside("Friends: 5"));
    Wait(0.3);
    EXPECT_FALSE(CanTap(Target("btnReceive").Beside("Friends: 10")));
    Wait(4); // until the notice has disappeared
    Picture("invitations_taken");
    Tap("btnShare");
    Wait(0.3);
    EXPECT_TRUE(Sees("Enter my code " + code));
    Picture("sample_messenger", {"ShareToLineUI"});
}

TEST_F(InvitationTest, RewardsNeedAHigherLevel) {
    Open(3);
    // Ten invitations would be enough for the rewards, so only the level of 3 can keep the button
    // locked.
    OnServer([](::User& user) { Invitations::Of(*user.account).invited = 10; });
    Tap("CloseButton");
    BFMenuUI::OpenUI(M::Line);
    Wait(0.5);
    EXPECT_FALSE(CanTap(Target("btnReceive").Beside("Friends: 3")));
}

class PublishersInvitationTest : public InvitationTest {
protected:
    PublishersInvitationTest() : InvitationTest(ProjectType::Pollworth_TW) { PW::Init(true); }
};
TEST_F(PublishersInvitationTest, UsesThePublishersSdk) {
    Open();
    Tap("btnShare");
    Wait(0.3);
    EXPECT_TRUE(Sees(OwnCode()));
    EXPECT_THAT(phone.publisher->calls, Contains("shareToLine"));
}

TEST_F(PostTest, EditionWithoutInvitationsShowsAMessage) {
    Join();
    BFMenuUI::OpenUI(M::Line);
    Wait(0.3);
    EXPECT_TRUE(Sees("This isn't available yet"));
}
