#include "items/use/goods/HpPotionGoods.h"

#include "character/player/CharacterManager.h"
#include "character/player/PlayerHPPotion.h"
#include "character/player/PotionButtonUI.h"
#include "data/texts/cText.h"
#include "hud/BattleFieldUI.h"
#include "services/PushNotificationManager.h"

HpPotionGoods::HpPotionGoods(int remindPotion, int remindTime)
    : remindPotion(remindPotion), remindTime(remindTime), increase(remindPotion) {
    if (const auto character = CharacterManager::Instance()->CurrentUserCharacterData()) PENDING("potions held");
}

void HpPotionGoods::OnGain(bool) {
    const auto character = CharacterManager::Instance()->CurrentUserCharacterData();
    if (!character) return;
    PENDING("potions to hold");
    PushNotificationManager::EnlistPotion(remindPotion, static_cast<float>(remindTime));
    if (const auto button = BattleFieldUI::Instance()->PotionButtonUI) button->RefreshPotionButtonMask();
    if (const auto potions = PlayerHPPotion::OfPlayer()) potions->SetPotionLimit();
}

std::string HpPotionGoods::GetName() const { return cText::GetText(261041); }

std::string HpPotionGoods::GetLog() const {
    return Format("[ReceiveGoods] {0} 획득 {1},remindTime:{2}", GetOrvaneGoodsType(), remindPotion, remindTime);
}
