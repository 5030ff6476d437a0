#include "game/character/combat/buffs/EventBuffManager.h"

#include "engine/net/GSObject.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/NotificationUI.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/time/Times.h"
#include "ground/data/tables/sets/NotificationType.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/TimeWords.h"
#include "ground/data/texts/cText.h"
#include "user/character/BuffTimeData.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

using namespace ReplacingValueType;

namespace {

constexpr int headingText = 262649, periodText = 262651;
constexpr struct Bonus {
    const char* key;
    EventBuffType buff;
    int text;
} bonuses[] = {
    {"3", EventBuffType::EXP, 262650},
    {"4", EventBuffType::ELLY, 262652},
    {"5", EventBuffType::ITEM, 262653},
    {"6", EventBuffType::PET, 262653},
};

std::string Period(DateTime start, DateTime end) {
    return FilledText(periodText, {{"{start}", TimeWords::Moment(start)},
                                   {"{end}", TimeWords::Moment(end)},
                                   {START_MONTH, start.Month()},
                                   {START_DAY, start.Day()},
                                   {START_HOUR, start.Hour()},
                                   {END_MONTH, end.Month()},
                                   {END_DAY, end.Day()},
                                   {END_HOUR, end.Hour()}});
}

} // namespace

void EventBuffManager::Init(const GSObject& told) {
    BattleFieldUI::Instance()->m_strEventDiscribe.clear();
    const GSObject& event = *told.GetGSObject("a");
    buffLeftTime = told.GetInt("b");
    startTime = event.GetLong("1");
    endTime = event.GetLong("2");
    const std::string period =
        Period(Times::TranslateUTCToLocalTime(startTime), Times::TranslateUTCToLocalTime(endTime));

    std::string description = cText::GetText(headingText);
    eventBuffList->clear();
    for (const Bonus& bonus : bonuses) {
        const int percent = event.GetShort(bonus.key);
        if (percent <= 0) continue;
        eventBuffList->push_back(BuffDataManager::Instance()->GetBuffDatas(static_cast<int>(bonus.buff)));
        description += "\n" + FilledText(bonus.text, {{PERCENT, percent}}) + period;
    }
    auto& mapHasCome = GameSettingsManager::Instance()->OnProcessAfterMapChangeComplete;
    mapHasCome.RemoveOwner(this);
    mapHasCome.Add(this, &EventBuffManager::EventBuffSystemMessage);
    BattleFieldUI::Instance()->m_strEventDiscribe = description;
}

void EventBuffManager::EventBuffSystemMessage() {
    constexpr float seconds = 3;
    GameSettingsManager::Instance()->OnProcessAfterMapChangeComplete.RemoveOwner(this);
    const auto own = FindOwnData();
    if (!own) return;
    for (const BuffGameData* record : std::exchange(*eventBuffList, {}))
        own->AddBuff(std::make_shared<BuffTimeData>(record, buffLeftTime));

    const auto notifications = NotificationUI::OfField();
    for (const auto& buff : own->BuffList)
        if (const BuffGameData& record = *buff->buffReference;
            notifications && record.eBuffSysType == BuffSystemType::EVENT)
            notifications->AddNotification({NotificationType::IMPORTANT, record.id, seconds, record.desc});
}
