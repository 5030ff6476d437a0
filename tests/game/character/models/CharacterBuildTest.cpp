#include "engine/Layers.h"
#include "engine/Scene.h"
#include "game/character/model/Dye.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/tables/monsters/GlobalMobData.h"
#include "tests/game/character/models/FigureWorld.h"
#include "tests/support/ground/LoggedErrors.h"

using testing::ElementsAre;

namespace {

struct CharacterBuildTest : FigureWorld {
    std::shared_ptr<UserCharacterData> person = Person();
    Ref<SceneObject> holder = SceneObject::Create("holder");
    Ref<CharacterGenerator> generator = CharacterGenerator::Instance();
    std::vector<Build> built;

    void Request() {
        generator->CreateCharacterAsync(person, holder, {1, 2, 3}, [this](Build each) { built.push_back(each); });
    }
    void WaitUntil(const std::function<bool()>& condition) {
        for (int i = 0; i < 100000 && !condition(); i++) Frame();
        ASSERT_TRUE(condition());
    }
    void Finish() { WaitUntil([&] { return !generator->IsBuilding(person->CID); }); }
    static size_t Bodies() { return Scene::FindAll<Animation>().size(); }
    static std::string Held(const Ref<SceneObject>& item) {
        return item ? item->name + " at " + item->Parent()->name + (item->LocalScale().x < 0 ? " mirrored" : "") : "";
    }
};

TEST_F(CharacterBuildTest, SyncAndAsyncBuildsGiveTheSameModel) {
    person->SetCostume_Cape(32);
    person->SetCostume_Helmet(1);
    person->SetSecondaryWeapon(1201);
    built.push_back(generator->CreateCharacter(*person, holder, {1, 2, 3}));
    Request();
    Finish();
    ASSERT_EQ(built.size(), 2u);
    for (const Build& build : built) {
        const auto model = build->characterModel;
        EXPECT_EQ(model->Parent(), holder);
        EXPECT_EQ(model->LocalPosition(), (Vector3{1, 2, 3}));
        EXPECT_EQ(model->LocalScale(), (Vector3{1, 1, 1}));
        EXPECT_NEAR(model->LocalRotation().EulerAngles().y, 180, 0.1);
        for (const SceneObject* each : model->Tree(true)) EXPECT_EQ(each->layer, Layers::ByName("3DObjects"));
        const Materials& body = build->characterSkinnedMeshRenderer->SharedMaterials();
        EXPECT_THAT(body, ElementsAre(build->upperBodyMaterials.at(0), build->lowerBodyMaterials.at(0),
                                      build->hairMaterials.at(0), build->capeMaterials.at(0)));
        EXPECT_EQ(build->characterMaterials.size(), 8u); // also includes the head, hat, sword and shield
        EXPECT_EQ(Held(build->helmet), "Hat_Straw at Bip001 HeadNub");
        EXPECT_EQ(Held(build->secondaryWeapon), "Shield_Plank at Shd_Dummy");
        EXPECT_EQ(build->facialExpressions[0]->name, "Face_Plain_M");
        EXPECT_EQ(build->facialExpressions[2]->name, "Face_Plain_M_4_Damage");
        EXPECT_EQ(build->facialExpressions[7]->name, "Face_Plain_M_6_Smile");
    }
    EXPECT_NE(built[0]->headMaterial, built[1]->headMaterial);
}

TEST_F(CharacterBuildTest, NewCharactersOfAllJobsHaveFaceHairAndWeapon) {
    std::set<std::string> faces, coats;
    for (int job = 1; job <= 12; job++) {
        const UserCharacterData fresh(JobBaseType{job}, job % 2 ? GenderType::MALE : GenderType::FEMALE);
        const Build build = Make(fresh);
        ASSERT_TRUE(build) << job;
        faces.insert(build->face->name);
        coats.insert(build->characterModel->name);
        EXPECT_EQ(build->hairMaterials.size(), 1u);
        EXPECT_EQ(static_cast<bool>(build->primaryWeapon), fresh.PrimaryWeapon() != 0);
    }
    EXPECT_EQ(faces.size(), 8u) << "a male and a female face for each of the four first jobs";
    EXPECT_EQ(coats.size(), 8u);
}

TEST_F(CharacterBuildTest, RestartedOrCancelledBuildLeavesNoObjects) {
    Request();
    WaitUntil([] { return Bodies() == 1; });
    Request();
    Finish();
    ASSERT_EQ(built.size(), 1u);
    Frame();
    EXPECT_EQ(Bodies(), 1u);
    EXPECT_EQ(built[0]->characterMaterials.size(), 5u);

    Request();
    WaitUntil([] { return Bodies() == 2; });
    generator->CancelCreateCharacter(person->CID);
    Request();
    DestroyNow(holder); // also destroys the first model
    Finish();
    EXPECT_EQ(built.size(), 1u);
    EXPECT_EQ(Bodies(), 0u);
    EXPECT_TRUE(built[0]->characterMaterials.empty());
}

TEST_F(CharacterBuildTest, MissingTemplatesEndTheBuildWithoutAModel) {
    BundlePatchManager::Instance()->AssetBundle_Unload(AssetBundleGroupName::PublicPlayerCostume);
    EXPECT_FALSE(Make(*person));
    ExpectError("Cannot build character 7");
    Request();
    Finish();
    EXPECT_TRUE(built.empty());
    EXPECT_EQ(Bodies(), 0u);
}

TEST_F(CharacterBuildTest, WingsAttachToTheSpineAndOtherCapesAreMerged) {
    using enum CharacterGenerator::CapeKind;
    for (const auto& [id, kind] : {std::pair{35999, Ordinary}, {36000, Wing}, {36499, Wing}, {36500, Ordinary},
                                   {36501, BackEffect}, {36999, BackEffect}, {37000, Ordinary}})
        EXPECT_EQ(CharacterGenerator::KindOfCape(id), kind) << id;
    person->SetCostume_Cape(34);
    const Build build = Make(*person);
    EXPECT_EQ(Held(build->cape), "Wing_Feather at Bip001 Spine1");
    EXPECT_EQ(build->capeMaterials.size(), 1u);
    EXPECT_EQ(build->characterSkinnedMeshRenderer->SharedMaterials().size(), 3u);
}

TEST_F(CharacterBuildTest, WeaponsAttachToTheCorrectHandsAndReplaceOldOnes) {
    using enum WeaponType;
    const struct {
        WeaponType type;
        int primary, second, costume;
        std::string right, left;
    } cases[] = {
        {Gun, 1027, 0, 0, "Gun_Brass at Bip001 Prop1", "Gun_Brass at Bip001 Prop2 mirrored"},
        {DualBlade, 1025, 0, 0, "Twinblade_R at Bip001 Prop1", "Twinblade_L at Bip001 Prop2 mirrored"},
        {Bow, 1004, 1201, 0, "Bow_Hunter at Bip001 Prop1", ""},
        {OHS, 1001, 1201, 2226, "Sword_Crystal at Bip001 Prop1", "Sword_Crystal_S at Shd_Dummy"},
        {Staff, 1003, 0, 0, "Staff_Willow at Bip001 Prop1", ""},
        {None, 0, 1201, 0, "", "Shield_Plank at Shd_Dummy"},
    };
    const Build build = Make(*person);
    for (const auto& c : cases) {
        CharacterGenerator::AddWeapon(build, c.type, c.primary, c.second, c.costume);
        EXPECT_EQ(Held(build->primaryWeapon), c.right);
        EXPECT_EQ(Held(build->secondaryWeapon), c.left);
        EXPECT_EQ(build->characterMaterials.size(), 4u + !c.right.empty() + !c.left.empty());
        EXPECT_EQ(build->characterModel->GetAllInChildren<ModelRenderer>().size(), build->weaponMaterials.size() + 2);
        if (c.primary == 0) continue;
        Ref<SceneObject> right, left;
        CharacterGenerator::CreateWeapon(build->characterModel, c.type, c.primary, c.second, c.costume, false, {},
                                         right, left);
        EXPECT_EQ(Held(right), c.right);
        EXPECT_EQ(Held(left), c.left);
        DestroyNow(right);
        DestroyNow(left);
    }
    ExpectError("Cannot find primaryWeaponPrefab");
    CharacterGenerator::AddWeapon(build, OHS, 7001, 0, 0);
    EXPECT_FALSE(build->primaryWeapon);
}

TEST_F(CharacterBuildTest, FakeItemsTemporarilyReplaceTheWeapons) {
    person->SetSecondaryWeapon(1201);
    const Build build = Make(*person);
    CharacterGenerator::AddFakeWeapon(build, WeaponType::Gun, 1027, 0);
    EXPECT_EQ(Held(build->GetCurrentSecondaryWeapon()), "Gun_Brass at Bip001 Prop2 mirrored");
    CharacterGenerator::AddFakeTool(build, eGatherType::Fishing, true);
    EXPECT_EQ(Held(build->GetCurrentPrimaryWeapon()), "Etc_002 at Bip001 Prop2");
    EXPECT_FALSE(build->GetCurrentSecondaryWeapon());
    CharacterGenerator::AddFakeTool(build, eGatherType::None, false);
    EXPECT_EQ(build->fakeSupportObject->Parent(), build->characterModel);
    CharacterGenerator::AddFakeTool(build, eGatherType::Herb, false);
    EXPECT_FALSE(build->fakeSupportObject);
    EXPECT_EQ(build->GetCurrentPrimaryWeapon(), build->primaryWeapon);
    EXPECT_EQ(build->GetCurrentSecondaryWeapon(), build->secondaryWeapon);
}

TEST(DyeTest, ColourValueAbove255IsntAValidDye) {
    GlobalMobData record;
    record.ImageResource = "255,0,0/0,0,255";
    EXPECT_TRUE(Dye::Of(&record));
    ExpectError("holds no dye");
    record.ImageResource = "256,0,0/0,0,255";
    EXPECT_FALSE(Dye::Of(&record));
}

TEST_F(CharacterBuildTest, DyeChangesOnlyItsOwnPieceAndCanBeRemoved) {
    Show(100, 110, 100);
    person->SetCostume_Upper_Armor(29);
    const Build build = Make(*person, {0.5f, 0, 0});
    const auto shot = [&] {
        Frame();
        return Screen::Shot();
    };
    const Picture plain = shot();
    person->SetUpperArmorColor(1);
    CharacterGenerator::SetUpperCostumeColor(*person, build);
    const Picture dyed = shot();
    const Color32 chest = dyed.At(51, 41);
    EXPECT_NEAR(chest.r, 228, 3);
    EXPECT_NEAR(chest.b, 68, 3);
    // only the first of these pixels is dyed; the others are the belt, face and hair
    for (const int y : {29, 33, 60, 92}) EXPECT_EQ(dyed.At(50, y) == plain.At(50, y), y != 29) << y;

    person->SetUpperArmorColor(0);
    CharacterGenerator::SetUpperCostumeColor(*person, build);
    EXPECT_TRUE(shot().pixels == plain.pixels);
}

TEST_F(CharacterBuildTest, UnpairedHitEventsBothCheckAndHit) {
    using Names = std::vector<std::string>;
    const std::string check = "CheckHit", hit = "DoHit", both = "CheckAndDoHit";
    const std::pair<Names, Names> cases[] = {{{check, hit, hit}, {check, hit, both}},
                                             {{check, check, hit, "x"}, {check, both, hit, "x"}},
                                             {{hit, hit}, {both, both}},
                                             {{check, hit}, {check, hit}}};
    for (const auto& [before, after] : cases) {
        AnimationClip clip;
        for (const std::string& name : before) clip.AddEvent({name});
        CharacterGenerator::SetAnimationEvents(&clip);
        for (size_t i = 0; i < after.size(); i++) EXPECT_EQ(clip.events[i].functionName, after[i]);
    }
    const auto clip = Clip("Basic_Attack");
    EXPECT_EQ(clip->events.at(1).functionName, both);
    BundlePatchManager::Instance()->AssetBundle_Unload(AssetBundleGroupName::PublicAnimation);
    EXPECT_EQ(Clip("Basic_Attack"), clip);
    BundlePatchManager::Instance()->OnDownloadStartAssetBundles();
    EXPECT_FALSE(Clip("Basic_Attack"));
}

TEST_F(CharacterBuildTest, UnknownNodeNamesFallBackToTheRootOrTheTop) {
    const auto item = SceneObject::Create("item", holder);
    EXPECT_EQ(CustomUtils::CreateChildObjectAtName(item, holder, "nowhere")->Parent(), holder);
    EXPECT_FALSE(CustomUtils::SetChildTransform(item, holder, "nowhere", {1, 0, 0})->Parent());
    EXPECT_EQ(CustomUtils::FindChildByName(holder, "holder"), holder);
}

} // namespace
