#include "features/quests/QuestUI.h"

#include "features/quests/QuestUISlot.h"
#include "game/Window.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/CharacterStateContainer.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/gathering/GatheringManager.h"
#include "game/hud/BattleFieldUI.h"
#include "game/quest/QuestCommands.h"
#include "game/quest/QuestRequests.h"
#include "game/quest/window/QuestUIView.h"
#include "game/travel/PortalManager.h"
#include "game/tutorial/PrologTalks.h"
#include "game/tutorial/TutorialManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/Resubscribe.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/npcs/NPCDataManager.h"
#include "ground/data/tables/npcs/NpcData.h"
#include "ground/data/tables/quests/IQuestData.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/ui/framework/manager/CloseUIByType.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/Follow.h"
#include "user/badges/InducingObject.h"
#include "user/badges/Notices.h"
#include "user/character/OwnData.h"
#include "user/character/quests/CommonUtilQuests.h"
#include "user/slots/CustomUtilsBag.h"

COMPONENT(QuestUI);

using enum eQuestType;

static constexpr int DyingText = 263616, NotHeldText = 263617, NotDoneText = 263618;

void QuestUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("questTypeToggleTab", questTypeToggleTab);
    f("highlightIcon", highlightIcon);
    list.NameFields(f, "questScroll");
    f("childSlotTemplate", childSlotTemplate);
    f("contentsRoot", contentsRoot);
    f("helpboxRoot", helpboxRoot);
}

void QuestUI::OnWake() {
    questTypeToggleTab->OnChange.Add(this, [this](auto) { RefreshQuestList(); });
    contentsRoot->autoButton->Init(this, &QuestUI::OnClickAutoButton);
    contentsRoot->clearButton->Init(this, &QuestUI::OnClickClearButton);
    contentsRoot->giveUpButton->Init(this, &QuestUI::OnClickeGiveUpButton);
    contentsRoot->talkButton->Init(this, &QuestUI::OnClickTalkButton);
    Follow(this, [] { return OwnData().Level(); }, [this] { RefreshQuestList(); });
}

void QuestUI::SetScreen(const OpenRequest& data) {
    InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::QUEST);
    Resubscribe(DayResetAction(), Ref(this), &QuestUI::RefreshQuestList);
    const bool onDailies = data && RequestAs<Game_Popup_Quest>(data).IsUIOrderedToOpenDailyTab();
    questTypeToggleTab->SetSelectedIndex(static_cast<int>(onDailies ? ToggleTabType::Daily : ToggleTabType::Main));
    RefreshQuestList();
}

// The list.

std::vector<QuestSlotData> QuestUI::RowsOfTab() const {
    switch (ToggleTabType{questTypeToggleTab->SelectedIndex()}) {
    case ToggleTabType::Daily: return QuestLists::DailyQuests();
    case ToggleTabType::Normal: return QuestLists::NormalQuests();
    case ToggleTabType::Event: return QuestLists::EventQuests();
    default: return QuestLists::MainQuests();
    }
}

void QuestUI::ListQuests(int focusedEntry) {
    if (isDestroyed()) return;
    curFocusedSlot = {};
    curShowingQuest = nullptr;
    curDCharQuest = nullptr;
    const CharacterQuestInfo& held = OwnData().CharQuestInfo;
    const bool marks[] = {held.IsDailyQuestHighlighted(), held.IsNormalQuestHighlighted(),
                          held.IsEventQuestHighlighted()};
    for (size_t i = 0; i < highlightIcon.size() && i < std::size(marks); i++) highlightIcon[i]->SetActive(marks[i]);

    Ref<QuestUISlot> focused;
    list.Fill(RowsOfTab(), [&](QuestUISlot& slot, const QuestSlotData& row) {
        slot.InitSlot(row, childSlotTemplate, Bound(this, [this](Ref<QuestUISlot> touched) { MoveFocus(touched); }),
                      Bound(this, [this](const SingleQuestData& quest, const Quest& progress) {
                          RefreshQuestDescription(quest, progress);
                      }));
        if (!focused || row.questData->ID == focusedEntry) focused = &slot;
    });
    list.scrollArea->SetValue(0);
    contentsRoot->Object().SetActive(bool(focused));
    helpboxRoot->SetActive(!focused);
    if (focused) MoveFocus(focused);
    if (questTypeToggleTab->SelectedIndex() == static_cast<int>(ToggleTabType::Daily))
        TutorialManager::Instance()->OnGuideTutorial(eGuideTutorial::DailyQuest, false);
}

void QuestUI::MoveFocus(Ref<QuestUISlot> row) {
    if (row == curFocusedSlot) return;
    if (curFocusedSlot) curFocusedSlot->SetFocusFlag(false);
    curFocusedSlot = row;
    row->SetFocusFlag(true);
}

void QuestUI::RefreshQuestDescription(const SingleQuestData& quest, const Quest& progress) {
    curShowingQuest = quest.questData;
    curDCharQuest = progress;
    const bool isLocked = curFocusedSlot->Data().progressAssertOption == ProgressAssertOption::Unacceptable;
    contentsRoot->Show(quest, progress, isLocked);
}

// The buttons.

static bool IsAutoPlayOn() {
    const auto button = BattleFieldUI::Instance()->autoButtonUI;
    return button && button->IsAutoMode();
}

/// For a group, the quest in progress, or else the first one: the later ones can't be started at an NPC.
static const QuestData* WhereToGo(const QuestSlotData& row) {
    if (row.progressData) return row.progressData->Data;
    if (row.questData->isGroup) return static_cast<const GroupQuestData&>(*row.questData).childs.at(0).questData;
    return static_cast<const SingleQuestData&>(*row.questData).questData;
}

void QuestUI::OnClickAutoButton() {
    if (GameSettingsManager::Instance()->IsTimeLimitField) {
        TellInField(RefusalTexts::NotOnThisMap);
        return;
    }
    const auto player = OwnCharacter();
    const bool isFighting = player && player->CharacterState().isAttacking && !IsAutoPlayOn();
    if (GatheringManager::Instance()->isGathering || isFighting || !curFocusedSlot) return;
    OwnData().CharQuestInfo.StartAuto(WhereToGo(curFocusedSlot->Data()));
    Close();
    if (!IsAutoPlayOn()) return;
    CommonUtil::CloseUIByType({UIControlType::MENU_POPUP_UI, UIControlType::BFMenuUI});
}

void QuestUI::OnClickClearButton() {
    const auto player = OwnCharacter();
    if (!player || player->CharacterState().isDying) return OrvaneUIManager::YesPopup(DyingText);
    const Quest quest = curShowingQuest ? OwnData().CharQuestInfo.GetDCharQuest(curShowingQuest->quest_id) : nullptr;
    if (!quest) return OrvaneUIManager::YesPopup(NotHeldText);
    if (quest->StateType != eQuestState::FULFILL_CONDITION) return OrvaneUIManager::YesPopup(NotDoneText);
    const auto close = Bound(this, [this] { Close(); });
    if (!CustomUtils::CheckInventoryCanReceiveReward(quest->Data, close)) return;
    const int entry = curFocusedSlot->Data().questData->ID;
    const auto goOn = Bound(this, [this, entry](const Quest&) { ListQuests(entry); });
    QuestCommands::SendQuestRewardReq(quest, static_cast<float>(quest->leftSec), quest->createTime, goOn, close);
    player->playerAI->StopAuto();
}

void QuestUI::OnClickeGiveUpButton() {
    const Quest quest = curDCharQuest;
    if (!quest || quest->PosType == eQuestPositionType::MAIN) return;
    OrvaneUIManager::YesNoPopup(cText::GetText(QuestTexts::GiveUpQuestion), [self = Ref(this), quest] {
        QuestCommands::SendQuestGiveUpReq(quest, [self] {
            if (self) self->Close();
            PortalManager::Instance()->Refresh();
        });
    });
}

/// What the first NPC says in the dungeon that the quest leads into; 0 if it leads into none.
static int TalkInDungeon(const QuestData& quest) {
    const auto maps = MapDataManager::Instance();
    const int mapIndex = quest.quest_progress_map_index;
    const MAPDATA* map = mapIndex ? maps->GetMAPDataByMapIndex(mapIndex) : nullptr;
    if (!map || map->eMapInfoType != MapInfoType::DUNGEON) return 0;
    for (const MAPEVENT* each : maps->GetDataList_MAPEVENT(map->Stage, map->Group)) {
        if (each->eEventType() != eMAPEVENTType::NPC) continue;
        const NpcData* npc = NPCDataManager::Instance()->GetNpcData(each->EventTypeID);
        return npc ? npc->BaseTalkID : 0;
    }
    return 0;
}

static std::vector<int> TalksOf(const QuestData& quest, bool isInProgress) {
    if (quest.eQuestType() == TUTORIAL && quest.request_map_index == 0)
        return {prologTalkID.begin(), prologTalkID.end()};
    if (quest.eQuestType() != MAIN && quest.eQuestType() != TUTORIAL) return {};
    std::vector<int> talks{quest.request_desc_start_id};
    if (isInProgress) return talks;
    if (const int there = TalkInDungeon(quest); there > 0) talks.push_back(there);
    talks.push_back(quest.complete_desc_start_id);
    return talks;
}

void QuestUI::OnClickTalkButton() {
    if (!curShowingQuest) return;
    const std::vector<int> talks = TalksOf(*curShowingQuest, bool(curDCharQuest));
    if (talks.empty()) return;
    const auto request = std::make_shared<CreateData>(UIControlType::COMMON_TALK_UI2);
    request->Put("START_TALK_ID", talks);
    OrvaneUIManager::OpenUIControl(request, 0);
}
