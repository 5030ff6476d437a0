#pragma once
#include "sample/server/account/Belongings.h"
#include "tests/game/quest/QuestWorld.h"
#include "user/items/UserItemData.h"

/// A player who crafts items.
class MakingTest : public QuestWorld {
protected:
    static constexpr int Harl = 7003, Mira = 7001, IronSword = 1002, Cap = 2001, Ring = 2101, Potion = 3001,
                         Jelly = 4001, Twig = 4002, Ore = 4003;
    void Visit(int npc) {
        Wait(5); // until the map's name has disappeared
        OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_ITEM_CRAFT_EQUIP, npc);
        Wait(0.5);
    }
    int Count(int id) { return Own().CharItemInfo.GetUserItemCount(id); }
    void ExpectTheSameOnTheServer() {
        OnServer([&](::User& user) {
            EXPECT_EQ(PlayedBy(user).gold, Own().Gold());
            EXPECT_EQ(Belongings::Of(user).mileage, AccountDataManager::Instance()->Mileage());
            for (const OwnedItem& item : PlayedBy(user).items) {
                const auto mirrored = Own().CharItemInfo.GetUserItemByTempKey(item.serial);
                ASSERT_TRUE(mirrored) << item.id;
                EXPECT_EQ(mirrored->m_nItemCount, item.count);
            }
            EXPECT_EQ(PlayedBy(user).items.size(), Own().CharItemInfo.UserItemList().size());
        });
    }
};
