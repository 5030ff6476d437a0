#pragma once
#include "engine/Vector.h"
#include "game/character/player/AutoPlay.h"
#include "ground/data/tables/maps/MapATR.h"

#include <array>
#include <deque>
#include <optional>

class MonsterAI;
class PlayerBaseAttack;
class PlayerBaseMovement;
struct CharacterStateContainer;
struct GameScene;
struct MAPEVENT;
enum class HORIZONTALINPUT : int;
enum class VERTICALINPUT : int;

/// Plays the player's own hero: walks to a target in any map, hunts, and drinks potions. It only presses the keys that
/// a player would press, and pauses while the joystick is touched. Entering a state may run its step immediately, which
/// may enter the next state.
class PlayerAutoAI : public AutoPlay {
public:
    enum class eAutoMoveState : int {
        None,
        // From map to map (AutoRoute.cpp).
        MapNode_Find, MapNode_Run, MapNode_MapChangeWait, MapNode_MapChange,
        // From platform to platform within a map (AutoWalk.cpp).
        MapMoving_Init, MapMoving_StartCheck, MapMoving_Run, MapMoving_KeyRun, MapMoving_EndCheck,
        // Hunting (AutoFight.cpp).
        AutoFight_Find, AutoFight_Run, AutoFight_Attack,
    };

    Signal<eAutoMoveState> OnAutoStateChange;

    bool StartAutoFight(int monsterID) override;
    bool StartAutoMove(Leap findNodeLeap, AUTO_TYPE type) override;
    void StartAutoMove(int mapX, int mapY) override;
    void StopAuto() override;
    bool IsIdle() const override { return curAutoMoveState == eAutoMoveState::None; }
    bool CanPlayAuto(int mapIndex, AUTO_TYPE type); // if auto play isn't possible, tells the player and stops
    static int IsField(const MAPEVENT& portal);     // index of the hunting field behind the portal, or -1
    void EnqueueSkillInput(int index) override;

    eAutoMoveState State() const { return curAutoMoveState; }
    const Ref<MonsterAI>& Target() const { return curMonAI; }

    void SetupEvents(const Ref<PlayerCharacterInit>& root) override;
    bool CanUpdate() const override { return true; }
    void OnFixedUpdate() override;
    void OnUpdate() override {}

private:
    using enum eAutoMoveState;
    static constexpr float overTimeAutoMoveState = 20; // real seconds allowed for a walk, per map segment
    static constexpr float overTimeAutoFightState = 4; // real seconds allowed until an attack hits
    static constexpr int maxErrorFindATR = 3;
    static constexpr float D_MIN_AUTO_SKILL_DISTANCE = 0.01f;

    void SetAutoMoveState(eAutoMoveState state, bool loadMapChange = false);
    void RunStep();
    void HandleError(const std::string& message);
    void StopAutoIfCurSceneIsInvalidScene(const GameScene* scene);
    void DoAutoPotion();
    void TellOfNoPotions();
    void SwitchAutoPotion(bool on);
    void Steer(int horizontal, int vertical);
    void LetGo();
    static bool IsPadTouched();
    static int CurMapIndex();

    void FindMapNode(Leap leap);
    Routine runMapNode(bool loadMapChange);
    Leap CurrentLeap() const; // null if the hero isn't following a route
    void FinishLeap();
    void repeatSetFindMapNode();
    void ResetRoute();
    void MapChangeStep();
    void OnMapChange_Start();
    void OnMapChange_Complete();
    bool UsePortal();
    Rect TouchArea() const;
    void CompleteAutoMove(Leap lastMapNodeLeap);

    void setAutoMovingData(MapCell target, int curLine);
    void StartWalk(const std::vector<MapATR>& links, MapCell end);
    void LimitWalkTime();
    std::optional<float> PersonAhead() const;
    float WayBefore(float person, const MapATR& place) const;
    void WalkStep();
    void KeyStep();
    void PerformKey(int key);
    void EndCheck();
    MapCell Tile() const;
    MapCell GroundTile() const;
    static int LineAt(MapCell tile);
    static bool IsInMap(MapCell tile);

    bool SetAutoFightMonsterList();
    void ChooseTarget();
    bool TurnToBossBeside();
    Routine PointAt(Ref<MonsterAI> target);
    void FindStep();
    void ApproachStep();
    void setAutoFightData();
    void AttackStep();
    int GetUsableSkill() const;
    float SetNextAutoSkill(); // selects the next skill, and returns the squared distance from which to use it
    void PushAttack();
    void UseTappedHelp();
    void CheckAutoFightLimitTime(int count);
    void GiveUpTarget();

    Ref<PlayerCharacterInit> playerInit;
    std::shared_ptr<CharacterStateContainer> CharacterState;
    Ref<PlayerBaseMovement> playerMovement;
    Ref<PlayerBaseAttack> playerAttack;
    eAutoMoveState curAutoMoveState = None;
    HORIZONTALINPUT padHorizontal{};
    VERTICALINPUT padVertical{};

    Leap TargetFindNodeLeap;              // the target for which each new route is planned; null on the way to a tile
    std::vector<Leap> curMapNodeLeapList; // the portals to take, then the target
    size_t curMapNodeLeapIndex = 0;
    std::deque<MapATR> curMapATRList; // the links still to be walked in this map
    struct {
        MapCell tile;
        int line = 0;
    } keyRunStartInfo;
    bool IsActionKeyComplete = false, reFindRequired = false, yieldsToReader = false;
    int countErrorFindATR = 0;
    int lastSearch = 0; // number of the latest route search; results of older ones are ignored
    Routine m_runMapNode, walkTimeLimit;

    bool isHunting = false; // true during the whole hunt, even while the hero is walking or has no target
    int targetMonster_ID = AnyMonster;
    Ref<MonsterAI> curMonAI;
    std::vector<int> monsterList;           // monster keys
    std::array<int, 10> monsterBlackList{}; // keys of the last monsters that the hero gave up on
    size_t monsterBlackListIndex = 0;
    bool isCheckingAutoFight = false, isOverMoveTimeAutoFightRun = false;
    Routine fightTimeLimit;
    int m_nNext_Skill_Index = -1;                // the skill to use next; -1: the basic attack
    std::deque<int> m_ReservePetSkill_IndexList; // skills the player tapped, oldest first
};
