#include "engine/Pixels.h"
#include "engine/models/Animation.h"
#include "game/character/model/CharacterAssemblyData.h"
#include "game/character/model/CharacterGenerator.h"
#include "game/character/model/animation/AnimationHit.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/UIInputManager.h"
#include "game/character/player/movement/PlayerMovementSetting.h"
#include "game/world/stage/StageMapCamera.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/tables/monsters/GlobalMobData.h"
#include "tests/game/character/combat/Sparring.h"

using testing::ElementsAre, testing::IsEmpty, testing::Pair, testing::SizeIs;

namespace {

class CharacterRootTest : public Sparring {
protected:
    static CharacterManager& Characters() { return *CharacterManager::Instance(); }
    static size_t Models() { return Scene::FindAll<AnimationHit>().size(); }
    /// The ids of the basic attacks, with the jump attack first. Each must have its combo step's number, and the model
    /// must have its clip.
    static Ids BasicAttacks(const PlayerCharacterInit& who) {
        auto attacks = who.basicCombos;
        if (who.jumpAttack) attacks.insert(attacks.begin(), who.jumpAttack);
        Ids ids;
        for (const auto& attack : attacks) {
            EXPECT_EQ(attack->normalAttackID, std::ssize(ids));
            EXPECT_TRUE(who.charAssemblyData->characterAnimation->State(attack->mobData->Sequence));
            ids.push_back(attack->skillData->skill_id);
        }
        return ids;
    }
    void UntilBuilt(int cid) { ASSERT_TRUE(UntilInNoTime([=] { return Seen(cid) && Seen(cid)->CurrentModel(); })); }
    void Touch(const ButtonControllerHandler& button) { TapAt(button.RootObject()->Position().XY() * PixelsPerUnit); }

    static constexpr int Sword = 1001, Staff = 1003;
};

TEST_F(CharacterRootTest, AttacksAndClipsFollowWeaponAndJob) {
    Enter();
    EXPECT_THAT(BasicAttacks(Me()), ElementsAre(111, 112, 113, 114));
    Own().SetPrimaryWeapon(Staff);
    EXPECT_THAT(BasicAttacks(Me()), ElementsAre(141, 142, 143, 144));
    Own().SetJob(JobBaseType::TEMPLEKNIGHT);
    Own().SetPrimaryWeapon(Sword);
    EXPECT_THAT(BasicAttacks(Me()), ElementsAre(111, 112, 113, 114, 115));

    Own().SetPrimaryWeapon(0);
    EXPECT_THAT(BasicAttacks(Me()), IsEmpty());
    EXPECT_FALSE(Me().charAssemblyData->primaryWeapon);
    Touch(UIInputManager::Instance()->attackButton);
    WaitFor(264047);
}

TEST_F(CharacterRootTest, WeaponCostumeKeepsItsDyeOnAnotherWeapon) {
    Enter();
    Own().SetCostume_Weapon(33);
    Own().SetWeaponColor(2);
    Own().SetPrimaryWeapon(1002);
    EXPECT_EQ(Me().charAssemblyData->weaponMaterials.at(0)->shader, CharacterGenerator::ColorizeAlpha2Shader());
}

TEST_F(CharacterRootTest, NewHairstyleBuildsOneModelAndKeepsCooldowns) {
    Enter();
    const auto& skill = UIInputManager::Instance()->skillButton[UIInputManager::PetSkills];
    Touch(skill);
    Wait(1.5);
    ASSERT_TRUE(Arms().IsJobSkillCoolTime(0));
    const double ready = Arms().GetJobSkillCoolTime(0);
    const auto old = Me().CurrentModel();
    const size_t models = Models();
    Own().SetHair(Own().Hair() + 1);
    Wait(0.1);
    EXPECT_TRUE(Me().CurrentModel() && !old);
    EXPECT_EQ(Models(), models);
    EXPECT_NEAR(Arms().GetJobSkillCoolTime(0), ready, 0.01f);
    EXPECT_THAT(BasicAttacks(Me()), SizeIs(4));
    Touch(skill);
    Wait(0.5);
    EXPECT_FALSE(Sees(261886)) << "the button shows the remaining seconds instead";
    Wait(4);
    Me().playerHealth->SetEnergy(0);
    Touch(skill);
    WaitFor("You don't have enough FP.");
}

TEST_F(CharacterRootTest, EquipmentChangedWhileAModelLoadsIsShown) {
    Enter();
    const size_t alone = Models();
    const FieldBot isa(server, {.name = "Isa", .job = 3, .gender = 2, .x = 900, .y = 800});
    ASSERT_TRUE(UntilInNoTime([&] { return Models() > alone; }));
    PlayerCharacterInit& other = *Seen(isa.cid);
    ASSERT_FALSE(other.CurrentModel()) << "her staff is still loading";
    other.userCharacterData->SetPrimaryWeapon(0);
    other.JobChange();
    UntilBuilt(isa.cid);
    EXPECT_FALSE(other.charAssemblyData->primaryWeapon);
    EXPECT_THAT(BasicAttacks(other), IsEmpty());
    EXPECT_EQ(Models(), alone + 1);

    other.ChangeCostume();
    Characters().RemoveAllCharGameObjects(false);
    Wait(0.5);
    EXPECT_EQ(Models(), alone);
    EXPECT_EQ(std::pair(Characters().CurUserCount(), Characters().GetMaxHP(isa.cid)), std::pair(1, 0));
    EXPECT_TRUE(Characters().MyStats());
}

TEST_F(CharacterRootTest, FakeWeaponTemporarilyHidesTheRealOne) {
    Enter();
    const CharacterAssemblyData& model = *Me().charAssemblyData;
    Me().RequestFakeWeapons(WeaponType::OHS, 0);
    EXPECT_TRUE(!model.fakePrimaryWeapon && model.primaryWeapon->ActiveSelf());
    Me().RequestFakeWeapons(WeaponType::Staff, Staff);
    EXPECT_TRUE(model.fakePrimaryWeapon && !model.primaryWeapon->ActiveSelf());
    Me().RemoveFakeWeapons();
    EXPECT_TRUE(!model.fakePrimaryWeapon && model.primaryWeapon->ActiveSelf());
}

TEST_F(CharacterRootTest, StatChangesKeepTheAutoPlaySpeed) {
    Enter();
    CustomConfig::PlayerMovementSetting()->Speed().AutoForwardSpeed = 5;
    const float& speed = Me().playerMovement->movementValues.baseForwardSpeed;
    Me().playerAI->OnAutoStart(AUTO_TYPE{});
    Characters().CalculateStat();
    EXPECT_EQ(speed, 5);
    Me().playerAI->OnAutoEnd();
    Characters().CalculateStat();
    EXPECT_EQ(speed, 3);
}

TEST_F(CharacterRootTest, CameraFollowsTheArmInBattleOnlyIfEnabled) {
    Enter();
    const auto follows = [] {
        return std::pair(StageMapCamera::Main()->FollowCharacter()->name, StageMapCamera::Main()->FollowOffset().y);
    };
    Me().playerHealth->StartBattleTimer(0);
    EXPECT_THAT(follows(), Pair("Arin", 1));
    Wait(5.1);
    UserGameSettings::SetnAllowAttackShake(1);
    Me().playerHealth->StartBattleTimer(1);
    Wait(5.8);
    EXPECT_THAT(follows(), Pair("Bip001 R UpperArm", 0.3f));
    Wait(0.4);
    EXPECT_THAT(follows(), Pair("Arin", 1));
}

TEST_F(CharacterRootTest, AfterARejoinObjectAndStatsBelongToTheNewData) {
    Join();
    LoseConnection();
    UntilPlaying(101);
    EXPECT_EQ(Me().userCharacterData.get(), &Own());
    const int before = Me().playerHealth->MaxHP();
    Characters().CharacterLevelUp(Own().CID, 5, 0, 0);
    EXPECT_GT(Me().playerHealth->HP(), before);

    Characters().RemoveCharGameObject(Own().CID);
    EXPECT_FALSE(Characters().MyStats());
}

} // namespace
