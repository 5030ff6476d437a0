#include "app/title/intro/IntroUI.h"
#include "app/title/intro/UIToggleLanguage.h"
#include "engine/device/Preferences.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/core/edition/Language.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/db/OrvaneDataDBType.h"
#include "ground/data/texts/LanguageDataManager.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/language/LanguageChangeUIView.h"
#include "ground/ui/language/SpriteLocalizer.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "tests/ground/data/OwnFiles.h"

namespace {

using testing::ElementsAre;
using UserGameSettings::SetLanguageSetting;
using enum IntroUI::eStateType;

struct Label : ILocalize {
    explicit Label(std::function<void()> draw) : draw(std::move(draw)) { Localization::Add(this); }
    virtual ~Label() = default;
    void OnLocalize() override { draw(); }
    std::function<void()> draw;
};

class LanguageSwitchingTest : public OwnFiles {
protected:
    /// Creates an object that is activated after `build` has added its components.
    template <class F>
    static Ref<SceneObject> Made(F build) {
        const auto object = SceneObject::Create("Made");
        object->SetActive(false);
        build(*object);
        object->SetActive(true);
        return object;
    }
    void MakeToggle() {
        Made([&](SceneObject& object) {
            toggle = object.Add<UIToggleLanguage>();
            toggle->button = object.Add<Kit2dUIItem>();
            toggle->text = object.Add<CustomTextMesh>();
        });
        engine.Frame();
    }
    bool ShownIn(IntroUI::eStateType state) {
        *IntroUI::IntroUIStateData::curUIStateType = state;
        engine.Frame();
        return toggle->button->Object().ActiveSelf();
    }
    Ref<UIToggleLanguage> toggle;
};

TEST_F(LanguageSwitchingTest, ListenersAreNotifiedInOrderUntilRemoved) {
    SetLanguageSetting(1);
    std::string heard;
    std::unique_ptr<Label> third;
    Label first([&] { heard += "1"; });
    Label second([&] {
        heard += "2";
        third.reset();
    });
    third = std::make_unique<Label>([&] { heard += "3"; });
    SetLanguageSetting(2);
    SetLanguageSetting(2);
    Localization::Remove(&first);
    SetLanguageSetting(3);
    EXPECT_EQ(heard, "123" "12" "2");
}

TEST_F(LanguageSwitchingTest, ToggleSwitchesThroughTheEditionsLanguages) {
    Edition("Castor_Global");
    SetLanguageSetting(Language::THAI->Key);
    MakeToggle();
    std::vector<std::string> labels{toggle->text->Text()};
    for (int i = 0; i < 5; i++) {
        toggle->button->OnClick();
        labels.push_back(toggle->text->Text());
    }
    EXPECT_THAT(labels, ElementsAre("ภาษาไทย", "한국어", "Deutsch", "Français", "English", "한국어"));

    DestroyNow(Ref(&toggle->Object()));
    SetLanguageSetting(2);
    engine.Frame();
    EXPECT_THAT(errors.Take(), testing::IsEmpty());
}

TEST_F(LanguageSwitchingTest, ToggleIsVisibleOnlyOnTheMainScreen) {
    Edition("Castor_Global");
    MakeToggle();
    EXPECT_FALSE(ShownIn(TERMS_OF_SERVICE));
    EXPECT_TRUE(ShownIn(MAIN_SCREEN));
    EXPECT_FALSE(ShownIn(SELECT_SERVER_TYPE));
    EXPECT_TRUE(ShownIn(MAIN_SCREEN));
}

TEST_F(LanguageSwitchingTest, AnEditionWithOneLanguageHasNoToggle) {
    Preferences::SetInt("UserSettings_languageSetting", Language::GERMAN->Key); // a language of another edition
    Edition("Tessary_KR");
    MakeToggle();
    EXPECT_FALSE(ShownIn(MAIN_SCREEN));
    EXPECT_EQ(UserGameSettings::LanguageSetting(), Language::KOREAN->Key);
}

TEST_F(LanguageSwitchingTest, ToggleClearsTheTextsOfTheOldLanguage) {
    WriteFile(assets + "/LocalLanguageTable.txt", "1\t하나\tone");
    Edition("Tessary_ENG");
    SetLanguageSetting(1);
    Write("CREATE TABLE LanguageData(id, language); CREATE TABLE ScenarioData(id, language)");
    OrvaneDataManager::Instance();
    LanguageDataManager::Instance()->ReadData(OrvaneDB::Instance());
    for (const char* key : {"data_LanguageData", "data_ScenarioData", "data_ItemData"}) Preferences::SetInt(key, 4);
    std::string shown;
    const Label label([&] { shown = cText::GetText(1); });

    MakeToggle();
    toggle->button->OnClick();
    EXPECT_FALSE(Preferences::Has("data_LanguageData") || Preferences::Has("data_ScenarioData"));
    EXPECT_TRUE(Preferences::Has("data_ItemData"));
    // saved immediately, as the app may be killed at any time
    EXPECT_EQ(Preferences::GetInt("UserSettings_languageSetting"), 2);
    EXPECT_EQ(shown, "one");
}

TEST_F(LanguageSwitchingTest, ListIsSortedByPriorityAndOnlyEnabledLanguagesCanBeChosen) {
    SetLanguageSetting(Language::ENGLISH->Key);
    LanguageSetting setting;
    FromJson(setting, Json::Parse(R"({"languageViewDatas": [
        {"languageKey": "en", "priority": 10, "languageText": "English", "enabled": true},
        {"languageKey": "fr", "priority": 5, "languageText": "Français"},
        {"languageKey": "de", "priority": 20, "languageText": "Deutsch", "enabled": true}]})"), "setting");
    setting.Init();
    const auto entry = SceneObject::Create("Entry"), list = SceneObject::Create("List");
    const auto view = list->Add<LanguageChangeUIView>();
    view->trHoler = list;
    view->closeBtn = list->Add<Kit2dUIItem>();
    view->template_ = entry->Add<LanguageChangeComponent>();
    view->template_->btn = entry->Add<Kit2dUIItem>();
    view->template_->sprite = entry->Add<Kit2dSprite>();
    view->template_->text = entry->Add<CommonTextLayout>();
    view->template_->text->g_TextMesh = entry->Add<CustomTextMesh>();

    std::string chosen;
    view->Init({}, {}, [&] { chosen += "replaced"; });
    view->Init(setting.LanguageViewDatas(), [&](const Language* language) { chosen += language->Code; },
               [&] { chosen += " closed"; });
    std::vector<std::string> shown;
    for (const auto& each : view->componentList) {
        shown.push_back(each->text->g_TextMesh->Text() + " " + each->sprite->SpriteName());
        each->btn->OnClick();
    }
    view->closeBtn->OnClick();
    EXPECT_THAT(shown, ElementsAre("Deutsch c_window_248", "English c_window_249", "Français c_btn_22"));
    EXPECT_EQ(chosen, "DEEN closed");
    EXPECT_EQ(list->ChildCount(), 3);
}

TEST_F(LanguageSwitchingTest, SpriteUsesTheFirstPictureForItsEdition) {
    Edition("Tessary_ENG");
    const auto picture = [](std::vector<SpriteLocalizer::ProjectInfo> infos) {
        return Made([&](SceneObject& object) {
                   object.Add<Kit2dSprite>()->SetSprite("white");
                   object.Add<SpriteLocalizer>()->targetInfos = {infos};
               })->Get<Kit2dSprite>()->SpriteName();
    };
    using enum ProjectType;
    EXPECT_EQ(picture({{Pollworth_TW, "bag"}, {Tessary_ENG, "coin"}, {Tessary_ENG, "star"}}), "coin");
    EXPECT_EQ(picture({{Pollworth_TW, "tw"}}), "white");
}

} // namespace
