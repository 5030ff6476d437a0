#include "engine/Errors.h"
#include "engine/bundles/BundleFile.h"
#include "engine/device/Files.h"
#include "tools/pack/Converter.h"
#include "tools/pack/Disk.h"
#include "tools/pack/Pack.h"

#include <filesystem>
#include <gmock/gmock.h>

CONVERTER(".greeting") { job.Write(job.name + ".txt", job.Text() + job.Read(job.folder + "_whom")); }

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class PackTest : public testing::Test {
protected:
    ~PackTest() override { std::filesystem::remove_all(top); }
    void Write(const std::string& path, std::string_view text) { Pack::Save(top + path, text); }
    /// Returns the number of converted sources and of zipped bundles.
    std::pair<int, int> Run(const std::string& toolVersion = "1") {
        const Pack::Work work = Pack::Run({{top + "own", top + "sample"}, top + "out", toolVersion});
        return {work.converted, work.zipped};
    }
    std::shared_ptr<const BundleFile> Icons() { return BundleFile::Open(top + "out/bundles/public/icon"); }
    const std::string top = testing::TempDir() + "PackTest/";
};

TEST_F(PackTest, OnlyChangesAreConvertedAndOldOutputIsDeleted) {
    Write("own/Public/ICON/mail/Hello.greeting", "Hello, ");
    Write("own/Public/ICON/mail/_whom", "you");
    Write("sample/Public/NPC/Mira.json", "{}");
    Write("own/Words.texts/b.txt", "2 | Two");
    Write("sample/Words.texts/c.txt", "// a note\n3 | Three | 셋");
    EXPECT_EQ(Run(), std::pair(2, 107));
    EXPECT_THAT(Icons()->Paths(), ElementsAre("mail/Hello.txt"));
    EXPECT_EQ(ReadFile(top + "out/assets/Words.txt"), "2\tTwo\tTwo\tTwo\tTwo\tTwo\tTwo\tTwo\tTwo\n"
                                                      "3\t셋\tThree\tThree\tThree\tThree\tThree\tThree\tThree\n");
    const std::string list = ReadFile(top + "out/bundles/android_patch_list.txt");
    EXPECT_EQ(Run(), std::pair(0, 0));
    EXPECT_EQ(Run("2"), std::pair(2, 0));
    EXPECT_EQ(ReadFile(top + "out/bundles/android_patch_list.txt"), list);

    Write("own/Public/ICON/mail/_whom", "all");
    EXPECT_EQ(Run("2"), std::pair(1, 1));
    EXPECT_EQ(*Icons()->Read(0), "Hello, all");
    EXPECT_NE(ReadFile(top + "out/bundles/android_patch_list.txt"), list);

    std::filesystem::remove_all(top + "own");
    std::filesystem::remove_all(top + "sample/Words.texts");
    EXPECT_EQ(Run("2"), std::pair(0, 1));
    EXPECT_THAT(Icons()->Paths(), ElementsAre());
    EXPECT_THAT(Pack::FilesBelow(top + "out/assets"), ElementsAre());
}

TEST_F(PackTest, EachMistakeHasItsErrorMessage) {
    const std::pair<const char*, const char*> cases[] = {
        {"own/Public/ICON/b/star.json", "same name as Public/ICON/a/Star.json"},
        {"own/Public/UI/Loose.json", "Loose.json: it lies in no bundle's folder"},
        {"own/Alone.greeting", "Alone.greeting: there is no file"},
        {"own/Words.texts/a.txt", "a.txt: '{}' is no text"},
    };
    for (const auto& [file, message] : cases) {
        std::filesystem::remove_all(top);
        Write("own/Public/ICON/a/Star.json", "{}");
        Write(file, "{}");
        EXPECT_THAT([this] { Run(); }, testing::ThrowsMessage<FormatError>(HasSubstr(message)));
    }
}

} // namespace
