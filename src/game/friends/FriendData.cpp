#include "game/friends/FriendData.h"

#include "engine/DateTime.h"
#include "game/character/player/CharacterManager.h"
#include "ground/core/util/HexColor.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/character/PlayerNames.h"

static constexpr int64_t TicksPerMillisecond = 10'000;

std::shared_ptr<FriendData> FriendData::Read(const GSObject& record) {
    const auto player = std::make_shared<FriendData>();
    FriendData& p = *player;
    const RecordReader read("friend", record);
    read("0", p.m_nSeq)("1", p.m_nUid)("2", p.m_nCid)("3", p.m_strName)("4", p.m_nJob)("5", p.m_nLevel);
    read("6", p.m_strGuildName)("8", p.m_nOn)("10", p.m_nBuddyCoolTime)("g", p.m_nGender)("po", p.m_nBattlePower);
    p.m_nLastLogin = read.Or("9", int64_t{-1});
    return player;
}

void FriendData::Update(const FriendData& other) {
    m_nUid = other.m_nUid;
    m_nCid = other.m_nCid;
    m_strName = other.m_strName;
    m_strGuildName = other.m_strGuildName;
    m_nJob = other.m_nJob;
    m_nGender = other.m_nGender;
    m_nLevel = other.m_nLevel;
    m_nOn = other.m_nOn;
    m_nLastLogin = other.m_nLastLogin;
}

std::string FriendData::FullName() const { return PlayerNames::Full(m_strName, m_nCid); }

std::string FriendData::GetInfoString() const {
    return GameObjectUtils::ColorForm("LV." + std::to_string(m_nLevel), HexColor::Friend_Yellow) + " " +
           GameObjectUtils::ColorForm(PlayerNames::Shown(m_strName, m_nCid), HexColor::White);
}

int64_t FriendData::GetCurrTime() { return DateTime::UtcNow().Ticks(); }

int64_t FriendData::GetLeftBuddyCoolTime() const {
    return std::max<int64_t>(0, m_nBuddyCoolTime - (GetCurrTime() - saveTime) / TicksPerMillisecond);
}

void FriendData::SetBuddyPointCoolTime(int64_t coolTime) {
    m_nBuddyCoolTime = coolTime;
    OnChangeBuddyCoolTime(coolTime);
}
