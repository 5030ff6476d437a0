#include "user/requests/ReportRequest.h"

#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"

void ReportChat(int uid, int cid, const std::string& name, const std::string& chat) {
    const auto form = std::make_shared<CreateData>(UIControlType::REPORT_POPUP);
    form->data = {{"REPORT_TYPE", ReportType::Chat}, {"REPORT_REASON", ReportReasonType::InappropriateSpeech},
                  {"NAME", name}, {"TARGET_UID", uid}, {"TARGET_CID", cid}, {"CHAT", chat}};
    OrvaneUIManager::OpenUIControl(form);
}
