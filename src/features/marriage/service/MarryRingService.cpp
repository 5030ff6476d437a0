#include "features/marriage/service/MarryRingService.h"

#include "features/marriage/MarriageTexts.h"
#include "features/marriage/service/RingEXPInfo.h"
#include "game/Window.h"
#include "game/character/player/CharacterManager.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/net/AskAndTell.h"
#include "ground/net/Protocol.h"

void SetMarryRing(MarryRing& ring, const ItemGameData* item, int exp) {
    ring.Item = item;
    ring.EXP = exp;
    ring.Level = item ? static_cast<int16_t>(CommonUtil::GetMarryRingLevel(*item, exp).Level) : 0;
}

MarryRing& OwnMarryRing() { return OwnData().CurrentUserMarryInfo.MarryRing; }

/// After an error with a reply, `take` also updates the ring. `onReply` is called in any case, after the update.
void MarryRingService::Ask(const Protocol* command, const Record& payload, OnReply take, OnReply onReply) {
    const auto answered = [take, onReply](const RequestGuard::Answer& answer) {
        if (!answer && answer.reply) take(false, answer.reply, answer.code);
        onReply(static_cast<bool>(answer), answer.reply, answer.code);
    };
    const auto toAccount = [take](const Record& reply) { take(true, reply, ResultCode::SUCCESS); };
    AskAndTell(guard, command, payload, toAccount, answered);
}

void MarryRingService::RequestRegistMaterial(int ringID, int64_t matKey, int16_t count, OnReply onReply) {
    const auto take = [self = Ref(this)](bool isSuccess, const Record& reply, const ResultCode* code) {
        const RecordReader read("ring's material", *reply);
        if (isSuccess) {
            auto& bag = OwnData().CharItemInfo;
            if (read.Has("1"))
                bag.RemoveUserItemData(bag.GetUserItemByTempKey(read.Get<int64_t>("1")), read.Get<int16_t>("2"));
            read("5", OwnMarryRing().MaterialCounts);
        } else if (code == ResultCode::NOT_IN_PROGRESS && read.Has("3")) {
            OrvaneUIManager::YesPopup(MarriageTexts::NewRing);
            SetMarryRing(OwnMarryRing(), ItemDataManager::Instance()->GetItemData(read.Get<int>("3")),
                         read.Get<int>("4"));
            read("5", OwnMarryRing().MaterialCounts);
            CharacterManager::Instance()->CalculateStat();
            if (self) self->OnRingSynced();
        }
    };
    Ask(Protocol::MARRY_RING_UPGRADE_RECEIPT_REGISTER, Keys({{"1", ringID}, {"2", matKey}, {"3", count}}), take,
        onReply);
}

void MarryRingService::RequestUpgrade(int ringID, OnReply onReply) {
    const auto take = [self = Ref(this)](bool isSuccess, const Record& reply, const ResultCode* code) {
        constexpr size_t mostMaterials = 5;
        if (!isSuccess && code != ResultCode::NOT_IN_PROGRESS) return;
        const RecordReader read("ring", *reply);
        SetMarryRing(OwnMarryRing(), ItemDataManager::Instance()->GetItemData(read.Get<int>("1")), read.Get<int>("2"));
        OwnMarryRing().MaterialCounts.assign(mostMaterials, 0);
        CharacterManager::Instance()->CalculateStat();
        if (self) (isSuccess ? self->OnUpgraded : self->OnRingSynced)();
    };
    Ask(Protocol::MARRY_RING_UPGRADE_ENCHANT, Keys({{"1", ringID}}), take, onReply);
}
