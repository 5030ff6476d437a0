#include "features/items/use/consumers/Boxes.h"

#include "features/gacha/show/GachaUIEffect.h"
#include "game/effects/EffectManager.h"
#include "game/hub/OtherPlayers.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/data/texts/FilledText.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/account/AccountDataManager.h"
#include "user/account/Balance.h"
#include "user/account/Gains.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"

ITEM_CONSUMER(CHEST_BOX, ChestBoxConsumer);
ITEM_CONSUMER(RAND_ITEM, RandomBoxConsumer);
ITEM_CONSUMER(PACK_BOX_ITEM, PackageBoxConsumer);

using Show = eGachaType;

static constexpr int NoBoxText = 261860, MailedCountText = 262806;

static void PlayKey(int part) {
    SoundManager::Instance()->Play(E_SOUND_PLAY_CONDITION::UI_USE_KEY, SoundManager::Group::UI,
                                   SoundManager::Channel::UISE, E_GROUP_PLAY_TYPE::SELECT, part,
                                   SoundManager::Cache::Stop, nullptr, false, "UI_USE_KEY", 1);
}

static void TakeAndShow(const Record& reply, const std::vector<Record>& rewards, Show show) {
    int mailed = 0;
    const auto shown = std::make_shared<GSArray>();
    for (const Record& reward : rewards) {
        mailed += AccountDataManager::GainGoods(reward)->GetOrvaneGoodsType() == E_GIFT_TYPE::MAIL;
        shown->AddGSObject(reward);
    }
    const RecordReader read("a box", *reply);
    const int gold = read.Get<int>("g"), exp = show == Show::Treasure ? read.Get<int>("e") : 0;
    if (gold) GainGold(gold);
    if (show == Show::Treasure) PlayKey(0);
    const auto ended = [reply, mailed, show] {
        const RecordReader read("a box", *reply);
        if (read.Has("e"))
            OtherPlayers::ProcessCharLevelUpPacket(reply, read.Get<int>("e"), OwnData().CID, false, true);
        if (mailed > 0) OrvaneUIManager::YesPopup(FilledText(MailedCountText, {{ReplacingValueType::COUNT, mailed}}));
        if (show == Show::Treasure) PlayKey(1);
    };
    EffectManager::CreateTreasureUI(exp, gold, shown, ended, show, -1, false);
}

bool ChestBoxConsumer::ExeptionProcess() {
    return ItemConsumer::ExeptionProcess() || !targetItem ||
           OwnData().CharItemInfo.GetUserItemCount(baseItem->m_nItemId()) < 1;
}

void ChestBoxConsumer::OnExeption() { OrvaneUIManager::YesPopup(NoBoxText); }

void ChestBoxConsumer::SendRequest() {
    Ask(Keys({{"1", baseItem->m_nNo}, {"2", targetItem->m_nNo}}), Protocol::REQUEST_USE_BOX_KEY);
}

void ChestBoxConsumer::OnReceieve(bool isSuccess, const Reply& reply, const ResultCode*) {
    if (isSuccess) TakeAndShow(reply, RecordReader("a chest", *reply).Objects("1"), Show::Treasure);
}

void RandomBoxConsumer::OnReceieve(bool isSuccess, const Reply& reply, const ResultCode*) {
    if (!isSuccess) return;
    const RecordReader read("a random box", *reply);
    std::vector<Record> rewards = read.Objects("ir2");
    if (read.Has("ir")) rewards.insert(rewards.begin(), read.Get<Record>("ir"));
    TakeAndShow(reply, rewards, Show::RandomBox);
}

void PackageBoxConsumer::OnReceieve(bool isSuccess, const Reply& reply, const ResultCode*) {
    if (isSuccess) TakeAndShow(reply, RecordReader("a package", *reply).Objects("ia"), Show::PackageBox);
}
