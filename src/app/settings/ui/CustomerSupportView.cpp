#include "app/settings/ui/SettingPages.h"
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
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/controls/CustomInputText.h"
#include "user/services/PW.h"
#include "user/services/WebViewPopup.h"

using Publisher = ProjectSwitcher::Constants::Publisher;

static constexpr int FreeDiaText = 263990, PaidDiaText = 263991, TypeOneText = 262050,
                     NoCodesText = 974199;

COMPONENT(CustomerSupportView);

void CustomerSupportView::NameFields(Fields& f) {
    f("m_policyBtn", m_policyBtn);
    f("m_PrivacyPolicyButton", m_PrivacyPolicyButton);
    f("m_faqBtn", m_faqBtn);
    f("faqBtn2", faqBtn2);
    f("helpBtn", helpBtn);
    f("fundBtn", fundBtn);
    f("tradeBtn", tradeBtn);
    f("m_cafeBtn", m_cafeBtn);
    f("reportBtn", reportBtn);
    f("BillingAgeQuotaSettingButton", BillingAgeQuotaSettingButton);
    f("freeDiaText", freeDiaText);
    f("paidDiaText", paidDiaText);
    f("m_inputText", m_inputText);
    f("AccountKeyRoot", AccountKeyRoot);
    f("WebViewLeftTop", WebViewLeftTop);
    f("WebViewRightBottom", WebViewRightBottom);
    f("WebViewCloseBtn", WebViewCloseBtn);
    f.Action("OpenCommunity", &CustomerSupportView::OpenCommunity);
    f.Action("Report", &CustomerSupportView::Report);
    f.Action("LimitPayments", &CustomerSupportView::LimitPayments);
    f.Action("UseCode", &CustomerSupportView::UseCode);
}

void CustomerSupportView::Init(bool limitsPayments) {
    const bool isJapan = Project::currentType() == ProjectType::Halden_Japan;
    for (const auto& button : {faqBtn2, helpBtn, fundBtn, tradeBtn}) button->SetActive(isJapan);
    for (const auto& button : {m_faqBtn, m_cafeBtn, reportBtn}) button->SetActive(!isJapan);
    m_PrivacyPolicyButton->SetActive(isJapan || Project::currentType() == ProjectType::Castor_Global);
    BillingAgeQuotaSettingButton->SetActive(limitsPayments);
    AccountKeyRoot->SetActive(CustomConfig::DefaultConfigSetting()->EnableDeviceChange() &&
                              !Project::IsPublisherEdition()); // the publisher's editions don't use account keys
    WebViewCloseBtn->SetActive(false);
    OfferPages();

    const auto account = AccountDataManager::Instance();
    for (const auto& [label, text, dia] :
         {std::tuple(freeDiaText, FreeDiaText, account->FreeDia()), {paidDiaText, PaidDiaText, account->PaidDia()}}) {
        label->Object().SetActive(isJapan);
        label->SetText(FilledText(text, {{"{dia}", Format("{0:n0}", dia)}}));
    }
}

// Web pages.

/// A button and the page it opens.
struct CustomerSupportView::Page {
    enum Way { Browser, Window, Frame, MemberCenter };
    ProjectType first, last; // the first and last edition that have this button
    Ref<CommonButton> CustomerSupportView::*button;
    Way way;
    int text = 0; // title of the window, or the button's caption; 0: none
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

void CustomerSupportView::OfferPages() {
    using enum ProjectType;
    using enum Page::Way;
    using V = CustomerSupportView;
    constexpr auto legal = &Publisher::LEGAL_URL, help = &Publisher::HELP_URL, site = &Publisher::SITE_URL;
    static const Page pages[] = {
        {Tessary_KR, Tessary_KR_OneStore, &V::m_policyBtn, Browser, 0, legal, "/personal_html2.php"},
        {Tessary_KR, Tessary_KR_OneStore, &V::m_faqBtn, Browser, 261816, help, "/hc/ko/requests/new"},
        {Pollworth_TW, Pollworth_HK_WebShop, &V::m_policyBtn, Browser, 0, legal, "/CH/serviceterms.html"},
        {Pollworth_TW, Pollworth_HK_WebShop, &V::m_faqBtn, MemberCenter, 263328},
        {Tessary_ENG, Tessary_JPN, &V::m_policyBtn, Browser, 0, legal, "/personal_html2.php"},
        {Tessary_ENG, Tessary_JPN, &V::m_faqBtn, Browser, 0, help, "/hc/en-us/requests/new"},
        {Marlowe_TH, Marlowe_SEA, &V::m_policyBtn, Browser, 0, legal, "/term/"},
        {Marlowe_TH, Marlowe_SEA, &V::m_faqBtn, Browser, 261816, help, "/hc/en-us/requests/new"},
        {Castor_Global, Castor_Global, &V::m_policyBtn, Browser, 0, legal, "/download/legal/service_us.html"},
        {Castor_Global, Castor_Global, &V::m_PrivacyPolicyButton, Browser, 0, legal, "/download/legal/privacy_us.html"},
        {Castor_Global, Castor_Global, &V::m_faqBtn, Frame, 261816, help, "/hc/requests/new"},
        {Halden_Japan, Halden_Japan, &V::m_policyBtn, Window, 261815, legal, "/terms/"},
        {Halden_Japan, Halden_Japan, &V::m_PrivacyPolicyButton, Window, 269729, legal, "/orvane/privacy/"},
        {Halden_Japan, Halden_Japan, &V::faqBtn2, Browser, 0, site, "/faq/"},
        {Halden_Japan, Halden_Japan, &V::helpBtn, Window, 269878, site, "/help/"},
        {Halden_Japan, Halden_Japan, &V::fundBtn, Window, 269889, legal, "/fund/"},
        {Halden_Japan, Halden_Japan, &V::tradeBtn, Window, 269888, legal, "/trade/"},
    };
    const ProjectType edition = Project::currentType();
    for (const Page& page : pages) {
        if (edition < page.first || edition > page.last) continue;
        CommonButton& button = *(this->*page.button);
        if (page.way != Window && page.text) button.SetText(page.text);
        button.Init(this, [this, &page] { OpenPage(page); });
    }
}

void CustomerSupportView::OpenPage(const Page& page) {
    const std::string url = page.host ? OwnPublisher().*page.host + page.path : "";
    switch (page.way) {
    case Page::Browser: return Device::OpenUrl(url);
    case Page::Window: return WebViewPopup::Open(cText::GetText(page.text, "TEXT_ERROR"), url);
    case Page::Frame:
        return SettingPopupWebView::Show(url, Object(), WebViewLeftTop, WebViewRightBottom, WebViewCloseBtn);
    case Page::MemberCenter: return PW::ShowMemberCenterPage();
    }
}

void CustomerSupportView::OpenCommunity() { Device::OpenUrl(Project::curProjectInfo()->communityURL); }

// Other buttons.

void CustomerSupportView::LimitPayments() {
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_BILLING_AGE_QUOTA_SETTING);
}

void CustomerSupportView::Report() {
    const auto request = std::make_shared<CreateData>(UIControlType::REPORT_SELECT_POPUP);
    request->Put("REPORT_TYPE", ReportType::Setting);
    OrvaneUIManager::OpenUIControl(request);
}

/// Codes aren't supported, so nothing is sent.
void CustomerSupportView::UseCode() {
    OrvaneUIManager::YesPopup(m_inputText->Text().empty() ? TypeOneText : NoCodesText);
    m_inputText->SetText("");
}
