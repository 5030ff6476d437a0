#pragma once
#include <string>

class Kit2dUIItem;
struct SkillData;

/// Descriptions of pet skills. They depend on the hero's kind of energy: mana or fury.
namespace PetSkillTexts {

std::string Description(const SkillData& skill);
void Describe(const Kit2dUIItem& touched, const SkillData& skill); // shows a tooltip with the skill's name

} // namespace PetSkillTexts
