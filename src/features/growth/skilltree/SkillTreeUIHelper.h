#pragma once
#include "game/skills/SkillTreeNode.h"

class Kit2dSprite;
struct OptionGameData;

/// Texts and icons of skills, for the windows that show them.
namespace SkillTreeUIHelper {

enum class VIEW_TYPE : int { DETAIL = 0, EQUIP = 1, SLOT = 2 }; // SLOT is the short form

/// The row's description with the numbers of the given skill and option. `appendLine` puts an attack's additional facts
/// on a new line.
std::string GetDescription(const SkillTreeData& baseData, VIEW_TYPE viewType, const SkillData* skill,
                           const OptionGameData* option, bool appendLine);
std::string GetDescription(const SkillTreeData& row, VIEW_TYPE viewType);
// the skill must be learned
std::string GetDescriptionCurr(const SkillTreeNode& node, VIEW_TYPE viewType, bool appendLine);
// the skill must have a next level
std::string GetDescriptionNext(const SkillTreeNode& node, VIEW_TYPE viewType, bool appendLine);

/// Shows the row's icon, and for attacks also the element of `skill`.
void ShowIcon(const SkillTreeData& row, const SkillData* skill, const Ref<Kit2dSprite>& icon,
              const Ref<Kit2dSprite>& elemental);

} // namespace SkillTreeUIHelper
