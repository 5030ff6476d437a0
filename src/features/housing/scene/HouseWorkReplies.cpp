#include "features/housing/scene/HouseWorkReplies.h"

#include "features/housing/placement/GamePetShower.h"
#include "features/housing/scene/GameScene_House.h"
#include "ground/net/wire/RecordReader.h"
#include "user/account/AccountDataManager.h"
#include "user/account/Balance.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"

void HouseWorkReplies::TakeUpgradedFurniture(int64_t seq, const Record& reply) {
    if (const auto house = GameScene_House::Shown()) house->FinishFurnitureUpgrade(seq);
    const int charged = RecordReader("a finished upgrade", *reply).Get<int>("g");
    DeductPrice(PayType::DIA, charged);
}

void HouseWorkReplies::TakePetEXP(int64_t seq, const Record& reply) {
    const auto pet = AccountDataManager::Instance()->AccountPet().GetPetBySeq(seq);
    if (!pet) return;
    const int before = pet->m_nLevel();
    pet->m_nLevelExp = static_cast<int16_t>(pet->m_nLevelExp + reply->GetInt("1"));
    const auto house = GameScene_House::Shown();
    if (!house) return;
    house->GetPetEXP(*pet);
    const auto node = house->GetNodeOfPet(seq);
    if (node && pet->m_nLevel() != before)
        As<GamePetShower>(node->shower)->ShowLevelUpEffect(pet->m_nLevel() == pet->m_nMaxLevel());
}
