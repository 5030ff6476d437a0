/*
 * Assembles a monster from its table row: name, model, stats, passive buffs and both behaviours.
 * The constructors search the texts, buffs, models and MonsterDataManager's own tables, so these
 * have to be read before any monster is built. Sounds are the exception, as they are looked up on
 * demand.
 */
#include "ground/data/tables/monsters/MonsterGameData.h"

#include "ground/data/tables/monsters/GlobalMobDataManager.h"
#include "ground/data/tables/monsters/MonsterDataManager.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/tables/sound/SoundDataManager.h"
#include "ground/data/texts/cText.h"

namespace {

const BuffGameData* PassiveOption(int id) { return id ? BuffDataManager::Instance()->GetBuffDatas(id) : nullptr; }

const GlobalMobData* ModelOrDefault(int no) {
    // The null callback picks the silent overload, so an unknown model isn't logged. Only a
    // missing default is, and then the result is null.
    const GlobalMobData* model = GlobalMobDataManager::Instance()->GetMobDataByNo(no, nullptr);
    return model ? model : GlobalMobDataManager::Instance()->GetMobDataByNo(MonsterDataManager::baseMonsterID);
}

} // namespace

// A monster_size of 1500 gives a size of 1.5. The buffs are found with the id members, not the
// row, so those members must stay declared before the pointers.
MonsterStatGameData::MonsterStatGameData(const MonsterData& row)
    : level(row.level), size(row.monster_size * 0.001f), hp(row.base_hp), atk(row.base_attack), def(row.base_defen),
      mDef(row.base_mdefen), criticalRate(row.base_critical_rate), criticalDmg(row.base_critical_dmg),
      accuracyRate(row.base_accuracy_rate), dodgeRate(row.base_dodge_rate), passive_option_id1(row.passive_option_id1),
      passive_option_id2(row.passive_option_id2), passiveOption01(PassiveOption(passive_option_id1)),
      passiveOption02(PassiveOption(passive_option_id2)) {}

MonsterGameData::MonsterGameData(const MonsterData& row)
    : baseData(row), monsterID(row.monster_id), global_monsterID(row.global_mob_id), name(cText::GetText(row.name_id)),
      isBoss(row.monster_grade == 5), isHybrid(row.field_ai_mode == 1), mobType(MonsterType{row.monster_type}),
      targetType(MonsterTargetType{row.target_type}), moveType(MonsterMoveType{row.move_type}),
      attributeType(AttributeType{row.base_attr}), stat(row), mainAI(MonsterDataManager::Instance()->MakeAI(row.ai_id)),
      bossAI(MonsterDataManager::Instance()->MakeAI(row.boss_ai_id)) {
    if (const GlobalMobData* model = ModelOrDefault(row.global_mob_id)) {
        iconIndex = model->IconIndex;
        templateIndex = model->ImageResource;
        // An empty Sequence must be skipped, since the conversion would count it as 0 and name
        // bundle 000.
        if (!model->Sequence.empty()) templateSequence = CommonUtil::ConvertSquenceToMonsterSubPath(model->Sequence);
    }
    // Covers both a missing model and one without an ImageResource, so the template's name is not
    // empty.
    if (templateIndex.empty()) templateIndex = std::to_string(MonsterDataManager::baseMonsterID);
}

const SoundConditionData* MonsterGameData::soundData() const {
    // Searches on the first call and keeps the result. A null isn't remembered, so a monster
    // without sounds is searched for again on each call.
    if (!SoundData) SoundData = SoundDataManager::Instance()->GetSoundDataByCondition(baseData.sound_group_id);
    return SoundData;
}
