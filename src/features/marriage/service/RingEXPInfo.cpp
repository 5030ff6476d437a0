#include "features/marriage/service/RingEXPInfo.h"

#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/items/ItemGameData.h"

float RingEXPInfo::Percent() const {
    return static_cast<float>(int64_t{CurrentEXP} * 100 / std::max(NeedEXP, 1)); // 100 only if the level is complete
}

static int Need(int firstNeed, int weight, int level) { return firstNeed + level * level * weight; }
static int WeightOf(const ItemGameData& ring) {
    return BasisType::MARRY_RING_EXP_GRADE_WEIGHT->GetInt() + ring.m_nItemGrade;
}

int CommonUtil::GetFullMarryRingExp(const ItemGameData& ring) {
    int sum = 0;
    for (int level = 0; level < RingEXPInfo::MAX_EXP_INFO.Level; level++)
        sum += Need(ring.m_nUpgradeDemandExp, WeightOf(ring), level);
    return sum;
}

RingEXPInfo CommonUtil::GetMarryRingLevel(const ItemGameData& ring, int ringExp) {
    return GetMarryRingLevel(ring.m_nUpgradeDemandExp, WeightOf(ring), ringExp);
}

RingEXPInfo CommonUtil::GetMarryRingLevel(int firstNeed, int weight, int ringExp) {
    for (int level = 0; level < RingEXPInfo::MAX_EXP_INFO.Level; level++) {
        const int need = Need(firstNeed, weight, level);
        if (ringExp < need) return {level, ringExp, need};
        ringExp -= need;
    }
    return RingEXPInfo::MAX_EXP_INFO;
}
