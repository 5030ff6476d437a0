// The account's progress in the achievements.
#include "game/events/AchieveDataManager.h"
#include "game/events/AchieveRecord.h"
#include "game/hud/PushBarOrder.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/events/AchieveContentType.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/account/AccountDataManager.h"
#include "user/account/AccountLimitInfo.h"
#include "user/account/Gains.h"
#include "user/badges/InducingObject.h"
#include "user/goods/IOrvaneGoods.h"
#include "user/records/DCharAchieve.h"

using Category = eAchieveCategoryType;

static constexpr int NothingToClaim = 261932;

// Rebuilds the whole list. If the record is missing or too short, the list stays empty, but the
// badge is still updated, so it doesn't show the previous state.
void AchieveDataManager::SetUserAchieveData(const std::shared_ptr<ByteArray>& data) {
    userAchievementList->clear();
    userAchieveByKey->clear();
    if (data && data->Bytes.size() >= AchieveRecord::Size) ReadRecord(ByteArray(data->Bytes));
    else Debugs::LogError("The record of the achievements is too short");
    UpdateInducingObj();
    ListenToDeeds();
}

// A width other than 1 or 2 is read as an int.
static int ReadNumber(ByteArray& record, int bytes) {
    return bytes == 1 ? record.ReadByte() : bytes == 2 ? record.ReadShort() : record.ReadInt();
}

// The record has no keys, so its values must be read in exactly this order: one unused int, the
// periods, the block of steps, and then the counts.
void AchieveDataManager::ReadRecord(ByteArray record) {
    record.ReadInt();
    for (const auto& period : AchieveRecord::Periods) {
        // The byte selects the group of achievements that is active in this period.
        const auto rows = GetAchieveDatasList(period.category, record.ReadByte());
        for (int place = 1; place <= period.places; place++) {
            // Read the count even if the table has no row for the place. Otherwise all later
            // values would be read from the wrong position.
            const int count = record.ReadInt();
            const auto row = std::ranges::find(rows, place, &AchieveDatas::groupSeq);
            if (row != rows.end()) AddAchieve(*row, count, false);
        }
    }
    // One byte for each lasting achievement, indexed by its distance from FirstLasting: the key
    // after FirstLasting has index 1.
    const std::vector<uint8_t> steps = record.ReadBytes(AchieveRecord::Steps);
    const auto account = AccountDataManager::Instance();
    for (const auto& content : AchieveRecord::Reached) {
        // Also read for content that isn't used, to keep the position right.
        const int count = ReadNumber(record, content.bytes);
        // These two counts are also kept in the account, whether or not an achievement uses them.
        if (content.key == AchieveContentType::FIELD_BOSS_KILL->Key) account->FieldBossKillCount = count;
        if (content.key == AchieveContentType::TOTAL_NAME_COUNT->Key) account->TotalNameChangeCount = count;
        if (content.isUsed) AddLasting(content.key, steps.at(content.key - AchieveRecord::FirstLasting), count);
    }
}

void AchieveDataManager::AddAchieve(const AchieveDatas& row, int count, bool isRewarded) {
    const auto added = userAchievementList->emplace_back(std::make_shared<DCharAchieve>(&row, count, isRewarded));
    // If two rows count the same action, the first one added keeps the key.
    userAchieveByKey->try_emplace(row.contents_type, added);
}

/// Adds an achievement that isn't reset. After its last step, that step is shown as claimed.
void AchieveDataManager::AddLasting(int key, int step, int count) {
    // For step 4, the row in group 4 is added as unclaimed. If there is none, the row in group 3
    // is added as claimed. If that is missing too, nothing is added.
    for (const int group : {step, step - 1}) {
        const auto rows = GetAchieveDatasList(Category::Always, group);
        const auto row = std::ranges::find(rows, key, &AchieveDatas::contents_type);
        if (row != rows.end()) return AddAchieve(*row, count, group != step);
    }
}

void AchieveDataManager::UpdateInducingObj() {
    InducingObject::Inducing(E_SHORTCUT_ORDER_TYPE::ACHIEVEMENT,
                             std::ranges::any_of(*userAchievementList, &DCharAchieve::canRecieve, &Achieve::operator*));
}

void AchieveDataManager::UpdateAcheve(std::span<const uint8_t> key_list, int count, bool isAdd, bool isForceSet) {
    if (key_list.empty()) return;
    for (const int key : key_list) {
        const auto found = userAchieveByKey->find(key);
        if (found == userAchieveByKey->end()) continue;
        DCharAchieve& achieve = *found->second;
        // Remembered before the change, so that the message appears only when the goal is reached:
        // for a goal of 5, going from 4 to 5 shows it, but from 5 to 6 doesn't.
        const bool wasReached = achieve.canRecieve();
        // Without isAdd, the count is a new total. It normally only rises: with 7 stored, a 5 is
        // ignored unless isForceSet is set.
        if (isAdd) achieve.SetCount(Sum(achieve.count(), count));
        else if (isForceSet || achieve.count() < count) achieve.SetCount(count);
        if (wasReached || !achieve.canRecieve()) continue;
        AddPushBarOrder({E_PUSHBAR_ORDER_TYPE::ACHIEVEMENT, {achieve.data->name_id}});
    }
    UpdateInducingObj();
}

// Gives the achievements of a category the rows of another group. The objects are reused, so they
// keep their places in the list and references to them stay valid.
void AchieveDataManager::ChangeGroup(Category category, int group) {
    const auto rows = GetAchieveDatasList(category, group);
    // Never longer than rows, so the same index is valid for both below.
    std::vector<Achieve> changed;
    for (const Achieve& each : *userAchievementList)
        if (each->data->categoryType == category && changed.size() < rows.size()) changed.push_back(each);
    // Remove all old achievements first, as a new one may count the same action as one of the old ones.
    for (const Achieve& each : changed) userAchieveByKey->erase(each->data->contents_type);
    for (size_t i = 0; i < changed.size(); i++) {
        changed[i]->Init(&rows[i], 0, false);
        (*userAchieveByKey)[rows[i].contents_type] = changed[i];
    }
    UpdateInducingObj();
}

void AchieveDataManager::ResultUserDailyCalc(const GSObject& push) {
    // A period's key is present only if its group changes, and its value is the new group.
    for (const auto& period : AchieveRecord::Periods)
        if (push.ContainsKey(period.key)) ChangeGroup(period.category, push.GetByte(period.key));
    AccountDataManager::Instance()->AccountLimitInfo().ProcessDailyCalculate(
        push.ContainsKey("d"), push.ContainsKey("w"), push.ContainsKey("m"));
    // Raised last, so that listeners find all the periods and limits already updated.
    OnChangeAchieveList();
}

void AchieveDataManager::AchieveReward(int achieve_id, std::function<void()> AfterWork, std::function<void()> onFail) {
    claim.Ask(Protocol::ACHIEVE_REWARD, Keys({{"1", achieve_id}}),
              Bound(this,
                    [this, AfterWork = std::move(AfterWork)](const Record& reply) {
                        AccountDataManager::GainGoods(reply->GetGSObject("2"));
                        // Runs before the badge is updated, so that whatever it changes in the
                        // achievements is taken into account.
                        if (AfterWork) AfterWork();
                        UpdateInducingObj();
                    }),
              [onFail = std::move(onFail)](const RequestGuard::Answer& answer) {
                  // This handler is called after a success too, which has already been dealt with
                  // above.
                  if (answer) return;
                  if (answer.code == ResultCode::NOT_EXISTS) OrvaneUIManager::YesPopup(NothingToClaim);
                  if (onFail) onFail();
              });
}
