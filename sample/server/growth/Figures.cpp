// A character's figures, by the rules that its own client reckons them with.
#include "sample/server/growth/Figures.h"

#include "features/marriage/service/RingEXPInfo.h"
#include "features/pet/growth/PetGrowthFormulas.h"
#include "game/user/character/AttackMultiplier.h"
#include "ground/data/tables/events/AccountBoradData.h"
#include "ground/data/tables/housing/HouseOptionData.h"
#include "ground/data/tables/items/OptionData.h"
#include "ground/data/tables/items/PuzzleData.h"
#include "ground/data/tables/items/SetTableData.h"
#include "ground/data/tables/jobs/CharStatusData.h"
#include "ground/data/tables/jobs/CharacteristicData.h"
#include "ground/data/tables/monsters/MonsterBookData.h"
#include "ground/data/tables/skills/SkillData.h"
#include "sample/server/Basis.h"
#include "sample/server/account/Owner.h"
#include "sample/server/costume/CostumeBook.h"
#include "sample/server/events/MonsterBook.h"
#include "sample/server/events/Titles.h"
#include "sample/server/growth/AccountBoard.h"
#include "sample/server/growth/LearnedSkills.h"
#include "sample/server/guild/Guilds.h"
#include "sample/server/housing/House.h"
#include "sample/server/improve/Materials.h"
#include "sample/server/items/Meals.h"
#include "sample/server/marriage/Marriages.h"
#include "sample/server/pets/PetKinds.h"

namespace {

/// What a character has from each source, but for its level and its buffs. Those a fight counts by itself.
class Gains {
public:
    explicit Gains(const OwnedCharacter& character) : character(character) {
        AddItems();
        AddSkills();
        AddMeals();
        AddMonsterBook();
        for (const OptionData* option : TitleOptions(character)) Add(*option);
        const Owner* owner = character.Kept<Owner>();
        if (!owner) return;
        AddAccount(*owner->account);
        AddPets(owner->account->Of<Belongings>());
        AddGuild(Guilds::In(*owner->world).Of(character.cid));
        AddRing(Marriages::In(*owner->world).Of(character.cid));
    }

    CharacterStats sum;
    int experience = 0; // the sheet has no place for these two
    std::vector<Figures::Burst> bursts;

private:
    static constexpr int Flat = 0, Rate = 1;
    static constexpr auto ItemTypeOfPieces = static_cast<uint8_t>(ItemBaseType::ITEM_PUZZLE);

    void Add(OptionType type, int unit, int value) {
        sum.ApplyOptionValue(type, unit, value, CharacterStats::Source::NONE, 0, 0, 0, false);
    }
    void Add(const OptionData& option, int roll = 0) {
        const OptionType type{option.option_type};
        const int value = option.option_default_value + roll * option.option_value_rate;
        if (type == OptionType::EXP_ADD) experience += value;
        if (type == OptionType::WEAPON_DAMAGE) bursts.push_back({option.option_value_extra, value});
        if (type != OptionType::EXEC_OPTION_ITEM_EQUIP) return Add(type, option.option_unit, value);
        const OptionData* withWeapon = Option(option.option_default_value);
        if (withWeapon && OptionType{withWeapon->option_type} != type && Wields(option.option_value_extra))
            Add(*withWeapon, roll);
    }
    void Add(int optionId, int roll = 0) {
        if (const OptionData* option = Option(optionId)) Add(*option, roll);
    }
    static const OptionData* Option(int id) { return SampleTable<&OptionData::option_id>().Find(id); }
    bool Wields(int kind) const {
        const OwnedItem* weapon = character.Worn(ITEM_POS::WEAPON);
        return weapon && KindOf(*weapon).item_type == kind;
    }

    void AddSets(const std::map<int, int>& pieces) {
        for (const auto [set, count] : pieces)
            for (const SetTableData& bonus : SampleTable<&SetTableData::set_id>().All(set))
                if (bonus.set_count <= count) Add(bonus.set_option_index);
    }

    void AddItems() {
        std::map<int, int> pieces;
        for (const OwnedItem& item : character.items) {
            if (item.position <= ITEM_POS::COS_INVEN) continue;
            Wear(item);
            pieces[KindOf(item).set_table_id]++;
        }
        AddSets(pieces);
    }
    void Wear(const OwnedItem& item) {
        constexpr int lastWeapon = 12, lastArmour = 21;
        const ItemData_DB& kind = KindOf(item);
        const int honing = kind.grinding_add * item.grinding;
        const auto improved = [&](int base) { return base + static_cast<int>(0.1f * static_cast<float>(base * EnchantOf(item))); };
        if (kind.item_type <= lastWeapon) {
            sum.minDamage += improved(kind.item_value_min);
            sum.maxDamage += improved(kind.item_value_max);
            sum.attack += honing;
        } else if (kind.item_type <= lastArmour) {
            sum.physicalDefense += improved(kind.item_value_min) + honing;
        }
        for (const OwnedItem::Option& option : item.options) Add(option.id, option.roll);
        AddSocket(item);
    }
    void AddSocket(const OwnedItem& item) {
        if (std::ranges::any_of(item.sockets, [](const OwnedItem::Socket& each) { return each.level > 0; })) {
            const PuzzleData* piece = SampleTable<&PuzzleData::PuzzleGroupId>().Find(item.puzzleGroup);
            for (size_t i = 0; piece && i < item.sockets.size(); i++)
                Add(piece->OptionInfos[i].OptionIndex, item.sockets[i].accumulation);
        } else if (item.puzzleGroup != 0) { // of an edition whose pieces don't grow
            for (const ItemData_DB& piece : SampleTable<&ItemData_DB::item_type>("ItemData").All(ItemTypeOfPieces))
                if (piece.group_id == item.puzzleGroup) return Add(piece.puzzle_group_id);
        }
    }

    void AddSkills() {
        if (const LearnedSkills* skills = character.Kept<LearnedSkills>())
            for (const auto& [place, row] : skills->learned)
                if (row->apply_flag == 0 || (row->apply_flag == 1 && Wields(row->value_extra))) Add(row->option_id);
    }
    void AddMeals() {
        const Meals* meals = character.Kept<Meals>();
        for (const HealthData& level : SampleTable<&HealthData::Level>().Rows())
            if (level.NeedExp <= (meals ? meals->health : 0))
                for (const HealthData::Buff& buff : level.Buffs()) Add(buff.OptionType(), Flat, buff.Value);
    }
    void AddMonsterBook() {
        if (const MonsterBook* book = character.Kept<MonsterBook>())
            for (const auto [id, count] : book->counts)
                if (const MonsterBookData* row = SampleTable<&MonsterBookData::book_id>().Find(id); row && count > 0)
                    Add(row->StatOption(), Flat, row->Bonus(count));
    }

    void AddAccount(Account& account) {
        const AccountBoard& board = account.Of<AccountBoard>();
        for (const AccountBoradData& circle : SampleTable<&AccountBoradData::id>().Rows())
            if (board.Has(circle.id)) Add(OptionType{circle.option_type}, Flat, circle.option_value);
        for (const CostumeBookRewardData& level : SampleTable<&CostumeBookRewardData::Level>().Rows())
            if (level.Score <= account.Of<CostumeBook>().score)
                for (const auto& buff : level.Buffs()) Add(buff.OptionType(), Flat, buff.Value);
        if (const auto* house = SampleTable<&HouseOptionData::house_opt_id>().Find(account.Of<House>().Option()))
            for (const int option : house->GetOptionIDs()) Add(option);
    }

    void AddPets(const Belongings& own) {
        std::map<int, int> pieces;
        for (const OwnedPet& pet : own.pets) {
            if (pet.cid != character.cid) continue;
            const PetBookData_DB& kind = Kind(pet);
            const auto grown = [&](int first, int last) { return PetGrowth::ValueAt(LevelOf(pet), kind.max_lv, first, last); };
            const int damage = grown(kind.default_attack, kind.default_attack_max) + pet.weaponAttack;
            sum.minDamage += damage;
            sum.maxDamage += damage;
            sum.magicalDefense += grown(kind.default_defen, kind.default_defen_max);
            if (pet.weapon > 0) Add(pet.weaponOption, pet.weaponRoll);
            for (const int option : {kind.option_index1, kind.option_index2}) Add(option);
            const SkillData* skill = SampleTable<&SkillData::skill_id>().Find(pet.skill);
            if (skill && skill->eSkillType() == SkillType::PASSIVE) Add(skill->skill_buff_id1, skill->buff_value1);
            pieces[kind.set_table_id]++;
        }
        AddSets(pieces);
    }

    void AddGuild(const ServerGuild* guild) {
        if (!guild) return;
        for (const auto [type, id] : guild->skills) {
            const GuildSkillData* skill = SampleTable<&GuildSkillData::guild_skill_id>().Find(id);
            if (skill && type == GuildSkillType::ATK_PER) Add(OptionType::BAS_ATK, Rate, skill->value);
            if (skill && type == GuildSkillType::DEF_PER) Add(OptionType::DFN, Rate, skill->value);
        }
    }

    void AddRing(const Couple* couple) {
        const ItemData_DB* ring = couple ? SampleTable<&ItemData_DB::item_id>("ItemData").Find(couple->ring) : nullptr;
        if (!ring) return;
        const int weight = Basis(BasisType::MARRY_RING_EXP_GRADE_WEIGHT) + ring->item_grade;
        const int level = CommonUtil::GetMarryRingLevel(ring->upgrade_exp, weight, couple->ringExp).Level;
        for (const SetTableData& bonus : SampleTable<&SetTableData::set_id>().All(ring->set_table_id))
            if (bonus.SetType == 1 && bonus.set_count == level) Add(bonus.set_option_index);
    }

    const OwnedCharacter& character;
};

} // namespace

Figures::Figures(const OwnedCharacter& character) {
    const Gains gains(character);
    CharacterStats level, all;
    level.Set(character.Status());
    all.Add({&level, &gains.sum});
    all.ApplyMultipler(level);
    accuracy = all.accuracy - level.accuracy;
    evasion = all.dodge - level.dodge;
    const float multiplier = AttackMultiplier(JobBaseType{character.job}, all);
    const auto blow = [&](int damage) { return static_cast<int>(static_cast<float>(all.attack + damage) * multiplier); };
    minDamage = blow(all.minDamage);
    maxDamage = blow(all.maxDamage);
    all.Finish(multiplier, false);
    hp = all.hp;
    experience = gains.experience;
    bursts = gains.bursts;
    attack = all.attack;
    defence = all.physicalDefense;
    magicDefence = all.magicalDefense;
    criticalChance = all.criticalChance;
    criticalDamage = all.criticalDamagePoint;
}

int OwnedCharacter::MaxHp() const { return Figures(*this).hp; }
