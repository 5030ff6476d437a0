#include "engine/Fields.h"

#include "engine/DateTime.h"
#include "engine/Engine.h"
#include "engine/SceneObject.h"

#include <gtest/gtest.h>

namespace {

enum class Code : int { Low = 1, High = 5000 };
std::string_view EnumName(Code code) { return code == Code::Low ? "Low" : code == Code::High ? "High" : ""; }

struct Sheet {
    DayOfWeek day = DayOfWeek::Sunday;
    Code code = Code::Low;
    Ref<SceneObject> target;
    void NameFields(Fields& f) {
        f("day", day);
        f("code", code);
        f("target", target);
    }
};

struct FieldsTest : testing::Test {
    FieldsTest() {
        PlatformLog::SetReceiver([this](LogKind, std::string_view text) { logged += text; });
    }
    ~FieldsTest() { PlatformLog::SetReceiver(nullptr); }
    Engine engine;
    std::string logged;
};

TEST_F(FieldsTest, SavedValuesAreReadBack) {
    Sheet read{.target = SceneObject::Create("earlier")};
    FromJson(read, ToJson(Sheet{DayOfWeek::Friday, Code::High}), "record");
    EXPECT_EQ(read.day, DayOfWeek::Friday);
    EXPECT_EQ(read.code, Code::High);
    EXPECT_FALSE(read.target);
    EXPECT_EQ(logged, "");
}

TEST_F(FieldsTest, EmptyTextIsntAValidEnumerator) {
    Sheet read;
    FromJson(read, Json().Set("code", ""), "record");
    EXPECT_EQ(read.code, Code::Low);
    EXPECT_EQ(logged, "record.code: can't take \"\"");
}

} // namespace
