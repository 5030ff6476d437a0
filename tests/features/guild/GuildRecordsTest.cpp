/*
 * Feeds hand-built records and values to the client's guild classes and checks what they make of
 * them: packed emblems, notice board posts, pages of members, the crop's countdown, the pause
 * between requests and the texts of skills. The tests of members and crops go through the one
 * shared GuildManager, and Frame moves time forward for whatever counts seconds.
 */
#include "game/guild/GuildManager.h"
#include "game/guild/GuildType.h"
#include "ground/net/wire/ReadRows.h"
#include "tests/support/ground/LoggedErrors.h"
#include "tests/support/ground/SampleWorld.h"

using testing::ElementsAre;

class GuildRecordsTest : public SampleWorld {
protected:
    static GuildManager& Guild() { return *GuildManager::Instance(); }
    // Wraps rows as one page of the server's answer, with the rows under "1".
    static Record Array(std::vector<Record> rows) {
        const auto array = std::make_shared<GSArray>();
        for (Record& row : rows) array->AddGSObject(std::move(row));
        return Keys({{"1", array}, {"2", uint8_t{1}}});
    }
    // The members differ only in their cid. The 2 under "9" makes each of them a vice master,
    // which the count in the paging test relies on.
    static Record Member(int cid) { return Keys({{"3", cid}, {"4", std::string("Isa")}, {"9", uint8_t{2}}}); }
};

TEST_F(GuildRecordsTest, EmblemIsPackedIntoSixteenBits) {
    GuildEmblem emblem;
    emblem.bg = 5;
    emblem.bgColor = 2;
    emblem.icon = 7;
    emblem.iconColor = 1;
    emblem.type = 2;
    // Each part starts three bits above the one before: 5 + 2 * 8 + 7 * 64 + 1 * 512 + 2 * 4096 =
    // 9173.
    EXPECT_EQ(emblem.GetShort(), 9173);
    const GuildEmblem read(9173);
    EXPECT_EQ(std::tuple(read.bg, read.bgColor, read.icon, read.iconColor, read.type), std::tuple(5, 2, 7, 1, 2));
    using enum E_GUILD_TYPE;
    // The numbers sent for harmony and chaos are 2 and 1, so they don't follow the order in which
    // the types are listed here.
    const std::tuple<E_GUILD_TYPE, int, const char*> types[] = {
        {NEUTRAL, 0, "Neutral"}, {HARMONY, 2, "Harmony"}, {CHAOS, 1, "Chaos"}};
    for (const auto& [type, wire, name] : types) {
        const GuildEmblem ofType(static_cast<int16_t>(wire << 12));
        EXPECT_EQ(ConvertGuildType(type), wire);
        EXPECT_EQ(GetGuildEType(ofType), type);
        EXPECT_EQ(GetGuildType(ofType), name);
    }
    // A number that belongs to no type is read as neutral.
    EXPECT_EQ(GetGuildEType(GuildEmblem(3 << 12)), NEUTRAL);
}

TEST_F(GuildRecordsTest, ServerPostsAreShownAsText) {
    // Kind 0 is a player's own post and stays as it is. The other kinds are notices whose text is
    // built from what was told: 30142 also takes its name from there, 30145 comes out empty, and
    // 30146 gets two values separated by "<;>".
    const std::tuple<int, const char*, const char*, const char*> posts[] = {
        {0, "Hi, all", "Isa", "Hi, all"},
        {30142, "Corin", "Corin", "Corin has left the guild."},
        {30145, "Corin", "", ""},
        {30146, "260273<;>260274", "Isa", "Guild member: Guild master"},
    };
    for (const auto& [kind, told, name, msg] : posts) {
        const auto post = GuildBoardData::Read(*Keys({{"1", std::string("Isa")},
                                                      {"2", std::string(told)},
                                                      {"3", int64_t{9}},
                                                      {"4", 77},
                                                      {"5", kind},
                                                      {"ci", 5}}));
        EXPECT_EQ(std::tuple(post.name, post.msg, post.seq, post.cid),
                  std::tuple(std::string(name), std::string(msg), 77, 5))
            << kind;
    }
}

TEST_F(GuildRecordsTest, PagesExtendTheListAndUnreadableRowsAreSkipped) {
    ExpectError("guild member");
    // The middle row has a string where the cid should be. It is logged and dropped, and the rows
    // after it are still read.
    Guild().UpdateMyGuildMember(*Array({Member(1), Keys({{"3", std::string("?")}}), Member(2)}));
    // Member 2 comes again, as happens when the list shifts between two pages, and must be neither
    // listed nor counted twice.
    Guild().UpdateMyGuildMember(*Array({Member(2), Member(3)}));
    std::vector<int> cids;
    for (const GuildMember& each : Guild().MemberList()) cids.push_back(each.cid);
    EXPECT_THAT(cids, ElementsAre(1, 2, 3));
    EXPECT_EQ(Guild().Members.currentPageNumber, 3);
    EXPECT_EQ(Guild().GetViceMasterCount(), 3);
}

TEST_F(GuildRecordsTest, CropCountsDownAndReportsEachMinute) {
    Frame(0);
    int told = 0;
    Guild().OnRefreshCrop.Add(&Guild(), [&](auto*) { told++; });
    Guild().SetCropInfo(GuildCropInfoData{.Info = CropInfo{.State = CropState::Harvest, .RemainSeconds = 62}});
    // Counted from here, since setting the crop may itself send a report.
    const int at62 = told;
    // About four seconds pass, from 62 to 58. Only the step from 60 to 59 changes the number of
    // whole minutes, hence one report.
    for (int i = 0; i < 4; i++) Frame(1.01);
    EXPECT_EQ(told - at62, 1) << "at 59";
    EXPECT_EQ(Guild().CropInfo()->State(), CropState::Harvest);
    for (int i = 0; i < 70; i++) Frame(1.01);
    EXPECT_EQ(Guild().CropInfo()->Info->RemainSeconds, 0);
    EXPECT_EQ(Guild().CropInfo()->State(), CropState::Break) << "the time for the harvest is over";

    Guild().SetCropInfo(GuildCropInfoData{.Info = CropInfo{.State = CropState::Harvest, .RemainSeconds = 7200}});
    for (int i = 0; i < 1000; i++) Frame(0.7); // together, two frames last more than a second
    Frame(3000);                               // the phone is asleep
    // 1000 * 0.7 + 3000 = 3700 seconds have passed. Dropping the fraction at each counted second
    // would lose 200 of them, and counting at most one second a frame would lose nearly all of the
    // long sleep.
    EXPECT_NEAR(static_cast<double>(Guild().CropInfo()->Info->RemainSeconds), 7200 - 3700, 2);
}

TEST_F(GuildRecordsTest, PauseEndsAfterTenSecondsOrOnNews) {
    RequestPause pause;
    EXPECT_FALSE(pause.IsOn());
    pause.Start();
    Frame(9.5);
    EXPECT_TRUE(pause.IsOn());
    Frame(0.6);
    EXPECT_FALSE(pause.IsOn());
    pause.Start();
    pause.LetThrough();
    EXPECT_FALSE(pause.IsOn());
}

TEST_F(GuildRecordsTest, SkillsDescribeTheirEffect) {
    // Values are in tenths of a percent: 25 is 2.5%, shown without its fraction.
    EXPECT_EQ(Guild().GetSkillEffectStr(GuildSkillType::ITEM_SELL_ELLY_SALE, 25), "Prices for what you sell +2%");
    EXPECT_EQ(Guild().GetSkillEffectStr(GuildSkillType::DUMMY, 50), "");
    EXPECT_EQ(Guild().GetSkillEffectStr(GuildSkillType::GOLD_PER, 0), "No effect yet");
    EXPECT_EQ(Guild().GetDefaultGuildSkillList().size(), 5u);
}
