/*
 * Social motions are checked in two ways: bare records show what follows from the id, the gender
 * and the edition, and the sample table shows texts, clips and ownership. The id carries much of
 * the meaning, since its range decides whether a motion is for two and whether it loops. Ownership
 * combines the table's basic motions with a list of special ids, which reading the table again
 * clears. Tests that alter the table must call Read before the manager sees the change.
 */
#include "ground/data/tables/social/SocialMotionDataManager.h"

#include "tests/support/ground/ChangedWorld.h"
#include "tests/support/ground/ColumnOrder.h"
#include "tests/support/ground/Edition.h"

namespace {

using testing::ElementsAre;
using enum E_SOCIAL_MOTION_INTERACTION_TYPE;
using enum E_SOCIAL_MOTION_LOOP_TYPE;
using enum E_SOCIAL_MOTION_PLAY_TYPE;

class SocialMotionTest : public ChangedWorld {
protected:
    static constexpr auto motions = OrvaneDataManager::socialMotionDataManager;
};

TEST(SocialMotionRecordTest, Columns) {
    const std::string table = "NewSocialMotionData";
    ExpectColumnOrder<SocialMotionData>(table);
    const auto m = RowOfPlaces<SocialMotionData>(table);
    EXPECT_THAT((std::vector{m.m_nId(), m.m_nNameId(), m.m_nDescId(), m.m_nSaleDescId(), m.m_nSocialGroup(),
                             m.m_nAngle_Caster(), m.m_nAngle_Target(), m.m_nEffectGroupId_Casting(),
                             m.m_nEffectGroupId_Target(), m.m_nSoundConditionGroupId(), m.m_nSoundConditionId_Caster(),
                             m.m_nSoundConditionId_Target(), int(m.m_eJob()), int(m.m_eGender())}),
                ElementsAre(1, 2, 3, 4, 5, 8, 12, 16, 17, 18, 19, 20, 21, 22));
    // Text columns hold their position as text, so "6" comes from column 6.
    EXPECT_THAT((std::vector{m.m_strSpriteName(), m.m_strAnimationClip_Caster_1(), m.m_strAnimationClip_Caster_2(),
                             m.m_strAnimationClip_Target_1(), m.m_strAnimationClip_Target_2(),
                             m.m_strAnimationClip_Interidle_1()}),
                ElementsAre("6", "7", "10", "11", "14", "15"));
    // Columns 9 and 13 are the ones missing from the two lists above. They are flags, so each is
    // checked in a row of its own.
    EXPECT_TRUE(RowOfPlaces<SocialMotionData>(table, 9).m_bRotateClip_1_Catser());
    EXPECT_TRUE(RowOfPlaces<SocialMotionData>(table, 13).m_bRotateClip_1_Target());
}

TEST(SocialMotionRecordTest, IdTellsWhetherAMotionIsForTwo) {
    // Ids from 10001 to 25000 and from 30001 up are for two. The lower limits of 10000 and 30000
    // are themselves still solo, while 25000 is still duo.
    for (const auto& [id, type] :
         {std::pair(10000, SOLO), {10001, DUO}, {25000, DUO}, {25001, SOLO}, {30000, SOLO}, {30001, DUO}})
        EXPECT_EQ(SocialMotionData{id}.m_eInteractionType(), type) << id;
}

TEST(SocialMotionRecordTest, WhichMotionsLoopDependsOnTheEdition) {
    using enum ProjectType;
    for (const auto& [edition, highIds] : {std::pair(Tessary_KR, LOOP), {Castor_Global, ONCE}, {Halden_Japan, ONCE}}) {
        // Each edition gets a new Engine before it is set.
        const Engine engine;
        SetEdition(edition);
        // The looping range includes both 5000 and 8999. Above 30000 the edition decides: of these
        // three, just Tessary_KR loops.
        for (const auto& [id, type] :
             {std::pair(4999, ONCE), {5000, LOOP}, {8999, LOOP}, {9000, ONCE}, {30000, ONCE}, {30001, highIds}})
            EXPECT_EQ(SocialMotionData{id}.GetLoopAnimation(MAIN), type) << id;
        // Waiting for a partner loops whatever the edition, but a solo motion has nobody to wait
        // for and does not loop.
        EXPECT_EQ(SocialMotionData{10001}.GetLoopAnimation(WAIT), LOOP);
        EXPECT_EQ(SocialMotionData{1}.GetLoopAnimation(WAIT), ONCE);
    }
}

TEST(SocialMotionRecordTest, GenderZeroMeansEveryone) {
    EXPECT_TRUE(SocialMotionData{}.CheckAvaliable(GenderType::MALE));
    EXPECT_TRUE(SocialMotionData{.gender = 2}.CheckAvaliable(GenderType::FEMALE));
    EXPECT_FALSE(SocialMotionData{.gender = 2}.CheckAvaliable(GenderType::MALE));
}

TEST_F(SocialMotionTest, EachPartnerHasItsOwnClip) {
    const SocialMotionData& duo = *motions->GetSocialMotionDataById(10001);
    EXPECT_THAT((std::vector{duo.m_strSocialName(), duo.m_strDesc(), duo.m_strPlace()}),
                ElementsAre("High Five", "Celebrate with a friend.", "Learned from an item."));
    // The flag tells who is asking: true gives the clip of the one who starts the motion, false
    // that of the partner.
    EXPECT_EQ(duo.GetAnimationString(WAIT, true), "hand_up");
    EXPECT_EQ(duo.GetAnimationString(MAIN, true), "high_five_give");
    EXPECT_EQ(duo.GetAnimationString(MAIN, false), "high_five_take");
    // A play type outside the enum gives an empty clip name rather than an error.
    EXPECT_EQ(duo.GetAnimationString(E_SOCIAL_MOTION_PLAY_TYPE{2}, true), "");
    // A solo motion has one clip, so even the partner's side gets "wave".
    EXPECT_EQ(motions->GetSocialMotionDataById(1)->GetAnimationString(MAIN, false), "wave");
}

TEST_F(SocialMotionTest, PlayerHasBasicMotionsAndThoseSentByTheServer) {
    // The records have nothing but an id, so ownership must be looked up by id and not read from
    // other columns.
    const auto owned = [] {
        std::vector<int> ids;
        for (const int id : {1, 8, 5001, 9001, 10001})
            if (SocialMotionData{id}.m_bHasMotion()) ids.push_back(id);
        return ids;
    };
    *motions->g_SpecialMotionIdList = {10001};
    EXPECT_THAT(owned(), ElementsAre(1, 9001, 10001)); // 8 isn't in the table
    // Reading the table again drops the special ids, so 10001 is no longer owned while the basic
    // motions stay.
    Read(motions);
    EXPECT_THAT(owned(), ElementsAre(1, 9001));
}

TEST_F(SocialMotionTest, FirstOfTwoRowsWithTheSameIdCounts) {
    // Id 8 is free in the sample table, so these two rows collide with each other and with no
    // third one. The row that was 1 wins, as its icon shows.
    OrvaneDB::Instance().ClientDB()->ExecQuery("UPDATE NewSocialMotionData SET id = 8 WHERE id IN (1, 5001)");
    Read(motions);
    EXPECT_EQ(motions->GetSocialMotionDataById(8)->icon, "wave");
    EXPECT_THAT(errors.Take(), ElementsAre("[SocialMotion] Duplicate key exception! 8"));
}

} // namespace
