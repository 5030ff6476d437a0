#pragma once
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/manager/IOrvaneUISetting.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonButton;
class CustomInputText;
class CustomTextMesh;
class Kit2dUIToggleButtonGroup;
class LanguageChangeUIView;
class SettingChoice;
class SettingSlider;
enum class ePlatformType : int;
struct GameScene;
struct Language;

/// The player's options, help, and the account. In a dungeon, an arena or a house only the page on fighting is there.
/// Each page is set up in a file of its own.
class SettingPopup : public OrvaneUIPopup {
public:
    struct Setting : UISetting<UISettingType::SettingPopup> {
        bool showOutlineEffectButton = false, isAllowBillingAgeQuotaSetting = false;
        void NameFields(Fields& f);
    };
    enum class SettingUIType : int { GameSetting = 0, Battle = 1, CustomerSupport = 2, Account = 3 };

    void NameFields(Fields& f) override;
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    bool OnClickBackBtn() override;
    void OnClickClose();

private:
    void SetUp();
    void ChangeView(SettingUIType type);
    /// The component on or below the node of that name; throws if there is none.
    template <class T>
    Ref<T> Part(std::string_view node);
    SceneObject& Node(std::string_view name);
    void OnClick(std::string_view node, std::function<void()> action);

    struct Switch;
    struct Volume;
    struct Row;
    void SetUpSwitches(const std::vector<Switch>& switches);

    // ---- GameSettingTab.cpp
    void InitGameSetting();
    void InitVolumes();
    void OfferVoices();
    void InitLanguage();
    void ToggleLanguageSelectPopup();
    void LanguageSelectHandler(const Language* language);
    void GoToCharacterList();

    // ---- BattleTab.cpp
    void InitBattle();
    void InitChoices();

    // ---- CustomerSupportTab.cpp
    void InitCustomerSupport();
    void OfferPages();
    void OfferTools();
    void OpenPage(const struct SupportPage& page);
    void ShowFrame(const std::string& url);
    void HideFrame();

    // ---- AccountKeyPopup.cpp: the key by which a guest moves to another phone
    void ShowAccountPasswdPopup();
    void ChangeAccountUserPasswd();
    void CloseAccountPasswdPopup();
    void ShowPasswordHint(bool hasPassword);

    // ---- AccountTab.cpp
    void InitAccount();
    void ShowLinks();
    void Link(ePlatformType kind);
    void ChangePassword();
    void AskToLogOut();
    static void LogoutProcess();
    void ChangeChannel();

    const Setting* customSetting = nullptr;
    SettingUIType currType = SettingUIType::GameSetting;
    bool isSetUp = false;
    RequestGuard accountKeyGuard, channelGuard;

    Ref<Kit2dUIToggleButtonGroup> viewTypeToggleGroup;
    std::vector<Ref<SceneObject>> Container; // a page each
    Ref<CustomTextMesh> curVersion, recVersion;
    Ref<LanguageChangeUIView> m_languageSelectList;
    Ref<CustomInputText> m_inputText, AccountPassPasswordInput;
};

// What a page's tables are made of.

struct SettingPopup::Switch {
    const char* node;
    bool (*get)();
    void (*set)(bool);
    int confirmation = 0; // text id; 0: none
    void (*after)(bool) = nullptr;
};

template <class T>
Ref<T> SettingPopup::Part(std::string_view node) {
    return Node(node).GetInChildren<T>(true);
}
