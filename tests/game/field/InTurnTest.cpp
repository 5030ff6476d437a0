#include "game/quest/QuestCommands.h"
#include "sample/server/account/Alarms.h"
#include "tests/support/FieldTest.h"
#include "user/account/AccountDataManager.h"
#include "user/account/CostumeBookService.h"
#include "user/badges/InducingObject.h"
#include "user/pets/AccountPetInfo.h"
#include "user/records/DCharSimpleInfo.h"

using testing::ElementsAre, testing::IsEmpty;

/// When several players use the app one after the other, nobody may see data of the previous one.
class InTurnTest : public FieldTest {
protected:
    static AccountDataManager& Account() { return *AccountDataManager::Instance(); }
    /// Whether the bag, the friends, the mail and the packages have a badge.
    static std::vector<bool> Badges() {
        using enum E_SHORTCUT_ORDER_TYPE;
        std::vector<bool> shown;
        for (const auto type : {ITEM, COMMUNITY, MAIL, PACKAGE}) shown.push_back(InducingObject::IsNowInducing(type));
        return shown;
    }
    void LeaveTraces() {
        OnServer([](::User& user) {
            PlayedBy(user).Of<Alarms>().Set(ServerAlarmContentsType::FriendRequest, true);
            user.account->Of<Alarms>().Set(ServerAlarmContentsType::MailGift, true);
        });
        TakePortal(1); // on each change of map, the server reports what is new
        InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::ITEM);
        InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::PACKAGE);
        EXPECT_THAT(Badges(), ElementsAre(true, true, true, true));
        (*Hub().monsterDeathPacketList)[77] = Keys({{"1", 77}}); // a reward that is granted once its monster dies
        Account().RegistCostume(CostumeBookService::AppearKey(7, 3), {});
        Account().RequestCharList();
    }
};

TEST_F(InTurnTest, AnotherHeroSeesOnlyTheAccountsData) {
    const DCharSimpleInfo isa = MakeCharacter({.name = "Isa"});
    Join();
    LeaveTraces();
    QuestCommands::Send_REQUEST_GOTO_CHAR_LIST([](auto&&...) {});
    Wait(0.1);
    Hub().SendJoinGameMap(isa);
    UntilPlaying(101);
    EXPECT_EQ(Own().Name(), "Isa");
    EXPECT_THAT(Badges(), ElementsAre(false, false, true, true));
    EXPECT_THAT(*Hub().monsterDeathPacketList, IsEmpty());
    EXPECT_TRUE(Account().CheckRegisteredCostume(7, 3)); // the costume is in the book, which belongs to the account
}

TEST_F(InTurnTest, AnotherAccountSeesNoOldData) {
    Join({.more = [](::User& user, auto&) { Belongings::Of(user).GivePet(user.world, 9001); }});
    Wait(1);
    LeaveTraces();
    const int before = Account().UserID;

    Net().Execute_RestartApp(eNetworkConnectType::DEFAULT);
    ASSERT_TRUE(UntilScene(GameScene::Login));
    EXPECT_EQ(CharacterManager::Instance()->CurrentUserCharacterData(), nullptr);
    EXPECT_THAT(std::tuple(Account().UserID, Account().GetMostLevel()), testing::FieldsAre(0, 0));
    EXPECT_THAT(Account().AccountPet().UserPetList, IsEmpty());
    EXPECT_THAT(Account().OwnCharterList(), IsEmpty());

    server.Do([](World& world) { world.accounts.try_emplace("rowan", ::Account{"rowan", "meadow123"}); });
    SDKManager::Instance()->SetUserSdkInfo(
        std::make_shared<OrvaneUserSDKInfo>("rowan", "meadow123", ePlatformType::INPUT_LOGIN));
    ASSERT_TRUE(UntilScene(GameScene::DataCheck));
    int rowan = 0;
    OnServer([&](::User& user) { rowan = Hero{.name = "Rowan"}.AddTo(user); });
    Hub().SendJoinGameMap(Listed(rowan));
    UntilPlaying(101);
    EXPECT_NE(Account().UserID, before);
    EXPECT_THAT(Badges(), ElementsAre(false, false, false, false));
    EXPECT_THAT(*Hub().monsterDeathPacketList, IsEmpty());
    EXPECT_FALSE(Account().CheckRegisteredCostume(7, 3));
}
