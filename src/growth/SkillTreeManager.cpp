/*
 * Registers the skill tree manager as a component; its methods are in the header.
 */
#include "growth/SkillTreeManager.h"

COMPONENT(SkillTreeManager);
