// Pictures of the sample world's models, to be looked at: build/pictures/figures_*.png.
#include "ground/data/tables/constants/CommonAnimation.h"
#include "ground/data/tables/monsters/GlobalMobDataManager.h"
#include "ground/data/tables/sets/AnimationDefaultGroup.h"
#include "tests/game/character/models/FigureWorld.h"

#include <fstream>

namespace {

using enum GenderType;

// Lays out models in a grid that fills row by row from the upper left corner. A test opens the
// grid, lets each Stand take the next cell, and calls Save last, because Save draws the frames and
// checks the cells used so far. The row count must cover the models: ten fit in a row, and one too
// many would stand below the picture.
class GalleryTest : public FigureWorld {
protected:
    static constexpr int columns = 10, cell = 170;
    // The cell size is in world units, the others are degrees around the y axis. The camera looks
    // along positive z, so a model has to turn by 180 to face it.
    static constexpr float cellSize = 1.3f, right = 90, left = -90, front = 180;
    int count = 0, rows = 0;

    // The row count is stored within the call because Stand needs it later. Five rows give 1700 x
    // 850 pixels at about 131 pixels per unit.
    void Open(int rowCount) { Show(columns * cell, (rows = rowCount) * cell, cell / cellSize); }

    /// Places a model in the next cell and stops it at this fraction of a clip.
    void Stand(const Ref<SceneObject>& model, float facing, const std::string& clip, float fraction) {
        // World y grows upwards, so the row is counted from the top and flipped. With 5 rows the
        // model with count 12 gets row 3 and column 2, which puts its feet at {3.25, 3.965}. The
        // count has to be read for the row before it is increased for the column.
        const int row = rows - 1 - count / columns, column = count++ % columns;
        model->SetLocalPosition(Vector3{static_cast<float>(column) + 0.5f, static_cast<float>(row) + 0.05f} * cellSize);
        model->SetLocalRotation(Quaternion::Euler(0, facing, 0));
        const auto animation = model->Get<Animation>();
        // A clip that the model already has is reused; otherwise it is taken from the character
        // clips and added to this model.
        const auto state = animation->State(clip) ? animation->State(clip) : animation->AddClip(Clip(clip));
        // A missing clip ends just this call, not the test. The cell is already taken by then, so
        // the later models keep their places.
        ASSERT_TRUE(state) << clip;
        animation->Play(clip);
        // With speed 0 the frames drawn by Save don't move the pose away from the chosen time.
        state->speed = 0;
        state->time = state->Length() * fraction;
    }
    // The build is returned so that a test can still change the face or add a tool before the
    // picture is drawn. The person is just read, so one can serve for several figures.
    Build Stand(const UserCharacterData& person, float facing, const std::string& clip, float fraction = 0) {
        const Build build = Make(person);
        Stand(build->characterModel, facing, clip, fraction);
        return build;
    }

    /// Saves the picture. Each cell with a model must show something.
    void Save(const std::string& name) {
        Frame();
        Frame(); // the rotation depends on the pose of the previous frame
        const Picture picture = Screen::Shot();
        std::filesystem::create_directories("build/pictures");
        // The file is written before the checks, so the picture of a failed test can be looked at
        // too.
        std::ofstream("build/pictures/figures_" + name + ".png") << picture.ToPng();
        for (int i = 0; i < count; i++) {
            int drawn = 0;
            // Every fourth pixel in both directions gives 43 x 43 = 1849 samples per cell, of
            // which more than 60 must differ from the background. The background is read at the
            // picture's lower left corner, so no model may reach that pixel.
            for (int y = 0; y < cell; y += 4)
                for (int x = 0; x < cell; x += 4)
                    drawn +=
                        picture.At(i % columns * cell + x, (rows - 1 - i / columns) * cell + y) != picture.At(0, 0);
            EXPECT_GT(drawn, 60) << "cell " << i;
        }
    }
};

TEST_F(GalleryTest, Looks) {
    // The models below fill the 50 cells exactly, so one more needs another row.
    Open(5);
    const int hairs[] = {1, 3, 1, 3, 2, 4, 5, 6, 2, 5}, faces[] = {1, 3, 0, 1, 2, 4, 2, 4, 4, 2};
    // The first four are male, so the first four entries of both arrays are for men. Figures 0 and
    // 4 keep hair color 0, and the others get i % 8 + 1, for example 8 for figure 7 and 1 for
    // figure 8.
    for (int i = 0; i < 10; i++) {
        const auto person = Person(i < 4 ? MALE : FEMALE);
        person->SetHair(hairs[i]);
        person->SetFace(faces[i]);
        person->SetHair_color(static_cast<uint8_t>(i == 0 || i == 4 ? 0 : i % 8 + 1));
        Stand(*person, i % 2 ? 195 : 165, i % 2 ? "Std_Idle_All_L" : "Std_Idle_All_R");
    }
    for (int i = 0; i < 10; i++) { // costumes with dyes
        const auto person = Person(i % 2 ? FEMALE : MALE, i < 4 ? 1003 : 1002);
        // Figures 0, 4 and 8 are undyed by the first condition, and figure 9 because 9 % 9 is 0.
        // The others use their own number as the dye.
        const auto dye = static_cast<int16_t>(i % 4 ? i % 9 : 0);
        person->SetCostume_Upper_Armor(i < 4 ? 29 : i < 8 ? 30 : 0);
        person->SetCostume_Helmet(i < 3 ? 28 : i == 8 ? 1 : 0);
        person->SetCostume_Lower_Armor(i >= 4 && i < 8 ? 31 : 0);
        person->SetCostume_Cape(i == 9 || i == 3 ? 34 : i >= 4 && i < 7 ? 32 : 0);
        person->SetCostume_Weapon(i == 7 ? 33 : 0);
        person->SetSecondaryWeapon(i >= 4 && i < 8 ? 1201 : 0);
        person->SetUpperArmorColor(dye);
        person->SetHelmetColor(dye);
        person->SetCapeColor(dye);
        // Figures 5 and 6 run to the left and to the right, which shows the same cape in motion
        // from both sides.
        Stand(*person, i == 5 ? left : i == 6 ? right : 165, i == 5 || i == 6 ? "Std_Run_Ohs_Kni" : "Std_Idle_All_R");
    }
    for (size_t slot = 1; slot < 8; slot++) {
        const Build build = Stand(*Person(slot % 2 ? MALE : FEMALE, 0), front, "Std_Idle_M_G0");
        // The face is replaced after the build, on the material of this head. Slot 0 is left out,
        // so seven expressions are shown.
        build->headMaterial->SetMainTexture(build->facialExpressions[slot]);
    }
    for (const char* pet : {"9001", "9002", "9003"}) Stand(Spawn(AssetBundleGroupName::PublicPet, pet), 135, "Idle", 0);
    for (const char* npc : {"Mira", "Tobin", "Harl", "Wren"})
        Stand(Spawn(AssetBundleGroupName::PublicNPC, npc), front, "Idle", 0);
    const auto monster = [](const char* name) { return Spawn(AssetBundleGroupName::PublicMonster, name); };
    for (const char* each : {"5001", "5002", "5003"}) Stand(monster(each), 225, "Idle", 0);
    for (const char* each : {"810000101", "5002", "5003"}) Stand(monster(each), left, "Walk", 0.5f);
    for (const float at : {0.35f, 0.5f}) Stand(monster("5001"), right, "Attack", at);
    Stand(monster("5001"), right, "Damage", 0.25f);
    Stand(monster("5001"), right, "Die", 0.5f);
    for (const char* clip : {"wave", "twirl", "sit", "high_five_give", "Std_Enchant_Success_W", "Std_Enchant_Fail_W"})
        Stand(*Person(FEMALE, 0), 160, clip, 0.4f);
    Save("looks");
}

TEST_F(GalleryTest, NewHeroesOfTheFourFirstJobs) {
    // Eight heroes standing, eight in battle idle and four running fill both rows.
    Open(2);
    // The job is also the index into the weapons, so it must be from 1 to 4. Face and hair are not
    // set here, so the picture shows what a new hero has by default.
    const auto stand = [this](int job, GenderType gender, float facing, auto clipOf, float fraction = 0) {
        constexpr int weapons[] = {1006, 1001, 1003, 1004};
        UserCharacterData hero(JobBaseType(job), gender);
        hero.CID = 7;
        hero.SetPrimaryWeapon(weapons[job - 1]);
        // The clip is asked for after the weapon is set, because the choice depends on the weapon
        // type.
        Stand(hero, facing, clipOf(hero.primaryWeaponType, hero.Job()), fraction);
    };
    const auto standing = [](WeaponType, JobBaseType) { return "Std_Idle_All_R"; };
    for (int i = 0; i < 8; i++) stand(i / 2 + 1, i % 2 ? FEMALE : MALE, front, standing);
    for (int i = 0; i < 8; i++) stand(i / 2 + 1, i % 2 ? FEMALE : MALE, right, Constants::GetBattleIdleAnimationName);
    for (int job = 1; job <= 4; job++) stand(job, FEMALE, left, Constants::GetRunAnimationName, 0.2f);
    Save("trades");
}

TEST_F(GalleryTest, GiftsPrizesAndLaterCharacters) {
    // The models take 58 of the 60 cells. Save doesn't check the last two, as it stops at the
    // count.
    Open(6);
    const auto arm = [this](int weapon) {
        const auto person = Person(weapon % 2 ? MALE : FEMALE, weapon);
        if (weapon == 1638) person->SetCostume_Helmet(83); // the comet crown
        Stand(*person, right - 25, Constants::GetBattleIdleAnimationName(person->primaryWeaponType, person->Job()));
    };
    // These are the weapons 1601 to 1608, 1611 to 1618 and so on. Odd numbers are held by men and
    // even ones by women.
    for (const int tier : {1600, 1610, 1620, 1630})
        for (int kind = 1; kind <= 8; kind++) arm(tier + kind);
    for (const int first : {1061, 1065, 1071}) // the smith's weapons: first a gift, then those that he sells
        for (int kind = 0; kind < 4; kind++) arm(first + kind);
    for (const char* each : {"5007", "5008", "5021", "5022", "5023", "5024"})
        Stand(Spawn(AssetBundleGroupName::PublicMonster, each), 205, "Idle", 0);
    for (const char* each : {"9004", "9013", "9015", "9016"})
        Stand(Spawn(AssetBundleGroupName::PublicPet, each), 135, "Idle", 0);
    for (const char* each : {"Umbra", "Corvin", "Selene", "Frost"})
        Stand(Spawn(AssetBundleGroupName::PublicNPC, each), front, "Idle", 0);
    Save("prizes");
}

TEST_F(GalleryTest, Moves) {
    // The 60 cells are used up: 10 basic moves, 13 weapons with 3 poses each, 5 states and 6
    // tools.
    Open(6);
    const auto boy = Person(), girl = Person(FEMALE);
    for (const float at : {0.f, 0.25f, 0.5f}) Stand(*boy, right, "Std_Run_Ohs_Kni", at);
    Stand(*girl, left, "Std_Run_Ohs_Kni", 0);
    // Fraction 1 shows the end of each clip.
    for (const char* clip :
         {"Std_JumpUp_M", "Std_JumpDown_M", "Std_LadderUp", "Std_RopeUp", "Std_HorizontalRopeMove", "Std_Die_End"})
        Stand(*boy, right, clip, 1);

    const std::pair<int, const char*> attacks[] = {
        {1002, "Basic_Attack"}, {1001, "Attack_Rise"},   {1005, "Attack_Smash"}, {1021, "Attack_Punch"},
        {1022, "Power_Strike"}, {1006, "Attack_Thrust"}, {1003, "Attack_Cast"},  {1023, "Attack_Thrust"},
        {1004, "Attack_Shoot"}, {1024, "Attack_Shoot"},  {1025, "Wide_Swing"},   {1026, "Attack_Strum"},
        {1027, "Attack_Punch"}};
    for (const auto& [weapon, attack] : attacks) {
        const auto person = Person(weapon % 2 ? FEMALE : MALE, weapon);
        // Each weapon takes three neighbouring cells: the battle idle pose, then the attack at 22%
        // and at 42% of its length, so that the steps of a swing can be compared.
        Stand(*person, right, Constants::GetBattleIdleAnimationName(person->primaryWeaponType, person->Job()));
        for (const float at : {0.22f, 0.42f}) Stand(*person, right, attack, at);
    }
    for (const char* clip : {"Std_State_Damage", "Std_State_Stun", "Std_State_Silp", "Std_KnockDown", "Charge_Idle"})
        Stand(*boy, right, clip, 0.25f);
    using enum eGatherType;
    const std::pair<eGatherType, const char*> works[] = {{Mining, "Mining_2_R"}, {Logging, "Logging_2_R"},
                                                         {Fishing, "Fishing_2"}, {Digging, "shovel_1_R"},
                                                         {Drill, "drill_1_R"},   {Herb, "Herbs_2"}};
    // The tool is added to the build that Stand returns, after the figure has got its clip. The
    // weapon is 0, so the tool doesn't compete with one.
    for (const auto& [tool, clip] : works)
        CharacterGenerator::AddFakeTool(Stand(*Person(MALE, 0), right, std::string("Std_Gather_") + clip), tool, false);
    Save("moves");
}

TEST_F(GalleryTest, ClipsNamedByCodeAndSkillsExist) {
    // Names are collected in a set, because many weapons and jobs share clips and each needs one
    // check. This test needs no screen.
    std::set<std::string> names{"Std_Idle_M_G0", "Std_Idle_W_G0",  "Std_Idle_A_G0",  "Std_JumpUp_M",
                                "Std_JumpUp_W",  "Std_JumpDown_M", "Std_JumpDown_W", "Std_State_Damage"};
    for (const auto& each : AnimationDefaultGroup::GetBasicAnimations()) names.insert(each.animationName);
    // Pairs that no character may have are asked too, so the three functions must return an
    // existing clip for each of the 13 x 12 combinations.
    for (int weapon = 0; weapon <= 12; weapon++)
        for (int job = 1; job <= 12; job++)
            for (const auto name : {Constants::GetRunAnimationName, Constants::GetIdle2AnimationName,
                                    Constants::GetBattleIdleAnimationName})
                names.insert(name(WeaponType{weapon}, JobBaseType{job}));
    // The division selects rows by their thousands: 11000 to 11999 and 16000 to 16999.
    for (const GlobalMobData& each : GlobalMobDataManager::Instance()->globalMobDic.Rows())
        if (each.No / 1000 == 11 || each.No / 1000 == 16) names.insert(each.Sequence);
    // The check continues after a failure, so one run lists the missing clips together.
    for (const std::string& name : names) EXPECT_TRUE(Clip(name)) << name;
}

} // namespace
