#include "user/character/quests/DCharQuest.h"

#include "engine/Clock.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/texts/TextReplacer.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/character/quests/CommonUtilQuests.h"

using Condition = QuestData::Condition;
static Condition ConditionOf(const QuestData& quest, int index) { return quest.GetCondition(index + 1); }

DCharQuest::DCharQuest(eQuestPositionType posType, const QuestData* data, int leftSec, double createTime)
    : DCharQuest(posType, data, eQuestState::PROCESS, 0, 0, leftSec) {
    this->createTime = createTime;
}

DCharQuest::DCharQuest(eQuestPositionType posType, const QuestData* data, eQuestState stateType, int count1, int count2,
                       int leftSec)
    : Data(data), PosType(posType), leftSec(leftSec), createTime(Clock::RealTime()) {
    SetState(stateType, count1, count2);
    QuestName = cText::GetText(data->name_id);
}

DCharQuest::DCharQuest(const QuestData* data, eQuestState stateType) : Data(data) { SetState(stateType, 0, 0); }

eQuestCompleteType DCharQuest::completeType01() const { return Data->eQuestCompleteType01(); }
eQuestCompleteType DCharQuest::completeType02() const { return Data->eQuestCompleteType02(); }

void DCharQuest::SetCount(int condition, int count) {
    counts[condition] = std::max(0, std::min(count, ConditionOf(*Data, condition).count));
}

bool DCharQuest::IsComplete(int condition) const {
    const Condition asked = ConditionOf(*Data, condition);
    return !asked.Present() || counts[condition] == asked.count;
}

void DCharQuest::SetState(eQuestState stateType, int count1, int count2) {
    if (!Data) throw ArgumentError("A quest needs its record", "data");
    const bool underWay = stateType == eQuestState::NONE || stateType == eQuestState::PROCESS;
    StateType = underWay && AllComplete() ? eQuestState::FULFILL_CONDITION : stateType;
    for (const int i : {0, 1})
        if (CheckAllConditionClear()) SetCount(i, ConditionOf(*Data, i).count);
        else if (StateType == eQuestState::PROCESS) SetCount(i, i == 0 ? count1 : count2);

    cachedConditionInfos.clear();
    for (const int i : {0, 1}) {
        const Condition asked = ConditionOf(*Data, i);
        if (!asked.Present()) continue;
        cachedConditionFormats[i] = CommonUtil::GetQuestConditionFormat(asked.kind, asked.target, asked.descId,
                                                                        asked.mapIndex, Data->name_id, false, 0, 0);
        cachedConditionInfos.push_back(LineOf(i));
    }
    cachedConditionInfos.push_back(
        {AllComplete() ? QuestConditionState::NowDoing : QuestConditionState::Unaccomplishable, Data->HandInLine()});
}

void DCharQuest::AddCount(int countPos, int amount) {
    const int i = countPos == 1 ? 0 : 1;
    SetCount(i, counts[i] + amount);
    const int line = i == 1 && ConditionOf(*Data, 0).Present() ? 1 : 0;
    if (ConditionOf(*Data, i).Present()) cachedConditionInfos.at(line) = LineOf(i);
}

ConditionInfo DCharQuest::LineOf(int condition) const {
    using enum QuestConditionState;
    const Condition asked = ConditionOf(*Data, condition);
    ConditionInfo line{IsComplete(condition) ? Accomplished : condition == 0 || IsComplete(0) ? NowDoing : NotYetDoing,
                       cachedConditionFormats[condition]};
    // Doesn't use Format, as the names in the text may contain braces.
    if (IsCountingCondition(asked.kind))
        line.text = TextLocalizerExtensions::GetReplacer(line.text)
                        .AddValue("{0}", counts[condition])
                        .AddValue("{1}", asked.count)
                        .Replace();
    return line;
}

std::shared_ptr<MapNodeLeap> DCharQuest::GetCurStateNode() const {
    if (StateType != eQuestState::PROCESS || AllComplete()) return CommonUtil::GetQuestCompleteNode(Data);
    return CommonUtil::GetQuestProcessNode(Data, IsComplete(0) ? 2 : 1);
}

bool DCharQuest::CheckAllConditionClear() const {
    return StateType == eQuestState::FULFILL_CONDITION || StateType == eQuestState::COMPLETE;
}

bool DCharQuest::m_bCanStart() const {
    const auto character = FindOwnData();
    return character && character->Level() >= Data->quest_limit_lv;
}

bool DCharQuest::IsCountingCondition(eQuestCompleteType kind) {
    using enum eQuestCompleteType;
    return kind == HUNT || kind == COLLECT || kind == GATHERING || kind == MAKE;
}
