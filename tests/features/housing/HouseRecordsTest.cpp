/*
 * Checks the client's records of houses and furniture, first from hand-made data and then against
 * the sample server. The first tests need no house: they read records and byte lists and run a
 * timer. FurnitureTest gives a character a house, loads its inventory with Owned and sends single
 * requests with Ask, which compares the result code and returns the reply. The inventory has to be
 * loaded before its pieces can be named in a request, since their numbers come from it.
 */
#include "engine/Clock.h"
#include "features/housing/scene/HouseDecoration.h"
#include "features/housing/scene/UpgradeTimers.h"
#include "ground/data/tables/housing/FurniData.h"
#include "sample/server/account/Pay.h"
#include "sample/server/housing/House.h"
#include "tests/support/FieldTest.h"
#include "user/account/AccountDataManager.h"
#include "user/house/AccountHouseInfo.h"
#include "user/house/FurnitureInvenData.h"
#include "user/house/UserHouseData.h"

using testing::ElementsAre, testing::FieldsAre, testing::IsEmpty;

namespace {

class HouseRecordTest : public SampleWorld {};

TEST_F(HouseRecordTest, HouseRecordContainsItsSizes) {
    // Whether a house is the player's own is decided by comparing this id with the owner in the
    // record.
    AccountDataManager::Instance()->UserID = 5;
    const auto read = [](int owner, std::array<uint8_t, 3> levels) {
        return UserHouseData::Read(*Keys({{"1", owner}, {"2", 3}, {"5", levels[0]}, {"6", levels[1]}, {"7", levels[2]},
                                          {"a", int64_t{9}}, {"f", int64_t{3500}}, {"l", 12}}));
    };
    // Level 1 is 40 cells wide and level 2 is 48. Level 0 is a floor that hasn't been built.
    EXPECT_THAT(read(5, {1, 2, 0}).floorWidth, ElementsAre(40, 48, 0));
    // The widest floor decides the width. The third level fits the same steps with 56 cells, and
    // 56 times 32 pixels are 1792.
    EXPECT_EQ(read(5, {1, 3, 0}).HousePixelWidth(), 1792);
    EXPECT_EQ(read(5, {1, 3, 0}).HousePixelHeight(), 1088);
    // A missing floor in between doesn't end the count, because the highest one that exists
    // decides it.
    EXPECT_EQ(read(5, {1, 0, 3}).floors, 3);
    EXPECT_TRUE(read(5, {1}).isUpgrading);
    // The record is the same as before except for its owner, so what concerns the owner alone must
    // stay empty.
    EXPECT_EQ(read(6, {1}).petSeq[0], 0) << "in another player's house";
    EXPECT_FALSE(read(6, {1}).isUpgrading);
}

TEST_F(HouseRecordTest, TruncatedListsEndEarly) {
    LoggedErrors errors;
    const std::vector<uint8_t> own{0, 0, 0, 0, 0, 0, 0, 7, 0, 10, 0, 0, 0, 21, 0, 67, 4, 1, 2};
    EXPECT_THAT(HouseDecoration(true, 1, own, 0, {}).furnitures, ElementsAre(FieldsAre(7, 10, 0, 21, 67, 4)));
    // More is announced than the bytes contain: three pieces where only one is complete, and two
    // pets where there are none. What could be read is kept, and each of the two lists logs one
    // error.
    EXPECT_EQ(HouseDecoration(true, 3, own, 2, {}).furnitures.size(), 1u);
    EXPECT_EQ(errors.Take().size(), 2u);
    // The stored row also contains the floor, with 32 rows for each: 67 is 2 times 32 plus 3.
    const ServerHouseFurniture piece = HouseDecoration(true, 1, own, 0, {}).furnitures[0];
    EXPECT_THAT((std::vector{piece.Floor(), piece.Row()}), ElementsAre(2, 3));

    const std::vector<uint8_t> visited{0, 9, 0x45, 20, 0, 8, 0x1F, 3};
    EXPECT_THAT(HouseDecoration(false, 0, {}, 2, visited).pets,
                ElementsAre(FieldsAre(0, 9, 2, 26, 20, 0), FieldsAre(0, 8, 0, 0, 3, 0)));
}

TEST_F(HouseRecordTest, TimerReportsWholeSeconds) {
    FurnitureUpgradeTimer timer(7);
    std::vector<int> told;
    timer.onTimeChanged.Add(nullptr, [&](int left) { told.push_back(left); });
    // The timer reports only when the whole second changes. The 2 it starts with isn't told, then
    // come 1 and 0, and nothing more follows although the loop runs on for three seconds.
    timer.StartUpgrading(2.01f, {5});
    for (int i = 0; i < 3 / Clock::FixedStep(); i++) timer.Update();
    EXPECT_THAT(told, ElementsAre(1, 0));
}

/// A character who owns a house.
class FurnitureTest : public FieldTest {
protected:
    static constexpr int Chair = 15001, Table = 15005, Rug = 15003;
    void Move(std::vector<int> owned) {
        Join({.level = 30, .gold = 5000, .more = [=](::User& user, OwnedCharacter&) {
                  House::Of(user).Buy(50001);
                  for (const int id : owned) House::Of(user).Give(user.world, id);
              }});
    }
    static AccountHouseInfo& Mine() { return *AccountDataManager::Instance()->AccountHouse; }
    // The answer arrives later and is written into the local list, so the method waits for it
    // before returning. If the request is refused, the list stays empty.
    std::vector<int> Owned() {
        std::vector<int> ids;
        Mine().GetHousingInven([&](FurnitureInven& all) {
            for (const auto& piece : all) ids.push_back(piece->furniData->furni_id);
        });
        Settle();
        Frame();
        return ids;
    }
    Record Ask(const Protocol* command, const Record& payload, const ResultCode* expected = ResultCode::SUCCESS) {
        RequestGuard guard;
        RequestGuard::Answer answer{};
        guard.Ask(command, payload, {}, [&](const auto& got) { answer = got; });
        // The guard opens again once the answer has been dealt with, so the code and the reply are
        // complete from here on.
        EXPECT_TRUE(Until([&] { return guard.IsOpen(); }));
        EXPECT_EQ(answer.code, expected);
        return answer.reply;
    }
};

TEST_F(FurnitureTest, AllCallersGetTheFurnitureFromOneRequest) {
    Move({Chair, Table});
    EXPECT_TRUE(Mine().HasHouse());
    const auto& asked = Watch(Protocol::REQUEST_HOUSE_INVEN_LIST);
    int called = 0;
    // Both callers ask before any answer has arrived and must share one request. With two pieces
    // each they count to 4.
    for (int i = 0; i < 2; i++)
        Mine().GetHousingInven([&](FurnitureInven& all) { called += static_cast<int>(all.size()); });
    EXPECT_THAT(Owned(), ElementsAre(Chair, Table));
    EXPECT_EQ(called, 4);
    // The second time the list comes from the client's memory, so there is still only one request.
    EXPECT_THAT(Owned(), ElementsAre(Chair, Table));
    EXPECT_EQ(asked.size(), 1u);
    // There is room for 40 pieces, and two are taken.
    EXPECT_EQ(Mine().RemainInvenCount(), 38);
}

TEST_F(FurnitureTest, FailedRequestIsRepeatedNextTime) {
    Move({Chair});
    bool refuses = true;
    // The flag is captured by reference, so changing it below makes the same handler let the
    // request through. A failure mustn't be remembered as an empty inventory.
    ChangeAnswer(Protocol::REQUEST_HOUSE_INVEN_LIST, [&](auto&, auto&, auto&) {
        if (refuses) throw Refused{ResultCode::NOT_VALUE};
    });
    EXPECT_THAT(Owned(), IsEmpty());
    refuses = false;
    EXPECT_THAT(Owned(), ElementsAre(Chair));
}

TEST_F(FurnitureTest, ReceivedFurnitureJoinsTheInventory) {
    Move({Chair});
    // The inventory is loaded before the gift arrives, so the last check is about a list the
    // client already had.
    EXPECT_THAT(Owned(), ElementsAre(Chair));
    Record gained;
    OnServer([&](::User& user) { gained = Pay(user, {GiftData(E_GIFT_TYPE::FURNI_ITEM, Rug, 1)})->GetGSObject(0); });
    const auto goods = AccountDataManager::GainGoods(gained);
    EXPECT_EQ(goods->GetName(), "Woven Rug");
    EXPECT_THAT(Owned(), ElementsAre(Chair, Rug));
}

TEST_F(FurnitureTest, ServerAcceptsAWholeLayoutOrNothing) {
    Move({Chair, Rug});
    Owned();
    const auto& all = *Mine().furnitureInvenDataList;
    // The first number is an index into the loaded inventory. The casts matter, because the types
    // of the values are part of the message: shorts for the cell and a byte for the layer.
    const auto place = [&](int piece, int x, int y, HousingLayerType layer) {
        return GSDataWrapper(Keys({{"1", all[piece]->seq},
                                   {"2", static_cast<int16_t>(x)},
                                   {"3", static_cast<int16_t>(y)},
                                   {"4", static_cast<uint8_t>(layer)}}));
    };
    const auto batch = [&](std::vector<GSDataWrapper> added) {
        return Keys({{"1", std::vector<int64_t>()},
                     {"2", std::make_shared<GSArray>()},
                     {"3", std::make_shared<GSArray>(std::move(added))}});
    };
    using enum HousingLayerType;
    // Each wrong place goes together with a correct one for the chair. The rug doesn't belong on
    // MidFloor, row 52 is row 20 of a floor that doesn't exist, and column 90 is outside the
    // house.
    for (const auto& wrong : {place(1, 20, 22, MidFloor), place(1, 20, 32 + 20, HousingLayerType::Rug),
                              place(1, 90, 20, HousingLayerType::Rug)})
        Ask(Protocol::REQUEST_BATCH_FURNITURE, batch({place(0, 20, 18, MidFloor), wrong}), ResultCode::NOT_VALUE);
    // No points means that the correct chair wasn't placed either.
    OnServer([](::User& user) { EXPECT_EQ(House::Of(user).DecoPoints(), 0); });
    EXPECT_EQ(Ask(Protocol::REQUEST_BATCH_FURNITURE,
                  batch({place(0, 20, 18, MidFloor), place(1, 20, 20, HousingLayerType::Rug)}))
                  ->GetInt("1"),
              70);
    // The chair now stands in the house, and a placed piece can't be sold.
    Ask(Protocol::REQUEST_SELL_FURNITURE, Keys({{"1", std::vector{all[0]->seq}}}), ResultCode::NOT_SELL_ITEM);
}

TEST_F(FurnitureTest, ShopSellsTheHouseBeforeFurniture) {
    Join({.level = 30, .gold = 5000});
    const auto buy = [](int goods, int currency, int price) {
        return Keys({{"1", goods}, {"2", currency}, {"3", price}});
    };
    // The order of these requests matters: furniture needs a house, the price sent must be the
    // server's, and a second house is refused.
    Ask(Protocol::REQUEST_BUY_HOUSE_SHOP, buy(2, 4, 200), ResultCode::NOTHING_HOUSE);
    Ask(Protocol::REQUEST_BUY_HOUSE_SHOP, buy(1, 4, 1), ResultCode::NOT_VALUE);
    Ask(Protocol::REQUEST_BUY_HOUSE_SHOP, buy(1, 4, 2000));
    Ask(Protocol::REQUEST_BUY_HOUSE_SHOP, buy(1, 4, 2000), ResultCode::ALREADY_EXISTS);
    EXPECT_EQ(Ask(Protocol::REQUEST_BUY_HOUSE_SHOP, buy(2, 4, 200))->GetGSObject("8")->GetShort("3"), Chair);
    // Only the two successful purchases were paid for: 5000 less 2000 and 200.
    OnServer([](::User& user) { EXPECT_EQ(PlayedBy(user).gold, 2800); });
}

} // namespace
