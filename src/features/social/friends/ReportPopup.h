#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "user/requests/ReportRequest.h"

#include <string>

class CommonButton;
class CustomInputText;

/// The reported player, and the reason.
struct ReportInfo {
    int TargetCID = 0, TargetUID = 0;      // 0 if only the name is known
    std::string TargetName, TargetComment; // TargetComment: what the player said in the chat
    ::ReportType ReportType{};
    ReportReasonType ReasonType{};
    std::string ReportReason; // the reporting player's explanation
};

/// Lets the player choose a reason for the report. Open it with a CreateData of "REPORT_TYPE" and, for a tapped player,
/// their "NAME", "TARGET_UID" and "TARGET_CID".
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

/// The report form. Open it with the same data as the ReportSelectPopup, a "REPORT_REASON", and for a line of the chat
/// its "CHAT".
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
