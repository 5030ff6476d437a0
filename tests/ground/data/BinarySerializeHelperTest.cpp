#include "ground/data/db/BinarySerializeHelper.h"

#include "engine/device/Files.h"
#include "tests/support/ground/FullDisk.h"
#include "tests/support/ground/LoggedErrors.h"

#include <filesystem>
#include <gtest/gtest.h>

namespace {

struct Purchase {
    std::string id;
    int count = 0;
    void NameFields(Fields& f) {
        f("id", id);
        f("count", count);
    }
};
using Purchases = std::vector<Purchase>;

TEST(BinarySerializeHelperTest, RecordsAreRestoredAndADamagedFileReturnsNothing) {
    const std::string folder = testing::TempDir() + "records", path = folder + "/purchases.bin";
    int errors = 0;
    PlatformLog::SetReceiver([&](LogKind kind, std::string_view) { errors += kind == LogKind::Error; });
    EXPECT_FALSE(BinarySerializeHelper::DeserializeBinary<Purchases>(path));
    EXPECT_EQ(errors, 0);
    ASSERT_TRUE(BinarySerializeHelper::SerializeBinary(path, Purchases{{"gold", 3}, {"달", -1}}));
    const auto read = BinarySerializeHelper::DeserializeBinary<Purchases>(path);
    ASSERT_TRUE(read && read->size() == 2);
    EXPECT_EQ(read->at(1).id, "달");
    EXPECT_EQ(read->at(1).count, -1);

    const std::string whole = ReadFile(path);
    for (const std::string& bad : {whole.substr(0, whole.size() - 1), whole + " ", std::string(), std::string("\n[]"),
                                   std::string("client records 2 2\n[]")}) {
        WriteFile(path, bad);
        errors = 0;
        EXPECT_FALSE(BinarySerializeHelper::DeserializeBinary<Purchases>(path)) << bad;
        EXPECT_EQ(errors, 1);
    }
    PlatformLog::SetReceiver(nullptr);
    std::filesystem::remove_all(folder);
}

TEST(BinarySerializeHelperTest, FailedWriteIsReportedAndKeepsTheOldFile) {
    const std::string path = testing::TempDir() + "purchases.bin";
    ASSERT_TRUE(BinarySerializeHelper::SerializeBinary(path, Purchases{{"gold", 3}}));
    LoggedErrors errors;
    {
        const FullDisk disk(100);
        EXPECT_FALSE(BinarySerializeHelper::SerializeBinary(path, Purchases(100)));
    }
    EXPECT_TRUE(errors.Take().back().starts_with("Serialize 에 실패하였습니다.:"));
    EXPECT_EQ(BinarySerializeHelper::DeserializeBinary<Purchases>(path).value().at(0).id, "gold");
    std::filesystem::remove(path);
}

} // namespace
