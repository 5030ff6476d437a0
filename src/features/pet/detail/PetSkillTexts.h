#pragma once
#include <string>

class Kit2dUIItem;
struct SkillData;

/// What a pet's skill does, in the words of the playing character: it costs mana or fury.
namespace PetSkillTexts {

std::string Description(const SkillData& skill);
void Describe(const Kit2dUIItem& touched, const SkillData& skill); // a tooltip, with its name

} // namespace PetSkillTexts
