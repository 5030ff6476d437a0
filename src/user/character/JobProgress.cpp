#include "user/character/JobProgress.h"

#include "ground/data/tables/jobs/AttackEnchant.h"
#include "ground/data/tables/jobs/JobBaseDataManager.h"
#include "user/character/UserCharacterData.h"

int JobProgress::LevelOf(const UserCharacterData& character) {
    return character.JobExp() >= 1 && character.AttackEnchantData() ? character.AttackEnchantData()->job_level : 1;
}

float JobProgress::ShareOfLevel(const UserCharacterData& character) {
    int begin = 0; // job experience at which this level began
    for (const AttackEnchant& step : JobBaseDataManager::Instance()->GetAttackEnchantList(character.Job())) {
        if (step.job_exp > character.JobExp())
            return std::clamp(static_cast<float>(character.JobExp() - begin) / static_cast<float>(step.job_exp - begin),
                              0.f, 1.f);
        begin = step.job_exp;
    }
    return 1;
}
