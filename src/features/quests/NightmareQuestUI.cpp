/*
 * Lists the season's nightmare quests by NPC and lets the player go to one or give it up.
 * SetScreen requests the list from the service, TakeList groups and sorts the answer, and
 * SelectNPC rebuilds the rows and picks that NPC's first quest. SelectQuest fills the detail view
 * and stores the quest on which OnClickOk then acts. A change of day or season closes the window
 * with a message.
 */
#include "features/quests/NightmareQuestUI.h"

#include "game/Window.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/gathering/GatheringManager.h"
#include "game/hud/BattleFieldUI.h"
#include "game/quest/nightmare/NightmareQuestView.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/maps/MapNames.h"
#include "ground/data/tables/npcs/NPCDataManager.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/tables/quests/QuestLines.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/CustomUtilsText.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/ui/framework/manager/CloseUIByType.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/badges/Notices.h"
#include "user/character/OwnData.h"
#include "user/character/quests/CommonUtilQuests.h"

COMPONENT(NightmareQuestUI);
COMPONENT(NightmareQuestUISlot);

static constexpr int RunningText = 263214;

// A row.

void NightmareQuestUISlot::NameFields(Fields& f) {
    f("npcSlotView", npcSlotView);
    f("questSlotView", questSlotView);
    f("selectionMask", selectionMask);
    f("npcText", npcText);
    f("questText", questText);
    f("progInfoText", progInfoText);
    f("progInfoSprite", progInfoSprite);
    f.Action("Touch", &NightmareQuestUISlot::Touch);
}

// Shows the row as an NPC's heading. Each overload switches both views, so a row never shows the
// two at once.
void NightmareQuestUISlot::Show(const std::string& heading, std::function<void()> touched) {
    onClick = std::move(touched);
    npcSlotView->SetActive(true);
    questSlotView->SetActive(false);
    npcText->SetText(heading);
}

void NightmareQuestUISlot::Show(const NPCNMQuestData& quest, std::function<void()> touched) {
    onClick = std::move(touched);
    npcSlotView->SetActive(false);
    questSlotView->SetActive(true);
    questText->SetText(cText::GetText(quest.questData->name_id, "TEXT_ERROR"));
    // The object's type tells whether the quest has been taken: the cast gives null for one that
    // is only offered, and the progress icon is then hidden.
    const auto* running = dynamic_cast<const ProgressingNMQuestData*>(&quest);
    progInfoSprite->Object().SetActive(running);
    if (!running) return;
    progInfoSprite->SetSprite(running->isCleared ? "f_quest_complete" : "f_quest_play");
    progInfoText->SetText(cText::GetText(running->isCleared ? QuestTexts::Complete : RunningText));
}

// The window.

void NightmareQuestUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("questList", questList);
    f("slotTemplate", slotTemplate);
    f("questView", questView);
    f("okButtonLabel", okButtonLabel);
    f("okButton", okButton);
    f.Action("OnClickOk", &NightmareQuestUI::OnClickOk);
}

void NightmareQuestUI::SetScreen(const OpenRequest& data) {
    // The service is null only before the first opening. Without this test, each reopening would
    // subscribe again and a new day would bring several popups.
    const bool isNew = !service;
    service = RequestAs<CreateData>(data).GetValue<INightmareQuestService*>("NIGHTMARE_SERVICE_QUEST");
    // Stays hidden until SelectQuest has a quest to show.
    questView->Object().SetActive(false);
    if (isNew) Listen();
    // Asked at every opening, not just the first. A failed answer leaves the list untouched.
    service->RequestWholeQuestList().Subscribe(this, [this](const INightmareQuestService::Answer& answer) {
        if (answer.isSuccess) TakeList(*answer.reply);
    });
}

void NightmareQuestUI::Listen() {
    service->GetDayChangeObservable().Subscribe(this, [this] { CloseWith(QuestTexts::NewDay); });
    service->GetNMSeqChangeObservable().Subscribe(this, [this] { CloseWith(QuestTexts::NewSeason); });
}

void NightmareQuestUI::CloseWith(int textId) {
    OrvaneUIManager::YesPopup(textId);
    Close();
}

// Sort key: 0 for a running quest, 1 for a cleared one, 2 for one not yet taken.
static int OrderOf(const INightmareQuestService::Offer& quest) {
    const auto* running = dynamic_cast<const ProgressingNMQuestData*>(quest.get());
    return !running ? 2 : running->isCleared ? 1 : 0;
}

// QuestList must not be empty, or the end iterator would be dereferenced; TakeList drops such
// NPCs. Limits of 40, 25 and 60 give 25.
int NightmareQuestUI::NMQuestNPCData::QuestLimLV() const {
    const auto lowest =
        std::ranges::min_element(QuestList, {}, [](const Offer& quest) { return quest->questData->quest_limit_lv; });
    return (*lowest)->questData->quest_limit_lv;
}

// Takes the first matching event, so an NPC placed on several maps is named with one of them. The
// result is empty if it is on none.
static std::string PlaceOf(int npcID) {
    for (const MAPEVENT* event : MapDataManager::Instance()->NpcMapEventList)
        if (event->EventTypeID == npcID) return CommonUtil::MapNameOf(event->MapIndex());
    return {};
}

void NightmareQuestUI::TakeList(const GSObject& reply) {
    if (!reply.ContainsKey("2")) return Close();
    npcList.clear();
    for (const Record& each : RecordReader("nightmare quests", reply).Objects("2")) {
        const int id = each->GetInt("1");
        const std::string person = CustomUtils::GetNpcName(NPCDataManager::Instance()->GetNpcDatas(id));
        NMQuestNPCData npc{id, person + ", " + PlaceOf(id), service->ReadOffers(*each)};
        // QuestLimLV and SelectNPC both need at least one quest for each NPC.
        if (npc.QuestList.empty()) continue;
        // Being stable, the sort keeps the service's order among quests in the same state.
        std::ranges::stable_sort(npc.QuestList, {}, OrderOf);
        npcList.push_back(std::move(npc));
    }
    // Must come before the rows are built, because their callbacks remember NPCs by index.
    std::ranges::stable_sort(npcList, {}, &NMQuestNPCData::QuestLimLV);
    if (!npcList.empty()) SelectNPC(0);
}

// The index must lie within npcList. The rows are built before the quest is selected, since
// SelectQuest marks the matching row.
void NightmareQuestUI::SelectNPC(size_t npc) {
    curSelectedNPC = npc;
    ShowList();
    SelectQuest(npcList[npc].QuestList.front());
}

void NightmareQuestUI::ShowList() {
    for (const auto& row : std::exchange(rows, {})) DestroyNow(Ref(&row.first->Object()));
    // `what` is either a heading or a quest, and its type picks the overload of Show. The quest is
    // stored beside the row so that SelectQuest can find it.
    const auto add = [this](const auto& what, const Offer& quest, std::function<void()> onClick) {
        rows.emplace_back(Instantiate(slotTemplate, questList->contentContainer), quest);
        rows.back().first->Show(what, Bound(this, std::move(onClick)));
    };
    for (size_t npc = 0; npc < npcList.size(); npc++) {
        add(npcList[npc].Heading, nullptr, [this, npc] {
            // Touching the NPC that is already open neither folds it nor resets the chosen quest.
            if (npc != curSelectedNPC) SelectNPC(npc);
        });
        if (npc == curSelectedNPC)
            for (const Offer& quest : npcList[npc].QuestList) add(*quest, quest, [this, quest] { SelectQuest(quest); });
    }
    questList->SetValue(0);
}

void NightmareQuestUI::SelectQuest(const Offer& quest) {
    curSelectedQuest = quest;
    questView->Object().SetActive(true);
    questView->Show(*quest, service->GetNextPeriodTime());
    // OnClickOk uses the same IsProgressing test, so the label and the action must be changed
    // together.
    okButtonLabel->SetText(cText::GetText(quest->IsProgressing() ? QuestTexts::GiveUp : ButtonTexts::GoThere));
    okButton->SetSprite(quest->IsProgressing() ? "button_grey" : "button_gold");
    // Compares pointers, not contents. NPC rows hold a null quest and so are never marked.
    for (const auto& [row, each] : rows) row->Select(each == quest);
}

void NightmareQuestUI::OnClickOk() {
    if (!curSelectedQuest) return;
    if (curSelectedQuest->IsProgressing()) {
        // Keeps the id by value, as the selection may change before the player answers. The window
        // closes only when the service responds.
        const auto giveUp = [this, id = curSelectedQuest->questID] {
            service->RequestGiveUpQuest(id).Subscribe(this, [this] { Close(); });
        };
        OrvaneUIManager::YesNoPopup(cText::GetText(QuestTexts::GiveUpQuestion), Bound(this, giveUp));
        return;
    }
    if (GameSettingsManager::Instance()->IsTimeLimitField) {
        TellInField(RefusalTexts::NotOnThisMap);
        return;
    }
    const auto player = OwnCharacter();
    const auto autoPlay = BattleFieldUI::Instance()->autoButtonUI;
    // Gathering always prevents leaving. Attacking does so only outside auto mode, and a missing
    // auto button counts as manual play. The window then stays open without a message.
    if (!player || GatheringManager::Instance()->isGathering ||
        (player->CharacterState().isAttacking && !(autoPlay && autoPlay->IsAutoMode())))
        return;
    OwnData().CharQuestInfo.StartAuto(curSelectedQuest->questData);
    Close();
    CommonUtil::CloseUIByType(UIControlType::BFMenuUI);
}
