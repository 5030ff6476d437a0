#include "tests/game/chat/ChatTest.h"

#include "engine/Text.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"
#include "tests/support/ground/LoggedErrors.h"
#include "tests/support/ground/Mutated.h"
#include "user/chat/ChattingBalloon.h"
#include "user/chat/UserChattingRecord.h"

using testing::HasSubstr;

// Texts that players type are always shown as plain text, without markup.

static const std::string Hostile[] = {"[b]",
                                      "[i]x[/i]",
                                      "[u]",
                                      "[s]",
                                      "[f99]BIG",
                                      "[FF00FF00]red",
                                      "[/c]",
                                      "[-]",
                                      "[t]a[/t]",
                                      "[p]a[/p]",
                                      "[[",
                                      "[]]",
                                      "[",
                                      "]",
                                      "[f",
                                      "\\n",
                                      "\\",
                                      "one\ntwo\r\nthree",
                                      "{count}",
                                      "{user_name}",
                                      "{party_name}",
                                      "{color}",
                                      "https://evil.example/x",
                                      "\xff\xfe\x80 broken",
                                      "FF",
                                      "c",
                                      "t",
                                      "Join!",
                                      "Isa:",
                                      " ",
                                      std::string(5000, 'W')};

class ChatSafetyTest : public ChatTest {
protected:
    /// The text as it should be shown.
    static std::string Plain(const std::string& typed, int longest) {
        std::string line = Text::First(Text::FromUnits(Text::Units(typed)), longest);
        for (char& c : line)
            if (static_cast<unsigned char>(c) < ' ') c = ' ';
        return line;
    }
    static Record Line(const std::string& name, const std::string& text, int cid = 77) {
        return Keys({{"1", cid}, {"2", name}, {"3", text}, {"4", 7}});
    }
    static std::string Tight(std::string text) { // lines may be wrapped at spaces
        std::erase_if(text, [](char c) { return c == ' ' || c == '\n'; });
        return text;
    }
    /// All texts below an object.
    static std::vector<std::string> TextsOf(const SceneObject& object) {
        std::vector<std::string> texts;
        for (const auto& each : object.GetAllInChildren<CustomTextMesh>()) texts.push_back(Tight(each->ShownText()));
        return texts;
    }
};

TEST_F(ChatSafetyTest, NamesAndTextsAreShownWithoutMarkup) {
    Join(Grown("Arin"));
    OpenChat();
    for (const std::string& each : Hostile) {
        Push(Protocol::REQUEST_CHANNEL_CHAT_MSG, Line(each, each));
        Wait(0.05);
        const auto views = OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_CHATTING)
                               ->Object()
                               .GetAllInChildren<ChattingTemplate>();
        std::string found;
        const std::string wanted = Tight("[All]" + Plain(each, 40) + ":" + Plain(each, 200) + "(12:00)");
        for (const auto& view : views) {
            const std::string shown = Tight(view->Object().GetInChildren<CustomTextMesh>()->ShownText());
            if (shown == wanted) found = shown;
        }
        EXPECT_EQ(found, wanted);
        Push(Protocol::ID_CHAT_MESSAGE, Keys({{"1", 264044}, {"2", each}})); // "You are on channel {0} now."
        EXPECT_EQ(Chat().lists.g_MainChatList.back()->LinkText(), "");
    }
    Picture("chat_hostile");
}

TEST_F(ChatSafetyTest, BalloonsPromotionsAndPortraitChatShowNoMarkup) {
    Join(Grown("Arin"));
    Isa();
    UseScreen(720, 1280);
    Tap("Turn");
    Wait(1);
    OrvaneUIManager::Instance()->g_bCanLoad = true;
    Tap("PortraitBFChattingUIView");
    Wait(1);
    for (const std::string& each : Hostile) {
        const std::string name = Plain(each, 40), text = Plain(each, 200);
        Push(Protocol::REQUEST_CHANNEL_CHAT_MSG, Line(each, each, Isa().cid));
        Wait(0.3);
        const auto window = OrvaneUIManager::FindUIControlByUIView(UIControlType::PORTRAIT_CHATTING_POPUP_UI);
        EXPECT_THAT(TextsOf(window->Object()), testing::Contains(Tight("[All]" + name + ":" + text + "(12:00)")));
        const auto balloon = Seen(Isa().cid)->Object().GetInChildren<ChattingBalloon>();
        ASSERT_TRUE(balloon);
        EXPECT_THAT(TextsOf(balloon->Object()), testing::ElementsAre(Tight(text)));

        const ChatLine promotion = ChatData::PartyPromotion(77, 7, 1, each, "", each, 2);
        EXPECT_EQ(promotion->LinkText(), "Join!");
        Chat().AddChatDic(promotion);
        Wait(0.1);
        EXPECT_THAT(TextsOf(window->Object()), testing::Contains(testing::HasSubstr(Tight(name) + "(2/4)islooking")));
    }
    Picture("chat_hostile_portrait", {"text"});
}

TEST_F(ChatSafetyTest, InvalidPushesAreHarmless) {
    Join(Grown("Arin"));
    OpenChat();
    const auto found = Keys({{"1", 77}, {"2", std::string("Isa")}, {"3", uint8_t{1}}, {"4", 1001}, {"5", 7}});
    const auto foundInDungeon =
        Keys({{"1", 77}, {"2", std::string("Isa")}, {"3", uint8_t{3}}, {"4", 9001}, {"5", 7}, {"6", 1}});
    const std::pair<const Protocol*, Record> pushes[] = {
        {Protocol::REQUEST_CHANNEL_CHAT_MSG, Line("Isa", "Hello")},
        {Protocol::REQUEST_FIELD_CHAT_MSG, Line("Isa", "Hello")},
        {Protocol::RESULT_CHAT_WISPER_MSG, Line("Isa", "Hello")},
        {Protocol::GUILD_ROOM_CHAT, Line("Isa", "Hello")},
        {Protocol::REQUEST_PARTY_CHATTING, Line("Isa", "Hello")},
        {Protocol::REQUEST_CHAT_ITEM_MSG, found},
        {Protocol::REQUEST_CHAT_ITEM_MSG, foundInDungeon},
        {Protocol::REQUEST_SYSTEM_MSG, Keys({{"1", uint8_t{0}}, {"2", std::string("News")}})},
        {Protocol::ID_CHAT_MESSAGE, Keys({{"1", 262600}, {"2", std::string("Isa")}})},
    };
    AllowUnreadable();
    std::mt19937 random(7);
    for (int i = 0; i < 400; i++) {
        const auto& [command, message] = pushes[random() % std::size(pushes)];
        Net().RecvProtocol(command, Mutated(*message, random));
        if (i % 40 == 0) Wait(0.1);
    }
    Wait(0.5);
    Push(Protocol::REQUEST_CHANNEL_CHAT_MSG, Line("Isa", "Still here?"));
    Wait(0.2);
    EXPECT_EQ(Chat().lists.g_MainChatList.back()->m_Data.m_strChat, "Still here?");
}

// Spam

TEST_F(ChatSafetyTest, FiveLinesInFiveSecondsBlockTheChatBriefly) {
    Join(Grown("Arin"));
    OpenChat();
    for (int i = 0; i < 4; i++) Send("a");
    Wait(5);
    for (int i = 0; i < 5; i++) Send("b");
    EXPECT_NE(WhyNot("m_btnSend"), "");
    EXPECT_TRUE(Sees("You write too fast."));
    const size_t sent = Chat().lists.g_MainChatList.size();
    Chat().SendChatMessage("c", E_CHAT_TYPE::LOCAL);
    EXPECT_EQ(Chat().lists.g_MainChatList.size(), sent);
    Wait(10.5);
    Send("d");
    EXPECT_EQ(Chat().lists.g_MainChatList.size(), sent + 1);
}

TEST_F(ChatSafetyTest, RepeatingALineBlocksTheChatForTheDay) {
    Join(Grown("Arin"));
    OpenChat();
    const std::string longText = "Buy my swords!!", shortText = "Buy my swords!";
    for (int i = 0; i < 6; i++) {
        Send(shortText);
        Wait(4);
    }
    Send(longText);
    Send(longText);
    Wait(0.2);
    EXPECT_TRUE(Sees("You have just said that."));
    Tap("OK");
    Wait(4);
    for (int i = 0; i < 3; i++) {
        Send(longText);
        Wait(4);
    }
    UserChattingRecord::Save();
    UserChattingRecord::GetRecord() = UserChattingRecord::Init(); // as after a restart of the app
    Send(longText);
    Wait(0.2);
    EXPECT_TRUE(Sees("You have repeated yourself too often."));
    Tap("OK");
    Wait(0.2);
    Send("Anything");
    Wait(0.2);
    EXPECT_TRUE(Sees("You have repeated yourself too often."));
    UserChattingRecord::Save();
    EXPECT_TRUE(UserChattingRecord::Init().IsChattingForbidden);
    Clock::Advance(24 * 3600);
    EXPECT_FALSE(UserChattingRecord::Init().IsChattingForbidden);
    Clock::Advance(6 * 24 * 3600);
    EXPECT_FALSE(UserChattingRecord::Init().IsChattingForbidden);
}

TEST_F(ChatSafetyTest, ServerBanIsShown) {
    Join(Grown("Arin"));
    OpenChat();
    constexpr int64_t ban = ((24 + 1) * 3600 + 60 + 1) * 1000;
    OnServer([](::User& user) { BanFromChat(user, ban); });
    Wait(0.2);
    EXPECT_TRUE(Sees("You can chat again in 1 d 1 h."));
    Tap("OK");
    Wait(0.2);
    Send("Hello");
    Wait(0.3);
    EXPECT_TRUE(Sees("You can chat again in 1 d 1 h"));
}
