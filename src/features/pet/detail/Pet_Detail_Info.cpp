/*
 * Fills a panel with the details of one pet: its values, skill, weapon bonuses and attribute
 * icons. Show keeps the pet and its skill in members, then runs the painting steps, which read
 * those members instead of taking arguments, so they must not run before it. The tap handlers read
 * the same members later and open tooltips. A pet without a skill is a normal case: its skill
 * texts are emptied or hidden.
 */
#include "engine/Fields.h"
#include "features/pet/detail/PetDetailViews.h"
#include "features/pet/detail/PetItemListUI.h"
#include "features/pet/detail/PetSkillTexts.h"
#include "game/Window.h"
#include "ground/core/edition/Project.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/items/OptionType.h"
#include "ground/data/tables/skills/SkillDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/ui/widgets/controls/ProgressBars.h"
#include "ground/ui/widgets/effects/DescribedUI.h"
#include "user/items/UserItemData.h"
#include "user/pets/CommonUtilPets.h"
#include "user/pets/PetWeaponHelperExtensions.h"
#include "user/pets/UserPetData.h"

COMPONENT(Pet_Detail_Info);

using GameObjectUtils::ColorForm;

// The first two are plain captions read with cText::GetText. The others go through FilledText, so
// the placeholder names passed there, such as {type_name}, must match those in the texts.
static constexpr int RateText = 263919, AggroText = 263920, WeaponBonusText = 262679, AnyWeaponText = 262680,
                     StrongAgainstTypeText = 262676, GrownDamageText = 262759;

void Pet_Detail_Info::NameFields(Fields& f) {
    f("m_ScrollArea", m_ScrollArea);
    f("m_textMain", m_textMain);
    f("m_textMain2", m_textMain2);
    f("m_textSkillName", m_textSkillName);
    f("m_textSkillDesc", m_textSkillDesc);
    f("m_textWeaponType", m_textWeaponType);
    f("m_textPetWeapon", m_textPetWeapon);
    f("m_spriteSkill_Icon", m_spriteSkill_Icon);
    f("m_spriteSkillGrade", m_spriteSkillGrade);
    f("m_spriteCurrAttribute", m_spriteCurrAttribute);
    f("m_spriteTargetAttribute", m_spriteTargetAttribute);
    f("m_spriteCurrMonsterType", m_spriteCurrMonsterType);
    f("m_spriteTargetMonsterType", m_spriteTargetMonsterType);
    f("m_btnSkill", m_btnSkill);
    f("m_btnVictim", m_btnVictim);
    f("m_btnSkillDmg_Detail", m_btnSkillDmg_Detail);
    f("exp", exp);
    f("skillExp", skillExp);
    f.Action("ShowSkillDescription", &Pet_Detail_Info::ShowSkillDescription);
    f.Action("ShowVictimDescription", &Pet_Detail_Info::ShowVictimDescription);
    f.Action("ShowDmgDetail", &Pet_Detail_Info::ShowDmgDetail);
}

// The pet must not be null, since it is dereferenced at once. Its skill may be null, and ShowRate,
// ShowSkill and ShowSkillDescription check for that.
void Pet_Detail_Info::Show(std::shared_ptr<UserPetData> pet) {
    m_Data = std::move(pet);
    m_SkillData = m_Data->m_SkillData();
    Object().SetActive(true);
    ShowMain();
    ShowRate();
    ShowSkill();
    ShowWeapons();
    ShowIcons();
    // Otherwise the panel would open at the scroll position left by the previous pet.
    m_ScrollArea->SetValue(0);
}

void Pet_Detail_Info::ShowMain() {
    const PetGameData& kind = *m_Data->m_PetData();
    const auto name = [](OptionType type) {
        return ColorForm(Constants::GetOptionNameByOptionType(type), HexColor::Detail_Brown);
    };
    std::string label, value;
    CommonUtil::MakePetSkillInfoText(*m_Data, label, value, true);
    // Below, SetSprite uses index 0 and MatchCommonButton index 1 for these two spans, so their
    // order decides where the grade and the button go.
    const std::string places = "{0}[t]\u3000\u3000[/t][t]\u3000\u3000[/t]"; // space for the skill's grade and a button
    std::string text = label + "\n" + ColorForm(Format(places, value), HexColor::Detail_Green) + "\n" +
                       name(OptionType::BAS_ATK) + " " +
                       ColorForm(m_Data->GetDefaultAttackString(true), HexColor::Detail_Green);
    if (m_Data->m_nMagicDefence() > 0)
        text += "\n" + name(OptionType::MAG_DFN) + " " +
                ColorForm(std::to_string(m_Data->m_nMagicDefence()), HexColor::Detail_Green);
    // IsValidOption runs parallel to m_OptionList: the flag at an index decides whether the option
    // there is listed.
    for (size_t i = 0; i < kind.m_OptionList.size(); i++)
        if (kind.IsValidOption[i])
            text += "\n" + ColorForm("+" + kind.m_OptionList[i]->GetOptionString(false), HexColor::Detail_Blue);
    m_textMain->SetText(text);
    // The grade icon and the button are fitted into the laid-out text, so the rebuild comes after
    // SetText and before them.
    m_textMain->ForceRebuild();
    GameObjectUtils::SetSkillGradeIcon(m_spriteSkillGrade, m_Data->m_eSkillGrade());
    m_textMain->SetSprite(0, m_spriteSkillGrade);
    m_textMain->MatchCommonButton(1, &m_btnSkillDmg_Detail->Object());
    exp->SetValue(m_Data->m_fLevelExpPercent());
    skillExp->SetValue(m_Data->m_fSkillExpPercent());
}

// The rate comes from the skill's row at the pet's final level, looked up by group, and not from
// m_SkillData itself. The whole text is hidden when the edition leaves it out, the pet has no
// skill or the lookup finds no row.
void Pet_Detail_Info::ShowRate() {
    using enum ProjectType;
    const bool isShown =
        !Project::ContainProjectType(Tessary_KR, Tessary_KR_OneStore, Pollworth_TW, Pollworth_TW_WebShop);
    const SkillData* skill =
        m_SkillData && isShown
            ? SkillDataManager::Instance()->GetSkillData(m_SkillData->skill_group, m_Data->m_nFinalSkillLevel())
            : nullptr;
    const auto line = [](int text, int percent, const HexColor& color, const char* space) {
        return ColorForm(cText::GetText(text), HexColor::Detail_Brown) + space +
               ColorForm(Format("{0}%", percent), color);
    };
    m_textMain2->Object().SetActive(skill != nullptr);
    if (!skill) return;
    // The rate is stored in tenths of a percent and the fraction is dropped: 1255 appears as 125%.
    // The aggro is shown as stored.
    std::string text = line(RateText, skill->skill_attack_rate / 10, HexColor::Detail_Green, "\n");
    if (skill->HasAggro()) text += "\n" + line(AggroText, skill->aggro, HexColor::Red, " ");
    m_textMain2->SetText(text);
}

void Pet_Detail_Info::ShowSkill() {
    m_textSkillName->SetText(m_SkillData ? cText::GetText(m_SkillData->name_id, "TEXT_ERROR") : "");
    m_textSkillDesc->SetText(m_SkillData ? PetSkillTexts::Description(*m_SkillData) : "");
    CommonUtil::SetSkillSprite(m_spriteSkill_Icon, m_SkillData);
}

// A pet that earns the bonus gets the text with weapon type and bonus, and one whose own type is
// None gets the any-weapon text. In the remaining case that text is set too, but its object is
// inactive.
void Pet_Detail_Info::ShowWeapons() {
    const PetGameData& kind = *m_Data->m_PetData();
    const CharacterItemInfo& worn = OwnData().CharItemInfo;
    const bool earns = PetWeaponHelperExtensions::CanGainWeaponBonus(kind, worn);
    m_textWeaponType->Object().SetActive(earns || kind.m_eWeaponType() == WeaponType::None);
    if (earns) {
        const auto weapon = worn.GetEquippedItem(ITEM_POS::WEAPON);
        // The weapon slot can be empty or its item can lack data; both count as WeaponType::None.
        const WeaponType type = weapon && weapon->m_Data ? weapon->m_Data->m_eWeaponType : WeaponType::None;
        const WeaponType candidate = PetWeaponHelperExtensions::GetCandidateWeaponType(kind, type);
        m_textWeaponType->SetText(
            FilledText(WeaponBonusText, {{"{type_name}", Constants::GetWeaponTypeName(candidate)},
                                         {"{bonus}", PetWeaponHelperExtensions::Get_WeaponBoundString(kind, worn)}}));
    } else {
        m_textWeaponType->SetText(
            FilledText(AnyWeaponText, {{"{type_name}", Constants::GetWeaponTypeName(WeaponType::None)}}));
    }

    m_textPetWeapon->Object().SetActive(m_Data->m_EquipItem() != nullptr);
    if (!m_Data->m_EquipItem()) return;
    // With an option index of zero or less the attack value stands alone. Otherwise the option
    // comes first, followed by a comma and the attack.
    const OptionGameData* option = m_Data->m_nItemOptionIndex > 0 ? m_Data->m_EquipItem_Option() : nullptr;
    const std::string attack = FilledText(ValueTexts::Attack, {{"{value}", m_Data->m_nItemAttackValue}});
    m_textPetWeapon->SetText(
        option ? option->GetOptionString(m_Data->m_nItemOptionValue, false) + ", " + attack : attack);
}

void Pet_Detail_Info::ShowIcons() {
    const PetGameData& kind = *m_Data->m_PetData();
    // The Curr sprites show what the pet is itself, the Target sprites what it is strong against.
    GameObjectUtils::SetAttrubuteIcon(m_spriteCurrAttribute, kind.m_eAttributeType(), 0);
    GameObjectUtils::SetAttrubuteIcon(m_spriteTargetAttribute, kind.m_eVictimAttributeType(), 0);
    GameObjectUtils::SetMonsterTypeIcon(m_spriteCurrMonsterType, kind.m_eMonsterType());
    GameObjectUtils::SetMonsterTypeIcon(m_spriteTargetMonsterType, kind.m_eVictimMonsterType());
}

// Tooltips.

static void Describe(const Kit2dUIItem& touched, const std::string& text) {
    SimpleDescribedUI::Instance()->Show(text, touched.TouchPos(), SimpleDescribedUI::ShowingAnchor::LowerLeft, true);
}

void Pet_Detail_Info::ShowSkillDescription() {
    if (m_SkillData) PetSkillTexts::Describe(*m_btnSkill, *m_SkillData);
}

void Pet_Detail_Info::ShowVictimDescription() {
    const PetGameData& kind = *m_Data->m_PetData();
    // The two texts are joined without a separator, so a space or line break between them has to
    // come from the texts.
    Describe(
        *m_btnVictim,
        FilledText(ValueTexts::StrongAgainst,
                   {{"{attribute_name}", GameObjectUtils::GetFullName(kind.m_eVictimAttributeType())}}) +
            FilledText(StrongAgainstTypeText, {{"{type_name}", GameObjectUtils::GetName(kind.m_eVictimMonsterType())},
                                               {"{percent}", kind.m_nMonsterBonusPercent()}}));
}

// The level and grade bonuses are shown as one sum: 30 and 12 give 42.
void Pet_Detail_Info::ShowDmgDetail() {
    Describe(*m_btnSkillDmg_Detail,
             FilledText(GrownDamageText,
                        {{"{value}", m_Data->m_nLevelBonus_SkillDamage() + m_Data->m_nGradeBonus_SkillDamage()}}));
}
