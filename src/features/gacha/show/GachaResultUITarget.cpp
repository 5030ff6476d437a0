#include "features/gacha/show/GachaResultUITarget.h"

#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/tables/sets/E_GIFT_TYPE.h"
#include "ground/data/tables/sets/Tier.h"

using enum GachaResultUITarget::CapsuleType;
using Capsule = GachaResultUITarget::CapsuleType;

static constexpr int HighGrade = 4;

static Capsule CapsuleOf(const ItemGameData& item, bool useTierMode) {
    if (!useTierMode) return item.m_bIsSoul ? Purple : item.m_nItemGrade >= HighGrade ? Gold : Normal;
    return item.Tier >= Tier::UR ? Item3 : item.Tier >= Tier::SR ? Item2 : item.Tier >= Tier::N ? Item1 : Normal;
}

static Capsule CapsuleOf(const PetGameData& pet, bool useTierMode) {
    if (!useTierMode) return pet.m_nGrade >= HighGrade ? Gold : Normal;
    return pet.Tier >= Tier::SR ? Pet2 : pet.Tier >= Tier::N ? Pet1 : Normal;
}

static GachaResultUITarget::TargetType CurrencyOf(E_GIFT_TYPE kind) {
    using enum GachaResultUITarget::TargetType;
    switch (kind) {
    case E_GIFT_TYPE::MILEAGE: return Mileage;
    case E_GIFT_TYPE::BUDDY_POINT: return BuddyPoint;
    case E_GIFT_TYPE::GOLD: return GachaResultUITarget::TargetType::Gold;
    default: return Dia;
    }
}

GachaResultUITarget::GachaResultUITarget(const ItemGameData& item, int count, bool isBonus, bool mark, bool useTierMode)
    : capsuleType(isBonus ? Bonus : CapsuleOf(item, useTierMode)), targetType(TargetType::Item), id(item.m_nId),
      count(count), showNotificationMark(mark) {}

GachaResultUITarget::GachaResultUITarget(const PetGameData& pet, bool isBonus, bool useTierMode)
    : capsuleType(isBonus ? Bonus : CapsuleOf(pet, useTierMode)), targetType(TargetType::Pet), id(pet.m_nId) {}

GachaResultUITarget::GachaResultUITarget(uint8_t giftType, int value, bool isBonus, bool useTier)
    : capsuleType(isBonus   ? Bonus
                  : useTier ? Item2
                            : Normal),
      targetType(CurrencyOf(E_GIFT_TYPE{giftType})), id(value) {}

const char* GachaResultUITarget::CapsuleSprite() const {
    static constexpr const char* names[] = {"ball_1",  "ball_2",  "ball_3",  "bonus_ball", "gacha_3",
                                            "gacha_3", "gacha_4", "gacha_1", "gacha_2"};
    return names[static_cast<size_t>(capsuleType)];
}

bool GachaResultUITarget::IsPrecious() const {
    return capsuleType == Capsule::Gold || capsuleType == Purple || capsuleType == Item3 || capsuleType == Pet2;
}
