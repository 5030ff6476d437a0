#include "features/dungeon/select/DungeonRecommendationUI.h"

#include "features/dungeon/select/DungeonSelectUI.h"
#include "game/Window.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/edition/Project.h"
#include "ground/data/tables/dungeons/DungeonDataManager.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/services/InAppTracker.h"

COMPONENT(DungeonRecommendationUI);

static constexpr int TrackedMap = 5200;

static int GradeToSuggest() {
    const bool japan = Project::ContainProjectType(ProjectType::Halden_Japan);
    return static_cast<int>(japan ? DungeonData::Grade::Normal : DungeonData::Grade::Easy);
}

void DungeonRecommendationUI::OnWake() {
    GameSettingsManager::Instance()->OnStartMapChange.Add(this, [this] { Close(); });
}

void DungeonRecommendationUI::SetScreen(const OpenRequest& data) {
    const auto map = RequestAs<CreateData>(data).GetValue<const MAPDATA*>("MAP");
    dungeonData = DungeonDataManager::Instance()->GetFirstMapIndexOfMultiDungeon(map->MapIndex, GradeToSuggest());
    if (!dungeonData) return Close();
    dungeonName->SetText(dungeonData->GetDungeonName());
}

void DungeonRecommendationUI::OnClickOk() {
    if (dungeonData->map_index == TrackedMap && dungeonData->dungeon_grade == GradeToSuggest())
        InAppTracker::QuestDeathDragonPopupClick();
    const DungeonData& dungeon = *dungeonData;
    Close();
    if (const auto select =
            As<DungeonSelectUI>(OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_DUNGEON_SELECT)))
        select->ShowDungeonTab(dungeon);
}

void DungeonRecommendationUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("dungeonName", dungeonName);
    f.Action("OnClickOk", &DungeonRecommendationUI::OnClickOk);
}
