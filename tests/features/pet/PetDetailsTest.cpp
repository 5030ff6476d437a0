/*
 * Tests the pages that describe one pet: its tabs, the way it gets a weapon and the bonuses of its
 * set. The first two tests choose a pet in the window and read the shown text; the weapon test
 * also compares the damage before and after and looks at the result on the server. The set page is
 * loaded directly and shown in place of the usual details.
 */
#include "engine/Template.h"
#include "features/detail/CommonDetail.h"
#include "features/pet/detail/PetDetailViews.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "tests/features/pet/PetWindowTest.h"
#include "user/items/UserItemData.h"

namespace {

struct PetDetailsTest : PetWindowTest {
    // Gives 5101 an option and leaves 5102 plain, so the weapon list has two entries to choose
    // from.
    static void GiveWeapons(::User& user) {
        OwnedCharacter& owner = Belongings::Of(user).characters.back();
        owner.Give(user.world, 5101).options[0] = {1501, 3};
        owner.Give(user.world, 5102);
    }
};

TEST_F(PetDetailsTest, TabsShowDetailsOfAPet) {
    Enter({9003}, {9001, 9041});
    Choose(9001);
    Picture("pet_detail_info");
    Tap("m_btnSkill");
    Wait(0.2);
    EXPECT_TRUE(Sees("Every 8 s"));
    Picture("pet_detail_skill");
    Tap("m_btnVictim");
    Wait(0.2);
    EXPECT_TRUE(Sees("Strong against"));
    Tap("m_btnSkillDmg_Detail");
    Wait(0.2);
    EXPECT_TRUE(Sees("Its level and grade add"));
    Tap("Attribute");
    Wait(0.2);
    EXPECT_TRUE(Sees("Wind wears earth away"));
    Picture("pet_detail_element");
    Tap("Combo");
    Wait(0.2);
    EXPECT_TRUE(Sees("+2% damage side by side"));
    Picture("pet_detail_combo");
    Choose(9041);
    Tap("Combo");
    Wait(0.2);
    EXPECT_TRUE(Sees("no combo"));
}

TEST_F(PetDetailsTest, PetCanGetAWeapon) {
    Enter({9001}, {9021}, GiveWeapons);
    Choose(9001);
    Tap("Weapon");
    Wait(0.3);
    Picture("pet_detail_unarmed");
    // Taken before the change, since the weapon must add exactly 20.
    const int before = Pets().CurrentUserPetEquipDataList()[0]->m_nTotalDamage();
    Tap("changeButton");
    Wait(0.3);
    // The first weapon in the list is refused because of its grade; the second is 5101, as the
    // server check at the end shows.
    Tap(Target("PetItemListUI/CommonSlotUI").Nth(0));
    Wait(0.2);
    Picture("pet_weapon_list");
    Tap("Equip");
    WaitFor("higher grade");
    Tap("OK");
    Wait(0.3);
    Tap(Target("PetItemListUI/CommonSlotUI").Nth(1));
    Wait(0.2);
    Tap("Equip");
    Wait(0.3);
    Tap("YesButton");
    Wait(0.3);
    WaitFor("can't be taken back"); // this warning appears even if the pet has no weapon yet
    Picture("pet_weapon_question");
    Tap("OK");
    WaitFor("It carries Acorn Bell now");
    Picture("pet_armed_summary");
    Tap("OK");
    Wait(0.3);
    Picture("pet_detail_weapon");
    EXPECT_EQ(Pets().CurrentUserPetEquipDataList()[0]->m_nTotalDamage(), before + 20);
    EXPECT_TRUE(Sees("Change"));
    OnServer([](::User& user) {
        EXPECT_EQ(Belongings::Of(user).pets.front().weapon, 5101);
        // Client and server must hold equally many items after the weapon has gone to the pet.
        EXPECT_EQ(PlayedBy(user).items.size(), OwnData().CharItemInfo.UserItemList().size());
    });
}

TEST_F(PetDetailsTest, SetPageShowsItsBonuses) {
    Enter({9003, 9011}, {9001});
    const auto look =
        BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(AssetBundleGroupName::PublicUI, "Pet_Detail_Set");
    SceneObject& panel = page->infoUI->Object();
    // Hides the usual details before the set page is added to the same panel; the other way round,
    // the page would be hidden too.
    for (int i = 0; i < panel.ChildCount(); i++) panel.Child(i)->SetActive(false);
    const auto set = Instantiate(look, &panel)->Get<Pet_Detail_Set>();
    set->Object().SetLocalPosition({0, 0, -20});
    set->Show(Listed(9001));
    Wait(0.2);
    Picture("pet_detail_set");
    set->Release();
}

} // namespace
