#include "game/hud/notices/Notification_Middle.h"

#include "engine/Clock.h"
#include "game/hud/NotificationUI.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/tables/sets/NotificationType.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

COMPONENT(Notification_Middle);

static constexpr int QuestTitle = 260168, QuestLine = 262658, RaidTitle = 260171, RaidLine = 263011;
static constexpr float Reach = 130; // to either side

float Notification_Middle::GetAssertZPosition(float origin) {
    const int windows = OrvaneUIManager::Instance()->CountActiveUIItem();
    return windows ? origin - 100 * static_cast<float>(windows + 1) : origin;
}

Routine Notification_Middle::alarmCoroutine() {
    origin = alarmBoxGO->LocalPosition();
    const AnimationCurve slide = Object().GetInParents<NotificationUI>()->notificationMiddleAnimeCurve;
    while (!alarmQue.empty()) {
        const NoticeTurn turn(kind);
        while (!turn.HasCome() && !alarmQue.empty()) co_yield nullptr;
        if (alarmQue.empty()) break; // it told of a place that has been left
        NotificationInfo& info = TakeNext();
        alarmBoxGO->SetActive(true);
        SetDetailDisplay(info);
        const float depth = GetAssertZPosition(origin.z);
        for (float elapsed = 0; elapsed < info.showTime;) {
            elapsed += ShowInTurn(turn);
            const float x = std::lerp(-Reach, Reach, slide.Evaluate(elapsed / info.showTime));
            alarmBoxGO->SetLocalPosition({x, origin.y, depth});
            co_yield nullptr;
        }
        alarmBoxGO->SetActive(false);
        alarmBoxGO->SetLocalPosition(origin);
        if (!EndCurrent()) co_return;
    }
    Finish();
}

static std::string NameOfHeldQuest(int id) {
    if (const auto own = FindOwnData())
        for (const auto& quest : own->CharQuestInfo.GetDCharQuestList())
            if (quest->Data && quest->Data->quest_id == id) return quest->QuestName;
    return "";
}

void Notification_Middle::SetDetailDisplay(NotificationInfo& info) {
    std::string head = info.text1, line = info.text2;
    if (info.type == NotificationType::QUEST) {
        if (head.empty()) head = cText::GetText(QuestTitle);
        if (line.empty()) line = FilledText(QuestLine, {{ReplacingValueType::QUEST_NAME, NameOfHeldQuest(info.id)}});
    } else if (info.type == NotificationType::FIELDRAID_RANKING_RESULT) {
        head = cText::GetText(RaidTitle);
        line = FilledText(RaidLine, {{ReplacingValueType::RANK, info.id}});
    }
    title->SetText(head);
    alarmTMesh->SetText(line);
}

void Notification_Middle::NameFields(Fields& f) {
    NotificationBase::NameFields(f);
    f("title", title);
}
