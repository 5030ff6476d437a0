#pragma once
#include "engine/Ref.h"

#include <string>

class Kit2dSprite;
enum class AttributeType : int;
enum class E_SKILL_GRADE : int;
enum class GenderType : int;
enum class JobBaseType : int;
enum class MonsterType : int;
enum class OptionType : int;
enum class WeaponType : int;

/// The attribute tabs of the pet windows, in the order shown.
enum class LIST_TYPE : int { ALL, FIRE, WATER, WIND, LAND, DARK };

/// Names and icons of jobs, monsters, weapons, options and attributes, and which attribute is strong against which.
namespace GameObjectUtils {

// These return "NONE" for an attribute or monster type without a name.
std::string GetName(AttributeType eType);
std::string GetFullName(AttributeType eType);
std::string GetName(MonsterType eType);
std::string GetName(WeaponType eType);
std::string GetName(OptionType eOptionType);

void SetFaceIcon(Ref<Kit2dSprite> spriteFace, JobBaseType eJobType, GenderType eGender);
void SetFaceIcon(Ref<Kit2dSprite> spriteFace, unsigned char nJobType, unsigned char nGender);
void SetJobIcon(Ref<Kit2dSprite> spriteTarget, JobBaseType eType);
void SetJobIcon(Ref<Kit2dSprite> spriteJob, unsigned char type);
void SetJobSelectIcon(Ref<Kit2dSprite> spriteJob, JobBaseType job, GenderType gender);
void SetMonsterTypeIcon(Ref<Kit2dSprite> spriteTarget, MonsterType eType);
void SetPetWeaponTypeIcon(Ref<Kit2dSprite> spriteTarget, WeaponType eType);
void SetSkillGradeIcon(Ref<Kit2dSprite> spriteTarget, E_SKILL_GRADE eType);
void SetArrowIcon(Ref<Kit2dSprite> spriteTarget, bool bUp);
void SetOption(Ref<Kit2dSprite> spriteTarget, OptionType eType);
/// Size 0 is the small icon. NONE has no large icon: the sprite is then hidden until its owner shows it again.
void SetAttrubuteIcon(Ref<Kit2dSprite> spriteTarget, AttributeType eType, int nSize);

AttributeType ToAttributeType(LIST_TYPE eType);
LIST_TYPE ToListType(AttributeType eType);
AttributeType GetVictimType(AttributeType eAttributeType); // the attribute that this one is strong against
inline bool AdvantageOn(AttributeType own, AttributeType target) { return target == GetVictimType(own); }
inline bool DisadvantageOn(AttributeType own, AttributeType target) { return AdvantageOn(target, own); }

} // namespace GameObjectUtils
