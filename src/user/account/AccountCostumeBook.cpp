#include "user/account/AccountDataManager.h"

#include "ground/core/Debugs.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/RecordReader.h"
#include "user/account/CostumeBookService.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

void AccountDataManager::ReadCostumeBookRewardData(OrvaneDB& db) {
    std::map<int, CostumeBookRewardData> byLevel;
    for (const CostumeBookRewardData& row : db.GameDB()->ReadSQLData<CostumeBookRewardData>())
        if (!byLevel.emplace(row.Level, row).second) Debugs::LogError("The key already exists");
    Records<CostumeBookRewardData> rows;
    for (const auto& [level, row] : byLevel) rows.Add() = row;
    CostumeBookRewardTable.Set(std::move(rows));
}

void AccountDataManager::WithCostumeBook(std::function<void(bool hasCome)> then) {
    if (IsCachedCostumeBook) return then(true);
    const auto replied = [this, then](bool isSuccess, const Record& reply, const ResultCode*) {
        try {
            if (isSuccess) TakeCostumeBook(*reply);
        } catch (const FormatError& error) { // logged here, so that `then` is called in any case
            Debugs::LogException(error);
            isSuccess = false;
        }
        then(isSuccess);
    };
    if (!Protocol::REQUEST_COSTUME_BOOK_LIST->Send(Bound(this, replied))) then(false);
}

void AccountDataManager::TakeCostumeBook(const GSObject& reply) {
    const RecordReader read("costume book", reply);
    std::vector<CostumeData> costumes;
    for (const Record& record : read.Objects("1")) costumes.push_back(CostumeData::Read(*record));
    int score, rewardedLevel;
    read("2", score)("3", rewardedLevel);

    for (const CostumeData& costume : costumes)
        RegistCostume(CostumeBookService::AppearKey(costume.appearId, costume.itemType), costume);
    UpdateBeautyScore(score);
    lastRewardedLevel = rewardedLevel;
    IsCachedCostumeBook = true;
    CheckUnSyncCostumeReward();
}

GSPromise<AccountDataManager::Costumes> AccountDataManager::GetRegisteredCostumeList() {
    const GSPromise<Costumes> promise;
    WithCostumeBook([=, this](bool hasCome) { promise.Complete(hasCome, _registeredCostumeTable); });
    return promise;
}

GSPromise<bool> AccountDataManager::IsRegistered(int16_t appearId, uint8_t itemType) {
    const GSPromise<bool> promise;
    WithCostumeBook(
        [=, this](bool hasCome) { promise.Complete(hasCome, hasCome && CheckRegisteredCostume(appearId, itemType)); });
    return promise;
}

GSPromise<int> AccountDataManager::GetLastRewardedLevel() {
    const GSPromise<int> promise;
    WithCostumeBook([=, this](bool hasCome) { promise.Complete(hasCome, hasCome ? lastRewardedLevel : 0); });
    return promise;
}

bool AccountDataManager::CheckRegisteredCostume(int16_t appearId, uint8_t itemType) const {
    return _registeredCostumeTable.contains(CostumeBookService::AppearKey(appearId, itemType));
}

void AccountDataManager::RegistCostume(int regKey, CostumeData costume) { _registeredCostumeTable[regKey] = costume; }

void AccountDataManager::UpdateCostumeColor(int appearKey, int16_t color) {
    if (!IsCachedCostumeBook) return WithCostumeBook([](bool) {});
    if (const auto found = _registeredCostumeTable.find(appearKey); found != _registeredCostumeTable.end())
        found->second.color = color;
}

int AccountDataManager::GetBeautyScore() const {
    const auto character = FindOwnData();
    return character ? character->CostumeBookScore : 0;
}

void AccountDataManager::UpdateBeautyScore(int newScore) {
    if (const auto character = FindOwnData()) character->CostumeBookScore = newScore;
}

void AccountDataManager::GainBeautyScore(int gainScore) {
    UpdateBeautyScore(GetBeautyScore() + gainScore);
    OnGainBeautyScore();
}

int AccountDataManager::GetBeautyScoreLevel() const {
    return CostumeBookService::CalculateBeautyLevel(GetBeautyScore());
}

void AccountDataManager::CheckUnSyncCostumeReward() {
    if (lastRewardedLevel >= GetBeautyScoreLevel()) return;
    static PerRun<CostumeBookService> book;
    book->RequestCostumeReward();
}
