#include "game/character/player/CharDetailData.h"

#include "game/skills/SkillTreeDataManager.h"
#include "game/skills/SkillTreePageList.h"

void CharDetailData::ApplySkillLevelInfo(const GSObject& obj) {
    m_nSkillLevelInfoList = SkillLevels::Read(obj, {"c1", "c2", "c3"});
    m_CurrSkillTreePageList = SkillTreeDataManager::Instance()->GetSkillTreePageList(ucd->Job())->Clone();
    m_CurrSkillTreePageList->Init(m_nSkillLevelInfoList);
}
