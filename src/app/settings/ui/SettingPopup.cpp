#include "app/settings/ui/SettingPopup.h"

#include "app/settings/ui/SettingPages.h"
#include "app/settings/ui/SettingPopupWebView.h"
#include "game/Window.h"
#include "ground/core/config/OrvaneUISettings.h"
#include "ground/core/edition/Project.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/texts/FilledText.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"
#include "user/services/PW.h"

COMPONENT(SettingPopup);
static const bool hasSettingPopupSetting = OrvaneUISettings::Holds<SettingPopup::Setting>();

static constexpr int VersionText = 262937, RecommendedVersionText = 262938;

void SettingPopup::Setting::NameFields(Fields& f) {
    f("showOutlineEffectButton", showOutlineEffectButton);
    f("isAllowBillingAgeQuotaSetting", isAllowBillingAgeQuotaSetting);
}

void SettingPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("viewTypeToggleGroup", viewTypeToggleGroup);
    f("Game", game);
    f("Battle", battle);
    f("Support", support);
    f("Account", account);
    f("AccountPassPopupRoot", accountKey);
    f("curVersion", curVersion);
    f("recVersion", recVersion);
    f.Action("OnClickClose", &SettingPopup::OnClickClose);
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
    const auto found = std::ranges::find(UISettings, UISettingType::SettingPopup, &IOrvaneUISetting::SettingType);
    const Setting setting = found != UISettings.end() ? *static_cast<const Setting*>(*found) : Setting();
    const std::string& version = NetworkManager::Instance()->orvaneServerInfo.BUNDLE_VERSION;
    for (const auto& [label, text] : {std::pair(curVersion, VersionText), {recVersion, RecommendedVersionText}})
        label->SetText(FilledText(text, {{"{version_name}", version}}));

    const auto& tabs = viewTypeToggleGroup->ToggleBtns();
    const SettingUIType first = InReducedScene() ? SettingUIType::Battle : SettingUIType::GameSetting;
    battle->Init(setting.showOutlineEffectButton);
    if (first == SettingUIType::Battle) {
        for (const int other : {0, 2, 3}) tabs[static_cast<size_t>(other)]->Object().SetActive(false);
        GameSceneManager::Instance()->OnStartSceneChange.Add(this, [this](const GameScene*) {
            if (GameSceneManager::Instance()->CurScene() != GameScene::House)
                CloseIfNotDestoried(); // CurScene() is still the scene that ends now
        });
    } else {
        game->Init();
        support->Init(setting.isAllowBillingAgeQuotaSetting);
        if (Project::IsPublisherEdition()) tabs[3]->Object().SetActive(false);
        else account->Init();
    }
    if (Project::IsPublisherEdition()) PW::onLogout->Add(this, &AccountView::LogoutProcess);

    viewTypeToggleGroup->SetSelectedIndex(static_cast<int>(first));
    viewTypeToggleGroup->OnChange.Add(this, [this](const auto& group) {
        if (group->SelectedIndex() >= 0) ChangeView(SettingUIType{group->SelectedIndex()});
    });
    ChangeView(first);
}

void SettingPopup::ChangeView(SettingUIType type) {
    SettingPopupWebView::Hide();
    const Component* pages[] = {game.Get(), battle.Get(), support.Get(), account.Get()};
    for (int i = 0; i < std::ssize(pages); i++) pages[i]->Object().SetActive(i == static_cast<int>(type));
}

void SettingPopup::OnClickClose() {
    if (game->CloseLanguages()) return;
    if (Project::currentType() == ProjectType::Halden_Japan && accountKey->CloseAccountPasswdPopup()) return;
    SettingPopupWebView::Hide();
    UserGameSettings::SaveSettings();
    Close();
}

bool SettingPopup::OnClickBackBtn() {
    OnClickClose();
    return false;
}
