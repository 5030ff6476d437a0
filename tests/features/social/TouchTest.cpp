#include "features/social/friends/ReportPopup.h"
#include "features/social/friends/Whisper.h"
#include "game/chat/ChattingPopupUI.h"
#include "game/hud/BattleFieldUI.h"
#include "game/party/Party.h"
#include "game/party/PartyManager.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/social/Friendships.h"
#include "tests/support/FieldTest.h"
#include "user/requests/Game_Popup_FriendDetail.h"

/// A tap on another player in the field.
class TouchTest : public FieldTest {
protected:
    /// Isa stands next to the player.
    void Meet() {
        Join({.name = "Arin", .level = 20, .x = 700, .y = 800});
        isa = std::make_unique<FieldBot>(server, Hero{.name = "Isa", .level = 20, .x = 800, .y = 800});
        Wait(0.2);
    }
    void Touch() {
        Tap(Seen(isa->cid)->modelRoot);
        Wait(0.2);
    }
    static bool IsOpen() { return OrvaneUIManager::CheckUIControl(UIControlType::GAME_POPUP_PLAYER_TOUCH); }
    std::unique_ptr<FieldBot> isa;
};

TEST_F(TouchTest, MenuInvitesAndClosesWhenTappedOutsideOrTurned) {
    Meet();
    FromJson(*CustomConfig::ContentsActivationSetting(), Json::Map{{"openWedding", true}}, "test");
    Touch();
    Picture("touch");
    EXPECT_TRUE(Sees("Report"));
    Tap("Propose marriage");
    Wait(0.1);
    Tap("OK");
    Own().SetLevel(2);
    Tap("invitePartyButton");
    WaitFor("You can join parties from level 3 on.");
    Own().SetLevel(20);
    Tap("invitePartyButton");
    Wait(0.2);
    EXPECT_NE(WhyNot("invitePartyButton"), "");
    isa->Await(Protocol::RESULT_PARTY_REQUEST);
    Tap("PartyDetailPopup/CloseButton");
    Wait(0.2);
    TapAt({-300, -100});
    Wait(0.2);
    EXPECT_FALSE(IsOpen());
    Touch();
    EXPECT_NE(WhyNot("invitePartyButton"), "") << "Isa has already been invited";
    Back();
    Tap("Turn");
    Wait(1);
    Touch();
    UseScreen(1080, 2340);
    Wait(1);
    EXPECT_FALSE(IsOpen());
    Touch();
    Picture("touch_portrait");
}

TEST_F(TouchTest, NewPartyMemberCannotBeInvitedAgain) {
    const auto parties = PartyManager::Instance();
    Meet();
    Touch();
    const auto party = parties->CreateParty(1, "", E_PARTY_TYPE::FIELD_MY);
    parties->JoinParty(std::make_shared<PartyMember>(Own()), party);
    Wait(0.2);
    Tap("PartyDetailPopup/CloseButton");
    Wait(0.2);
    EXPECT_EQ(WhyNot("invitePartyButton"), "");
    parties->JoinParty(std::make_shared<PartyMember>(*Seen(isa->cid)->userCharacterData), party);
    EXPECT_NE(WhyNot("invitePartyButton"), "");
    parties->LeaveParty(isa->cid);
    EXPECT_EQ(WhyNot("invitePartyButton"), "");
}

TEST_F(TouchTest, PlayersCanBeReportedThreeTimesADay) {
    Meet();
    const auto& reports = Watch(Protocol::REQUEST_REPORT_CHAR);
    for (int i = 0; i < 5; i++) {
        if (i == 4) {
            Tap("OK");
            Step(4 * 3600); // to the server's next day
        }
        Touch();
        Tap("reportButton");
        Wait(0.2);
        if (i == 0) Picture("report_reasons");
        Tap("Uses a cheat program");
        Wait(0.2);
        Type("reasonText", "He never sleeps");
        if (i == 0) Picture("report_form", {"nameInput"});
        Tap("Send");
        Wait(0.2);
        EXPECT_EQ(Sees("You have sent all the reports"), i == 3) << i;
    }
    ASSERT_EQ(reports.size(), 5u);
    const GSObject& first = *reports[0];
    EXPECT_EQ(first.GetInt("1"), isa->cid);
    EXPECT_EQ(first.GetString("2"), "Isa");
    EXPECT_EQ(first.GetString("6"), "He never sleeps");
    EXPECT_EQ(first.GetByte("5"), 9);
    EXPECT_EQ(first.GetByte("7"), 2);
}

TEST_F(TouchTest, ReportFormAsksForTheNameOrQuotesTheChat) {
    Meet();
    const auto& reports = Watch(Protocol::REQUEST_REPORT_CHAR);
    const auto support = std::make_shared<CreateData>(UIControlType::REPORT_SELECT_POPUP);
    support->Put("REPORT_TYPE", ReportType::Setting);
    OrvaneUIManager::OpenUIControl(support);
    Wait(0.2);
    Picture("report_reasons_support");
    OrvaneUIManager::OpenUIControl(support);
    Wait(0.2);
    Tap("Trades for real money");
    Type("nameInput", "Corin");
    Tap("Send");
    Wait(0.2);

    ReportChat(8, 7, "[f99]Isa", "Boo!");
    Wait(0.2);
    EXPECT_NE(WhyNot("nameInput"), "") << "the name of a reported chat line can't be changed";
    EXPECT_EQ(Read("nameInput"), "[f99]Isa");
    Tap("Block");
    Tap("Send");
    WaitFor("[f99]Isa");
    Tap("OK");
    Wait(0.2);
    EXPECT_TRUE(BattleFieldUI::Instance()->m_ChattingUI->ContainsBlackUser("[f99]Isa"));
    ASSERT_EQ(reports.size(), 2u);
    EXPECT_EQ(reports[0]->GetString("2"), "Corin");
    EXPECT_FALSE(reports[0]->ContainsKey("1") || reports[0]->ContainsKey("4"));
    EXPECT_EQ(reports[1]->GetString("4"), "Boo!");
}

TEST_F(TouchTest, WhisperingOpensTheChatOrChangesItsTarget) {
    Meet();
    Touch();
    Tap("Whisper");
    Wait(1);
    EXPECT_TRUE(*ChattingPopupUI::Opened);
    const auto& target = BattleFieldUI::Instance()->m_ChattingUI->whisperTargetInfo;
    EXPECT_EQ(target.GetIdentifier(), "Isa");
    Whisper(7, 8, "Corin");
    Wait(0.2);
    EXPECT_EQ(target.GetIdentifier(), "Corin");
}

TEST_F(TouchTest, PlayerDetailsOpenWhenTheServerReplies) {
    Join(Veteran());
    FieldBot isa(server, {.name = "Isa", .job = 2, .gender = 2, .level = 30});
    using enum Game_Popup_FriendDetail::PopupType;
    const auto open = [&](const std::string& name, int cid, Game_Popup_FriendDetail::PopupType type) {
        Game_Popup_FriendDetail::Open(0, cid, name, type);
        Wait(0.3);
    };
    open("Isa", isa.cid, Default);
    Picture("detail_other");
    EXPECT_EQ(Read("charName"), "LV.30 Isa");
    EXPECT_FALSE(Sees("Change character"));
    Tap("Stats");
    Wait(0.1);
    Picture("player_detail_stats", {"Things", "Buttons"});
    Tap("detailWindow/CloseStats");
    Tap("Add friend");
    WaitFor("Your request is on its way.");
    Wait(2.5);
    const auto requests = isa.Ask(Protocol::FRIEND_REQUEST_LIST)->GetGSArray("1");
    isa.Ask(Protocol::FRIEND_REQUEST_PROC, Keys({{"1", requests->begin()->GetGSObject()->GetInt("0")}, {"2", true}}));
    Settle();
    Wait(0.3);
    EXPECT_FALSE(Sees("Add friend")) << "they are already friends";
    Tap("CloseButton");
    Own().SetAppearCostume(AppearCostumeType::Upper_Armor, 72);
    open(Own().Name(), Own().CID, CurrPlayerCharacter);
    Picture("detail_own");
    Tap("AC_Upper");
    Wait(0.2);
    EXPECT_TRUE(Sees(cText::GetText(963002))) << "a tap on a look from the costume book opens its details";
    EXPECT_TRUE(Sees("Change character"));
    EXPECT_FALSE(Sees("Add friend"));
    Tap("CloseButton");
    Wait(0.2);

    const auto isOpen = [] { return OrvaneUIManager::CheckUIControl(UIControlType::GAME_POPUP_FRIEND_DETAIL); };
    open("Nobody", 1, Default);
    EXPECT_FALSE(isOpen()) << "an empty answer must not leave an invisible window";
    ChangeAnswer(Protocol::FRIEND_INTO_BY_NAME, [](auto&, auto&, auto&) { throw Refused{ResultCode::NOT_EXISTS}; });
    open("Isa", isa.cid, Guild);
    EXPECT_FALSE(isOpen());
}
