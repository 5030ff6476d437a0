/*
 * Supplies the fixed data of each job in character creation and announces which job and gender
 * should be visible. The table is built on the first call of datas(), and later calls return the
 * same map, so the models that the preview stores in its entries are kept.
 */
#include "app/title/charselect/CreateStateViewData.h"

#include "app/title/charselect/CreationChoices.h"
#include "ground/data/tables/skills/SkillDataManager.h"

using enum JobBaseType;

// Rows that leave out the costumes get 0 for all three parts. The others list helmet, upper and
// lower armour: a female WARLORD wears 60, 61 and 61.
static std::map<JobBaseType, CreateStateViewData> JobTable() {
    const CreateStateViewData rows[] = {
        // job, description, attack, defence, skill rating, skill, zoom, male and female costumes
        {WARRIOR, 173001, 0.7f, 0.6f, 0.4f, 1165, -45},
        {KNIGHT, 173002, 0.4f, 0.7f, 0.6f, 6042, 0},
        {WIZARD, 173003, 0.9f, 0.3f, 0.5f, 2518, 0},
        {EXPLORER, 173004, 0.6f, 0.5f, 0.6f, 3584, -45},
        {WARLORD, 173005, 0.9f, 0.6f, 0.5f, 1616, 0, {60, 60, 60}, {60, 61, 61}},
        {BLADER, 173006, 0.9f, 0.7f, 0.4f, 5816, 0, {-1, 48, 48}, {-1, 49, 49}},
        {TEMPLEKNIGHT, 173007, 0.5f, 0.9f, 0.6f, 6052, 0, {-1, 56, 56}, {-1, 57, 57}},
        {GUARDIAN, 173008, 0.7f, 0.7f, 0.6f, 6057, 0, {50, 50, 50}, {50, 51, 51}},
        {SORCEROR, 173009, 0.9f, 0.3f, 0.8f, 2395, 0, {54, 54, 54}, {54, 55, 55}},
        {ARTIST, 173010, 0.6f, 0.7f, 0.7f, 6062, 0, {-1, 46, 46}, {-1, 47, 47}},
        {TREASUREHUNTER, 173011, 0.7f, 0.6f, 0.7f, 3543, -30, {58, 58, 58}, {58, 59, 59}},
        {GUNSLINGER, 173012, 0.9f, 0.6f, 0.5f, 4732, 0, {52, 52, 52}, {52, 53, 53}},
    };
    std::map<JobBaseType, CreateStateViewData> table;
    for (const CreateStateViewData& row : rows) table.emplace(row.jobType, row);
    return table;
}

static PerRun<std::map<JobBaseType, CreateStateViewData>> jobs;

std::map<JobBaseType, CreateStateViewData>& CreateStateViewData::datas() {
    if (jobs->empty()) *jobs = JobTable();
    return *jobs;
}

std::vector<JobBaseType> CreateStateViewData::exJobList() const {
    // Depends on the order of JobBaseType: the jobs up to EXPLORER have two extra jobs each, those
    // after it have none.
    if (jobType > EXPLORER) return {};
    return {ExJobBtnGroupView::ExtraJobOf(jobType, 0), ExJobBtnGroupView::ExtraJobOf(jobType, 1)};
}

const SkillData* CreateStateViewData::skillData() const {
    return SkillDataManager::Instance()->GetData_SkillData(skillId);
}

void CreateStateViewData::OnViewJobChanged() {
    // Reaches the subscription of every initialised entry: the one with this job shows its model,
    // the others hide theirs.
    selectedType->SetValueAndNotify({ExJobBtnGroupView::ShownJob(), GenderBtnGroupView::selectedGenderType->Value()});
}
