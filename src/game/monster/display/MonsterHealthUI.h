#pragma once
#include "game/hud/placement/BFUIPlacement.h"

class ACharacterHealth;
class CustomTextMesh;
class CustomUIProgressBar;
class Kit2dSprite;
class MonsterAI;

enum class eHPBarType : int { NONE = 0, RAID_BOSS = 1, DUNGEON_BOSS = 2, NORMAL_MONSTER = 3, PLAYER = 4 };

/// The HP bar of the hero's current opponent. The bar of a living dungeon boss isn't replaced, a raid boss's only by
/// another raid boss's, and that of a field boss is removed when the boss gives up. Other bars disappear some time
/// after the last hit.
class MonsterHealthUI : public InSlot<&BFUIPlacement::PlacementReference::monsterHealthUI> {
public:
    void HandleOnMonsterHit(bool isPlayerMine, Ref<MonsterAI> monAI);
    void TurnOnHpBarMonster(eHPBarType type, Ref<MonsterAI> monster);
    void TurnOnHpBarPlayer(eHPBarType type, Ref<ACharacterHealth> health);
    void TurnOffHPBar(float second); // hides the bar after this many seconds; 0: immediately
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
    /// The parts of a bar. There are three layouts.
    struct Bar {
        Ref<SceneObject> root;
        Ref<CustomUIProgressBar> gauge;
        Ref<CustomTextMesh> name, lifePer;
        Ref<Kit2dSprite> icon;                         // element of a monster, or job of a player
        std::vector<Ref<CustomTextMesh>> passiveTexts; // each text is in a parent object that is shown with it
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
    std::vector<Ref<SceneObject>> ropes; // only visible in landscape
    float monsterGaugeBarShowTime = 5, monsterGageBarShowRemainTime = 0;

    eHPBarType currBarType = eHPBarType::NONE;
    Ref<ACharacterHealth> targetHealth;
    int lifePer_Hp = 0, lifePer_MaxHp = 0; // last displayed values
    bool isSetHP = false;                  // true while the bar follows its target's HP
    bool isRunningTurnOffCoroutine = false;
};
