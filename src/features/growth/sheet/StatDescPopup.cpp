#include "features/growth/sheet/StatDescPopup.h"

#include "game/Window.h"
#include "ground/ui/framework/manager/UIScreen.h"

COMPONENT(StatDescPopup);
COMPONENT(StatDescTemplate);

StatDescPopupData::StatDescPopupData(StatShowable setting)
    : UICreateData(UIScreen::STAT_DESC_POPUP), setting(std::move(setting)) {}

void StatDescTemplate::NameFields(Fields& f) {
    f("tMesh", tMesh);
    f("line", line);
}
void StatDescTemplate::OnInitInPoolMng() { tMesh->SetText(""); }

void StatDescTemplate::Init(const std::string& title, const std::string& desc, bool isLast) {
    tMesh->SetText(Format("{0}: {1}", title, desc));
    line->SetActive(!isLast);
}

void StatDescPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("scrollArea", scrollArea);
    f("statTemplate", statTemplate);
}

void StatDescPopup::SetScreen(const OpenRequest& data) {
    const auto request = std::dynamic_pointer_cast<StatDescPopupData>(data);
    if (!request) return Close();
    const auto pool = SlotPoolManager::Instance();
    pool->RemoveInstanceList(statTemplateList);
    const auto texts = request->setting.GetTexts();
    for (const auto& [title, desc] : texts) {
        const auto row = statTemplateList.emplace_back(pool->GetInstance(statTemplate));
        row->Object().SetParent(scrollArea->contentContainer, false);
        row->Init(title, desc, statTemplateList.size() == texts.size());
    }
}

void StatDescPopup::OnDestroy() {
    if (const auto pool = SlotPoolManager::Instance()) pool->RemoveInstanceList(statTemplateList);
    OrvaneUIPopup::OnDestroy();
}
