#include "engine/Json.h"

#include "engine/Errors.h"

#include <gtest/gtest.h>

namespace {

TEST(JsonTest, ReadsExistingValuesAndDefaultsForMissingOnes) {
    const Json json =
        Json::Parse(R"({"a": {"port": 9933, "names": ["x", "한"]}, /* note */ "f": 1.5, "on": true, "n": null})");
    EXPECT_EQ(json["a"]["port"].AsInt(), 9933);
    EXPECT_EQ(json["a"]["names"][1].AsText(), "한");
    EXPECT_EQ(json["a"]["names"][7]["deeper"].AsInt(-1), -1);
    EXPECT_EQ(json["a"].AsInt(-1), -1);
    EXPECT_EQ(json["f"].AsFloat(), 1.5f);
    EXPECT_TRUE(json["on"].AsBool());
    EXPECT_TRUE(json.Has("n"));
    EXPECT_FALSE(json.Has("m"));
    EXPECT_EQ(Json::Parse("1e99").AsInt(), INT_MAX);
    EXPECT_EQ(Json::Parse("-9223372036854775808").AsLong(), INT64_MIN);
}

TEST(JsonTest, PartsOfATemporaryValueStayValid) {
    std::string seen;
    for (const auto& [key, value] : Json::Parse(R"({"a": {"b": "long enough to be on the heap"}})")["a"].Members())
        seen = value.AsText();
    EXPECT_EQ(seen, "long enough to be on the heap");
}

TEST(JsonTest, KeepsTheOrderOfMembers) {
    const std::string text = R"({"z":1,"a":[1,2.5,"t\n"],"m":{"b":null,"a":false}})";
    EXPECT_EQ(Json::Parse(text).Dump(), text);
    EXPECT_EQ(Json().Set("z", 1).Set("a", 0.1f).Set("z", true).Dump(), R"({"z":true,"a":0.1})");
}

TEST(JsonTest, IndentedOutputReadsBackTheSame) {
    Json json;
    for (const char* key : {"first", "second"})
        json.Set(key, Json().Set("position", Json::List{1, 2}).Set("text", std::string(60, 'x')));
    const std::string text = json.Dump(true);
    EXPECT_EQ(text.substr(0, 36), "{\n  \"first\": {\"position\": [1, 2], \"t");
    EXPECT_EQ(Json::Parse(text), json);
}

TEST(JsonTest, ThrowsOnInvalidJson) {
    for (const std::string& text : {std::string(), std::string("{\"a\":}"), std::string("[1,2"), std::string("1 2"),
                                    std::string("\"\xff\""), std::string(100000, '[')})
        EXPECT_THROW(Json::Parse(text), FormatError) << text.substr(0, 10);
}

TEST(JsonTest, ValueCanBeReplacedByItsOwnPart) {
    Json json = Json::Parse(R"({"data": {"a": ["long enough to be on the heap"], "b": 2}, "more": 1})");
    json = json["data"];
    json = json["a"];
    json = json[0];
    EXPECT_EQ(json.AsText(), "long enough to be on the heap");
}

} // namespace
