#include "features/social/friends/ReportPopup.h"

#include "game/Window.h"
#include "game/chat/ChattingPopupUI.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/controls/CustomInputText.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"

COMPONENT(ReportSelectPopup);
COMPONENT(ReportPopup);

using enum ReportReasonType;

static constexpr int TextEnoughForToday = 269523;

static int CaptionOf(ReportReasonType reason) {
    switch (reason) {
    case InappropriateSpeech: return 269528;
    case Harass: return 269527;
    case CashTransaction: return 269526;
    case Abuse: return 269524;
    case BotProgram: return 269525;
    case Etc: return 269529;
    }
    return 0;
}

static std::vector<ReportReasonType> ReasonsFor(ReportType type) {
    if (type == ReportType::Setting) return {Abuse, CashTransaction, BotProgram, Harass, Etc};
    if (type == ReportType::CharacterPick) return {Harass, BotProgram, Etc};
    return {};
}

// Reasons.

void ReportSelectPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("parent", parent);
    f("buttonTemplate", buttonTemplate);
}

void ReportSelectPopup::SetScreen(const OpenRequest& data) {
    for (const auto& each : std::exchange(btnList, {})) DestroyNow(Ref(&each->Object()));
    const auto& given = RequestAs<CreateData>(data);
    request = data;
    for (const ReportReasonType reason : ReasonsFor(given.Get<ReportType>("REPORT_TYPE"))) {
        const auto button = btnList.emplace_back(Instantiate(buttonTemplate, parent));
        button->Init(this, [this, reason] { Choose(reason); });
        button->SetText(CaptionOf(reason));
    }
}

void ReportSelectPopup::Choose(ReportReasonType reason) {
    const auto form = std::make_shared<CreateData>(UIControlType::REPORT_POPUP);
    form->data = RequestAs<CreateData>(request).data;
    form->Put("REPORT_REASON", reason);
    Close();
    OrvaneUIManager::OpenUIControl(form);
}

// Form.

void ReportPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("nameInput", nameInput);
    f("reasonText", reasonText);
    f("nameInputMask", nameInputMask);
    f("checkGO", checkGO);
    f("blockuserRoot", blockuserRoot);
    f.Action("Send", &ReportPopup::Send);
    f.Action("ToggleBlock", &ReportPopup::ToggleBlock);
}

void ReportPopup::SetScreen(const OpenRequest& data) {
    const auto& given = RequestAs<CreateData>(data);
    info = {.ReportType = given.Get<ReportType>("REPORT_TYPE"),
            .ReasonType = given.Get<ReportReasonType>("REPORT_REASON")};
    const bool isChat = info.ReportType == ReportType::Chat, isOpen = info.ReportType == ReportType::Setting;
    if (!isChat && !isOpen && info.ReportType != ReportType::CharacterPick) return Close();
    if (!isOpen) {
        info.TargetCID = given.Get<int>("TARGET_CID");
        info.TargetUID = given.Get<int>("TARGET_UID");
        info.TargetName = given.Get<std::string>("NAME");
    }
    if (isChat) info.TargetComment = given.Get<std::string>("CHAT");
    nameInput->SetText(info.TargetName);
    reasonText->SetText("");
    nameInputMask->SetActive(!isOpen); // the name can't be changed
    blockuserRoot->SetActive(!isOpen);
    needBlock = false;
    checkGO->SetActive(false);
}

void ReportPopup::ToggleBlock() {
    if (DoubleTap::IsSecondHalf()) return;
    needBlock = !needBlock;
    checkGO->SetActive(needBlock);
}

void ReportPopup::Send() {
    if (info.TargetName.empty()) info.TargetName = nameInput->Text();
    info.ReportReason = reasonText->Text();
    RequestReport(info);
    if (needBlock) ChattingPopupUI::BlockUser(info.TargetName);
    Close();
}

void ReportPopup::RequestReport(const ReportInfo& info) {
    const auto report = Keys({{"2", info.TargetName},
                              {"5", static_cast<uint8_t>(info.ReasonType)},
                              {"6", info.ReportReason},
                              {"7", static_cast<uint8_t>(info.ReportType)}});
    if (info.TargetCID) report->PutInt("1", info.TargetCID);
    if (info.TargetUID) report->PutInt("3", info.TargetUID);
    if (!info.TargetComment.empty()) report->PutString("4", info.TargetComment);
    Protocol::REQUEST_REPORT_CHAR->Send(report, [](bool isSuccess, const Record&, const ResultCode* code) {
        if (!isSuccess && code == ResultCode::REPORT_LIMIT) OrvaneUIManager::YesPopup(TextEnoughForToday);
    });
}
