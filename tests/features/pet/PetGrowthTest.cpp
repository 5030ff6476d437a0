#include "engine/particles/ParticleSystem.h"
#include "features/items/improve/CommonResultPopup.h"
#include "features/items/improve/UpgradeUIEffect.h"
#include "features/pet/growth/PetFeedingUI.h"
#include "ground/data/tables/skills/SkillData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/files/SampleTables.h"
#include "sample/server/Edition.h"
#include "tests/features/pet/PetWindowTest.h"
#include "tests/support/SameDeeds.h"

using testing::ElementsAre, testing::IsEmpty;

namespace {

class PetGrowthTest : public PetWindowTest {
protected:
    explicit PetGrowthTest(const Start& start = {}) : PetWindowTest(start) { gold = 50000; }
    void Turn(const char* tab) {
        Tap(tab);
        Wait(0.3);
        growth = As<PetGrowthUI>(window->Page(window->State()));
    }
    void Say(const char* question) {
        WaitFor(question);
        Tap("OK");
        Wait(0.3);
    }
    void Grow() {
        Tap("growButton");
        Wait(0.1);
        EXPECT_TRUE(OrvaneUIManager::CheckUIControl(UIControlType::UIEFFECT_POPUP_UPGRADE));
        EXPECT_TRUE(growth->IsBusy()) << "the page must stay busy until the result is shown";
        Wait(2);
        EXPECT_TRUE(OrvaneUIManager::CheckUIControl(UIControlType::GAME_POPUP_COMMONRESULT));
    }
    void ExpectTheSameGrowth() {
        ExpectTheSameOnTheServer();
        OnServer(ExpectSameDeeds);
        OnServer([](::User& user) {
            EXPECT_EQ(PlayedBy(user).gold, OwnData().Gold());
            const auto& all = Belongings::Of(user).pets;
            EXPECT_EQ(all.size(), Pets().UserPetList.size() + Pets().GetUserEquipPetCount());
            for (const OwnedPet& pet : all) {
                const Pet own = pet.cid ? Pets().GetEquipPetDataByPetSeq(pet.serial) : Pets().GetPetBySeq(pet.serial);
                EXPECT_THAT((std::vector<int>{own->m_nId, own->m_nLevelExp, own->m_nSkillId, own->m_nExp_Skill}),
                            ElementsAre(pet.id, pet.exp, pet.skill, pet.skillExp));
            }
        });
    }
    static void SetExp(::User& user, int kind, int16_t exp) {
        for (OwnedPet& pet : Belongings::Of(user).pets)
            if (pet.id == kind) pet.exp = exp;
    }
    ::Ref<PetGrowthUI> growth;
};

TEST_F(PetGrowthTest, PetLevelsUpWithOtherPetsAsMaterial) {
    Enter({9011}, {9001, 9001, 9003, 9031, 9051});
    Choose(9011);
    Turn("LevelUp"); // the chosen pet is taken along to this page
    EXPECT_EQ(growth->Target()->m_nId, 9011);
    Choose(9001);
    EXPECT_EQ(growth->Cost(), 20);
    Choose(9031);
    Say("rare");
    Choose(9051);
    Say("rare");
    EXPECT_THAT(Kinds(growth->Materials()), ElementsAre(9001, 9031, 9051));
    Picture("pet_level_up");
    Wait(4);
    EXPECT_EQ(Read("levelText"), "LV.8") << "the level that the animated gauge has reached";
    Tap(page->listUI->GetItem(growth->Materials()[1]));
    Wait(0.3); // a tap on a chosen material removes it again
    const auto& sent = Watch(Protocol::REQUEST_PET_LEVEL_UP);
    Grow();
    EXPECT_EQ(sent.size(), 1u);
    Picture("pet_level_up_result");
    Tap("OK");
    Wait(0.3);
    EXPECT_EQ(growth->Target()->m_nLevel(), 7);
    EXPECT_THAT(growth->Materials(), IsEmpty());
    ExpectTheSameGrowth();

    const auto glows = [] {
        return std::ranges::count(Scene::FindAll<ParticleSystem>(true), "UI_FX_UpGrade_Select",
                                  [](const auto& each) { return each->Object().Parent()->name; });
    };
    EXPECT_GT(glows(), 0);
    window->Close();
    Wait(0.5);
    EXPECT_EQ(glows(), 0) << "otherwise the effect would appear in the bag, which reuses the slot";
}

TEST_F(PetGrowthTest, ValuableMaterialsAreSparedOrConfirmed) {
    Enter({9003}, {9001, 9001, 9001}, [](::User& user) {
        SetExp(user, 9003, 1800);
        std::vector<OwnedPet*> free;
        for (OwnedPet& pet : Belongings::Of(user).pets)
            if (pet.id == 9001) free.push_back(&pet);
        free[0]->weapon = 5101;
        free[1]->skill = 16002;
    });
    Turn("Evolution");
    Choose(9003);
    Say("taken off");
    ASSERT_EQ(growth->Materials().size(), 2u);
    for (const Pet& used : growth->Materials()) EXPECT_EQ(used->m_nItemId, 0) << "the pet with a weapon must be kept";
    Tap("growButton");
    Say("grown");
    EXPECT_TRUE(OrvaneUIManager::CheckUIControl(UIControlType::UIEFFECT_POPUP_UPGRADE));
}

TEST_F(PetGrowthTest, PetEvolvesWithTheMaterialsItNeeds) {
    Enter({9003}, {9001, 9001, 9001}, [](::User& user) {
        SetExp(user, 9003, 1800);
        Belongings::Of(user).pets.back().exp = 500;
    });
    Turn("Evolution");
    Picture("pet_evolution_empty");
    Choose(9003);
    Say("taken off");
    ASSERT_TRUE(growth->Target());
    EXPECT_THAT(Kinds(growth->Materials()), ElementsAre(9001, 9001));
    EXPECT_EQ(growth->Materials()[1]->m_nLevelExp, 0) << "the pets with the lowest levels are used up";
    Picture("pet_evolution");
    Grow();
    Picture("pet_evolution_result");
    Tap("OK");
    Wait(0.3);
    EXPECT_THAT(Kinds(Pets().UserPetList), testing::UnorderedElementsAre(9001, 9004));
    EXPECT_FALSE(growth->Target());
    ExpectTheSameGrowth();

    Choose(9001);
    Say("grown");
    Tap("growButton");
    Say("level 10"); // the pet's level is too low, so it doesn't grow
    EXPECT_EQ(growth->Target()->m_nId, 9001);
    Tap("extractButton");
    Wait(0.3);
    EXPECT_FALSE(growth->Target());
    Tap("growButton");
    Wait(0.3); // nothing happens, as no pet is chosen
}

TEST_F(PetGrowthTest, PetTranscendsWithAnEqualPet) {
    Enter({}, {9016, 9016, 9051, 9015}, [](::User& user) { SetExp(user, 9016, 26900); });
    Turn("Transcendence");
    Choose(9016);
    EXPECT_THAT(Kinds(page->listUI->Shown()), ElementsAre(9016, 9051));
    Tap("growButton");
    Wait(0.3); // nothing happens, as no material is chosen yet
    EXPECT_FALSE(growth->IsBusy());
    Choose(9051);
    Say("rare");
    Choose(9016);
    Say("grown");
    EXPECT_THAT(Kinds(growth->Materials()), ElementsAre(9016));
    Picture("pet_transcendence");
    const int64_t twin = growth->Materials()[0]->m_nSeq;
    Tap("As found");
    Wait(0.2);
    Tap("Rarest");
    Wait(0.2); // the new order has moved the pet to another slot
    Grow();
    Picture("pet_transcendence_result");
    Tap("OK");
    Wait(0.3);
    EXPECT_FALSE(Pets().GetPetBySeq(twin));
    EXPECT_THAT(Kinds(Pets().UserPetList), testing::UnorderedElementsAre(9017, 9015, 9051));
    ExpectTheSameGrowth();
}

TEST_F(PetGrowthTest, RefusedGrowthChangesNothing) {
    Enter({}, {9001, 9003, 9011});
    Turn("LevelUp");
    Choose(9001);
    Choose(9003);
    OnServer([](::User& user) { PlayedBy(user).gold = 0; });
    Tap("growButton");
    Wait(0.5);
    Picture("pet_growth_refused");
    Back();
    Wait(0.3);
    EXPECT_EQ(Pets().UserPetList.size(), 3u);
    EXPECT_FALSE(growth->IsBusy());
    OnServer([](::User& user) { PlayedBy(user).gold = 50000; });
    Grow();
    EXPECT_TRUE(Sees("Level up!"));
    Tap("OK");
    Wait(0.3);
    Choose(9011);
    Grow();
    EXPECT_TRUE(Sees("Experience gained!")) << "the pet is still at the same level";
}

/// An edition whose prices don't come from the table.
struct FlatPetPricesTest : PetGrowthTest {
    FlatPetPricesTest() : PetGrowthTest(Start{ProjectType::Tessary_KR}) {
        server.Do([](World& world) { world.Of<Edition>().hasFlatPrices = true; });
    }
};

TEST_F(FlatPetPricesTest, GrowthCostsTheShownPrice) {
    Enter({}, {9001, 9003, 9011, 9016, 9051}, [](::User& user) { SetExp(user, 9016, 26900); });
    const struct {
        const char* tab;
        int pet, material, cost;
    } cases[] = {{"LevelUp", 9001, 9003, 400}, {"SkillEnchant", 9001, 9011, 100}, {"Transcendence", 9016, 9051, 4800}};
    for (const auto& [tab, pet, material, cost] : cases) {
        Turn(tab);
        Choose(pet);
        Choose(material);
        if (material == 9051) Say("rare");
        EXPECT_EQ(growth->Cost(), cost) << tab;
        Grow();
        Tap("OK");
        Wait(0.3);
        ExpectTheSameGrowth();
    }
}

struct JapanesePetsTest : PetGrowthTest {
    JapanesePetsTest() : PetGrowthTest(Start{ProjectType::Halden_Japan}) {}
};

TEST_F(JapanesePetsTest, MaterialsOfOtherTiersNeedConfirmation) {
    Enter({}, {9001, 9003, 9002});
    Turn("LevelUp");
    Choose(9001);
    Choose(9003);
    EXPECT_EQ(growth->Materials().size(), 1u);
    Choose(9002);
    Say("rare");
    EXPECT_EQ(growth->Materials().size(), 2u);
}

TEST_F(PetGrowthTest, ExactlyEnoughMaterialImprovesTheSkill) {
    Enter({}, {9003, 9001}, [](::User& user) {
        constexpr int gives = 50; // the experience that a pet of another element gets from this material
        OwnedPet& pet = Belongings::Of(user).pets.back();
        const int needed = SampleTable<&SkillData::skill_id>().Find(pet.skill)->need_upgrade_exp;
        pet.skillExp = static_cast<int16_t>(needed - gives);
    });
    Turn("SkillEnchant");
    Choose(9001);
    Choose(9003);
    Wait(4);
    EXPECT_EQ(Read("gauge"), "0%");
    Picture("pet_skill_just_full");
    Grow();
    Tap("OK");
    Wait(0.3);
    EXPECT_EQ(growth->Target()->m_nSkillLevel(), 1) << "the window has shown this level beforehand";
    EXPECT_EQ(growth->Target()->m_nExp_Skill, 0);
    ExpectTheSameGrowth();
}

TEST_F(PetGrowthTest, SkillImprovesWithOtherPetsAsMaterial) {
    Enter({}, {9001, 9002, 9003, 9041}, [](::User& user) {
        OwnedPet& full = Belongings::Of(user).pets.back(); // with one more point, the skill improves
        full.skillExp = static_cast<int16_t>(SampleTable<&SkillData::skill_id>().Find(full.skill)->need_upgrade_exp);
    });
    Turn("SkillEnchant");
    Picture("pet_skill_empty");
    Choose(9041);
    EXPECT_EQ(Read("gauge"), "100%");
    Tap("extractButton");
    Wait(0.3);
    Choose(9001);
    Choose(9002);
    Choose(9003);
    Picture("pet_skill");
    Grow();
    Tap("OK");
    Wait(0.3);
    EXPECT_EQ(growth->Target()->m_nSkillLevel(), 1);
    ExpectTheSameGrowth();
}

} // namespace
