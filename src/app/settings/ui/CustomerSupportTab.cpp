// The page of help: each edition has pages of its own.
#include "app/services/device/WebViewPopup.h"
#include "app/services/publisher/PW.h"
#include "app/settings/ui/SettingPopup.h"
#include "app/settings/ui/SettingPopupWebView.h"
#include "engine/device/Device.h"
#include "features/social/friends/ReportPopup.h"
#include "game/Window.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/DefaultConfigSetting.h"
#include "ground/core/edition/Project.h"
#include "ground/core/edition/ProjectConstants.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/CustomInputText.h"

using Publisher = ProjectSwitcher::Constants::Publisher;

static constexpr int FreeDiaText = 263990, PaidDiaText = 263991, NoCodeText = 262050;

/// A button of the page and what it opens.
struct SupportPage {
    enum Way { Browser, Window, Frame, MemberCenter };
    ProjectType first, last; // the editions that have it
    const char* button;
    Way way;
    int text = 0; // of the window's title; else the button's caption, if it isn't 0
    std::string Publisher::*host = nullptr;
    const char* path = "";
};

static const Publisher& OwnPublisher() {
    const auto& all = ProjectSwitcher::Constants::Get()->publishers;
    if (Project::IsPublisherEdition()) return all.Pollworth;
    switch (Project::currentType()) {
    case ProjectType::Marlowe_TH: case ProjectType::Marlowe_SEA: return all.Marlowe_TH;
    case ProjectType::Castor_Global: return all.Castor;
    case ProjectType::Halden_Japan: return all.Halden;
    default: return all.Tessary;
    }
}

void SettingPopup::InitCustomerSupport() {
    OfferPages();
    OfferTools();

    const bool isJapan = Project::currentType() == ProjectType::Halden_Japan;
    for (const char* node : {"faqBtn2", "helpBtn", "fundBtn", "tradeBtn", "freeDiaText", "paidDiaText"})
        Node(node).SetActive(isJapan);
    for (const char* node : {"m_faqBtn", "m_cafeBtn", "reportBtn"}) Node(node).SetActive(!isJapan);
    Node("m_PrivacyPolicyButton").SetActive(isJapan || Project::currentType() == ProjectType::Castor_Global);
    Node("WebViewCloseBtn").SetActive(false);
    if (!isJapan) return;
    const auto showDia = [this](const char* node, int text, int dia) {
        Part<CustomTextMesh>(node)->SetText(FilledText(text, {{"{dia}", Format("{0:n0}", dia)}}));
    };
    showDia("freeDiaText", FreeDiaText, AccountDataManager::Instance()->FreeDia());
    showDia("paidDiaText", PaidDiaText, AccountDataManager::Instance()->PaidDia());
}

void SettingPopup::OfferPages() {
    using enum ProjectType;
    using enum SupportPage::Way;
    constexpr auto Legal = &Publisher::LEGAL_URL, Help = &Publisher::HELP_URL, Site = &Publisher::SITE_URL;
    static const SupportPage pages[] = {
        {Tessary_KR, Tessary_KR_OneStore, "m_policyBtn", Browser, 0, Legal, "/personal_html2.php"},
        {Tessary_KR, Tessary_KR_OneStore, "m_faqBtn", Browser, 261816, Help, "/hc/ko/requests/new"},
        {Pollworth_TW, Pollworth_HK_WebShop, "m_policyBtn", Browser, 0, Legal, "/CH/serviceterms.html"},
        {Pollworth_TW, Pollworth_HK_WebShop, "m_faqBtn", MemberCenter, 263328},
        {Marlowe_TH, Marlowe_SEA, "m_policyBtn", Browser, 0, Legal, "/term/"},
        {Marlowe_TH, Marlowe_SEA, "m_faqBtn", Browser, 261816, Help, "/hc/en-us/requests/new"},
        {Castor_Global, Castor_Global, "m_policyBtn", Browser, 0, Legal, "/download/legal/service_us.html"},
        {Castor_Global, Castor_Global, "m_PrivacyPolicyButton", Browser, 0, Legal, "/download/legal/privacy_us.html"},
        {Castor_Global, Castor_Global, "m_faqBtn", Frame, 261816, Help, "/hc/requests/new"},
        {Halden_Japan, Halden_Japan, "m_policyBtn", Window, 261815, Legal, "/terms/"},
        {Halden_Japan, Halden_Japan, "m_PrivacyPolicyButton", Window, 269729, Legal, "/orvane/privacy/"},
        {Halden_Japan, Halden_Japan, "faqBtn2", Browser, 0, Site, "/faq/"},
        {Halden_Japan, Halden_Japan, "helpBtn", Window, 269878, Site, "/help/"},
        {Halden_Japan, Halden_Japan, "fundBtn", Window, 269889, Legal, "/fund/"},
        {Halden_Japan, Halden_Japan, "tradeBtn", Window, 269888, Legal, "/trade/"},
    };
    const ProjectType edition = Project::currentType();
    for (const SupportPage& page : pages)
        if (edition >= page.first && edition <= page.last) {
            if (page.way != Window && page.text) Part<CommonButton>(page.button)->SetText(page.text);
            OnClick(page.button, [this, &page] { OpenPage(page); });
        }
    OnClick("m_cafeBtn", [] { Device::OpenUrl(Project::curProjectInfo()->communityURL); });
}

void SettingPopup::OfferTools() {
    Node("BillingAgeQuotaSettingButton").SetActive(customSetting && customSetting->isAllowBillingAgeQuotaSetting);
    OnClick("BillingAgeQuotaSettingButton",
            [] { OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_BILLING_AGE_QUOTA_SETTING); });
    OnClick("reportBtn", [] {
        const auto request = std::make_shared<CreateData>(UIControlType::REPORT_SELECT_POPUP);
        request->Put("REPORT_TYPE", ReportType::Setting);
        OrvaneUIManager::OpenUIControl(request);
    });
    m_inputText->SetText("");
    OnClick("m_couponBtn", [this] { // no code is sent
        if (m_inputText->Text().empty()) OrvaneUIManager::YesPopup(cText::GetText(NoCodeText));
        else m_inputText->SetText("");
    });

    const bool canMove = CustomConfig::DefaultConfigSetting()->EnableDeviceChange();
    Node("AccountKeyRoot").SetActive(canMove);
    Node("AccountPassPopupRoot").SetActive(false);
    if (canMove) OnClick("AccountKeyBtn", [this] { ShowAccountPasswdPopup(); });
}

void SettingPopup::OpenPage(const SupportPage& page) {
    const std::string url = page.host ? OwnPublisher().*page.host + page.path : "";
    switch (page.way) {
    case SupportPage::Browser: return Device::OpenUrl(url);
    case SupportPage::Window: return WebViewPopup::Open(cText::GetText(page.text, "TEXT_ERROR"), url);
    case SupportPage::Frame: return ShowFrame(url);
    case SupportPage::MemberCenter: return PW::ShowMemberCenterPage();
    }
}

void SettingPopup::ShowFrame(const std::string& url) {
    SettingPopupWebView::Show(url, Object(), &Node("WebViewLeftTop"), &Node("WebViewRightBottom"), &Node("WebViewCloseBtn"));
}
void SettingPopup::HideFrame() { SettingPopupWebView::Hide(); }
