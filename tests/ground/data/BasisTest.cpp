#include "ground/data/tables/constants/BasisDataManager.h"

#include "tests/ground/data/OwnFiles.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;

class BasisTest : public OwnFiles {
protected:
    static void Read(const std::string& rows) {
        Write("DROP TABLE IF EXISTS BasisData; CREATE TABLE BasisData(a, b, c); INSERT INTO BasisData VALUES" + rows);
        OrvaneDataManager::Instance();
        manager->ReadData(OrvaneDB::Instance());
    }
    static constexpr auto manager = OrvaneDataManager::basisDataManager;
};

TEST_F(BasisTest, ConstantIsReadInItsOwnUnitWhateverItsRowContains) {
    Read("(117, 4, '80'), (1, 0, '-3001')");
    EXPECT_EQ(BasisType::CHAR_MAX_LEVEL->GetInt(-1), 80);
    EXPECT_EQ(BasisType::GetItemID(E_BasisItem::TREASURE_BOX), -3001);
    EXPECT_EQ(BasisType::CHAR_MAX_LEVEL->GetFloat(), 0);
    EXPECT_FALSE(BasisType::CHAR_MAX_LEVEL->GetBool());
    EXPECT_EQ(BasisType::CHAR_MAX_LEVEL->GetString(), "");
    const BasisType percent{117, "", DataUnit::PERCENT}, permille{117, "", DataUnit::PERMILLE};
    EXPECT_FLOAT_EQ(percent.GetFloat(), 0.8f);
    EXPECT_FLOAT_EQ(permille.GetFloat(), 0.08f);
    EXPECT_EQ(permille.GetInt(), 0);
    EXPECT_THAT(errors.Take(), testing::IsEmpty());

    EXPECT_FALSE(manager->GetBool(BasisType::CHAR_MAX_LEVEL));
    EXPECT_THAT(errors.Take(), ElementsAre(StartsWith("기초 데이터 잘못된 사용. 117")));
}

TEST_F(BasisTest, MissingConstantIsZeroAndLoggedOnceTheTableIsRead) {
    EXPECT_EQ(BasisType::PVP_LOCK->GetInt(), 0);
    OrvaneDataManager::Instance();
    EXPECT_EQ(BasisType::PVP_LOCK->GetInt(), 0);
    EXPECT_FALSE(manager->isContainsKey(BasisType::PVP_LOCK));
    Read("(130, 1, '1')");
    EXPECT_TRUE(manager->isContainsKey(BasisType::PVP_LOCK));
    EXPECT_THAT(errors.Take(), testing::IsEmpty());

    Read("(117, 1, '80')");
    EXPECT_EQ(BasisType::PVP_LOCK->GetInt(), 0);
    EXPECT_THAT(errors.Take(), ElementsAre(StartsWith("기초 데이터 잘못된 사용 130")));
}

TEST_F(BasisTest, BadRowStopsReading) {
    ExpectError("static field: BasisType");
    ExpectError("Unknown BasisType ID");
    for (const auto& [rows, message] : {std::pair{"(201, 1, '1')", "Unknown BasisType ID: 201"},
                                        {"(5, 1, '1'), (5, 1, '2')", "BasisData에 id가 겹침 id: 5"},
                                        {"(5, 1, '1.5')", "BasisData.data holds '1.5'"}})
        EXPECT_THAT([&] { Read(rows); }, testing::ThrowsMessage<std::exception>(HasSubstr(message)));
}

} // namespace
