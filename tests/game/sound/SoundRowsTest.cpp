#include "ground/data/tables/sound/SoundDataManager.h"
#include "ground/data/tables/sound/VoiceData.h"
#include "ground/ui/sound/SoundManager.h"
#include "tests/support/ground/ChangedWorld.h"
#include "tests/support/ground/ColumnOrder.h"

using testing::ElementsAre, testing::IsEmpty;

namespace {

using SoundsTest = ChangedWorld;
constexpr auto sounds = OrvaneDataManager::soundDataManager;

std::vector<std::string> FilesOf(const SoundConditionData* condition) {
    std::vector<std::string> files;
    for (const SoundData* sound : condition->m_SoundGroupData->m_SoundDataList.Values())
        files.push_back(sound->m_strFileName);
    return files;
}

TEST_F(SoundsTest, EveryColumnReachesItsField) {
    ExpectColumnOrder<SoundData>();
    ExpectColumnOrder<SoundConditionDBData>("SoundConditionData");
    ExpectColumnOrder<VoiceData>("VoiceData", {{"talk_id", "id"}, {"voice_file", "voice"}});

    const auto sound = RowOfPlaces<SoundData>();
    EXPECT_EQ(sound.m_eGroupType(), E_AUDIO_GROUP_TYPE{3});
    EXPECT_EQ(sound.m_eChannelType(), E_AUDIO_CHANNEL_TYPE{4});
    EXPECT_EQ(sound.m_eLoopType(), E_LOOP_TYPE::Loop);
    EXPECT_FALSE(sound.isLocal);
    EXPECT_EQ(RowOfPlaces<SoundData>("SoundData", 1).m_eLoopType(), E_LOOP_TYPE::PlayOnce);

    ChangeClientDB(sounds, "INSERT INTO SoundConditionData VALUES (901, 2, 3, 4, 5, 6)");
    const SoundConditionData& c = *sounds->GetSoundDataByCondition(901);
    EXPECT_THAT((std::vector{int(c.m_eSoundCondition), c.m_nSoundGroupId, int(c.m_eGroupPlayType), c.m_nGroupPlayIndex,
                             c.m_nDataGroupId, c.m_nDataGroupIndex}),
                ElementsAre(901, 2, 3, 4, 5, 6));
    EXPECT_EQ(c.m_SoundGroupData, sounds->GetSoundDataGroup(2));
}

TEST(SoundDataTest, SoundCreatedInCodeCanHaveItsOwnGroup) {
    for (const auto& [given, expected] : {std::pair(-1, 7), {0, 0}, {12, 12}})
        EXPECT_EQ(SoundData(7, "bell", {}, {}, false, 0, 0, 0, 1, given, 0, 0, true).m_nGroupId, expected);
}

TEST(SoundDataTest, ButtonsHaveSoundsBeforeAnyTableIsRead) {
    using enum E_SOUND_PLAY_CONDITION;
    Engine engine;
    OrvaneDataManager::Instance();
    const SoundConditionData* back = sounds->GetSoundDataByCondition(UI_BUTTON_CLICK_BACK);
    ASSERT_TRUE(back);
    EXPECT_THAT(FilesOf(back), ElementsAre("[SYSTEM]_CLOSE_WINDOW"));
    const SoundData* sound = back->m_SoundGroupData->m_SoundDataList.ElementAt(0);
    EXPECT_TRUE(sound->isLocal);
    EXPECT_EQ(sound->m_fVolume, 1);
    EXPECT_EQ(sound->m_eChannelType(), E_AUDIO_CHANNEL_TYPE::UISE);
    EXPECT_FALSE(sounds->GetSoundDataByCondition(UI_NORMAL_ALARM1));
}

TEST_F(SoundsTest, TheFirstRowOfAnIdWins) {
    const SoundConditionData* run = sounds->GetSoundDataByCondition(E_SOUND_PLAY_CONDITION::SE_CHAR_RUN);
    ChangeClientDB(sounds, R"(
        INSERT INTO SoundData VALUES (71, 'five', 0, 0, 0, 0, 0, 0, 1, 7, 5, 0),
                                     (72, 'two', 0, 0, 0, 0, 0, 0, 1, 7, 2, 0),
                                     (73, 'five again', 0, 0, 0, 0, 0, 0, 1, 7, 5, 0);
        INSERT INTO SoundConditionData VALUES (901, 7, 0, 0, 8, 3), (901, 1, 0, 0, 8, 4), (902, 99, 0, 0, 8, 3),
                                              (100001, 7, 0, 0, 0, 0))");

    EXPECT_THAT(FilesOf(sounds->GetSoundDataByCondition(901)), ElementsAre("five", "two"));
    EXPECT_THAT(FilesOf(sounds->GetSoundDataByCondition(100001)), ElementsAre("[SYSTEM]_BUTTON_CLICK"));
    EXPECT_FALSE(sounds->GetSoundDataByCondition(902)->m_SoundGroupData);
    const SoundConditionDataGroup* voices = sounds->GetSoundConditionDataGroup(8);
    EXPECT_EQ(voices->GetSoundConditionData(3), sounds->GetSoundDataByCondition(901));
    EXPECT_EQ(voices->GetSoundConditionData(4)->m_nSoundGroupId, 1)
        << "a repeated condition is still added to its group";
    EXPECT_FALSE(voices->GetSoundConditionData(5));
    EXPECT_FALSE(sounds->GetSoundConditionDataGroup(0));
    EXPECT_THAT(FilesOf(run), ElementsAre("step_grass_a", "step_grass_b"))
        << "rows from before the tables were read again stay valid";
}

TEST_F(SoundsTest, ConditionZeroIsFoundOnlyWithAMissHandler) {
    ChangeClientDB(sounds, "INSERT INTO SoundConditionData VALUES (0, 1, 0, 0, 0, 0)");
    int missed = 0;
    EXPECT_FALSE(sounds->GetSoundDataByCondition(0));
    EXPECT_TRUE(sounds->GetSoundDataByCondition(0, [&] { missed++; }));
    EXPECT_FALSE(sounds->GetSoundDataByCondition(777, [&] { missed++; }));
    EXPECT_EQ(missed, 1);
}

/// The sound tables haven't been read, so every condition is missing.
struct UnreadSoundsTest : SampleWorld {
    UnreadSoundsTest() : SampleWorld({.installed = false}) {}
    LoggedErrors errors;
};

TEST_F(UnreadSoundsTest, MissingConditionIsLoggedOnlyOnRequest) {
    using enum E_SOUND_PLAY_CONDITION;
    const auto unread = SoundDataManager::Instance();
    engine.Frame();
    EXPECT_FALSE(unread->GetSoundDataByCondition(UI_LOSE));
    EXPECT_THAT(errors.Take(), IsEmpty());

    SoundDataManager::Instance()->g_bPrintLog = true;
    unread->GetSoundDataByCondition(0);
    unread->GetSoundDataByCondition(777, [] {});
    unread->GetSoundDataByCondition(UI_LOSE);
    unread->GetSoundDataByCondition(129);
    EXPECT_THAT(errors.Take(), ElementsAre("Cannot find sound condition data. UI_LOSE",
                                           "Cannot find sound condition data. CV_F_GUNSLINGER_SKILL_COMBO."));
}

} // namespace
