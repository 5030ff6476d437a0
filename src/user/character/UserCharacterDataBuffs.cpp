#include "user/character/BuffTimeData.h"
#include "user/character/UserCharacterData.h"

#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/records/AccountState.h"

bool UserCharacterData::DropBuff(int group, bool force) {
    const auto held = std::ranges::find(BuffList, group, &BuffTimeData::BuffGroup);
    if (held == BuffList.end()) return false;
    const auto buff = *held; // copied, as listeners may change the list
    OnBuffRemove(group, force);
    std::erase(BuffList, buff);
    return true;
}

void UserCharacterData::AddBuff(std::shared_ptr<BuffTimeData> buff) {
    DropBuff(buff->BuffGroup(), true);
    BuffList.push_back(buff);
    if (OnBuffAdd.Empty())
        OrvaneUIManager::DebugBreakPopup("[Buff - OnBuffAdd is null] OnBuffAdd가 Null 인 상태로 버프가 추가되었습니다.");
    OnBuffAdd(buff->BuffGroup(), false);
    OnChangeBuffs();
}

void UserCharacterData::RemoveBuff(int type) {
    if (!DropBuff(type, false)) return;
    OnBuffRemoved();
    OnChangeBuffs();
}

int64_t UserCharacterData::RemainRecallableTime() const {
    return remainRecallableTime - ToInt<int64_t>((Clock::RealTime() - remainRecallableTime_RcvTime) * 1000);
}

void UserCharacterData::SetRemainRecallableTime(int64_t value) {
    remainRecallableTime = value;
    remainRecallableTime_RcvTime = Clock::RealTime();
    if (value != 0) OnChangeRecallTime();
}

void UserCharacterData::SetTicket(uint8_t& ticket, uint8_t value) {
    ticket = value < 128 ? value : 0; // the server sends a signed byte: below 0 means none
    UpdateDungeonInducing();
    OnRefreshMultiDungeonTicket();
}

uint8_t UserCharacterData::GetDungeonTicket(DungeonData::Type dungeonType) const {
    if (dungeonType == DungeonData::Type::EventMultiDungeon) return eventMultiDungeonTicket;
    return dungeonType == DungeonData::Type::MultiDungeon ? multiDungeonTicket : 0;
}

void UserCharacterData::SpendDungeonTicket(DungeonData::Type dungeonType) {
    if (dungeonType == DungeonData::Type::EventMultiDungeon) SetEventMultiDungeonTicket(eventMultiDungeonTicket - 1);
    if (dungeonType == DungeonData::Type::MultiDungeon) SetMultiDungeonTicket(multiDungeonTicket - 1);
}

void UserCharacterData::DayResetMultiDungeon() {
    SetMultiDungeonTicket(static_cast<uint8_t>(BasisType::MULTI_DUNGEON_TICKET->GetInt()));
    OnRefreshMultiDungeonTicket();
}

void UserCharacterData::DayResetEventMultiDungeon() {
    SetEventMultiDungeonTicket(static_cast<uint8_t>(BasisType::EVENT_MULTI_DUNGEON_TICKET->GetInt()));
    OnRefreshMultiDungeonTicket();
}

void UserCharacterData::DayResetMultiDungeonBonus() {
    OwnAccount().SetBonusCount(BasisType::MULTI_DUNGEON_BONUS_CNT->GetInt());
}
