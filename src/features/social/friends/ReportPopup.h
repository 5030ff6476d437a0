#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "user/requests/ReportRequest.h"

#include <string>

class CommonButton;
class CustomInputText;

/// Who is reported, and why.
struct ReportInfo {
    int TargetCID = 0, TargetUID = 0;      // 0: only the name is known
    std::string TargetName, TargetComment; // and what he said in the chat
    ::ReportType ReportType{};
    ReportReasonType ReasonType{};
    std::string ReportReason; // in the player's words
};

/// The reasons that one can choose from. It is opened with a CreateData of "REPORT_TYPE" and, for a player who was
/// tapped, his "NAME", "TARGET_UID" and "TARGET_CID".
class ReportSelectPopup : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    void Choose(ReportReasonType reason);
    OpenRequest request;
    Ref<SceneObject> parent;
    Ref<CommonButton> buttonTemplate;
    std::vector<Ref<CommonButton>> btnList;
};

/// The form of a report. Besides what the selector is opened with it takes a "REPORT_REASON", and for a line of the
/// chat the "CHAT".
class ReportPopup : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;
    static void RequestReport(const ReportInfo& info);

private:
    void Send();
    void ToggleBlock();
    ReportInfo info;
    bool needBlock = false;
    Ref<CustomInputText> nameInput, reasonText;
    Ref<SceneObject> nameInputMask, checkGO, blockuserRoot;
};
