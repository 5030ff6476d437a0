#include "ground/data/texts/FontContainer.h"

#include "engine/draw/Font.h"
#include "ground/core/settings/UserGameSettings.h"
#include "tests/ground/data/OwnFiles.h"

namespace {

using UserGameSettings::SetLanguageSetting;

struct FontLine final : IUpdatableFont {
    FontLine() {
        FontContainer::EnlistItem(item);
        FontContainer::EnlistListner(listener);
    }
    void SetFontType(std::shared_ptr<Font> newFont) override { font = std::move(newFont); }
    std::shared_ptr<Font> GetFontType() const override { return font; }
    bool IsDirty() const override { return dirty; }
    void ForceRebuild() override {
        rebuilds++;
        dirty = false;
        meanwhile();
    }

    std::shared_ptr<Font> font;
    bool dirty = false;
    int rebuilds = 0;
    std::function<void()> meanwhile = [] {};
    FontListNode item{this}, listener{this};
};

class FontContainerTest : public OwnFiles {
protected:
    void Start(const char* edition, int language) {
        Edition(edition);
        SetLanguageSetting(language);
        FontContainer::GetFont("Unknown"); // texts may ask for a font before the container has started
        FontContainer::Instance();
        engine.Frame();
    }
    static std::string NameOf(const char* asked) { return FontContainer::GetFont(asked)->name; }
};

TEST_F(FontContainerTest, EditionsFontReplacesTheDesignFontExceptInItsLanguage) {
    Start("Tessary_ENG", 2);
    EXPECT_EQ(NameOf("NANUMBARUNGOTHICBOLD"), "NotoSansCJKkr-Bold");
    SetLanguageSetting(1);
    EXPECT_EQ(NameOf("NANUMBARUNGOTHICBOLD"), "NANUMBARUNGOTHICBOLD");
    EXPECT_EQ(NameOf("Unknown"), "NANUMBARUNGOTHICBOLD");
    EXPECT_EQ(FontContainer::GetFont("notosans-REGULAR"), FontContainer::GetFont("NotoSans-Regular"));
    EXPECT_EQ(FontContainer::GetFont("Unknown")->material->shader->Name(), "Orvane/TextShader");
    EXPECT_THAT(errors.Take(), testing::IsEmpty());
}

TEST_F(FontContainerTest, LanguageMissingInTheEditionUsesItsFirstFont) {
    const FontLine line;
    Start("Tessary_JPN", 6);
    EXPECT_EQ(line.font->name, "NotoSansCJKkr-Bold");
}

TEST_F(FontContainerTest, DefaultFontReplacesAMissingEditionFont) {
    std::filesystem::remove(assets + "/Font/FOT-SeuratPro-DB.font");
    Start("Halden_Japan", 5);
    EXPECT_EQ(FontContainer::GetFont("FOT-SeuratPro-DB"), FontContainer::DefaultArial());
    EXPECT_THAT(errors.Take(), testing::ElementsAre("Cannot find FOT-SeuratPro-DB"));
}

TEST_F(FontContainerTest, DisabledTextChangesItsFontButIsntRebuilt) {
    Start("Castor_Global", 1);
    FontLine enabled, disabled, clean;
    FontContainer::DelistListner(disabled.listener);
    FontContainer::DelistListner(disabled.listener);
    enabled.dirty = disabled.dirty = true;
    SetLanguageSetting(8);
    engine.Frame();
    engine.Frame();
    EXPECT_EQ(disabled.font->name, "NotoSans-Regular");
    EXPECT_THAT((std::array{enabled.rebuilds, disabled.rebuilds, clean.rebuilds}), testing::ElementsAre(1, 0, 0));
}

TEST_F(FontContainerTest, RebuiltTextureRebuildsOnlyTheTextsOfItsFont) {
    Start("Castor_Global", 1);
    FontLine same, other;
    same.font = FontContainer::GetFont("NotoSans-Regular");
    other.font = FontContainer::DefaultArial();
    same.font->Request("ABCDEFGHIJKLMNOPQRSTUVWXYZ", 300); // more letters than the font's first texture holds
    EXPECT_EQ(same.rebuilds, 1);
    EXPECT_EQ(other.rebuilds, 0);
}

TEST_F(FontContainerTest, TextsCanBeAddedAndRemovedDuringARebuild) {
    Start("Castor_Global", 1);
    std::vector<std::unique_ptr<FontLine>> lines(8);
    for (auto& line : lines) (line = std::make_unique<FontLine>())->dirty = true;
    lines[3]->meanwhile = [&] {
        for (const int gone : {0, 1, 2, 4, 5}) lines[gone].reset();
        lines[0] = std::make_unique<FontLine>();
    };
    engine.Frame();
    lines[1] = std::make_unique<FontLine>(); // from now on, the removed texts leave no gaps
    FontContainer::DelistListner(lines[6]->listener);
    lines[6]->dirty = lines[7]->dirty = true;
    engine.Frame();
    EXPECT_EQ(lines[6]->rebuilds, 1);
    EXPECT_EQ(lines[7]->rebuilds, 2);
}

} // namespace
