#include "game/character/effects/PlayerEffect.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/hub/FightResults.h"
#include "game/hud/notices/WindowAnswers.h"
#include "game/skills/SkillTreeManager.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/TimeWords.h"
#include "ground/data/texts/cText.h"
#include "ground/net/ResultCode.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/popups/CommonPopupRequests.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/Notices.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/ItemConsumer.h"
#include "user/items/UserItemData.h"

// Items that affect the hero who uses them.

class BuffItemConsumer : public ItemConsumer {
public:
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode*) override;
};

/// Also increases the health level. The hero must digest for a while before eating again.
class FoodItemConsumer : public BuffItemConsumer {
public:
    bool CanUse() override;
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode* code) override;
};

class SkillEnchantItemConsumer : public ItemConsumer {
public:
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode*) override;
};

class SkilTreeResetItemConsumer : public ItemConsumer {
public:
    bool CanUse() override { return SkillTreeManager::Instance()->HasSkillsToForget(); }
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode*) override;
};

class BluDiaEarnedItem : public ItemConsumer {
public:
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode*) override;
};

class MainCharacterChangeItem : public ItemConsumer {
public:
    bool CanUse() override;
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode*) override;
};

// These report the new random look to the popup in which the item is used.

class RandomHairItemConsumer : public ItemConsumer {
public:
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode* code) override;
    void OnConsume(bool isSuccess, const ResultCode* code) override;
};

class RandomFaceItemConsumer : public RandomHairItemConsumer {
public:
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode* code) override;
};

ITEM_CONSUMER(BUFF_ITEM, BuffItemConsumer);
ITEM_CONSUMER(FOOD_ITEM, FoodItemConsumer);
ITEM_CONSUMER(SKILL_POINT_ITEM, SkillEnchantItemConsumer);
ITEM_CONSUMER(RESET_CHARISTIC_ITEM, SkilTreeResetItemConsumer);
ITEM_CONSUMER(BLU_DIA_ITEM, BluDiaEarnedItem);
ITEM_CONSUMER(MAIN_CHARACTER_CHANGE_ITEM, MainCharacterChangeItem);
ITEM_CONSUMER(RAND_HAIR_ITEM, RandomHairItemConsumer);
ITEM_CONSUMER(RAND_FACE_ITEM, RandomFaceItemConsumer);

static constexpr int UsedText = 262807, DescriptionText = 262808, FoodLevelText = 263545, DigestingText = 263508,
                     EatenText = 263509, EnchantPointsText = 262414, ResetText = 260502, ResetDoneText = 260503,
                     SameHairText = 269380, SameFaceText = 269381, IsMainText = 269375, IsMainNowText = 269373,
                     NotMainText = 269374, BlueDiaText = 263357;

/// Shows a message for one second.
static void Inform(const std::string& title, const std::string& text) {
    constexpr Color gold{0.9725f, 0.7568f, 0.1686f, 1};
    OrvaneUIManager::OpenUIControl(UIControlType::COMMON_POPUP_INFOR_POPUP,
                                   std::make_shared<CommonPopup_Infor>(title, gold, text, 1));
}

void BuffItemConsumer::OnReceieve(bool isSuccess, const Reply& reply, const ResultCode*) {
    if (!isSuccess || !reply->ContainsKey("6")) return;
    const ItemGameData& item = *baseItem->m_Data;
    Inform(FilledText(UsedText, {{ReplacingValueType::ITEM_NAME, item.m_strName}}),
           FilledText(DescriptionText, {{ReplacingValueType::ITEM_DESCRIPTION, item.m_strDescription}}));
    for (const GSDataWrapper& buffs : *reply->GetGSArray("6")) {
        ByteArray bytes(buffs.GetByteArray()->Bytes);
        FightResults::ProcessBuffPacket(bytes, 0);
    }
}

bool FoodItemConsumer::CanUse() {
    if (OwnData().CanEatFoodTime >= DateTime::UtcNow()) {
        const int seconds = ToInt((OwnData().CanEatFoodTime - DateTime::UtcNow()).TotalSeconds());
        OrvaneUIManager::YesPopup(FilledText(
            DigestingText, {{ReplacingValueType::TIME, TimeWords::Lasting(TimeSpan(0, 0, seconds))},
                            {ReplacingValueType::MINUTE, seconds / 60}, {ReplacingValueType::SECOND, seconds % 60}}));
        return false;
    }
    if (OwnData().Level() >= baseItem->m_Data->m_nLevel) return true;
    OrvaneUIManager::YesPopup(FilledText(FoodLevelText, {{ReplacingValueType::LEVEL, baseItem->m_Data->m_nLevel}}));
    return false;
}

void FoodItemConsumer::OnReceieve(bool isSuccess, const Reply& reply, const ResultCode* code) {
    BuffItemConsumer::OnReceieve(isSuccess, reply, code);
    if (!isSuccess) return;
    const ItemGameData& food = *baseItem->m_Data;
    OwnData().HealthEXP += food.m_nMinValue;
    CharacterManager::Instance()->CalculateStat();
    OwnData().CanEatFoodTime = DateTime::UtcNow() + TimeSpan::FromMinutes(BasisType::FOOD_ITEM_COOL_TIME->GetInt());
    const auto* buff = BuffDataManager::Instance()->GetBuffDatas(food.m_nMaxValue);
    OrvaneUIManager::YesPopup(FilledText(EatenText, {{ReplacingValueType::EXP, food.m_nMinValue},
                                                     {ReplacingValueType::BUFF_NAME, buff ? buff->name : ""}}));
    if (const auto player = OwnCharacter()) player->playerEffect->OnEatFood();
}

void SkillEnchantItemConsumer::OnReceieve(bool isSuccess, const Reply& reply, const ResultCode*) {
    if (!isSuccess) return;
    const int points = reply->GetInt("8");
    const auto skills = SkillTreeManager::Instance();
    skills->SetSkillEnchantPoint(skills->SkillEnchantPoint() + points);
    WindowAnswers::ShowItems(GiftData(E_GIFT_TYPE::SKILL_ENCHANTPOINT, 0, points), cText::GetText(EnchantPointsText),
                             3);
}

void SkilTreeResetItemConsumer::OnReceieve(bool isSuccess, const Reply& reply, const ResultCode*) {
    if (!isSuccess) return;
    const auto skills = SkillTreeManager::Instance();
    SkillLevels levels = skills->m_nSkillLevelInfoList;
    size_t place = 0;
    for (const char* page : {"3", "4", "5"})
        for (const uint8_t level : reply->GetByteArray(page)->Bytes) levels.at(place++) = level;
    skills->SetSkillEnchantPoint(reply->GetInt("2"));
    skills->m_nSkillLevelInfoList = levels;
    skills->ResetSkillTree();
    Inform(cText::GetText(ResetText), cText::GetText(ResetDoneText));
}

void BluDiaEarnedItem::OnReceieve(bool isSuccess, const Reply& reply, const ResultCode*) {
    if (!isSuccess) return;
    const auto account = AccountDataManager::Instance();
    const int gain = reply->GetInt("6");
    account->SetBlueDia(account->BlueDia() + gain);
    OrvaneUIManager::YesPopup(FilledText(BlueDiaText, {{ReplacingValueType::BLU_DIA, gain}}));
}

bool MainCharacterChangeItem::CanUse() {
    if (!IsOwnCharacter(AccountDataManager::Instance()->MainCharCID)) return true;
    OrvaneUIManager::YesPopup(IsMainText);
    return false;
}

void MainCharacterChangeItem::OnReceieve(bool isSuccess, const Reply&, const ResultCode*) {
    if (!isSuccess) return OrvaneUIManager::YesPopup(NotMainText);
    AccountDataManager::Instance()->ChangeMainChar(OwnData().CID, OwnData().Name());
    TellInField(IsMainNowText);
}

void RandomHairItemConsumer::OnReceieve(bool isSuccess, const Reply& reply, const ResultCode* code) {
    if (code == ResultCode::ALREADY_EXISTS) OrvaneUIManager::YesPopup(SameHairText);
    if (!isSuccess || !reply->ContainsKey("7")) return;
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_USE_RANDOM_HAIR, SoundManager::Cache::Stop);
    OnUseRandomHairItem(reply->GetInt("7"));
}

void RandomHairItemConsumer::OnConsume(bool isSuccess, const ResultCode* code) {
    ItemConsumer::OnConsume(isSuccess, code);
    if (!isSuccess) OnError();
}

void RandomFaceItemConsumer::OnReceieve(bool isSuccess, const Reply& reply, const ResultCode* code) {
    if (code == ResultCode::ALREADY_EXISTS) OrvaneUIManager::YesPopup(SameFaceText);
    if (isSuccess && reply->ContainsKey("7")) OnUseRandomFaceItem(reply->GetInt("7"));
}
