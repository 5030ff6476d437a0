/*
 * Plays the animation and the comparison window that go with improving things, and checks both the
 * picture and the moment at which callbacks run. The animation tests share a window with slots and
 * a counter, which has to rise by exactly one whether the animation runs out, is skipped or is
 * closed. The weapon tests open a popup for a pet and an item and collect the answers as words in
 * one string, so that their order is checked too.
 */
#include "engine/Template.h"
#include "features/items/EffectWindows.h"
#include "features/items/improve/OptionChangeShowingUI.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/popups/CommonPopupRequests.h"
#include "tests/support/ground/Player.h"
#include "user/items/UserItemData.h"
#include "user/pets/UserPetData.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/lists/SlotGrid.h"

using enum UpgradeUIEffect::eUpgradeFXStyle;

namespace {

/// A window with a target slot above five material slots.
struct ImprovementShowTest : Playing<SampleWorld> {
    ImprovementShowTest() {
        const auto request = std::make_shared<CommonPopup_Yes_Normal>("Improve");
        const auto window = OrvaneUIManager::OpenUIControl(UIControlType::COMMON_POPUP_YES_NORMAL, request);
        const auto place = [&](Vector3 pixels, int item) {
            const auto slot = TakeCommonSlot();
            slot->SetParent(&window->Object());
            // Positions are written in pixels and divided by 7.5 to get the window's local units,
            // so 110 pixels become about 14.7.
            slot->Object().SetLocalPosition(pixels / 7.5f);
            slot->Init(ItemDataManager::Instance()->GetItemData(item));
            return slot;
        };
        target = place({0, 110, -30}, 1001);
        // The slots stand 80 pixels apart, from -160 to 160, with the middle one below the target.
        for (int i = 0; i < 5; ++i) materials.push_back(place({-160.f + i * 80, -110, -30}, 1001));
        Wait(0.5);
    }
    const std::vector<std::string> Covered{"YesButton", "CommonSlotUI"}; // the animation covers these nodes on purpose
    Ref<CommonSlot> target;
    std::vector<Ref<CommonSlot>> materials;
    int ended = 0;
};

TEST_F(ImprovementShowTest, AnimationEndsBeforeTheActionRunsOnce) {
    // Has to be read before the animation starts, because that changes the target's depth and must
    // put it back exactly.
    const float depth = target->Object().Position().z;
    EffectWindows::CreateUpgradeUI(&target->Object(), materials, 3, Material_FX_YELLOW, [&] { ++ended; });
    EXPECT_TRUE(OrvaneUIManager::CheckUIControl(UIControlType::UIEFFECT_POPUP_UPGRADE));
    Wait(0.1);
    Picture("improve-tails", Covered);
    // Three of the five materials are used: index 2 is the last blocked slot and index 3 the first
    // that stays free.
    EXPECT_TRUE(materials[2]->m_btnSlot->IsBlocked());
    EXPECT_FALSE(materials[3]->m_btnSlot->IsBlocked());
    EXPECT_LT(target->Object().Position().z, depth);
    Wait(0.1);
    Picture("improve-explosion", Covered);
    EXPECT_EQ(ended, 0);
    Wait(1);
    EXPECT_EQ(ended, 1);
    EXPECT_FALSE(OrvaneUIManager::CheckUIControl(UIControlType::UIEFFECT_POPUP_UPGRADE));
    EXPECT_FALSE(materials[2]->m_btnSlot->IsBlocked());
    EXPECT_EQ(target->Object().Position().z, depth);
}

TEST_F(ImprovementShowTest, BackKeyEndsTheAnimationImmediately) {
    EffectWindows::CreateUpgradeUI(&target->Object(), [&] { ++ended; });
    Wait(0.2);
    Picture("improve-target-only", Covered);
    Back();
    // Checked without a wait in between, so the callback has to run within the key press itself.
    EXPECT_EQ(ended, 1);
    EXPECT_FALSE(OrvaneUIManager::CheckUIControl(UIControlType::UIEFFECT_POPUP_UPGRADE));
    // Longer than a whole animation takes, so a timer left running would show up as a second call.
    Wait(2);
    EXPECT_EQ(ended, 1);
}

TEST_F(ImprovementShowTest, EndsWithoutMaterialsOrTarget) {
    EffectWindows::CreateUpgradeUI(&target->Object(), {}, 0, Material_FX_BLUE, [&] { ++ended; });
    // The target disappears while the animation still refers to it; the caller must be told all
    // the same.
    Destroy(&target->Object());
    Wait(1.5);
    EXPECT_EQ(ended, 1);

    // Here there is no target from the start, and the window is closed at once. The counter goes
    // on from 1 to 2.
    EffectWindows::CreateUpgradeUI(nullptr, materials, 5, Material_FX_BLUE, [&] { ++ended; })->Close();
    Wait(0);
    EXPECT_EQ(ended, 2);
}

TEST_F(ImprovementShowTest, DestroyingTheWindowEndsTheAnimation) {
    // Destroying the window goes past Close, yet the manager must no longer report it as open.
    DestroyNow(&EffectWindows::CreateUpgradeUI(&target->Object(), [&] { ++ended; })->Object());
    EXPECT_FALSE(OrvaneUIManager::CheckUIControl(UIControlType::UIEFFECT_POPUP_UPGRADE));
}

struct PetWeaponChangeTest : Playing<SampleWorld> {
    PetWeaponChangeTest() { OrvaneUIManager::Instance()->g_bCanLoad = true; } // as if the download was complete
    void Compare() {
        // The chosen item is compared by pointer: only the very object that was passed in counts
        // as "ok".
        const auto request = std::make_shared<Game_Popup_ItemOptionChange>(
            pet, item, [this](auto chosen) { heard += chosen == item ? "ok " : "other "; },
            [this] { heard += "close "; });
        OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_SHOWOPTIONCHANGE, request);
        Wait(0.3);
    }
    // Init comes last so that it runs on the new option.
    void SetOption(int16_t id, uint8_t roll) {
        item->m_BasicOptionDataList[0].m_nOptionIndex = id;
        item->m_BasicOptionDataList[0].m_nValue = roll;
        item->Init();
    }
    const std::shared_ptr<UserPetData> pet = std::make_shared<UserPetData>(0, 9001);
    const std::shared_ptr<UserItemData> item =
        std::make_shared<UserItemData>(ItemDataManager::Instance()->GetItemData(1001));
    std::string heard;
};

TEST_F(PetWeaponChangeTest, OldAndNewWeaponAreCompared) {
    // Read before the option is set, so the expected text is the weapon's figure without it.
    const auto attack = std::to_string(item->m_nAverageDamageOrDefence());
    SetOption(1501, 5);
    Compare();
    Picture("pet-weapon-first");
    // The pet carries no weapon yet, so there is no earlier side to compare with.
    EXPECT_FALSE(Sees("before") || CanTap("attackTextIcon2"));
    EXPECT_EQ(Read("attackText2"), "Attack " + attack);
    Tap("YesButton");

    pet->m_nItemId = 1001;
    // Four digits also show that the text groups thousands.
    pet->m_nItemAttackValue = 9999;
    pet->m_nItemOptionIndex = 1501;
    pet->m_nItemOptionValue = 2;
    Compare();
    Picture("pet-weapon-change");
    EXPECT_EQ(Read("attackText1"), "Attack 9,999");
    Tap("NoButton");
    // The first popup was answered with yes and the second with no, and neither called both
    // callbacks.
    EXPECT_EQ(heard, "ok close ");
}

} // namespace
