/*
 * Builds a pet skill's description from a text template and either returns it or shows it as a
 * tooltip where the player touched. Both ways go through Described and differ in the templates
 * that they pass.
 */
#include "features/pet/detail/PetSkillTexts.h"

#include "game/Window.h"
#include "ground/data/tables/jobs/CommonUtilJobs.h"
#include "ground/data/tables/skills/SkillData.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/widgets/effects/DescribedUI.h"

static std::string Described(const SkillData& skill, int manaText, int furyText) {
    // The hero's job chooses both the template and its placeholder, {mana} or {fury}. The cost
    // comes from consume_mana in both cases.
    const bool usesMana = CommonUtil::UseManaType(OwnData().Job());
    return FilledText(usesMana ? manaText : furyText,
                      {{"{skill_name}", cText::GetText(skill.name_id, "TEXT_ERROR")},
                       {"{skill_description}", cText::GetText(skill.description_id, "TEXT_ERROR")},
                       {"{second}", skill.cooldown_time},
                       {usesMana ? "{mana}" : "{fury}", skill.consume_mana}});
}

std::string PetSkillTexts::Description(const SkillData& skill) { return Described(skill, 262677, 262678); }

void PetSkillTexts::Describe(const Kit2dUIItem& touched, const SkillData& skill) {
    SimpleDescribedUI::Instance()->Show(Described(skill, 262673, 262674), touched.TouchPos(),
                                        SimpleDescribedUI::ShowingAnchor::LowerLeft, true);
}
