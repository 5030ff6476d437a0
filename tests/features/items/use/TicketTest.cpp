#include "features/items/use/CommonDetailPresenter.h"
#include "ground/data/tables/items/ItemData_DB.h"
#include "ground/net/Protocol.h"
#include "sample/files/SampleTables.h"
#include "sample/server/items/Wearing.h"
#include "tests/support/FieldTest.h"
#include "user/items/UserItemData.h"
#include "user/slots/CommonSlot.h"

class TicketTest : public FieldTest {
protected:
    static constexpr int Ticket = 3214, IronSword = 1002, Staff = 1011, StrawHat = 2201;
    int Count(int id) { return Own().CharItemInfo.GetUserItemCount(id); }
    /// Returns the slot at this position in the list.
    static Ref<SceneObject> Choice(size_t index) {
        std::vector<Ref<CommonSlot>> slots;
        for (const auto& slot : Scene::FindAll<CommonSlot>())
            if (slot->Object().Parent()->name == "contentContainer") slots.push_back(slot);
        std::ranges::sort(slots, {}, [](const auto& slot) {
            const Vector3 at = slot->Object().LocalPosition();
            return std::pair(-at.y, at.x);
        });
        return index < slots.size() ? &slots[index]->Object() : nullptr;
    }
};

TEST_F(TicketTest, PlayerChoosesOneReward) {
    Join({.job = 2, .level = 10, .items = {{Ticket, 2}}});
    Wait(5);
    const auto use = [&] {
        CommonDetailPresenter::UseConsumableItem(Own().CharItemInfo.GetUserItem(Ticket));
        Wait(0.5);
    };
    use();
    const auto& asked = Watch(Protocol::REQUEST_USE_ITEM);
    // At first the list doesn't contain the staff, as it is for another job.
    Tap(Choice(1));
    Wait(0.5);
    EXPECT_TRUE(Sees("Straw Hat  Can be traded"));
    Picture("ticket-costume");
    Tap(Choice(0));
    Wait(0.5);
    EXPECT_FALSE(Sees("Straw Hat  Can be traded"));
    Picture("ticket-item");
    Tap(Choice(5));
    Wait(0.5);
    EXPECT_TRUE(Sees("Furniture"));
    Picture("ticket-furniture");
    Tap(Choice(0));
    Wait(0.5);
    const int before = Count(IronSword);
    Tap("Choose");
    Wait(0.5);
    EXPECT_EQ(asked.size(), 1u);
    EXPECT_EQ(std::pair(Count(IronSword), Count(Ticket)), std::pair(before + 1, 1));

    Wait(4);
    use();
    Tap("Only what I can wear");
    Wait(0.2);
    Tap(Choice(2));
    Wait(0.3);
    Tap("Choose");
    Wait(0.5);
    EXPECT_EQ(std::pair(Count(Staff), Count(Ticket)), std::pair(1, 0));
}

TEST_F(TicketTest, TicketOffersAWeaponForEachJob) {
    Join();
    std::vector<int> offered;
    Protocol::REQUEST_TICKET_CHOICE_LIST->Send(Keys({{"1", Ticket}}), [&](bool, const auto& reply, const ResultCode*) {
        for (const GSDataWrapper& each : *reply->GetGSArray("1")) offered.push_back(each.GetGSObject()->GetInt("2"));
    });
    Settle();
    for (int job = 1; job <= 12; job++)
        EXPECT_TRUE(std::ranges::any_of(offered, [&](int id) {
            const ItemData_DB* item = SampleTable<&ItemData_DB::item_id>("ItemData").Find(id);
            return item && item->item_type <= 12 && SuitsJob(JobBaseType{item->item_job}, JobBaseType(job));
        })) << job;
}
