/*
 * Asks the player to agree to the terms and lets them read the texts. The screen switches between
 * a main page with check boxes and a detail page for currentTermType, and SetAgreed keeps the
 * marks and the accept button in step with the terms array. Opening a detail page starts its
 * download if needed, and BuildPolicyTextLayout redraws the page whenever the page or its text
 * changes. Accepting saves a preference, which IsAccepted later looks up.
 */
#include "app/title/intro/states/TermsOfServiceState.h"

#include "engine/Template.h"
#include "engine/device/Preferences.h"
#include "ground/core/edition/Project.h"
#include "ground/data/texts/WebText.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "user/services/InAppTracker.h"

static constexpr int TermsOfServiceText = 263035;
static constexpr int PrivacyPolicyText = 263037;

static constexpr const char* acceptedKey = "tos";
// mostRetries: how many retries follow without a pause; the others wait for RetryPause
static constexpr int DIVIDE_LINE = 70, mostRetries = 5;
static constexpr float RetryPause = 10;

// In these editions the accept button needs both agreements; elsewhere the first is enough.
static bool NeedsBothTerms() {
    using enum ProjectType;
    return Project::ContainProjectType(Tessary_KR, Tessary_KR_OneStore, Marlowe_TH, Marlowe_SEA, Castor_Global,
                                       Halden_Japan);
}

// Only the presence of the key counts, not its value.
bool TermsOfServiceState::IsAccepted() { return Preferences::Has(acceptedKey); }

TermsOfServiceState::TermsOfServiceState(Ref<IntroUI> introUI)
    : IntroUIBaseState(introUI), uiView(introUI->termsOfService_View) {
    Localization::Add(this);
}

void TermsOfServiceState::OnLocalize() {
    // Also called by ShowDetailTerm, as the title depends on the open term as well as on the
    // language.
    uiView->detailTitleTMesh->SetText(
        cText::GetText(currentTermType == TERM1 ? TermsOfServiceText : PrivacyPolicyText));
}

void TermsOfServiceState::Show(Action onComplete) {
    introUI->ActivateBackBtn(false);
    introUI->ActivateMask(true);
    introUI->ActivateTitle(true, false);
    uiView->SetShown(true);
    CloseDetail();
    uiView->termsList.at(TERM2).row->SetActive(!Project::IsPublisherEdition());

    for (const E_TermType type : {TERM1, TERM2}) {
        // Each visit starts with nothing agreed, which also disables the accept button.
        SetAgreed(type, false);
        OnClick(uiView->termsList.at(type).checkBox, [this, type] {
            // The second half of a double tap is ignored, as it would undo the first.
            if (!DoubleTap::IsSecondHalf()) SetAgreed(type, !terms[type].agreed);
        });
        OnClick(uiView->termsList.at(type).detailBtn, [this, type] { ShowDetailTerm(type); });
    }
    OnClick(uiView->policyToggleBtn, [this] {
        SetAgreed(currentTermType, true);
        CloseDetail();
    });
    OnClick(uiView->detailCloseBtn, [this] { CloseDetail(); });
    OnClick(uiView->acceptBtn, [this] { Accept(); });
    OnClick(uiView->declineBtn, [] { NetworkManager::Instance()->Execute_QuitApp(0); });
    onComplete();
}

void TermsOfServiceState::Hide(Action onComplete) {
    uiView->SetShown(false);
    dis.Dispose();
    onComplete();
}

void TermsOfServiceState::SetAgreed(E_TermType type, bool agreed) {
    terms[type].agreed = agreed;
    uiView->termsList.at(type).checkMark->SetActive(agreed);
    // With only TERM1 agreed, this is true where one agreement is enough and false where
    // NeedsBothTerms holds. TERM2 alone never suffices.
    const bool canAccept = terms[TERM1].agreed && (terms[TERM2].agreed || !NeedsBothTerms());
    uiView->acceptBtn->SetEnabled(canAccept);
    uiView->acceptBtn->Object().Get<Kit2dSprite>()->SetSprite(canAccept ? "scene_window_8" : "scene_window_10");
    uiView->acceptTMesh->SetOutlineColor({canAccept ? 0.58f : 0.5f, 0.42f, 0.11f, 1});
}

void TermsOfServiceState::Accept() {
    Preferences::SetInt(acceptedKey, 1);
    // Written out before moving on, so the acceptance is stored even if the app ends soon after.
    Preferences::Save();
    InAppTracker::TermsAgree();
    IntroUIStateData::NextState();
}

void TermsOfServiceState::ShowDetailTerm(E_TermType type) {
    // Set first, because the title and the layout below both read it.
    currentTermType = type;
    OnLocalize();
    uiView->main->SetActive(false);
    uiView->detail->SetActive(true);
    uiView->policyToggleBtn->Object().SetActive(!terms[type].agreed);
    BuildPolicyTextLayout();
    // The loading flag stays set through the retries, so reopening the page doesn't start a second
    // chain of requests.
    if (!terms[type].policy && !terms[type].loading) RequestPolicy(type);
}

void TermsOfServiceState::CloseDetail() {
    uiView->main->SetActive(true);
    uiView->detail->SetActive(false);
    BuildPolicyTextLayout();
}

// Returns true if the back press was used up by closing the detail page, and false if the main
// page was showing.
bool TermsOfServiceState::GoBack() {
    const bool isReading = uiView->detail->ActiveSelf();
    if (isReading) CloseDetail();
    return isReading;
}

void TermsOfServiceState::RequestPolicy(E_TermType type) {
    terms[type].loading = true;
    const auto requestLater = [this, type] {
        dis.Add(RealTimer(RetryPause).Subscribe(this, [this, type] { RequestPolicy(type); }));
    };
    // Being offline doesn't count as a try; the check is simply repeated after the pause.
    if (Device::NetworkReachability() == Device::Reachability::NotReachable) return requestLater();

    const auto arrived = [this, type](const std::string& text) {
        terms[type].policy = text;
        // The player may have opened the other term meanwhile. The text is kept either way, but
        // only the current term's page is redrawn.
        if (type == currentTermType) BuildPolicyTextLayout();
    };
    const auto failed = [this, type, requestLater](const Failure&) {
        // The count before the increment is compared, so failures 1 to 5 retry at once and from
        // the 6th on each waits 10 seconds.
        if (terms[type].tryCnt++ < mostRetries) RequestPolicy(type);
        else requestLater();
    };
    const OrvaneServerInfo& server = NetworkManager::Instance()->orvaneServerInfo;
    dis.Add(DownloadText(type == TERM1 ? server.tos01_URL : server.tos02_URL).Subscribe(this, arrived, failed));
}

void TermsOfServiceState::BuildPolicyTextLayout() {
    // The children must go immediately, since the loop ends only when the count reaches zero.
    const auto blocks = uiView->policyScrollArea->contentContainer;
    while (blocks->ChildCount() > 0) DestroyNow(blocks->Child(0));
    const auto& policy = terms[currentTermType].policy;
    uiView->loading->SetActive(!policy);
    // An empty downloaded text still counts as present. With the detail page closed, the old
    // blocks are removed but none are built.
    if (!policy || !uiView->detail->ActiveSelf()) return;
    for (const std::string& text : SplitPolicyText(*policy, DIVIDE_LINE)) {
        const auto block = Instantiate(uiView->PolicyTextTemplate, blocks);
        block->SetText(text);
        block->Object().SetActive(true);
    }
    uiView->policyScrollArea->SetValue(0);
}

// With a count of 2, "a\nb\nc" gives "a\nb" and "c": the newline at a split is dropped, the others
// stay. The rest is always added, so empty text gives one empty block. The search starts at index
// 1, so a newline at the very start isn't counted.
std::vector<std::string> TermsOfServiceState::SplitPolicyText(std::string_view policyText, int divideLineCount) {
    std::vector<std::string> blocks;
    size_t start = 0;
    int lines = 0;
    for (size_t end = 0; (end = policyText.find('\n', end + 1)) != policyText.npos;) {
        if (++lines < divideLineCount) continue;
        blocks.emplace_back(policyText.substr(start, end - start));
        start = end + 1;
        lines = 0;
    }
    blocks.emplace_back(policyText.substr(start));
    return blocks;
}
