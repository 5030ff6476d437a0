#pragma once
#include "game/skills/SkillTreeNode.h"

class Kit2dSprite;
struct OptionGameData;

/// How skills are shown in the windows: their texts and their icons.
namespace SkillTreeUIHelper {

enum class VIEW_TYPE : int { DETAIL = 0, EQUIP = 1, SLOT = 2 }; // SLOT is the short form

/// A row's text with the numbers of any skill and option. With `appendLine` what an attack adds stands on its own line.
std::string GetDescription(const SkillTreeData& baseData, VIEW_TYPE viewType, const SkillData* skill,
                           const OptionGameData* option, bool appendLine);
std::string GetDescription(const SkillTreeData& row, VIEW_TYPE viewType);
std::string GetDescriptionCurr(const SkillTreeNode& node, VIEW_TYPE viewType, bool appendLine); // it must be learned
std::string GetDescriptionNext(const SkillTreeNode& node, VIEW_TYPE viewType, bool appendLine); // must have one

/// The row's icon; the element of `skill` shows for attacks only.
void ShowIcon(const SkillTreeData& row, const SkillData* skill, const Ref<Kit2dSprite>& icon,
              const Ref<Kit2dSprite>& elemental);

} // namespace SkillTreeUIHelper
