#include "ground/core/edition/Project.h"
#include "ground/data/tables/constants/BasisDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "tests/features/detail/DetailWorld.h"
#include "tests/user/PlayingCharacter.h"
#include "user/pets/UserPetData.h"

namespace {

class DetailTabsTest : public DetailWorld<PlayingCharacter> {
protected:
    static std::shared_ptr<UserPetData> Pet(int id) {
        return std::make_shared<UserPetData>(1, *PetDataManager::Instance()->GetPetDataByID(id));
    }
    static std::string TabsOf(const char* group) {
        std::string names;
        for (int i = 0; i < Part(group).ChildCount(); i++)
            if (const auto tab = Part(group).Child(i); tab->ActiveInScene()) names += tab->name + " ";
        return names;
    }
};

TEST_F(DetailTabsTest, PetTabsCanBeLocked) {
    const struct {
        const char *limit, *refusal;
        int level;
    } cases[] = {{"-1", "isn't available", 50}, {"30", "level 30", 29}, {"30", nullptr, 30}, {"0", nullptr, 1}};
    for (const auto& each : cases) {
        Change(OrvaneDataManager::basisDataManager,
               "UPDATE BasisData SET data = '" + std::string(each.limit) + "' WHERE id = 123;");
        me->SetLevel(static_cast<int16_t>(each.level));
        Panel().Show(Pet(9001), {}, {});
        Tap("PetTabs/Weapon");
        EXPECT_EQ(Part("petDetailEquipWeapon").ActiveInScene(), !each.refusal);
        EXPECT_EQ(Part("petDetailInfo").ActiveInScene(), !!each.refusal);
        if (!each.refusal) continue;
        WaitFor(each.refusal);
        Tap("OK");
    }
    Tap("PetTabs/Set"); // this tab can't be opened
    EXPECT_TRUE(Part("petDetailEquipWeapon").ActiveInScene());
    WaitFor("isn't available");
}

TEST_F(DetailTabsTest, EachKindOfItemHasItsOwnTabs) {
    Panel().Show(Own(2001), {}, {});
    EXPECT_EQ(TabsOf("EquipmentTabs"), "Details Sockets Set ");
    Panel().Show(Own(Shield), {}, {});
    EXPECT_EQ(TabsOf("EquipmentTabs"), "Details Set ");
    Panel().Show(Own(2201), {}, {});
    EXPECT_EQ(TabsOf("CostumeTabs"), "Details Set ");
    EXPECT_EQ(TabsOf("EquipmentTabs"), "");

    CommonDetailViewSetting usage;
    usage.showUsage = true;
    Panel().Show(Own(2001), usage, {});
    EXPECT_TRUE(Part("item").ActiveInScene());
    Panel().Show(Pet(9001), usage, {});
    EXPECT_FALSE(Part("item").ActiveInScene());
    EXPECT_EQ(Part("m_textName").Get<CustomTextMesh>()->FontColorTop(), Color{});
    EXPECT_EQ(TabsOf("PetTabs"), "Details Weapon Attribute Combo Set ");
    PetGameData unarmed = *Pet(9001)->m_PetData();
    EXPECT_TRUE(unarmed.Can(ContentLockFlag::PetEquipmentEquipable));
}

} // namespace
