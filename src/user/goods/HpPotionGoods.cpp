#include "user/goods/HpPotionGoods.h"

#include "ground/data/texts/cText.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/services/PushNotificationManager.h"

static constexpr int HpPotionText = 261041;

HpPotionGoods::HpPotionGoods(int remindPotion, int remindTime)
    : remindPotion(remindPotion), remindTime(remindTime), increase(remindPotion) {
    if (const auto character = FindOwnData()) increase -= character->hp_potion;
}

void HpPotionGoods::OnGain(bool) {
    const auto character = FindOwnData();
    if (!character) return;
    character->hp_potion = remindPotion;
    character->hp_leftTime = static_cast<float>(remindTime);
    PushNotificationManager::EnlistPotion(remindPotion, character->hp_leftTime);
    character->OnGainPotions();
}

std::string HpPotionGoods::GetName() const { return cText::GetText(HpPotionText); }

std::string HpPotionGoods::GetLog() const {
    return Format("[ReceiveGoods] {0} 획득 {1},remindTime:{2}", GetOrvaneGoodsType(), remindPotion, remindTime);
}
