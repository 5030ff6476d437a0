#include "growth/CharDetailData.h"

#include "data/tables/jobs/SkillTreeDataManager.h"
#include "data/tables/jobs/SkillTreePageList.h"
#include "engine/net/GSObject.h"

void CharDetailData::ApplySkillLevelInfo(const GSObject& obj) {
    constexpr size_t pageSize = 20;
    decltype(m_nSkillLevelInfoList) levels{};
    for (auto page = levels.begin(); const char* key : {"c1", "c2", "c3"}) {
        if (obj.ContainsKey(key)) {
            const std::vector<uint8_t>& bytes = obj.GetByteArray(key)->Bytes;
            std::copy_n(bytes.begin(), std::min(bytes.size(), pageSize), page);
        }
        page += pageSize;
    }
    m_nSkillLevelInfoList = levels;
    m_CurrSkillTreePageList = OrvaneDataManager::skilltreeDataManager->GetSkillTreePageList(ucd->Job());
    if (m_CurrSkillTreePageList) m_CurrSkillTreePageList->Init(levels);
}
