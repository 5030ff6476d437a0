#pragma once
#include "features/growth/sheet/DetailStatus.h"
#include "ground/ui/framework/windows/OrvaneUIBase.h"

class Kit2dSprite;

/// A panel with the hero's job, level, gauges and stats. It is only updated by Init(), which the window must call.
class Item_Info_CharStatsUI : public OrvaneUIBase {
public:
    void Init(const OpenRequest& createData, bool bInitLocalPos) override;
    void Show();
    void ShowStats(const CharacterStats& finalStats);
    void OnClickCloseButton() { Object().SetActive(false); }
    void NameFields(Fields& f) override;

private:
    Ref<Kit2dSprite> job;
    Ref<CustomTextMesh> lev, name, joblevel;
    Ref<DetailStatus> hpBar, mpBar, xpBar, jobexp, battlePower, armor, magicArmor, strength, intelligence, dexterity,
        luck, criticalChance, criticalDamage, damage;
};
