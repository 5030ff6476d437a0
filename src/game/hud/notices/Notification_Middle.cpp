#include "game/hud/notices/Notification_Middle.h"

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
static constexpr float Reach = 130; // how far it slides to each side

float Notification_Middle::GetAssertZPosition(float origin) {
    const int windows = OrvaneUIManager::Instance()->CountActiveUIItem();
    return windows ? origin - 100 * static_cast<float>(windows + 1) : origin;
}

void Notification_Middle::Move(float share) {
    const float slid = Object().GetInParents<NotificationUI>()->notificationMiddleAnimeCurve.Evaluate(share);
    alarmBoxGO->SetLocalPosition({std::lerp(-Reach, Reach, slid), origin.y, GetAssertZPosition(origin.z)});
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
