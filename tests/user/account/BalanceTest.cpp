#include "ground/data/tables/sets/PayType.h"
#include "user/account/Balance.h"

#include "engine/Fields.h"
#include "game/friends/FriendManager.h"
#include "ground/core/edition/Project.h"
#include "ground/core/edition/ProjectSettings.h"
#include "ground/data/tables/Enums.h"
#include "tests/support/ground/Popups.h"
#include "tests/support/ground/SampleWorld.h"
#include "user/account/AccountDataManager.h"

namespace {

class PayTypeTest : public SampleWorld {
protected:
    PayTypeTest() {
        account->SetFreeDia(3);
        account->SetPaidDia(10);
        account->SetMileage(20);
        account->SetBlueDia(30);
        account->NightmareInfo.SetMorpSeedCount(40);
        FriendManager::Instance()->SetFriendPoint(50);
    }
    std::string Balances() const {
        return Format("{0}+{1} {2} {3} {4} {5}", account->FreeDia(), account->PaidDia(), account->Mileage(),
                      account->BlueDia(), account->NightmareInfo.GetMorpSeedCount(),
                      FriendManager::Instance()->FriendPoint());
    }
    const Ref<AccountDataManager> account = AccountDataManager::Instance();
};

TEST_F(PayTypeTest, EachTypeChecksItsOwnBalance) {
    const std::tuple<const PayType*, int, std::string> cases[] = {
        {PayType::DIA, 13, "diamonds"},           {PayType::MILEAGE, 20, "mileage"},
        {PayType::BLUE_DIA, 30, "blue diamonds"}, {PayType::MORPH_SEED, 40, "morph seeds"},
        {PayType::BUDDY, 50, "friend points"},    {PayType::GUILD_COIN, 0, "guild coins"}, // not in a guild
    };
    for (const auto& [type, balance, name] : cases) {
        std::string message;
        EXPECT_TRUE(IsBuyable(type, balance, message, true)) << name;
        EXPECT_EQ(message, "You don't have enough " + name + ".");
        EXPECT_FALSE(IsBuyable(type, balance + 1, false)) << name;
    }
    EXPECT_THAT(PopupMessages(), testing::IsEmpty());
    EXPECT_FALSE(IsBuyable(PayType::DIA, 14, true));
    EXPECT_THAT(PopupMessages(), testing::ElementsAre("You don't have enough diamonds."));
    EXPECT_EQ(Balances(), "3+10 20 30 40 50");
}

TEST_F(PayTypeTest, DeductsWithoutChecking) {
    ExpectError("지닌 전체 다이아");
    int changes = 0;
    account->OnChangeGoods.Add(account.Get(), [&] { changes++; });
    DeductPrice(PayType::DIA, 5);
    EXPECT_EQ(changes, 2);
    DeductPrice(PayType::MILEAGE, 21);
    DeductPrice(PayType::BLUE_DIA, 1);
    DeductPrice(PayType::MORPH_SEED, 2);
    DeductPrice(PayType::BUDDY, 3);
    EXPECT_EQ(Balances(), "0+8 -1 29 38 47");
    DeductPrice(PayType::DIA, 9);
    EXPECT_EQ(account->PaidDia(), -1);
    EXPECT_EQ(changes, 5);
}

TEST_F(PayTypeTest, BlueDiamondsCountIn64Bits) {
    account->SetBlueDia(4'294'967'296);
    EXPECT_TRUE(IsBuyable(PayType::BLUE_DIA, 2'147'483'647, false));
    DeductPrice(PayType::BLUE_DIA, 1);
    EXPECT_EQ(account->BlueDia(), 4'294'967'295);
}

TEST_F(PayTypeTest, TypesWithoutABalance) {
    std::string message = "an old one";
    EXPECT_FALSE(IsBuyable(PayType::NONE, 0, message, true));
    EXPECT_EQ(message, "");
    DeductPrice(PayType::NONE, 1);
    for (const std::string name : {"MONEY", "FREE_GATCHA", "GACHA_ITEM", "REVIVE_ITEM", "MONSTER_CARD"}) {
        const PayType* type = PayType::GetPayType(Enums::ToEnum<ePayType>(name));
        EXPECT_THAT([&] { IsBuyable(type, 1, true); }, testing::ThrowsMessage<NotSupportedError>(name));
        EXPECT_THAT([&] { DeductPrice(type, 1); }, testing::ThrowsMessage<NotSupportedError>(name));
    }
    EXPECT_THROW(IsBuyable(PayType::ELLY, 1, true), AbsentError); // gold belongs to a character, and the test has none
    EXPECT_THAT(PopupMessages(), testing::IsEmpty());
    EXPECT_EQ(Balances(), "3+10 20 30 40 50");
}

TEST(PayTypeIconsTest, OneEditionHasItsOwnDiamondIcons) {
    const auto icons = [](const char* edition) {
        Engine engine;
        FromJson(*ProjectSettings::Get(), Json::Parse(Format(R"({{"projectIndex": "{0}"}})", edition)), "test");
        Project::Init();
        return Format("{0} {1} {2} {3}", PayType::DIA->imgId(), PayType::DIA->imgId2(), PayType::BLUE_DIA->imgId(),
                      PayType::ELLY->imgId2());
    };
    EXPECT_EQ(icons("Tessary_KR"), "scene_icon_176 Shop_icon_2 bluedia Shop_icon_4");
    EXPECT_EQ(icons("Halden_Japan"), "jpn_dia jpn_dia jpn_Lcoin Shop_icon_4");
}

} // namespace
