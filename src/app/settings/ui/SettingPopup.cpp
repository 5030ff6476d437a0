#include "app/settings/ui/SettingPopup.h"

#include "app/services/publisher/PW.h"
#include "app/settings/UserGameSettings.h"
#include "app/settings/ui/SettingControls.h"
#include "game/Window.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/edition/Project.h"
#include "ground/core/scenes/GameSceneManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/language/LanguageChangeUIView.h"
#include "ground/ui/widgets/controls/CustomInputText.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"

COMPONENT(SettingPopup);

static constexpr int VersionText = 262937, RecommendedVersionText = 262938;

void SettingPopup::Setting::NameFields(Fields& f) {
    f("showOutlineEffectButton", showOutlineEffectButton);
    f("isAllowBillingAgeQuotaSetting", isAllowBillingAgeQuotaSetting);
}

void SettingPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("viewTypeToggleGroup", viewTypeToggleGroup);
    f("Container", Container);
    f("curVersion", curVersion);
    f("recVersion", recVersion);
    f("m_languageSelectList", m_languageSelectList);
    f("m_inputText", m_inputText);
    f("AccountPassPasswordInput", AccountPassPasswordInput);
    f.Action("OnClickClose", &SettingPopup::OnClickClose);
}

SceneObject& SettingPopup::Node(std::string_view name) {
    for (SceneObject* each : Object().Tree(true))
        if (each->name == name) return *each;
    throw AbsentError("the options window has no " + std::string(name));
}

void SettingPopup::OnClick(std::string_view node, std::function<void()> action) {
    Part<CommonButton>(node)->Init(this, std::move(action));
}

void SettingPopup::SetUpSwitches(const std::vector<Switch>& switches) {
    for (const Switch& row : switches) {
        const auto button = Part<Kit2dUIToggleButton>(row.node);
        button->SetToggleState(row.get());
        button->OnToggle.Add(this, [row](Ref<Kit2dUIToggleButton> toggled) {
            const bool isOn = toggled->IsOn();
            if (row.confirmation) SettingNotices::ShowSwitch(row.confirmation, isOn);
            row.set(isOn);
            UserGameSettings::SaveSettings();
            if (row.after) row.after(isOn);
        });
    }
}

void SettingPopup::Init(const OpenRequest& data, bool) {
    OrvaneUIPopup::Init(data, true);
    if (!std::exchange(isSetUp, true)) SetUp();
}

static bool InReducedScene() {
    const GameScene* scene = GameSceneManager::Instance()->CurScene();
    return scene == GameScene::LocalDungeon || scene == GameScene::MultiDungeon || scene == GameScene::PVP ||
           scene == GameScene::House;
}

void SettingPopup::SetUp() {
    const auto setting = std::ranges::find(UISettings, UISettingType::SettingPopup, &IOrvaneUISetting::SettingType);
    if (setting != UISettings.end()) customSetting = static_cast<const Setting*>(*setting);
    const std::string& version = NetworkManager::Instance()->orvaneServerInfo.BUNDLE_VERSION;
    for (const auto& [label, text] : {std::pair(curVersion, VersionText), {recVersion, RecommendedVersionText}})
        label->SetText(FilledText(text, {{"{version_name}", version}}));

    const auto& tabs = viewTypeToggleGroup->ToggleBtns();
    Node("m_languageSelectRoot").SetActive(false);
    InitBattle();
    if (InReducedScene()) {
        for (const int other : {0, 2, 3}) tabs[static_cast<size_t>(other)]->Object().SetActive(false);
        currType = SettingUIType::Battle;
        GameSceneManager::Instance()->OnStartSceneChange.Add(this, [this](const GameScene*) {
            if (GameSceneManager::Instance()->PreScene() != GameScene::House) CloseIfNotDestoried();
        });
    } else {
        InitGameSetting();
        InitCustomerSupport();
        if (Project::IsPublisherEdition()) tabs[3]->Object().SetActive(false);
        else InitAccount();
    }
    if (Project::IsPublisherEdition()) PW::onLogout->Add(this, &SettingPopup::LogoutProcess);

    viewTypeToggleGroup->SetSelectedIndex(static_cast<int>(currType));
    viewTypeToggleGroup->OnChange.Add(this, [this](const auto& group) {
        const int index = group->SelectedIndex();
        if (index >= 0 && index < std::ssize(Container)) ChangeView(SettingUIType{index});
    });
    ChangeView(currType);
}

void SettingPopup::ChangeView(SettingUIType type) {
    HideFrame();
    currType = type;
    for (size_t i = 0; i < Container.size(); i++) Container[i]->SetActive(i == static_cast<size_t>(type));
}

void SettingPopup::OnClickClose() {
    if (Node("m_languageSelectRoot").ActiveSelf()) return ToggleLanguageSelectPopup();
    if (Project::currentType() == ProjectType::Halden_Japan && Node("AccountPassPopupRoot").ActiveSelf())
        return CloseAccountPasswdPopup();
    HideFrame();
    UserGameSettings::SaveSettings();
    Close();
}

bool SettingPopup::OnClickBackBtn() {
    OnClickClose();
    return false;
}
