#include "game/npc/talk/steps/TalkSteps.h"

#include "game/hud/ExtraDownloadUI.h"
#include "game/npc/NpcControl.h"
#include "game/npc/talk/ITalkUI.h"
#include "game/npc/talk/NpcFunctions.h"
#include "ground/data/tables/items/MakeDataManager.h"
#include "ground/data/tables/npcs/NPCDataManager.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

static constexpr int NextText = 260949;

namespace TalkSteps {

void Base::Stop(Processes next) {
    if (!IsRunning()) return;
    SetState(ProcessState::Finish, std::move(next));
    OnStop(!NextProcess.empty());
}

void Base::ShowView(bool on) const { sharedObj.TalkingUI->Object().SetActive(on); }

namespace {

using enum TalkUIEvent;
using Style = TalkUIButtonStyle;

/// A step that adds buttons to the view and handles its events.
class OnView : public Base {
protected:
    using Base::Base;
    ITalkUI& View() const { return *sharedObj.TalkingUI; }
    void Listen() { View().AddEventListener(this, &OnView::OnEvent); }
    virtual void Hear(TalkUIEvent event, const std::any& data) = 0;

    int AddButton(int textId, Style style = Style::Yes, int data1 = 0, int data2 = 0) const {
        const int id = View().AddButton();
        View().SetButtonStyle(id, cText::GetText(textId), style, data1, data2);
        View().SetActiveButton(id, true);
        return id;
    }

private:
    void OnEvent(TalkUIEvent event, const std::any& data) {
        if (event != OnClickExtraBtn) Hear(event, data);
        else if (ExtraDownloadUI::CheckUpdate()) OrvaneUIManager::OpenUIControl(UIControlType::DiskSpaceAlertPopup);
    }
    void OnStop(bool) override {
        View().RemoveEventListener(this, &OnView::OnEvent);
        View().RemoveAllButtons();
        View().SetActiveSkip(false);
    }
};

class Lines : public OnView {
public:
    Lines(Shared& shared, int talkID, bool waitAtLast, int baseTapVoice)
        : OnView(shared), talkID(talkID), baseTapVoice(baseTapVoice), waitAtLast(waitAtLast) {}

    void StartTask() override {
        std::vector<NpcTalkData> lines = Chain();
        if (lines.empty()) return Stop();
        linesLeft = lines.size() - 1;
        View().SetConversation(std::move(lines), baseTapVoice);
        View().MoveNext();
        View().SetActiveSkip(linesLeft > 0);
        Listen();
        AddButton(NextText);
    }

private:
    std::vector<NpcTalkData> Chain() const {
        constexpr size_t longestTalk = 10000;
        std::vector<NpcTalkData> lines;
        for (int id = talkID; id != 0; id = lines.back().EventTypeID1) {
            const NpcTalkData* line = NPCDataManager::Instance()->GetNpcTalkData(id);
            if (!line || lines.size() == longestTalk) return {};
            lines.push_back(*line);
        }
        return lines;
    }

    void Hear(TalkUIEvent event, const std::any&) override {
        if (event == OnClickSkip) {
            View().Skip();
            View().SetActiveSkip(false);
            linesLeft = 0;
            if (const auto setting = ITalkUI::GetUISetting(); setting && setting->allowEntirelySkip) return Stop();
        } else if (event == OnTalkAnimEnd) {
            if (linesLeft == 0) View().SetActiveSkip(false);
        } else if (View().IsTalking) {
            View().FinishTalkAnim();
        } else {
            if (linesLeft == 0) return Stop();
            linesLeft--;
            View().MoveNext();
            return;
        }
        if (linesLeft == 0 && !waitAtLast) Stop();
    }

    int talkID, baseTapVoice;
    bool waitAtLast;
    size_t linesLeft = 0; // lines after the current one
};

class Menu : public OnView {
public:
    explicit Menu(Shared& shared) : OnView(shared) {}

    void StartTask() override {
        const NpcData& npc = *sharedObj.NPCData;
        Listen();
        choices[AddButton(ButtonTexts::Close, Style::No)] = {};
        for (size_t slot = 0; slot < 4; slot++)
            if (!IsNightmare(npc.GetEventTypeArr()[slot])) AddFunction(slot);
        if (npc.MainTalkID > 0) choices[AddButton(TalkTexts::Talk)] = {ShowTalk(sharedObj, npc.MainTalkID, true)};
        if (HasQuests())
            choices[AddButton(TalkTexts::Quests)] = {ShowTalk(sharedObj, npc.QuestTalkID, true),
                                                     ShowQuestList(sharedObj)};
        for (size_t slot = 0; slot < 4; slot++)
            if (IsNightmare(npc.GetEventTypeArr()[slot])) AddFunction(slot);
    }

private:
    static bool IsNightmare(eNPCEventType type) {
        return type == eNPCEventType::NIGHTMARE_QUEST_BLACK || type == eNPCEventType::NIGHTMARE_QUEST_WHITE;
    }

    void AddFunction(size_t slot) {
        const NpcData& npc = *sharedObj.NPCData;
        const eNPCEventType type = npc.GetEventTypeArr()[slot];
        const int caption = NpcFunctions::CaptionOf(type);
        const bool outOfSeason = npc.IsNightmareNPC() && !sharedObj.NMQuestService;
        if (!caption || (outOfSeason && (IsNightmare(type) || NpcFunctions::IsCraft(type)))) return;
        const bool forQuest = type == eNPCEventType::CRAFT_EQUIP && QuestCraftsHere();
        const int gold = static_cast<int>(E_GIFT_TYPE::GOLD);
        const int id = type == eNPCEventType::RESTORE_HP
                           ? AddButton(caption, Style::Token, gold, NpcFunctions::HealPrice())
                           : AddButton(caption, forQuest ? Style::QuestMake : Style::Yes);
        choices[id] = {ShowTalk(sharedObj, npc.GetEventTalkIDs()[slot], true), DoNPCEvent(sharedObj, type)};
    }

    bool QuestCraftsHere() const {
        const auto character = FindOwnData();
        for (const Quest& quest : character->CharQuestInfo.GetDCharQuestList()) {
            auto asked = quest->Data->GetCondition(1);
            if (asked.kind != eQuestCompleteType::MAKE) asked = quest->Data->GetCondition(2);
            if (asked.kind != eQuestCompleteType::MAKE || asked.target == 0) continue;
            const MakeData* recipe = MakeDataManager::Instance()->GetMakeData_ByQuestCompleteID(asked.target);
            if (recipe && recipe->npc_id == sharedObj.NPCData->No) return true;
        }
        return false;
    }

    bool HasQuests() const {
        const auto& npc = sharedObj.NPCControl;
        return npc && npc->QuestData && npc->QuestData->questMarkType() != eQuestMarkType::NONE;
    }

    void Hear(TalkUIEvent event, const std::any& data) override {
        if (event == OnButtonClicked) Stop(choices[std::any_cast<int>(data)]);
        else if (event != OnTouchBG) Stop();
    }

    std::map<int, Processes> choices; // the steps that each button starts, by button id
};

class Function : public Base {
public:
    Function(Shared& shared, eNPCEventType npcEventType) : Base(shared), npcEventType(npcEventType) {}

    void StartTask() override {
        using enum eNPCEventType;
        const int npcNo = sharedObj.NPCData->No;
        switch (npcEventType) {
        case NIGHTMARE_QUEST_BLACK:
        case NIGHTMARE_QUEST_WHITE: return Stop({ShowNMQuestList(sharedObj)});
        case RESTORE_HP: NpcFunctions::OfferHeal(); break;
        case HOUSING_RANKING: NpcFunctions::ShowHousingRanking(); break;
        case JOB_ADVANCE:
            if (!NpcFunctions::CanAdvanceJob()) return NpcFunctions::ExplainNoJobAdvance(Stopper());
            NpcFunctions::OpenJobAdvance(npcNo);
            break;
        default: NpcFunctions::OpenWindow(npcEventType, npcNo);
        }
        Stop();
    }

private:
    eNPCEventType npcEventType;
};

struct Closing : Base {
    using Base::Base;
    void StartTask() override {
        Stop();
        sharedObj.ui->CloseIfNotDestoried();
    }
};

} // namespace

Processes StartTalk(Shared& shared, const Quest& quest, const std::optional<NMQuestProgressingInfo>& nightmare) {
    const QuestData* row = quest       ? quest->Data
                           : nightmare ? QuestDataManager::Instance()->GetQuestData_ByQuestID(nightmare->questID)
                                       : nullptr;
    const NpcData& npc = *shared.NPCData;
    if (!row) return {ShowTalk(shared, npc.BaseTalkID, false, npc.sound_id), ShowNPCButton(shared)};
    const bool isDone =
        quest ? quest->StateType == eQuestState::FULFILL_CONDITION : nightmare->isCleared && !nightmare->isExpired;
    if (!isDone) return {ShowTalk(shared, row->progress_desc_id, false), ShowNPCButton(shared)};
    return {ShowTalk(shared, row->complete_desc_start_id, true),
            quest ? ShowQuestCompleteUI(shared, quest) : ShowNMQuestCompeleteUI(shared, *nightmare)};
}

Step ShowTalk(Shared& shared, int talkID, bool waitAtLast, int baseTapVoice) {
    return std::make_shared<Lines>(shared, talkID, waitAtLast, baseTapVoice);
}
Step ShowNPCButton(Shared& shared) { return std::make_shared<Menu>(shared); }
Processes MenuAgain(Shared& shared) {
    return {ShowTalk(shared, shared.NPCData->BaseTalkID, false), ShowNPCButton(shared)};
}
Step DoNPCEvent(Shared& shared, eNPCEventType npcEventType) { return std::make_shared<Function>(shared, npcEventType); }
Step CloseUI(Shared& shared) { return std::make_shared<Closing>(shared); }

} // namespace TalkSteps
