#include "features/dungeon/select/DungeonSelectUI.h"

#include "features/dungeon/DungeonCommands.h"
#include "features/dungeon/DungeonTerms.h"
#include "features/dungeon/select/DungeonRewardPopup.h"
#include "features/dungeon/select/DungeonSelectUIView3.h"
#include "features/dungeon/select/DungeonSlotTemplate2.h"
#include "game/Window.h"
#include "game/party/PartyManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/edition/Project.h"
#include "ground/data/tables/dungeons/DungeonDataManager.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/ui/framework/windows/Follow.h"

COMPONENT(DungeonSelectUI);

using DungeonCommands::eMultiDungeonEnterType;

static constexpr int NoEventText = 269858;

void DungeonSelectUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("uiView", uiView);
    f("tabGroup", tabGroup);
    list.NameFields(f, "scrollArea", "rowTemplate");
    f.Action("FastJoin", &DungeonSelectUI::OnClickFastJoin);
    f.Action("CreateRoom", &DungeonSelectUI::OnClickCreateRoom);
    f.Action("Rewards", &DungeonSelectUI::OnClickRewards);
    f.Action("Reset", &DungeonSelectUI::OnClickReset);
}

void DungeonSelectUI::OnWake() {
    tabGroup->OnChange.Add(this, [this](auto) { onChangeTabGroup(); });
    GameSettingsManager::Instance()->OnStartMapChange.Add(this, [this] { CloseIfNotDestoried(); });
    OwnData().OnRefreshMultiDungeonTicket.Add(this, &DungeonSelectUI::Repaint);
    Follow(this, [] { return std::pair(OwnData().Level(), AccountDataManager::Instance()->BonusCount()); }, [this] {
        for (const auto& row : list.rows) row->ShowLock();
        ShowDungeon();
    });
}

void DungeonSelectUI::SetScreen(const OpenRequest&) {
    const bool isJapanese = Project::ContainProjectType(ProjectType::Halden_Japan);
    tabGroup->SetSelectedIndex(-1);
    prevLevel = EASY;
    Repaint();
    tabGroup->SetSelectedIndex(!isJapanese && HasDungeonQuest() ? EASY : NORMAL);
}

bool DungeonSelectUI::HasDungeonQuest() {
    const auto quest = OwnData().CharQuestInfo.GetDCharQuest(eQuestPositionType::MAIN, true);
    if (!quest || quest->Data->next_quest_id == 0) return false;
    const int index = quest->Data->quest_progress_map_index;
    const MAPDATA* map = MapDataManager::Instance()->GetMAPData(index / 100, index % 100, {});
    return map && map->eMapInfoType == MapInfoType::DUNGEON;
}

void DungeonSelectUI::onChangeTabGroup() {
    const int level = tabGroup->SelectedIndex();
    if (level < 0) return;
    if (SetTabLevel(level)) {
        prevLevel = level;
        return;
    }
    OrvaneUIManager::YesPopup(level == EVENT ? NoEventText : RefusalTexts::NotAvailable);
    tabGroup->SetSelectedIndex(prevLevel);
}

bool DungeonSelectUI::SetTabLevel(int level) {
    using enum DungeonData::Type;
    std::vector<const DungeonData*> dungeons;
    for (const DungeonData& row : DungeonDataManager::Instance()->dungeonInfoDataList())
        if ((row.DungeonType() == MultiDungeon || row.DungeonType() == EventMultiDungeon) && row.isStartStageData() &&
            row.dungeon_grade == level && row.isUsableData())
            dungeons.push_back(&row);
    if (dungeons.empty()) return false;

    const auto clicked = Bound(this, [this](Ref<DungeonSlotTemplate2> row) { Select(row); });
    list.Fill(dungeons, [&](DungeonSlotTemplate2& row, const DungeonData* dungeon) {
        row.Init(clicked);
        row.ShowData(*dungeon);
    });
    list.scrollArea->SetValue(0);
    showingData = nullptr;
    Select(list.rows.front());
    return true;
}

void DungeonSelectUI::Select(Ref<DungeonSlotTemplate2> row) {
    if (row->showingData == showingData) return;
    showingData = row->showingData;
    for (const auto& each : list.rows) each->Deselect();
    row->Select();
    ShowDungeon();
}

void DungeonSelectUI::ShowDungeon() {
    if (!showingData) return;
    const bool isBonus = AccountDataManager::Instance()->BonusCount() >= 1;
    uiView->Show(*showingData, isBonus && showingData->DungeonType() == DungeonData::Type::MultiDungeon);
    Repaint();
}

void DungeonSelectUI::Repaint() { uiView->Repaint(showingData); }

void DungeonSelectUI::ShowDungeonTab(const DungeonData& dungeon) {
    tabGroup->SetSelectedIndex(dungeon.dungeon_grade);
    for (const auto& row : list.rows)
        if (row->showingData->map_index == dungeon.map_index) return Select(row);
}

static void EnterDungeon(DungeonSelectUI& window, eMultiDungeonEnterType how, const DungeonData* dungeon) {
    if (!dungeon) return;
    PartyManager::Instance()->g_OnPartyInviteRequestCancel();
    window.Close();
    DungeonCommands::Request_EnterMultiDungeon(how, *dungeon);
}
void DungeonSelectUI::OnClickFastJoin() { EnterDungeon(*this, eMultiDungeonEnterType::AUTO_ENTER, showingData); }
void DungeonSelectUI::OnClickCreateRoom() { EnterDungeon(*this, eMultiDungeonEnterType::ENTER, showingData); }

void DungeonSelectUI::OnClickRewards() {
    if (showingData)
        OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_DungeonReward>(showingData->dungeon_id));
}

void DungeonSelectUI::OnClickReset() {
    if (showingData) DungeonTerms::OfferReset(*showingData);
}
