#include "features/marriage/service/RingEXPInfo.h"

#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/items/ItemGameData.h"

float RingEXPInfo::Percent() const {
    return std::nearbyint(static_cast<float>(CurrentEXP) / static_cast<float>(NeedEXP) * 100); // halves to even
}

RingEXPInfo CommonUtil::GetMarryRingLevel(const ItemGameData& ring, int ringExp) {
    const int weight = BasisType::MARRY_RING_EXP_GRADE_WEIGHT->GetInt() + ring.m_nItemGrade;
    for (int level = 0; level < RingEXPInfo::MAX_EXP_INFO.Level; level++) {
        const int need = ring.m_nUpgradeDemandExp + level * level * weight;
        if (ringExp < need) return {level, ringExp, need};
        ringExp -= need;
    }
    return RingEXPInfo::MAX_EXP_INFO;
}
