#include "ground/data/tables/quests/QuestData.h"
#include "tests/support/FieldTest.h"
#include "user/items/UserItemData.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/CustomUtilsBag.h"
#include "user/slots/MaterialSlotViewStrategy.h"

using testing::ElementsAre, testing::IsEmpty, testing::Pair;

namespace {

constexpr int Sword = 1002, Jelly = 4001, Twig = 4002;

struct MaterialNeed final : IMatSlotInfo {
    int index = 0, itemId = 0, count = 0; // itemId is 0 for a group of items
    std::shared_ptr<UserItemData> chosen;
    bool IsGroup() const override { return itemId == 0; }
    int Index() const override { return index; }
    std::shared_ptr<UserItemData> SelectedItem() const override { return chosen; }
    int ItemID() const override { return itemId; }
    int RequireCount() const override { return count; }
};

class BagChecksTest : public FieldTest {
protected:
    static Ref<CommonSlot> SlotOf(int index, int itemId, int count, std::shared_ptr<UserItemData> chosen = {}) {
        const auto material = std::make_shared<MaterialNeed>();
        material->index = index;
        material->itemId = itemId;
        material->count = count;
        material->chosen = chosen;
        const auto holder = SceneObject::Create("slot");
        holder->SetActive(false);
        const auto slot = holder->Add<CommonSlot>();
        slot->m_ShowableData = std::make_shared<MaterialSlotViewStrategy>(MakeData::MaterialInfo(Jelly, 1, 0),
                                                                          std::shared_ptr<IMatSlotInfo>(material));
        return slot;
    }
    static CustomUtils::GatheredMats Gather(const std::vector<Ref<CommonSlot>>& slots) {
        return CustomUtils::GetMatsFromInven({slots.size(), MakeData::MaterialInfo(0, 0, 0)}, {}, slots);
    }
};

TEST_F(BagChecksTest, EachRewardNeedsASlot) {
    Join();
    Own().inven_count -= static_cast<int16_t>(Own().EmptyInventorySlotCount() - 1);
    QuestData quest{.reward_gold = 5, .reward_type_1 = 2, .reward_type_3 = 4, .reward_count_1 = 99};
    EXPECT_TRUE(CustomUtils::CheckInventoryCanReceiveReward(&quest));
    quest.reward_type_2 = 2;
    EXPECT_FALSE(CustomUtils::CheckInventoryCanReceiveReward(&quest, [this] { heard.push_back("told"); }));
    WaitFor("no room");
    Tap("OK");
    EXPECT_THAT(Heard(), ElementsAre("told"));
    Own().inven_count -= 5;
    quest = {.reward_type_1 = 4};
    EXPECT_TRUE(CustomUtils::CheckInventoryCanReceiveReward(&quest));
}

TEST_F(BagChecksTest, MaterialsComeFromSmallestStacksAndMissingOnesAreSkipped) {
    Join({.items = {{Jelly, 998}, {Jelly, 2}, {Sword}}});
    const auto stacks = Own().CharItemInfo.GetUserItems(Jelly);
    const auto sword = Own().CharItemInfo.GetUserItem(Sword);
    ASSERT_EQ(stacks.size(), 2);
    auto mats = Gather({SlotOf(0, Jelly, 5), SlotOf(4, 0, 1, sword)});
    EXPECT_TRUE(mats.result);
    EXPECT_THAT(mats.tempKeys, ElementsAre(stacks[1]->m_nNo, stacks[0]->m_nNo));
    EXPECT_THAT(mats.counts, ElementsAre(2, 3));
    EXPECT_THAT(mats.poolItemKeys, ElementsAre(Pair(4, sword->m_nNo)));
    for (const auto& missing : {SlotOf(0, Twig, 1), SlotOf(0, 0, 1)}) {
        mats = Gather({missing, SlotOf(1, Jelly, 1)});
        EXPECT_FALSE(mats.result);
        EXPECT_THAT(mats.counts, ElementsAre(1));
    }
    EXPECT_THAT(CustomUtils::FilterUserItem({stacks[0], sword}, {sword->m_Data->m_eItemType()}), ElementsAre(sword));
}

TEST_F(BagChecksTest, LockedItemsArentUsedAsMaterials) {
    Join({.items = {{Jelly, 6}}});
    MakeData recipe{};
    recipe.materialInfos.emplace_back(Jelly, 2, 0);
    EXPECT_TRUE(CustomUtils::CheckCanCraftFinally(recipe, 3));
    EXPECT_FALSE(CustomUtils::CheckCanCraftFinally(recipe, 4));
    Own().CharItemInfo.GetUserItem(Jelly)->SetLocked(true);
    EXPECT_FALSE(CustomUtils::CheckCanCraftFinally(recipe, 1));
}

} // namespace
