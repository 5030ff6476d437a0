#pragma once
#include "game/hud/placement/BFUIPlacement.h"

class ACharacterHealth;
class CustomTextMesh;
class CustomUIProgressBar;
class Kit2dSprite;
class MonsterAI;

enum class eHPBarType : int { NONE = 0, RAID_BOSS = 1, DUNGEON_BOSS = 2, NORMAL_MONSTER = 3, PLAYER = 4 };

/// The life of what the own character fights. A dungeon boss's bar gives way to none, a raid boss's only to another's,
/// and that of one in a field goes when he gives up. The others go when nothing was hit for a while.
class MonsterHealthUI : public InSlot<&BFUIPlacement::PlacementReference::monsterHealthUI> {
public:
    void HandleOnMonsterHit(bool isPlayerMine, Ref<MonsterAI> monAI);
    void TurnOnHpBarMonster(eHPBarType type, Ref<MonsterAI> monster);
    void TurnOnHpBarPlayer(eHPBarType type, Ref<ACharacterHealth> health);
    void TurnOffHPBar(float second); // 0: at once
    void OnBossGiveUp(Ref<ACharacterHealth> boss);
    void ActivatePassiveText(bool activate);
    eHPBarType BarType() const { return currBarType; }

    void LoadView(BFUIPlacement& placement) override { SyncToScreenMode(placement); }
    void SyncToScreenMode(BFUIPlacement& placement) override;
    void BeforePlacementDestroy() override;
    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnFixedStep() override;

private:
    /// The parts of one of the three layouts.
    struct Bar {
        Ref<SceneObject> root;
        Ref<CustomUIProgressBar> gauge;
        Ref<CustomTextMesh> name, lifePer;
        Ref<Kit2dSprite> icon;                         // the element, or the job
        std::vector<Ref<CustomTextMesh>> passiveTexts; // each in an object that shows with it
        void NameFields(Fields& f);
    };
    Bar& CurrentBar();
    bool TurnOnHpBar(eHPBarType type, Ref<ACharacterHealth> health, const std::string& name);
    void DrawLife(int hp, int maxHp);
    void HideBars();
    Routine TurnOffLater(float second);
    void ShowPassives() { ActivatePassiveText(true); }
    void HidePassives() { ActivatePassiveText(false); }

    Bar boss, monster, player;
    Ref<SceneObject> rankingBtn;
    std::vector<Ref<SceneObject>> ropes; // only in the landscape layout
    float monsterGaugeBarShowTime = 5, monsterGageBarShowRemainTime = 0;

    eHPBarType currBarType = eHPBarType::NONE;
    Ref<ACharacterHealth> targetHealth;
    int lifePer_Hp = 0, lifePer_MaxHp = 0; // as last drawn
    bool isSetHP = false;                  // it follows its target
    bool isRunningTurnOffCoroutine = false;
};
