#include "user/records/AccountState.h"

#include "ground/net/AuthServerList.h"
#include "user/records/DCharSimpleInfo.h"

std::shared_ptr<DCharSimpleInfo> AccountState::FindCharacter(int cid) const {
    const auto found = std::ranges::find(ownCharterList, cid, &DCharSimpleInfo::cid);
    return found == ownCharterList.end() ? nullptr : *found;
}

std::string AccountState::UserPrefsID() const { return Format("{0}:{1}", AuthServerList::defaultUserSeq(), UserID); }

void AccountState::SetBonusCount(int count) {
    if (count < bonusCount) useBonus = true;
    bonusCount = count;
}
