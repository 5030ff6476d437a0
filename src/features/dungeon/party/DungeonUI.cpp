#include "features/dungeon/party/DungeonUI.h"

#include "engine/Fields.h"
#include "features/dungeon/DungeonCommands.h"
#include "game/hud/HudWidgetRow.h"
#include "ground/ui/framework/manager/CloseUIByType.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"

COMPONENT(DungeonUI);

static const HudWidgetRow dungeonBar{HudWidget::Dungeon, "DungeonUI", HudWidgetRow::Keep<&BattleFieldUI::m_dungeonUI>,
                                     HudAnchor::UpperRight};

void DungeonUI::SetActive(bool active) {
    Object().SetActive(active);
    CommonUtil::CloseUIByType(UIControlType::COMMON_POPUP_YESorNO_NORMAL);
}

void DungeonUI::OnClickSettingBtn() { OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_SETTING); }

void DungeonUI::OnClickDungeonExitBtn() { DungeonCommands::AskToLeave(UIPriorType::normal); }

void DungeonUI::NameFields(Fields& f) {
    f.Action("OnClickSettingBtn", &DungeonUI::OnClickSettingBtn);
    f.Action("OnClickDungeonExitBtn", &DungeonUI::OnClickDungeonExitBtn);
}
