#include "engine/Layers.h"
#include "features/detail/CommonDetail.h"
#include "features/dungeon/DungeonCommands.h"
#include "features/housing/scene/HouseCommands.h"
#include "features/items/bag/pick/PopupInventoryListUI.h"
#include "game/character/player/CharacterUI.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/duel/PvPManager.h"
#include "game/gauges/FieldPlayerUI.h"
#include "game/guild/GuildManager.h"
#include "game/hud/BattleFieldUI.h"
#include "game/monster/display/MonsterHealthUI.h"
#include "game/party/PartyManager.h"
#include "ground/data/tables/dungeons/DungeonDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "sample/server/housing/House.h"
#include "tests/playable/together/TogetherTest.h"
#include "user/account/AccountDataManager.h"
#include "user/items/UserItemData.h"
#include "user/slots/CommonSlot.h"

namespace {

/// Things that two players do together, each with their own client.
class MeetingsTest : public TogetherTest {
protected:
    void CloseAll() {
        for (int i = 0; i < 6 && OrvaneUIManager::Instance()->IsActiveUIItem(); i++) {
            Back();
            Wait(0.3);
        }
    }
    static int Has(int item) { return Own().CharItemInfo.GetUserItemCount(item); }
};

TEST_F(MeetingsTest, PartyMemberFollowsTheOther) {
    Meet();
    Rowan([&] {
        Touch();
        Tap("invitePartyButton");
        Wait(0.4);
    });
    Briar([&] {
        Wait(0.8); // the confirmation popup ignores taps at first
        Tap("YesButton");
        Wait(0.5);
        Picture("together-party-joined");
        CloseAll();
    });
    Rowan([&] {
        Back();
        Wait(0.3);
        EXPECT_NE(WhyNot("invitePartyButton"), "") << "she is already in the party";
        CloseAll();
        Tap("LandscapeBFChattingUIView");
        Wait(0.5);
        Tap("Party");
        Type("m_InputText", "To the meadow!");
        Tap("m_btnSend");
        Wait(0.2);
        CloseAll();
    });
    Briar([&] { EXPECT_TRUE(Sees("To the meadow!")); });
    Rowan([&] { TakePortal(1); });
    Briar([&] {
        Tap("PartyTab");
        Tap("m_btnPartyMain");
        WaitFor("In Willow Meadow");
        Tap("m_btnFollow");
        WaitFor("Following Rowan");
        Picture("together-following");
        UntilPlaying(102);
        Wait(1);
        EXPECT_TRUE(Other()->m_bIsPartyMember);
    });
    Rowan([&] {
        Tap("PartyTab");
        Tap("m_btnPartyMain");
        Tap("Leave");
        WaitFor("You have left the party.");
    });
    Briar([&] {
        EXPECT_TRUE(PartyManager::Instance()->g_bIsClientPartyLeader());
        EXPECT_FALSE(Other()->m_bIsPartyMember);
    });
}

TEST_F(MeetingsTest, DuelEndsWithAHit) {
    Meet();
    Rowan([&] {
        Touch();
        Tap("duelButton");
        Wait(0.2);
    });
    Briar([&] {
        Tap("Accept");
        Wait(3.5);
    });
    Rowan([&] {
        const int full = Other()->playerHealth->HP();
        Hold("Attack", 0.1);
        Wait(0.4);
        Picture("together-duel");
        EXPECT_EQ(BattleFieldUI::Instance()->monsterHealthUI->BarType(), eHPBarType::PLAYER)
            << "the opponent's health bar";
        EXPECT_LT(Other()->playerHealth->HP(), full);
        OnServer([](::User& user) {
            for (::User* each : Room::Of(user).Members()) PlayedBy(*each).hp = 5;
        });
        for (int blow = 0; blow < 5 && PvPManager::Instance()->isThisClientPlayingDuel(); blow++) {
            Hold("Attack", 0.1);
            Wait(0.5);
        }
        EXPECT_TRUE(Sees("Rowan has won the duel!"));
    });
    Briar([&] {
        Picture("together-duel-lost");
        EXPECT_TRUE(Sees("Rowan has won the duel!"));
        EXPECT_GT(Me().playerHealth->HP(), 0) << "a duel is never fatal";
        EXPECT_FALSE(PvPManager::Instance()->isThisClientPlayingDuel());
    });
}

TEST_F(MeetingsTest, PlayersSeeEachOtherWhenADungeonStarts) {
    constexpr int cellar = 14001;
    Meet();
    Rowan([&] {
        const int briar = Other()->userCharacterData->CID;
        DungeonCommands::Request_EnterMultiDungeon(DungeonCommands::eMultiDungeonEnterType::ENTER,
                                                   *DungeonDataManager::Instance()->GetDungeonInfoDataByID(cellar));
        WaitFor("Start");
        Protocol::REQUEST_DUNGEON_REQUEST_FRIEND->Send(Keys({{"1", briar}, {"2", 0}, {"4", uint8_t{1}}}));
        Wait(0.5);
    });
    Briar([&] {
        Wait(0.8); // the confirmation popup ignores taps at first
        Tap("YesButton");
        WaitFor("Root Cellar");
        Wait(1);
    });
    Rowan([&] {
        Tap("Start");
        WaitUntilGone("Start");
        Wait(6);
        Picture("together-dungeon");
    });
    const auto isBeside = [&](int pixels) { EXPECT_NEAR(PixelOf(*Other()).x, PixelOf(Me()).x + pixels, 1); };
    Rowan([&] { isBeside(-28); });
    Briar([&] { isBeside(28); });
}

TEST_F(MeetingsTest, ArrivingPlayersDontOverlapOthers) {
    Meet({.name = "Rowan", .level = 30, .more = [](::User& user, OwnedCharacter&) { House::Of(user).Buy(50001); }});
    const auto isBeside = [&](int pixels) { EXPECT_NEAR(PixelOf(*Other()).x, PixelOf(Me()).x + pixels, 1); };
    Rowan([&] { TakePortal(1); });
    Briar([&] {
        TakePortal(1);
        Wait(1);
        isBeside(-40);
    });
    Rowan([&] { isBeside(40); });
    const auto visit = [&](int uid, int cid) {
        HouseCommands::EnterHouse(uid, cid, "Rowan");
        ASSERT_TRUE(UntilScene(GameScene::House));
        WaitFor("Outside");
        Wait(3);
    };
    Briar([&] { visit(Other()->userCharacterData->UID, Other()->userCharacterData->CID); });
    Rowan([&] {
        visit(AccountDataManager::Instance()->UserID, Own().CID);
        Picture("together-house");
        isBeside(-40);
    });
    Briar([&] { isBeside(40); });
}

TEST_F(MeetingsTest, StrangersBecomeFriendsAndEngaged) {
    constexpr int ring = 43001;
    Meet();
    Rowan([&] {
        Touch();
        Tap("Details");
        Tap("Add friend");
        Wait(0.3);
        CloseAll();
    });
    Briar([&] {
        EXPECT_TRUE(Sees("Rowan wants to be friends: see People."));
        Tap("Menu");
        Tap("People");
        Tap("Friends");
        Tap("Accept friends");
        Tap("Accept");
        Wait(0.3);
        CloseAll();
    });
    Rowan([&] {
        EXPECT_TRUE(Sees("Briar is your friend now."));
        Touch();
        Tap("Propose marriage");
        Wait(0.7);
        const auto list = OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_INVENTORY_LIST);
        Tap(As<PopupInventoryListUI>(list)->ItemSlots().front());
        Type("proposeInputText", "Shall we?");
        Tap("proposeButton");
        Tap("OK");
        Wait(0.5);
        Picture("together-proposing");
    });
    Briar([&] {
        WaitFor("Shall we?");
        Picture("together-proposed-to");
        Tap("Yes!");
        Wait(0.5);
    });
    const auto isEngaged = [&](int ringsLeft) {
        EXPECT_TRUE(Sees("Rowan and Briar are going to marry!"));
        EXPECT_TRUE(Own().IsAlreadyMarry);
        EXPECT_EQ(Has(ring), ringsLeft);
    };
    Rowan([&] { isEngaged(0); });
    Briar([&] { isEngaged(1); });
}

TEST_F(MeetingsTest, OnePlayerBuysWhatTheOtherSells) {
    constexpr int rubyPiece = 3003;
    Meet();
    const auto openMarket = [&] {
        Tap("Menu");
        Tap("Market");
        Wait(0.5);
        Tap("guideRoot");
        Wait(0.2);
    };
    Rowan([&] {
        openMarket();
        Tap("Sell");
        Wait(0.5);
        Tap("20");
        Wait(0.3);
        Tap(CommonDetail::Instance()->GetButtonHandle(0).UIItem);
        Wait(0.3);
        for (const char* what : {"PickCount", "PickPrice"}) {
            Tap(what);
            Tap("key1");
            Tap("key2");
            Tap("okButton");
            Wait(0.2);
        }
        Tap("registButton");
        Tap("YesButton");
        Wait(0.5);
        CloseAll();
        EXPECT_EQ(Has(rubyPiece), 8);
    });
    Briar([&] {
        openMarket();
        Tap("Other");
        Wait(0.5);
        Tap("1 on sale");
        Wait(0.5);
        Tap("144");
        Wait(0.3);
        Tap("Buy");
        Tap("YesButton");
        Wait(0.5);
        EXPECT_EQ(Has(rubyPiece), 32);
    });
    Rowan([&] {
        Picture("together-sold");
        EXPECT_TRUE(Sees("Sold on the market"));
        Tap("Menu");
        Tap("Mail");
        WaitFor("Something of yours was sold.");
    });
}

TEST_F(MeetingsTest, GuildAcceptsAnApplicant) {
    Meet();
    const auto openGuild = [&] {
        Tap("Menu");
        Tap("People");
        Tap("Guild");
        Wait(0.3);
    };
    Rowan([&] {
        openGuild();
        Tap(Target("Create").Beside("Gather your friends"));
        Tap(Target("Choose").Beside("Harmony"));
        for (const char* row : {"groundShapes", "groundColors", "markShapes", "markColors"})
            Tap(Target(std::string(row) + "/EmblemCell").Nth(3));
        Type("introductionInput", "We hunt at night.");
        Type("nameInput", "Owls");
        Tap("foundButton");
        Wait(0.3);
        Tap("OK");
        Wait(0.5);
        CloseAll();
    });
    Briar([&] {
        EXPECT_TRUE(Sees("<Owls>")) << "above his head";
        openGuild();
        Tap("Search");
        Type("inputText", "Owls");
        Tap("OK");
        Tap("Join");
        Tap("OK");
        Wait(0.3);
    });
    Rowan([&] {
        WaitFor("Someone wants to join");
        openGuild();
        Tap("Requests");
        Tap("Admit");
        Wait(0.3);
        CloseAll();
    });
    Briar([&] {
        Wait(1);
        CloseAll();
        Wait(1);
        Picture("together-guild");
        ASSERT_TRUE(GuildManager::Instance()->g_ClientHasGuild());
        EXPECT_EQ(GuildManager::Instance()->MyGuild()->GuildInfo.name, "Owls");
    });
    Rowan([&] {
        EXPECT_EQ(Other()->userCharacterData->GuildName, "Owls");
        const int layer = Other()->charUIManager->playerFieldUI->Object().layer;
        EXPECT_EQ(Layers::NameOf(layer), "NOT_IN_CLOSE_UPS")
            << "windows with a close-up of the hero don't show her name";
    });
}

} // namespace
