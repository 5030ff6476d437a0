/*
 * Reads a character's skill levels from a server object and builds its skill tree pages from them.
 * ucd must know the job by then, as the job selects the tree.
 */
#include "growth/CharDetailData.h"

#include "data/db/OrvaneDataManager.h"
#include "data/tables/jobs/SkillTreeDataManager.h"
#include "growth/SkillTreePageList.h"

void CharDetailData::ApplySkillLevelInfo(const GSObject& obj) {
    m_nSkillLevelInfoList = SkillLevels::Read(obj, {"c1", "c2", "c3"});
    // Init works on a clone, not on the list that the table manager hands out.
    m_CurrSkillTreePageList = OrvaneDataManager::skilltreeDataManager->GetSkillTreePageList(ucd->Job())->Clone();
    m_CurrSkillTreePageList->Init(m_nSkillLevelInfoList);
}
