#include "game/effects/DamageTextData.h"

#include "engine/Fields.h"

COMPONENT(DamageTextData);

void DamageTextData::ColorPair::NameFields(Fields& f) {
    f("top", top);
    f("bottom", bottom);
}

void DamageTextData::ControlData::NameFields(Fields& f) {
    f("waitTime", waitTime);
    f("durationTime", durationTime);
    f("animCurve", animCurve);
    f("fadeColor", fadeColor);
}

void DamageTextData::Controls::NameFields(Fields& f) {
    f("positionControlData", positionControlData);
    f("scaleControlData", scaleControlData);
    f("colorControlData", colorControlData);
    f("blinkControlData", blinkControlData);
    f("totalDurationTime", totalDurationTime);
}

void DamageTextData::NameFields(Fields& f) {
    f("Block", Block);
    f("Crit_OtherUser", Crit_OtherUser);
    f("Crit_User", Crit_User);
    f("Attack_OtherUser", Attack_OtherUser);
    f("Attack_User", Attack_User);
    f("Attacked_OtherUser", Attacked_OtherUser);
    f("Attacked_User", Attacked_User);
    f("MonsterHeal", MonsterHeal);
    f("PlayerHeal_OtherUser", PlayerHeal_OtherUser);
    f("PlayerHeal_User", PlayerHeal_User);
    f("Normal", Normal);
    f("Critical", Critical);
}
