#include "features/dungeon/party/DungeonUI.h"

#include "engine/Fields.h"
#include "features/dungeon/DungeonCommands.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"

COMPONENT(DungeonUI);

void DungeonUI::SetActive(bool active) {
    Object().SetActive(active);
    if (const auto question = OrvaneUIManager::FindUIControlByUIView(UIControlType::COMMON_POPUP_YESorNO_NORMAL))
        question->Close();
}

void DungeonUI::OnClickSettingBtn() { OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_SETTING); }

void DungeonUI::OnClickDungeonExitBtn() { DungeonCommands::AskToLeave(UIPriorType::normal); }

void DungeonUI::NameFields(Fields& f) {
    f.Action("OnClickSettingBtn", &DungeonUI::OnClickSettingBtn);
    f.Action("OnClickDungeonExitBtn", &DungeonUI::OnClickDungeonExitBtn);
}
