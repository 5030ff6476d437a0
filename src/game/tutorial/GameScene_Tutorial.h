#pragma once
#include "engine/Scene.h"
#include "game/hub/GameScene_Base.h"
#include "game/tutorial/FieldGuidance.h"
#include "ground/ui/framework/steps/ProcessExecuter.h"

class MonsterAI;
class UserPetData;
enum class JobBaseType : int;
enum class PrologStep : int;
struct DCharSimpleInfo;

/// The prologue: a dream in which a new hero learns to walk, jump, fight and leave through a portal. It runs without
/// the server; only its end sends the request to join the field. Its routine is in PrologueLessons.cpp.
class GameScene_Tutorial : public GameScene_Base {
public:
    struct Fighter;
    static Ref<GameScene_Tutorial> Current() { return Scene::Find<GameScene_Tutorial>(); } // null in other scenes

    using GameScene_Base::Init;
    void Init(const DCharSimpleInfo& character);
    void ShutdownTutorial();     // ends the prologue at any point, and joins the field
    static bool IsOver(int cid); // whether that hero has already played the prologue

    // The fight (PrologueFight.cpp).

    float GetMonsterSpawnPos(int monster_Key) const override { return Guidance()->GetMonsterSpawnPos(monster_Key); }
    bool MonsterDoDamage(int monID, int mobid, int skillID) override; // hurts the hero, who then gets all HP back
    bool OnMonsterDie() override { return isMonsterDead = true; }
    int GetPlayerPet(int index) const; // index 1 to 3

    void SendChargeDot(int, Vector3, int) override {}
    void SendChargeStart() override {}
    void SendChargeStop() override {}
    void SendCastSkillAttack(int, int, Vector3, int, Vector2) override {}
    void SendChargeCastSkillAttack(int, Vector3, int, Vector2) override {}

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnDestroy() override;

private:
    struct playerPet {
        JobBaseType PlayerJob{}; // the row is for this job; ALL: for jobs without their own row
        int PetID1 = 0, PetID2 = 0, PetID3 = 0;
        void NameFields(Fields& f);
    };
    struct Gear {
        int Armor = 0, Pants = 0, Helmat = 0;
        int WarriorWeapon = 0, KnightWeapon = 0, WizardWeapon = 0, ExplorerWeapon = 0, KnightShield = 0;
        void NameFields(Fields& f);
    };

    void WearGear() const;
    void AfterTutorialMapLoad();
    void ShowStatus(bool isOn) const;
    void OfferToWakeUp();
    void AlertSkipTutorial();
    void EndLessons(); // undoes all changes made by the lessons
    Routine WatchJoin();

    // The lessons, in order.

    Routine Lessons();
    Routine Move();
    Routine Jump();
    Routine GoToTheMonster();
    Routine Attack();
    Routine Break();
    Routine Skill();
    Routine Portal();
    Routine ShowTalk(PrologStep step);
    Routine Arrival(TutorialPosition place);
    Routine WalkTo(TutorialPosition place);
    Routine Success();

    void MonsterSpawn();
    void FaceMonster() const;
    void AddSkill(uint8_t position, int petId);
    void ResetTutoSkillBuffSet() const;
    void ResetPlayerPetData();

    // Positions in map pixels, from left to right. Set in the template.
    TutorialPosition playerPosition{80, 1440}, moveDestination{350, 1440}, jumpDestination{600, 1300},
        combatDestination{1635, 1440}, infrontOfMonster{2100, 1440}, monsterSpawnPosition{2200, 1440},
        skillDestination{1900, 1440}, portalPosition{2480, 1440};
    int TutorialSceneMapIndex = 0, TutorialSceneMapID = 0, MobArrange = 0, PlayerHP = 0;
    int InfinitTowerMonsterFloorSeq = 9999, GrindingValue = 20;
    Gear Male, Female;
    std::vector<playerPet> PlayerPet; // only the first row for each job is used

    std::shared_ptr<void> talk; // data that the steps of the current talk share
    ProcessExecuter pe{this};
    std::shared_ptr<DCharSimpleInfo> hero; // the hero who joins the field after the prologue
    Ref<SceneObject> talkView;
    Ref<MonsterAI> monAI;
    std::vector<std::shared_ptr<UserPetData>> lessonPets;
    bool isMonsterDead = false, isSwapped = false, isOver = false;
};
