#pragma once
#include "engine/Component.h"
#include "ground/net/RequestGuard.h"

class CommonButton;
class CustomInputText;
class CustomTextMesh;
class LanguageChangeUIView;
class SettingButton;
class SettingChoice;
class SettingLink;
class SettingSlider;
enum class ePlatformType : int;
struct Language;

// The pages of the options window. Each Init is called once. A new switch needs a row in UserOptionsTable.h, a node in
// SettingsPopup.json, a field with the node's name, and a line for it in both NameFields and Init.

/// Sound, notifications, language, and the button back to the character list.
class GameSettingView : public Component {
public:
    void Init();
    bool CloseLanguages(); // false if the list wasn't open
    void NameFields(Fields& f) override;

private:
    void InitVolumes();
    void InitSwitches();
    void OfferVoices();
    void InitLanguage();
    void ToggleLanguageSelectPopup();
    void LanguageSelectHandler(const Language* language);
    void DownloadVoices();
    void GoToCharacterList();

    Ref<SettingSlider> m_backgroundVolume, m_effectVolume, m_voiceVolume, m_characterVolume;
    Ref<SettingButton> m_eventPushBtn, m_vibrationBtn, m_invenPushBtn, m_nightVibrationBtn, m_housingPushBtn,
        m_rootingPushBtn, m_tuto, m_isProcessQuestAuto, m_isPowerSavingMode;
    Ref<CommonButton> m_languageChangeBtn, additionalSoundBtn;
    Ref<SceneObject> m_languageChangeBtnRoot, m_languageSelectRoot;
    Ref<LanguageChangeUIView> m_languageSelectList;
};

/// Combat: what is shown of other players, quality, potions. Also available in dungeons, arenas and houses.
class BattleView : public Component {
public:
    void Init(bool offersOutlines);
    void NameFields(Fields& f) override;

private:
    void InitChoices();

    Ref<SettingButton> m_otherDamageBtn, m_otherEffectBtn, m_holdControllerBtn, m_bluetoothSearchBtn,
        m_bluetoothTargetBtn, m_allowAvoidBossBtn, m_showOutlineBtn;
    Ref<SettingChoice> effectQuality, vfxQuality, frameLock, autoPotion, attackShake;
    Ref<SettingSlider> m_autoPotionUsage, m_preventScreenSaver;
};

/// Help. The web pages depend on the edition.
class CustomerSupportView : public Component {
public:
    void Init(bool limitsPayments);
    void NameFields(Fields& f) override;

private:
    struct Page;
    void OfferPages();
    void OpenPage(const Page& page);
    void OpenCommunity();
    void Report();
    void LimitPayments();
    void UseCode();

    Ref<CommonButton> m_policyBtn, m_PrivacyPolicyButton, m_faqBtn, faqBtn2, helpBtn, fundBtn, tradeBtn, m_cafeBtn,
        reportBtn, BillingAgeQuotaSettingButton;
    Ref<CustomTextMesh> freeDiaText, paidDiaText;
    Ref<CustomInputText> m_inputText;
    Ref<SceneObject> AccountKeyRoot, WebViewLeftTop, WebViewRightBottom, WebViewCloseBtn;
};

/// A popup on the help page. It shows the key and password with which guests can move their account to another phone.
class AccountKeyPopup : public Component {
public:
    bool CloseAccountPasswdPopup(); // false if it wasn't open
    void NameFields(Fields& f) override;

private:
    void ShowAccountPasswdPopup();
    void ChangeAccountUserPasswd();
    void ShowPasswordHint(bool hasPassword);
    void Close() { CloseAccountPasswdPopup(); }

    Ref<SceneObject> Help; // the rest of the page, which is hidden meanwhile
    Ref<CustomTextMesh> AccountPassAccountKey;
    Ref<CustomInputText> AccountPassPasswordInput;
    RequestGuard guard;
};

/// Linked accounts, password, signing out, changing the channel.
class AccountView : public Component {
public:
    void Init();
    static void LogoutProcess();
    void NameFields(Fields& f) override;

private:
    std::array<std::pair<ePlatformType, Ref<SettingLink>>, 5> Links() const;
    void ShowLinks();
    void Link(ePlatformType kind);
    void ChangePassword();
    void AskToLogOut();
    void ChangeChannel();

    Ref<SettingLink> m_googleBtn, FaceBookButton, LineButton, TwitterButton, m_emailBtn;
    Ref<CommonButton> m_changePWBtn, m_channelChangeBtn;
    RequestGuard guard;
};
