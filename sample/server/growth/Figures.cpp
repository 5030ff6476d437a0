// Calculates a character's stats by the same rules as its client.
#include "sample/server/growth/Figures.h"

#include "features/marriage/service/RingEXPInfo.h"
#include "ground/data/tables/events/AccountBoradData.h"
#include "ground/data/tables/housing/HouseOptionData.h"
#include "ground/data/tables/items/OptionData.h"
#include "ground/data/tables/items/PuzzleData.h"
#include "ground/data/tables/items/SetTableData.h"
#include "ground/data/tables/jobs/CharStatusData.h"
#include "ground/data/tables/jobs/CharacteristicData.h"
#include "ground/data/tables/jobs/PowerValueData.h"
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
#include "user/character/AttackMultiplier.h"
#include "user/character/CharacterBattlePower.h"
#include "user/pets/PetGrowthFormulas.h"

namespace {

/// The stats that a character gets from all sources except its level and its buffs. Fights add the buffs.
class Gains {
public:
    explicit Gains(const OwnedCharacter& character) : character(character) {
        AddItems();
        AddSkills();
        AddMeals();
        AddMonsterBook();
        for (const OptionData* option : TitleOptions(character)) Add(*option, Source::PREFIX_NAME);
        const Owner* owner = character.Kept<Owner>();
        if (!owner) return;
        AddAccount(*owner->account);
        AddPets(owner->account->Of<Belongings>());
        AddGuild(Guilds::In(*owner->world).Of(character.cid));
        AddRing(Marriages::In(*owner->world).Of(character.cid));
    }

    CharacterStats sum;
    int experience = 0; // `experience` and `bursts` aren't on the character sheet
    std::vector<Figures::Burst> bursts;
    int power = 0; // the battle power that others see

private:
    using Source = CharacterStats::Source;
    using Rated = E_POWER_VALUE_TYPE;
    static constexpr int Flat = 0, Rate = 1;
    static constexpr auto ItemTypeOfPieces = static_cast<uint8_t>(ItemBaseType::ITEM_PUZZLE);

    int AddPower(int value, Source source) {
        const int added = value > 0 && CharacterBattlePower::AvaliableCondition(source) ? value : 0;
        power += added;
        return added;
    }
    int AddPower(Rated figure, OptionType option, float value, Source source) {
        float rate = figure == Rated::OPTION ? 0 : 1;
        for (const PowerValueData_DB& row : SampleTable<&PowerValueData_DB::id>().Rows())
            if (Rated{row.type} == figure && (figure != Rated::OPTION || OptionType{row.option_type_id} == option))
                rate = row.source_per_value;
        return AddPower(static_cast<int>(rate * value + 1e-6f), source);
    }
    int AddPower(Rated figure, int value, Source source) {
        return AddPower(figure, {}, static_cast<float>(value), source);
    }

    void Add(OptionType type, int unit, int value, Source source) {
        sum.ApplyOptionValue(type, unit, value, Source::NONE, 0, 0, 0, false);
        AddPower(Rated::OPTION, type, static_cast<float>(value), source);
    }
    void Add(const OptionData& option, Source source, int roll = 0) {
        const OptionType type{option.option_type};
        const auto valueOf = [roll](const OptionData& each) {
            return each.option_default_value + roll * each.option_value_rate;
        };
        const int value = valueOf(option);
        if (type == OptionType::EXP_ADD) experience += value;
        if (type == OptionType::WEAPON_DAMAGE) bursts.push_back({option.option_value_extra, value});
        if (type != OptionType::EXEC_OPTION_ITEM_EQUIP) return Add(type, option.option_unit, value, source);
        const OptionData* withWeapon = Option(option.option_default_value);
        if (!withWeapon) return;
        AddPower(Rated::OPTION, OptionType{withWeapon->option_type}, static_cast<float>(valueOf(*withWeapon)), source);
        if (OptionType{withWeapon->option_type} != type && Wields(option.option_value_extra))
            Add(*withWeapon, Source::NONE, roll);
    }
    void Add(int optionId, Source source, int roll = 0) {
        if (const OptionData* option = Option(optionId)) Add(*option, source, roll);
    }
    static const OptionData* Option(int id) { return SampleTable<&OptionData::option_id>().Find(id); }
    bool Wields(int kind) const {
        const OwnedItem* weapon = character.Worn(ITEM_POS::WEAPON);
        return weapon && KindOf(*weapon).item_type == kind;
    }

    void AddSets(const std::map<int, int>& pieces, Source source) {
        for (const auto [set, count] : pieces)
            for (const SetTableData& bonus : SampleTable<&SetTableData::set_id>().All(set))
                if (bonus.set_count <= count) Add(bonus.set_option_index, source);
    }

    void AddItems() {
        std::map<int, int> pieces;
        for (const OwnedItem& item : character.items) {
            if (item.position <= ITEM_POS::COS_INVEN) continue;
            Wear(item);
            pieces[KindOf(item).set_table_id]++;
        }
        AddSets(pieces, Source::ITEM_SET);
    }
    void Wear(const OwnedItem& item) {
        constexpr int lastWeapon = 12, lastArmour = 21;
        const ItemData_DB& kind = KindOf(item);
        const int honing = kind.grinding_add * item.grinding;
        const auto improved = [&](int base) {
            return base + static_cast<int>(0.1f * static_cast<float>(base * EnchantOf(item)));
        };
        const auto rate = [&](Rated type, int base) {
            const auto value = static_cast<float>(base);
            AddPower(type, {}, value + 0.1f * value * static_cast<float>(EnchantOf(item)) + static_cast<float>(honing),
                     Source::ITEM_MAIN);
        };
        if (kind.item_type <= lastWeapon) {
            sum.minDamage += improved(kind.item_value_min);
            sum.maxDamage += improved(kind.item_value_max);
            sum.attack += honing;
            rate(Rated::ATTACK, (kind.item_value_min + kind.item_value_max) / 2);
        } else if (kind.item_type <= lastArmour) {
            sum.physicalDefense += improved(kind.item_value_min) + honing;
            rate(Rated::DEFENCE, kind.item_value_min);
        }
        AddPower(kind.add_power, Source::ITEM_BASE);
        for (const OwnedItem::Option& option : item.options) Add(option.id, Source::ITEM_RAND_OPTION, option.roll);
        AddSocket(item);
    }
    void AddSocket(const OwnedItem& item) {
        if (std::ranges::any_of(item.sockets, [](const OwnedItem::Socket& each) { return each.level > 0; })) {
            const PuzzleData* piece = SampleTable<&PuzzleData::PuzzleGroupId>().Find(item.puzzleGroup);
            for (size_t i = 0; piece && i < item.sockets.size(); i++)
                Add(piece->OptionInfos[i].OptionIndex, Source::ITEM_PUZZLE, item.sockets[i].accumulation);
        } else if (item.puzzleGroup != 0) { // in editions whose socket pieces have no levels
            for (const ItemData_DB& piece : SampleTable<&ItemData_DB::item_type>("ItemData").All(ItemTypeOfPieces))
                if (piece.group_id == item.puzzleGroup) return Add(piece.puzzle_group_id, Source::ITEM_PUZZLE);
        }
    }

    void AddSkills() {
        if (const LearnedSkills* skills = character.Kept<LearnedSkills>())
            for (const auto& [place, row] : skills->learned) {
                AddPower(row->add_power, Source::SKILLTREE);
                if (row->apply_flag == 0 || (row->apply_flag == 1 && Wields(row->value_extra)))
                    Add(row->option_id, Source::NONE);
            }
    }
    void AddMeals() {
        const Meals* meals = character.Kept<Meals>();
        for (const HealthData& level : SampleTable<&HealthData::Level>().Rows())
            if (level.NeedExp <= (meals ? meals->health : 0))
                for (const HealthData::Buff& buff : level.Buffs())
                    Add(buff.OptionType(), Flat, buff.Value, Source::HEALTH);
    }
    void AddMonsterBook() {
        if (const MonsterBook* book = character.Kept<MonsterBook>())
            for (const auto [id, count] : book->counts)
                if (const MonsterBookData* row = SampleTable<&MonsterBookData::book_id>().Find(id); row && count > 0)
                    Add(row->StatOption(), Flat, row->Bonus(count), Source::MONSTERBOOK);
    }

    void AddAccount(Account& account) {
        const AccountBoard& board = account.Of<AccountBoard>();
        for (const AccountBoradData& circle : SampleTable<&AccountBoradData::id>().Rows())
            if (board.Has(circle.id))
                Add(OptionType{circle.option_type}, Flat, circle.option_value, Source::ACCOUNTBOARD);
        for (const CostumeBookRewardData& level : SampleTable<&CostumeBookRewardData::Level>().Rows())
            if (level.Score <= account.Of<CostumeBook>().score)
                for (const auto& buff : level.Buffs()) Add(buff.OptionType(), Flat, buff.Value, Source::COSTUME_BOOK);
        if (const auto* house = SampleTable<&HouseOptionData::house_opt_id>().Find(account.Of<House>().Option()))
            for (const int option : house->GetOptionIDs()) Add(option, Source::HOUSING);
    }

    void AddPets(const Belongings& own) {
        std::map<int, int> pieces;
        for (const OwnedPet& pet : own.pets) {
            if (pet.cid != character.cid) continue;
            const PetBookData_DB& kind = Kind(pet);
            const auto grown = [&](int first, int last) {
                return PetGrowth::ValueAt(LevelOf(pet), kind.max_lv, first, last);
            };
            const int damage = grown(kind.default_attack, kind.default_attack_max) + pet.weaponAttack;
            sum.minDamage += damage;
            sum.maxDamage += damage;
            sum.magicalDefense += grown(kind.default_defen, kind.default_defen_max);
            if (pet.weapon > 0) {
                AddPower(Rated::ATTACK, pet.weaponAttack, Source::PET_ITEM);
                Add(pet.weaponOption, Source::PET_ITEM, pet.weaponRoll);
            }
            for (const int option : {kind.option_index1, kind.option_index2}) Add(option, Source::PET_OPTION);
            const int own = AddPower(kind.add_power, Source::PET_BASE) +
                            AddPower(Rated::ATTACK, damage - pet.weaponAttack, Source::PET_MAIN) + AddPetSkill(pet);
            AddPower(static_cast<int>(WeaponShare(kind) * static_cast<float>(own)), Source::PET_WEAPON_BONUS);
            pieces[kind.set_table_id]++;
        }
        AddSets(pieces, Source::PET_SET);
    }
    int AddPetSkill(const OwnedPet& pet) {
        const SkillData* skill = SampleTable<&SkillData::skill_id>().Find(pet.skill);
        if (!skill) return 0;
        if (skill->eSkillType() == SkillType::PASSIVE)
            Add(skill->skill_buff_id1, Source::PET_SKILL_PASSIVE, skill->buff_value1);
        return AddPower(skill->add_power, Source::PET_SKILL_BASE) +
               AddPower(Rated::SKILL_DMG, skill->skill_dam_default + pet.skillGrade * skill->skill_dam_value_rate,
                        Source::PET_SKILL_DAMAGE);
    }
    /// The bonus of a pet whose owner has a matching weapon.
    float WeaponShare(const PetBookData_DB& kind) const {
        const auto fits = [this](int weapon) {
            return weapon == 0 ? character.Worn(ITEM_POS::WEAPON) != nullptr : Wields(weapon);
        };
        const int thousandths = fits(kind.weapon_type)                             ? kind.weapon_type_add_dmg_power
                                : kind.weapon_type_1 && fits(kind.weapon_type_1) ? kind.weapon_type_add_dmg_power_1
                                                                                 : 0;
        return static_cast<float>(thousandths) * 0.001f * 0.5f;
    }

    void AddGuild(const ServerGuild* guild) {
        if (!guild) return;
        for (const auto [type, id] : guild->skills) {
            const GuildSkillData* skill = SampleTable<&GuildSkillData::guild_skill_id>().Find(id);
            if (skill && type == GuildSkillType::ATK_PER)
                Add(OptionType::BAS_ATK, Rate, skill->value, Source::GUILDSKILL);
            if (skill && type == GuildSkillType::DEF_PER) Add(OptionType::DFN, Rate, skill->value, Source::GUILDSKILL);
        }
    }

    void AddRing(const Couple* couple) {
        const ItemData_DB* ring = couple ? SampleTable<&ItemData_DB::item_id>("ItemData").Find(couple->ring) : nullptr;
        if (!ring) return;
        const int weight = Basis(BasisType::MARRY_RING_EXP_GRADE_WEIGHT) + ring->item_grade;
        const int level = CommonUtil::GetMarryRingLevel(ring->upgrade_exp, weight, couple->ringExp).Level;
        for (const SetTableData& bonus : SampleTable<&SetTableData::set_id>().All(ring->set_table_id))
            if (bonus.SetType == 1 && bonus.set_count == level) Add(bonus.set_option_index, Source::MARRY_RING);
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
    const auto blow = [&](int damage) {
        return static_cast<int>(static_cast<float>(all.attack + damage) * multiplier);
    };
    minDamage = blow(all.minDamage);
    maxDamage = blow(all.maxDamage);
    attackPerDamage = multiplier * (1 + all.MinDamageMultipler);
    all.Finish(multiplier, false);
    hp = all.hp;
    experience = gains.experience;
    bursts = gains.bursts;
    attack = all.attack;
    defence = all.physicalDefense;
    magicDefence = all.magicalDefense;
    criticalChance = all.criticalChance;
    criticalDamage = all.criticalDamagePoint;
    battlePower = character.Status().total_power + gains.power;
}

int OwnedCharacter::MaxHp() const { return Figures(*this).hp; }
