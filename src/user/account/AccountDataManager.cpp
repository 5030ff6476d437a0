#include "user/account/AccountDataManager.h"

#include "engine/device/Preferences.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/FeatureOptions.h"
#include "ground/data/tables/events/ETCDataManager.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/data/tables/quests/QuestDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/account/AccountLimitInfo.h"
#include "user/account/DailyTradeInfo.h"
#include "user/badges/InducingObject.h"
#include "user/chat/MegaphoneSetting.h"
#include "user/goods/Purse.h"
#include "user/pets/AccountPetInfo.h"

#include <algorithm>

TABLE_MANAGER(AccountDataManager);

namespace {

constexpr int SeparatePaidDiaFeature = 3213;
constexpr int FirstDailyMissionQuest = 50000;
constexpr int8_t RewardTaken = -1;
constexpr int BasicMegaphone = 0, LuxuryMegaphone = 1;

template <class T>
T& MadeOnce(std::shared_ptr<T>& held) {
    if (!held) held = std::make_shared<T>();
    return *held;
}

Ref<IMegaphoneSetting> Megaphones() {
    const auto setting = CustomConfig::MegaphoneSettings();
    return setting ? setting : MegaphoneSetting::GetNull();
}

bool CoolsAsLuxury(int megaphoneType) { return megaphoneType != BasicMegaphone && Megaphones()->DoCoolSeparately(); }

float Rest(bool isLuxury) {
    return isLuxury ? Megaphones()->LuxuryMegaphoneCoolTime() : Megaphones()->BasicMegaphoneCoolTime();
}

/// The saved end of a cooldown, but at most one full cooldown from now, as the phone's clock may have been ahead when
/// the time was saved.
DateTime SavedTime(const std::string& key, bool isLuxury) {
    DateTime time;
    if (!Preferences::Has(key)) return time;
    if (DateTime::TryParse(Preferences::GetText(key), time))
        // the saved time may be a local time
        return std::min(time.ToUniversalTime(), DateTime::UtcNow().AddSeconds(Rest(isLuxury)));
    Preferences::Remove(key);
    Preferences::Save();
    return DateTime::MinValue();
}

} // namespace

AccountState& OwnAccount() { return *AccountDataManager::Instance(); }

void AccountDataManager::OnStart() { InitializeLimitPackageAlarm(); }

void AccountDataManager::ReadData(OrvaneDB& db) { ReadCostumeBookRewardData(db); }

void AccountDataManager::ChangeMainChar(int newCID, std::string newName) {
    MainCharCID = newCID;
    mainCharName = std::move(newName);
    OnChangeMainChar();
}

PURSE(DIA, AccountDataManager::Instance, FreeDia);
PURSE(REAL_CASH, AccountDataManager::Instance, PaidDia);
PURSE(BLUE_DIA, AccountDataManager::Instance, BlueDia);
PURSE(MILEAGE, AccountDataManager::Instance, Mileage);

AccountPetInfo& AccountDataManager::AccountPet() { return OwnPets(); }
AccountLimitInfo& AccountDataManager::AccountLimitInfo() { return MadeOnce(accountLimitInfo); }
DailyTradeInfo& AccountDataManager::DailyTradeCount() { return MadeOnce(dailyTradeCount); }

void AccountDataManager::SetFreeDia(int count) {
    freeDia = count;
    OnChangeGoods();
}

void AccountDataManager::SetPaidDia(int count) {
    paidDia = count;
    OnChangeGoods();
}

void AccountDataManager::SetBlueDia(int64_t count) {
    blueDia = count;
    OnChangeGoods();
}

void AccountDataManager::SetMileage(int count) {
    mileage = count;
    OnChangeGoods();
}

void AccountDataManager::UseDia(int useCount) {
    if (Dia() < useCount)
        OrvaneUIManager::DebugBreakPopup(
            Format("지닌 전체 다이아({0}) 보다 많은 다이아({1})를 사용하였습니다.", Dia(), useCount));
    const int fromFree = std::min(useCount, freeDia);
    if (fromFree > 0) SetFreeDia(freeDia - fromFree);
    if (useCount > fromFree) SetPaidDia(paidDia - (useCount - fromFree));
}

bool AccountDataManager::KeepsPaidDiaApart() {
    const auto features = CustomConfig::FeatureOptions();
    return features && features->ContainFeature(SeparatePaidDiaFeature);
}

bool AccountDataManager::m_bAccountBoardDataIsGet(int n) const {
    return n >= 1 && n <= 128 && BitCheck(accountBoardDataArr[(n - 1) / 32], n - 1);
}

int AccountDataManager::getDungeonInitCount(DungeonData::Type kind) const {
    if (kind == DungeonData::Type::MultiDungeon) return multiDungeonInitCount;
    return kind == DungeonData::Type::EventMultiDungeon ? eventMultiDungeonInitCount : 0;
}

bool AccountDataManager::SetAttendanceRewardID(uint8_t count, int16_t groupId) {
    const LoginBonusData* row = ETCDataManager::Instance()->GetLoginBonusData(count, groupId);
    if (row) AttendanceRewardID = row->id;
    return row != nullptr;
}

std::vector<bool> AccountDataManager::hiddenPortalQuestClear() const {
    std::vector<bool> flags(32);
    for (int i = 0; i < 32; i++) flags[i] = BitCheck(hiddenPortalQuestInfo, i);
    return flags;
}

void AccountDataManager::SetHiddenPortalQuestClear(const std::vector<bool>& flags) {
    if (flags.size() == 32) hiddenPortalQuestInfo = BoolArray_ParseTo_Int(flags);
}

int AccountDataManager::BoolArray_ParseTo_Int(const std::vector<bool>& flags) {
    uint32_t bits = 0;
    for (size_t i = 0; i < flags.size(); i++) bits |= uint32_t{flags[i]} << (i & 31);
    return static_cast<int>(bits);
}

void AccountDataManager::UpdateDailyMissionInducing() const {
    bool hasReward = isGetAllClearReward != RewardTaken && std::ranges::count(missionCounts, RewardTaken) == 4;
    for (int i = 0; i < 4; i++) {
        const QuestData* mission = QuestDataManager::Instance()->GetQuestData_ByQuestID(FirstDailyMissionQuest + i);
        hasReward |= mission && missionCounts[i] >= mission->quest_complete_count_01;
    }
    InducingObject::Inducing(E_SHORTCUT_ORDER_TYPE::DAILYMISSION, hasReward);
}

void AccountDataManager::SetNextChangeChannelTime(int64_t leftMilliseconds) {
    nextChangeChannelTime = DateTime::UtcNow().AddMilliseconds(static_cast<double>(leftMilliseconds));
}

std::string AccountDataManager::GetMegaphoneTimeKey(int megaphoneType) const {
    return Format(megaphoneType == BasicMegaphone ? "{0}_Megaphone" : "{0}_LuxuryMegaphone", UserID);
}

void AccountDataManager::InitMegaphoneCoolTime() {
    nextMegaphoneTime = SavedTime(GetMegaphoneTimeKey(BasicMegaphone), false);
    nextLuxuryMegaphoneTime = SavedTime(GetMegaphoneTimeKey(LuxuryMegaphone), true);
}

DateTime AccountDataManager::GetMegaphoneAvailableTime(int megaphoneType) const {
    return CoolsAsLuxury(megaphoneType) ? nextLuxuryMegaphoneTime : nextMegaphoneTime;
}

void AccountDataManager::UpdateMegaphoneAvailableTime(int megaphoneType) {
    const bool isLuxury = CoolsAsLuxury(megaphoneType);
    DateTime& next = isLuxury ? nextLuxuryMegaphoneTime : nextMegaphoneTime;
    next = DateTime::UtcNow().AddSeconds(Rest(isLuxury));
    Preferences::SetText(GetMegaphoneTimeKey(isLuxury ? LuxuryMegaphone : BasicMegaphone),
                         next.ToString("yyyy-MM-dd HH:mm:ss'Z'"));
    Preferences::Save();
}
