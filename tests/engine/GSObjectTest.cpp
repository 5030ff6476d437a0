#include "engine/net/GSObject.h"

#include <gtest/gtest.h>

namespace {

TEST(GSObjectTest, KeysKeepTheirPositionAndRequireTheStoredType) {
    GSObject object;
    object.PutInt("b", 1);
    object.PutByte("a", 200);
    object.PutString("b", "text");
    std::string keys;
    for (const auto& [key, value] : object) keys += key;
    EXPECT_EQ(keys, "ba");
    EXPECT_EQ(object.GetString("b"), "text");
    EXPECT_EQ(object.GetByte("a"), 200);
    EXPECT_THROW(object.GetInt("a"), TypeError);
    EXPECT_FALSE(object.ContainsKey("c"));
}

TEST(GSObjectTest, MissingValuesAreDefaultsButMissingObjectsThrow) {
    const GSObject object;
    EXPECT_EQ(object.GetInt("c"), 0);
    EXPECT_EQ(object.GetString("c"), "");
    EXPECT_TRUE(object.GetIntArray("c").empty());
    EXPECT_THROW(object.GetGSObject("c"), KeyError);
}

TEST(GSObjectTest, NullObjectIsStoredAsNone) {
    GSObject object;
    object.PutGSObject("1", nullptr);
    EXPECT_EQ(object.Get("1").Type(), GSDataType::NONE);
    EXPECT_THROW(object.GetGSObject("1"), TypeError);
}

TEST(GSObjectTest, ArraysCheckTheirIndexAndType) {
    GSArray array;
    array.AddLong(5);
    array.AddGSArray(std::make_shared<GSArray>());
    EXPECT_EQ(array.GetLong(0), 5);
    EXPECT_THROW(array.GetInt(0), TypeError);
    EXPECT_THROW(array.GetLong(2), OutOfRangeError);
}

TEST(ByteArrayTest, WritesAtTheEndAndReadsFromThePosition) {
    ByteArray array;
    array.WriteInt(-2);
    array.WriteShort(258);
    array.WriteFloat(1);
    EXPECT_EQ(array.Bytes, (std::vector<uint8_t>{255, 255, 255, 254, 1, 2, 0x3f, 0x80, 0, 0}));
    EXPECT_EQ(array.ReadInt(), -2);
    EXPECT_EQ(array.ReadShort(), 258);
    EXPECT_THROW(array.ReadLong(), OutOfRangeError);
    EXPECT_EQ(array.BytesAvailable(), 4);
    EXPECT_EQ(array.ReadFloat(), 1);
    array.Position = 99;
    EXPECT_EQ(array.BytesAvailable(), 0);
    EXPECT_THROW(array.ReadByte(), OutOfRangeError);
}

} // namespace
