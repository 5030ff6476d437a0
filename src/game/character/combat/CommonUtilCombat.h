#pragma once
#include "engine/Ref.h"
#include "engine/Vector.h"
#include "game/effects/eDmgTxt_DmgType.h"

class PlayerCharacterInit;
class SceneObject;
enum class Faction : int;
enum class eBuffEffectPositionType : int;
struct AttackerPacketData;
struct BuffGameData;
struct VictimPacketData;

// How hits and buffs are shown.
namespace CommonUtil {

/// The position of a buff's effect, relative to the target's feet.
Vector3 GetBuffFXPosition(eBuffEffectPositionType type, const Rect& hitArea);
/// The buff whose effect a healing or taunting skill shows on its targets; null if the skill has none.
const BuffGameData* GetShownBuff(int skillID);

/// Where a damage number starts, with a small random offset. Zero if `victim` is null.
Vector3 GetDmgTxtStartPos(const Ref<SceneObject>& victim, float offset);
/// Where a damage number starts: above the victim or, if the victim is much taller, at the attacker's height.
Vector3 GetDmgTxtStartPos(const Ref<SceneObject>& victim, const Rect& victimHitArea,
                          const AttackerPacketData& attacker);
eDmgTxt_DmgType GetDmgTxtType(Faction victimFaction, int damage, bool critical, bool blocked);

struct TransInfo {
    Ref<SceneObject> object; // null if the character or monster isn't in the field
    Rect hitArea;
};
TransInfo GetTransInfo(Faction faction, int id);

/// One damage amount, shown as several hits.
struct TickSkillInfo {
    int hitCount = 1;  // at least 1, even if the skill is unknown
    float hitTick = 0; // seconds between two hits
    int tickDamage = 0, lastTickDamage = 0;
    int DamageOf(int tick) const { return tick == hitCount - 1 ? lastTickDamage : tickDamage; }
};
TickSkillInfo GetTickSkillInfo(const AttackerPacketData& attacker, const VictimPacketData& victim);

/// Whether the follower is near the target. The ranges are in tiles.
bool CheckNearTarget(const PlayerCharacterInit& target, const PlayerCharacterInit& follower, int rangeX, int rangeY);

} // namespace CommonUtil
