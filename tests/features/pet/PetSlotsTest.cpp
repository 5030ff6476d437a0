#include "engine/BoxCollider.h"
#include "engine/Template.h"
#include "engine/models/Animation.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/pet/book/PetViewSlot.h"
#include "game/pets/PetManager.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/Templates.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"
#include "ground/ui/widgets/lists/SlotPoolManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "tests/support/ground/ChangedWorld.h"
#include "tests/support/ground/Player.h"
#include "user/pets/UserPetData.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/PetProfileSlot.h"
#include "user/slots/PetSlot.h"

using testing::ElementsAre, testing::FieldsAre, testing::IsEmpty, testing::Pair, testing::Field;

namespace {

class PetSlotsTest : public ::Playing<ChangedWorld> {
protected:
    PetSlotsTest() {
        OrvaneUIManager::Instance()->g_bCanLoad = true;
        const Json json = Json::Parse(R"({"like": "Kit/YesPopup", "$width": 700, "$title": 260101, "OrvaneUIPopup": {},
            "children": {"Sheet": {"Kit2dSlicedSprite": {"sprite": "well", "size": [680, 300]}}}})");
        const auto window = Instantiate(Ref(BuildTemplate(json, "Sample")))->Get<OrvaneUIControl>();
        window->UIType = UIControlType::WINDOW_ITEM;
        window->Init(nullptr, true);
        for (SceneObject* each : window->Object().Tree(true))
            if (each->name == "Sheet" && each->ChildCount() == 0) sheet = each;
    }
    static const PetGameData* Kind(int id) { return PetDataManager::Instance()->GetPetDataByID(id); }
    /// Positions are in pixels from the middle of the sheet.
    Ref<SceneObject> Place(Ref<SceneObject> made, float x, float y) {
        made->SetParent(sheet, false);
        made->SetLocalPosition({x / 7.5f, y / 7.5f, -2});
        return made;
    }
    Ref<PetViewSlot> View(int id, float x) {
        const auto slot =
            BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(AssetBundleGroupName::PublicUI, "PetViewSlot");
        const auto view = Place(Instantiate(slot, sheet), x, -50)->Get<PetViewSlot>();
        view->Show(std::make_shared<UserPetData>(0, id));
        return view;
    }
    Ref<SceneObject> sheet;
};

TEST_F(PetSlotsTest, EachKindOfSlotShowsAPet) {
    std::vector<Ref<PetSlot>> slots;
    for (const int id : {9001, 9004, 9013, 9021}) {
        const float x = -290 + 80 * static_cast<float>(slots.size());
        slots.push_back(Place(Instantiate(Constants::PetSlotTemplate(), sheet), x, 105)->Get<PetSlot>());
        slots.back()->Init(Kind(id));
    }
    int touched = 0;
    slots[1]->Init(Kind(9004), [&](const PetGameData* pet) { touched = pet->m_nId; });
    Tap(slots[1]);
    EXPECT_EQ(touched, 9004);
    slots[2]->SetActivateSelectObj(true);
    slots[3]->SetActivateSelectObj(true);
    slots[3]->SetActivateSelectObj(false);
    EXPECT_THAT(std::pair(slots[2]->Select->ActiveSelf(), slots[3]->Select->ActiveSelf()), Pair(true, false));
    EXPECT_FALSE(slots[0]->Enchant->Object().ActiveSelf()) << "its skill has level 0";

    for (const bool grade : {false, true}) {
        const auto slot = SlotPoolManager::Instance()->GetInstance(CommonSlotTemplate());
        slot->Init(CommonSlot::Showable(std::make_shared<PetProfileSlot>(*Kind(9041), grade)));
        Place(&slot->Object(), grade ? 130 : 50, 105);
    }

    const auto cinder = View(9016, -240), missing = View(77, 80), none = View(9001, 240);
    View(9041, -80);
    none->Show(nullptr);
    std::string name;
    cinder->TouchPetViewSlotEvent.Add(nullptr, [&](const std::string& slot, const auto&) { name = slot; });
    Tap(cinder);
    EXPECT_EQ(name, "PetViewSlot");
    EXPECT_EQ(missing->ViewSlot->ChildCount(), 1) << "pet 1 is shown instead of an unknown one";
    EXPECT_EQ(none->ViewSlot->ChildCount(), 0);
    Wait(0.3);
    Picture("pet_slots");

    slots[0]->Init(nullptr);
    EXPECT_FALSE(slots[0]->SlotBackground->Object().ActiveSelf());
}

TEST_F(PetSlotsTest, PreviewsPlayTheirIdleAnimation) {
    const auto pip = PetManager::loadPetPrefabOnUI(9001, sheet, {20, 20, 20}, 150);
    EXPECT_FLOAT_EQ(pip->LocalScale().x, 16) << "the kind's own size is applied";
    EXPECT_TRUE(pip->GetInChildren<Animation>()->IsPlaying("Idle"));
    EXPECT_FALSE(pip->GetInChildren<BoxCollider>()->Enabled());
    const auto idle = pip->GetInChildren<Animation>()->State("Idle");
    pip->SetActive(false);
    Wait(0.1);
    pip->SetActive(true);
    const float before = idle->time;
    Wait(0.1);
    EXPECT_NE(idle->time, before) << "the animation must continue when its window is shown again";
    const auto slime = PetManager::loadMonsterPrefabOnUI(5003, sheet, {20, 20, 20}, 150);
    EXPECT_TRUE(slime->GetInChildren<Animation>()->IsPlaying("Idle"));
    EXPECT_FALSE(PetManager::loadPetPrefabOnUI(77, sheet, {1, 1, 1}, 0));
    EXPECT_FALSE(PetManager::loadMonsterPrefabOnUI(77, sheet, {1, 1, 1}, 0));

    Change(OrvaneDataManager::petDataManager, "UPDATE PetBookData SET monster_id = 5002 WHERE pet_id = 9001");
    EXPECT_EQ(PetManager::loadPetPrefabOnUI(9001, sheet, {1, 1, 1}, 0)->name, "810000101") << "no pet has this model";
}

} // namespace
