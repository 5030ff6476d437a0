#include "tests/game/chat/ChatTest.h"

#include "engine/device/OnScreenKeyboard.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/chat/OpenChatting.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "user/character/UserCharacterData.h"
#include "user/chat/ChattingBalloon.h"

using testing::HasSubstr;

TEST_F(ChatTest, SmallChatShowsWholeLines) {
    constexpr int welcome = 988021, wantsToBeFriends = 985320;
    Join(Grown("Arin"));
    const std::string said = cText::GetText(welcome), asked = Format(cText::GetText(wantsToBeFriends), "Maximiliano");
    Says(Isa(), Protocol::REQUEST_FIELD_CHAT_MSG, said);
    Chat().AddChatDic(ChatData::System(asked));
    Wait(0.1);
    Picture("chat_mini_long");
    EXPECT_EQ(Read("LandscapeBFChattingUIView"), "Isa:" + said + " " + asked);
    Says(Isa(), Protocol::REQUEST_FIELD_CHAT_MSG, said + " " + said);
    Picture("chat_mini_cut");
    EXPECT_THAT(Read("LandscapeBFChattingUIView"), testing::EndsWith("..."));
}

TEST_F(ChatTest, EachTabSendsAndShowsItsOwnMessages) {
    Join(Grown("Arin"));
    Isa();
    Says(Isa(), Protocol::REQUEST_CHANNEL_CHAT_MSG, "Hello, Arin!");
    Says(Isa(), Protocol::REQUEST_FIELD_CHAT_MSG, "I stand beside you.");
    Wait(0.5);
    Picture("chat_mini");
    OpenChat();
    EXPECT_TRUE(Sees("Channel001"));
    EXPECT_TRUE(Sees("[All]Isa:Hello Arin! (12:00)"));
    Send("Hello Isa!");
    EXPECT_EQ(HeardBy(Isa(), Protocol::REQUEST_CHANNEL_CHAT_MSG), "Hello Isa!|");
    EXPECT_TRUE(Sees("[All]Arin:Hello Isa!"));
    OnScreenKeyboard::Type("Come over!"); // the input field is still focused
    Wait(0.1);
    Tap("m_btnSend");
    Wait(0.2);
    EXPECT_EQ(HeardBy(Isa(), Protocol::REQUEST_CHANNEL_CHAT_MSG), "Come over!|");
    Picture("chat");

    Tap("Around me");
    Wait(0.1);
    EXPECT_FALSE(Sees("Hello Isa!"));
    Send("And I beside you");
    EXPECT_EQ(HeardBy(Isa(), Protocol::REQUEST_FIELD_CHAT_MSG), "And I beside you|");

    Tap("Whisper");
    Wait(0.1);
    Picture("chat_whisper");
    Send("Nobody hears this");
    Tap("OK"); // closes the message that asks for a receiver
    Wait(0.2);
    EXPECT_TRUE(Sees("Nobody hears this")) << "the text stays in the input field";
    Tap("Whisper to whom?");
    Wait(0.2);
    Type("inputText", "Isa");
    Tap("YesButton");
    Wait(0.2);
    Send("Psst");
    EXPECT_EQ(HeardBy(Isa(), Protocol::RESULT_CHAT_WISPER_MSG), "Psst|");
    EXPECT_TRUE(Sees("[Whisper]To.Isa:Psst"));
    Tap("To Isa");
    Wait(0.2);
    Type("inputText", "Arin");
    Tap("YesButton");
    Wait(0.2);
    Send("I talk to myself");
    Wait(0.2);
    EXPECT_TRUE(Sees("You can't do that to yourself."));
    Tap("OK");
    Wait(0.2);
    Tap("To Arin");
    Wait(0.2);
    Type("inputText", "Nobody");
    Tap("YesButton");
    Wait(0.2);
    Send("Are you there?");
    Wait(0.2);
    EXPECT_TRUE(Sees("That player can't hear your whisper now."));
    Tap("OK");
    Wait(0.2);
    EXPECT_TRUE(Sees("Are you there?")) << "the text can be sent to another player";

    Tap("m_MainTap/Party");
    Wait(0.2);
    EXPECT_TRUE(Sees("You are in no party."));
    EXPECT_NE(WhyNot("m_btnSend"), "");
    Tap("Close");
    Wait(0.2);
    OpenChat();
    EXPECT_NE(WhyNot("m_btnSend"), ""); // the party's tab is still open
}

TEST_F(ChatTest, ChannelIsChosenOnANumberPad) {
    Join(Grown("Arin"));
    Isa();
    OpenChat();
    Tap("channelChangeButton");
    Wait(0.3);
    Picture("chat_channel");
    const auto enter = [&](std::initializer_list<const char*> keys) {
        for (const char* key : keys) Tap(key);
        Tap("numberPadUI/okButton");
        Tap("Go there");
        Wait(0.3);
    };
    Tap("Go there");
    Wait(0.1);
    EXPECT_TRUE(Sees("You are on that channel already."));
    enter({"backButton", "key1", "key3"});
    EXPECT_TRUE(Sees("That channel is full."));
    Tap("channelChangeButton");
    Wait(0.2);
    enter({"backButton", "key1", "key2"});
    EXPECT_TRUE(Sees("Channel012"));
    Says(Isa(), Protocol::REQUEST_CHANNEL_CHAT_MSG, "Where are you?");
    EXPECT_FALSE(Sees("Where are you?"));
}

TEST_F(ChatTest, SenderCanBeWhisperedToInvitedAndBlocked) {
    Join(Grown("Arin"));
    Says(Isa(), Protocol::REQUEST_CHANNEL_CHAT_MSG, "Hello");
    OpenChat();
    Tap(Link());
    Wait(0.3);
    Picture("chat_sender");
    Tap("m_btnPartyInvite");
    Wait(0.2);
    EXPECT_TRUE(Isa().Await(Protocol::RESULT_PARTY_REQUEST));
    Tap("PartyDetailPopup/CloseButton");
    Wait(0.3);
    EXPECT_NE(WhyNot("m_btnPartyInvite"), "");
    Tap("whisperBtn");
    Wait(0.2);
    Send("Psst");
    EXPECT_EQ(HeardBy(Isa(), Protocol::RESULT_CHAT_WISPER_MSG), "Psst|");

    Tap("Channel001");
    Wait(0.2);
    Says(Isa(), Protocol::REQUEST_CHANNEL_CHAT_MSG, "Again");
    Tap(Link());
    Wait(0.2);
    Tap("Block");
    Wait(0.2);
    Picture("chat_block");
    Type("inputText", "Too loud");
    Tap("YesButton");
    Wait(0.2);
    EXPECT_TRUE(Sees("You won't hear from that player any more."));
    const auto isDeaf = [&] {
        Says(Isa(), Protocol::REQUEST_CHANNEL_CHAT_MSG, "Can you hear me?");
        return !Sees("Can you hear me?");
    };
    EXPECT_TRUE(isDeaf());
    Chat().m_BlackList.clear();
    Chat().LoadBlackList(); // the client also does this on the next join
    EXPECT_EQ(Chat().m_BlackList.at(0).m_strComment, "Too loud");
    EXPECT_TRUE(isDeaf());
    Chat().RemoveBlackList({"Isa"});
    EXPECT_FALSE(isDeaf());
}

TEST_F(ChatTest, PortraitScreenFoldsForTheChat) {
    Join(Grown("Arin"));
    Says(Isa(), Protocol::REQUEST_CHANNEL_CHAT_MSG, "Hello");
    Chat().fixedNotiData = ChatData::System("Welcome to everybody who has just come to our little town!");
    UseScreen(720, 1280);
    Tap("Turn");
    Wait(1);
    EXPECT_TRUE(Sees("Hello")) << "the chat box keeps its lines";
    EXPECT_FALSE(Sees("Say hello!"));
    Says(Isa(), Protocol::REQUEST_CHANNEL_CHAT_MSG, "Look at this!");
    Wait(0.5);
    Picture("chat_portrait_mini");
    Tap("PortraitBFChattingUIView");
    Wait(1);
    Push(Protocol::REQUEST_SYSTEM_MSG, Keys({{"1", uint8_t{0}}, {"2", std::string("The server rests soon")}}));
    Wait(0.2);
    EXPECT_THAT(Read("systemChatRoot"), HasSubstr("The server rests"));
    Tap("m_btnExtend_Drop");
    Wait(0.2);
    Tap("m_btnReduce");
    Wait(0.2);
    EXPECT_THAT(Read("systemChatRoot"), HasSubstr("Welcome to"));
    Picture("chat_portrait");
    Send("Hello Isa!");
    EXPECT_EQ(HeardBy(Isa(), Protocol::REQUEST_CHANNEL_CHAT_MSG), "Hello Isa!|");

    Tap("m_MainTap/Party");
    Wait(0.2);
    EXPECT_TRUE(Sees("You are in no party."));
    EXPECT_TRUE(Sees("Hello Isa!")); // the previous tab stays open
    Tap("chattingTypePopupButton");
    Wait(0.2);
    Picture("chat_portrait_types");
    UseScreen(720, 960); // a foldable phone is unfolded
    Wait(0.3);
    EXPECT_EQ(WhyNot("chattingTypePopupButton"), "");
    UseScreen(720, 1280);
    Wait(0.3);
    Back();
    EXPECT_NE(WhyNot("chattingTypePopup/Luxury"), "");
    Tap("chattingTypePopupButton");
    Wait(0.2);
    Tap("chattingTypePopup/Luxury");
    Wait(0.2);
    Send("Everybody!");
    Wait(0.2);
    EXPECT_TRUE(Sees("You have no such megaphone."));
    EXPECT_FALSE(PortraitChattingPopupUI::CanOpenUI());
    Chat().OnUserRequestChangeChannel();
    Wait(0.2);
    EXPECT_TRUE(Sees("Close the other window first."));
    Tap("NoButton");
    Wait(0.2);

    Tap("channelChangeButton");
    Wait(0.3);
    Picture("chat_portrait_channel");
    Tap("CloseButton");
    Wait(0.3);
    Tap("closeButton");
    Wait(1);
    EXPECT_EQ(ScreenWrapper::CurScreenMode(), ScreenWrapper::ScreenMode::Portrait);
    EXPECT_FALSE(*PortraitChattingPopupUI::Opened);

    // A request to whisper is kept while the chat folds.
    using Request = GamePopup_ChattingPopup_CreateData;
    ScreenWrapper::RequestOpenChatting(std::make_shared<Request>(E_CHAT_TYPE::WHISPER, Isa().cid, 1, "Isa"));
    Wait(1);
    EXPECT_TRUE(Sees("To Isa"));
    Send("Psst");
    EXPECT_EQ(HeardBy(Isa(), Protocol::RESULT_CHAT_WISPER_MSG), "Psst|");
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Landscape);
    UseScreen(1280, 720);
    Wait(1);
    EXPECT_FALSE(*PortraitChattingPopupUI::Opened);
    EXPECT_EQ(ScreenWrapper::CurScreenMode(), ScreenWrapper::ScreenMode::Landscape);
    OpenChat();
    EXPECT_TRUE(*ChattingPopupUI::Opened);
}

TEST_F(ChatTest, BalloonsGrowWithTheirTexts) {
    Join(Grown("Arin", 900));
    FieldBot corin(server, Grown("Corin", 1380)); // Corin stands at the edge of the screen
    Says(Isa(), Protocol::REQUEST_FIELD_CHAT_MSG, "Hi!");
    Says(corin, Protocol::REQUEST_CHANNEL_CHAT_MSG,
         "This is a longer text which takes up some three lines of its balloon");
    Wait(1);
    Picture("chat_balloons");
    const auto body = [&](FieldBot& bot) { return Seen(bot.cid)->Object().GetInChildren<ChattingBalloon>(true); };
    ASSERT_TRUE(body(Isa()) && body(corin));
    const Vector3 text = body(corin)->Object().GetInChildren<CustomTextMesh>()->Object().Position();
    EXPECT_LT(text.x, Seen(corin.cid)->Object().Position().x - 0.3f);
    Wait(2);
    Says(Isa(), Protocol::REQUEST_FIELD_CHAT_MSG, "Still here");
    Wait(4);
    EXPECT_TRUE(Sees("Still here"));
    Wait(1.5);
    EXPECT_FALSE(body(Isa())->Object().GetInChildren<CustomTextMesh>()); // balloons that aren't visible have no text

    std::string longest;
    while (longest.size() < 170) longest += "as long as it can be ";
    Says(corin, Protocol::REQUEST_FIELD_CHAT_MSG, longest + "The end.");
    Wait(0.5);
    Picture("chat_balloon_longest");
    EXPECT_THAT(body(corin)->Object().GetInChildren<CustomTextMesh>()->ShownText(), testing::EndsWith("The end."));
}

TEST_F(ChatTest, OverlappingBalloonsShowTheLatestSpeakerInFront) {
    Join(Grown("Arin", 900));
    FieldBot corin(server, Grown("Corin", 1140));
    const auto depths = [&](const FieldBot& bot) { // the depth of the text, and that of the balloon behind it
        const SceneObject& balloon = Seen(bot.cid)->Object().GetInChildren<ChattingBalloon>()->Object();
        return std::pair(balloon.GetInChildren<CustomTextMesh>()->Object().Position().z,
                         balloon.GetInChildren<Kit2dSprite>()->Object().Position().z);
    };
    Says(Isa(), Protocol::REQUEST_FIELD_CHAT_MSG, "Shall we go to the meadow?");
    for (int i = 0; i < 2; i++) {
        FieldBot &last = i ? Isa() : corin, &before = i ? corin : Isa();
        Says(last, Protocol::REQUEST_FIELD_CHAT_MSG, "Yes. And then to the woods!");
        Wait(0.5);
        EXPECT_LT(depths(last).second, depths(before).first) << "the newer balloon covers the other's text";
    }
    Picture("chat_balloons_together");
}

TEST_F(ChatTest, MegaphonesReachEveryoneAndHaveACooldown) {
    Join({.name = "Arin", .level = 20, .items = {{3401, 3}, {3402, 1}}});
    Isa();
    OpenChat();
    Tap("Megaphone");
    Wait(0.2);
    Picture("chat_megaphone");
    Send("Soup is ready!");
    Wait(0.3);
    EXPECT_EQ(Isa().Await(Protocol::REQUEST_MEGA_PHONE)->GetString("5"), "Soup is ready!");
    EXPECT_TRUE(Sees("Soup is ready!"));
    Send("And cake!");
    Wait(0.3);
    EXPECT_TRUE(Sees("Your megaphone needs a little rest."));
    Tap("OK");
    Wait(0.2);
    EXPECT_TRUE(Sees("And cake!")) << "the text is kept for later";
    Tap("megaphoneTypeButton");
    Send("Golden soup!");
    Wait(0.5);
    EXPECT_TRUE(Sees("Golden soup!"));
    Picture("chat_megaphones");
    Wait(61);
    Send("None is left");
    Wait(0.2);
    EXPECT_TRUE(Sees("You have no such megaphone."));
    Tap("NoButton");
    Wait(0.2);
    EXPECT_TRUE(Sees("None is left")); // the text is kept
}

TEST_F(ChatTest, MegaphoneItemAsksForAText) {
    Join({.name = "Arin", .level = 20, .items = {{3402, 1}}});
    const auto request = std::make_shared<CreateData>(UIControlType::MEGAPHONE_UI);
    request->Put("MEGAPHONE_ITEM", Own().CharItemInfo.GetUserItem(3402));
    OrvaneUIManager::OpenUIControl(request);
    Wait(0.3);
    Picture("megaphone");
    Tap("okButton");
    Wait(0.3);
    EXPECT_TRUE(Sees("First write what you want to call out."));
    Tap(Target("OK").Beside("First write what you want to call out."));
    Wait(0.3);
    Type("inputText", "Soup!");
    Wait(0.2);
    Tap("okButton");
    Wait(0.5);
    EXPECT_EQ(Chat().lists.g_MainChatList.back()->m_Data.m_strChat, "Soup!");
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(3402), 0);
}

TEST_F(ChatTest, OldestLinesAreRemovedAndNamesCanBeDragged) {
    Join(Grown("Arin"));
    OpenChat();
    for (int i = 0; i <= ChatWindow::MostLines; i++)
        Chat().AddChatDic(ChatData::Said(77, "Isa", "Line " + std::to_string(i), E_CHAT_TYPE::CHANNEL, "", 7));
    Wait(0.2);
    EXPECT_EQ(OrvaneUIManager::GetTopUIControlByUIView()->Object().GetInChildren<RTScrollableArea>()->Count(),
              ChatWindow::MostLines);
    EXPECT_TRUE(Sees("Line 500"));
    Drag(Link(), {0, -150});
    Wait(0.5);
    EXPECT_FALSE(Sees("Line 500"));
    EXPECT_FALSE(Sees("Details")); // a drag isn't a tap
}
