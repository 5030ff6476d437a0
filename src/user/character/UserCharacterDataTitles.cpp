#include "ground/core/time/ServerTime.h"
#include "user/character/UserCharacterData.h"

#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/quests/TitleDataManager.h"
#include "ground/data/texts/cText.h"
#include "ground/net/Protocol.h"

static const TitleData* TitleOf(int id) { return TitleDataManager::Instance()->GetTitleDataByID(id); }

/// Whether the title exists and has a bit in `bits`.
static bool Reaches(const UserCharacterData::TitleBits& bits, const TitleData* title) {
    return bits && title && title->title_mem_index / 8u < bits->size();
}

void UserCharacterData::SetLeftNameChangeTime(int64_t leftMil) {
    CanNameChangeTime = ServerTime().AddMilliseconds(static_cast<double>(leftMil));
}

void UserCharacterData::SetLeftNameChangeTimeByTimeStamp(int64_t timestamp) {
    CanNameChangeTime = timestamp == 0 ? ServerTime() : CommonUtil::LongToDateTime(timestamp);
}

bool UserCharacterData::CanNameChange() const { return ServerTime() >= CanNameChangeTime; }

int UserCharacterData::LeftFreeNameChangeCnt() const {
    return std::max(0, BasisType::CHANGE_NAME_FREE_COUNT->GetInt() - nameChangeCnt);
}

void UserCharacterData::SetCallNameID(int value) {
    callNameID = value;
    if (value == 0) callName.clear();
    else if (const TitleData* title = TitleOf(value)) callName = cText::GetText(title->title_name_id);
    OnCallNameChanged();
}

std::string UserCharacterData::CallName() const {
    const TitleData* title = callName.empty() && callNameID != 0 ? TitleOf(callNameID) : nullptr;
    return title ? cText::GetText(title->title_name_id) : callName;
}

void UserCharacterData::SetCallName(std::string value) {
    callName = std::move(value);
    OnCallNameChanged();
}

void UserCharacterData::GetAchievedTitleInfo(const std::function<void(const TitleBits&)>& callback) {
    if (achievedTitleInfo) return callback(achievedTitleInfo);
    Protocol::REQUEST_GET_TITLE_LIST->Send(Bound(this, [this, callback](bool isSuccess, const auto& reply, auto) {
        if (isSuccess && reply->ContainsKey("1")) achievedTitleInfo = reply->GetByteArray("1")->Bytes;
        callback(achievedTitleInfo);
    }));
}

void UserCharacterData::CheckAlreadyAchievedTitle(const TitleBits& titleInfo, int titleId,
                                                  const std::function<void(bool)>& callback) {
    const TitleData* title = TitleOf(titleId);
    callback(Reaches(titleInfo, title) && ((*titleInfo)[title->title_mem_index / 8] >> title->title_mem_index % 8 & 1));
}

void UserCharacterData::AddNewTitle(int titleId) {
    if (const TitleData* title = TitleOf(titleId); Reaches(achievedTitleInfo, title))
        (*achievedTitleInfo)[title->title_mem_index / 8] |= 1 << title->title_mem_index % 8;
}
