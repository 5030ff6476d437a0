#pragma once
#include "game/events/E_GAME_EVENT_TYPE.h"
#include "ground/data/tables/quests/eQuestCompleteType.h"

#include <array>

/// A player's action that is counted. Client and server use the same rows, so that their counts agree: the client in
/// AchieveDataManager's checks, the server with `Happened(user, Deeds::ItemEnchant)`.
struct Deed {
    enum How : uint8_t {
        Add,
        Raise, // raises the count to a value, unless it is already higher
        Set,   // sets the count to a value
    };
    How how = Add;
    // achievements that count this action, as keys of AchieveContentType; 0: none
    std::array<uint8_t, 3> achievements{};
    uint8_t goal = 0;           // event goal that counts this action, also a key of AchieveContentType
    eQuestCompleteType guide{}; // condition of guide quests that this action fulfils
    E_GAME_EVENT_TYPE score{};  // event whose score it increases
};

namespace Deeds {
using enum eQuestCompleteType;
using enum E_GAME_EVENT_TYPE;

// Fighting. Quests count kills separately.
inline constexpr Deed MonsterKill{.achievements = {1, 15, 41}},
    FieldBossKill{.achievements = {16, 30, 59}, .goal = 117}, DungeonBossKill{.achievements = {17}},
    PlayerKill{.achievements = {10, 24, 54}, .goal = 104};

// Levels, skills and quests. LevelUp is counted with the new level.
inline constexpr Deed LevelUp{.how = Deed::Raise, .achievements = {40}, .goal = 101}, NameChange{.achievements = {63}},
    SkillActivation{.guide = SKILL_ACTIVE}, SkillLevelUp{.guide = SKILL_LEVEL_UP},
    DailyQuest{.goal = 102, .guide = DAILY_MISSION_CLEAR}, SideQuest{.guide = SUB_QUEST_COMPLETE};

// Getting items, pets and gold.
inline constexpr Deed WeaponGain{.achievements = {18, 43}}, DefenceGain{.achievements = {19, 43}},
    AccessoryGain{.achievements = {31, 43}}, PetGain{.achievements = {47}}, EllyGain{.achievements = {9, 56}},
    ItemDraw{.achievements = {2, 42}, .guide = ITEM_CHOICE_COUNT},
    PetDraw{.achievements = {4, 20, 46}, .guide = PET_CHOICE_COUNT},
    CostumeDraw{.achievements = {2, 42}, .guide = COSTUME_CHOICE_COUNT};

// Upgrading and crafting. ItemGrinding is counted with the item's new grinding level.
inline constexpr Deed ItemEnchant{.achievements = {3}, .goal = 111, .guide = EQUIP_UPGRADE_ENCHANT},
    ItemUpgrade{.achievements = {32, 44}, .goal = 112, .guide = EQUIP_UPGRADE},
    ItemGrinding{.how = Deed::Raise, .achievements = {45}, .goal = 118, .guide = EQUIP_GRINDING},
    SocketTry{.achievements = {64}, .guide = PUZZLE_TRY_COUNT}, SocketSuccess{.achievements = {65}},
    SocketFailure{.achievements = {66}}, SocketEquip{.guide = ITEM_PUZZLE_EQUIP},
    ItemCraft{.goal = 103, .guide = MAKE_NORMAL}, CostumeCraft{.achievements = {55}, .goal = 103, .guide = MAKE_NORMAL},
    CostumeCombine{.guide = ITEM_COSTUME_COMBINE}, PetWeaponCraft{.goal = 103, .guide = MAKE_PET_WEAPON},
    Gathering{.guide = COLLECT_COUNT};

// Pets.
inline constexpr Deed PetSkillUpgrade{.achievements = {5, 48}, .goal = 108, .guide = PET_SKILL_UPGRADE},
    PetLevelUp{.achievements = {25, 35, 50}, .goal = 107, .guide = PET_LEVEL_UPGRADE},
    PetEvolution{.achievements = {22, 49}, .goal = 109, .guide = PET_EVOLVE},
    PetSuperLevelUp{.achievements = {33, 51}, .goal = 110, .guide = PET_SUPER_COMBINE},
    PetCombine{.achievements = {21}}, PetItemGrinding{.guide = PET_ITEM_GRINDING},
    PetItemEquip{.guide = PET_ITEM_EQUIP};

// Dungeons and arena. TowerFloor is counted with the floor's number.
inline constexpr Deed PvpEntry{.achievements = {6}, .guide = PLAY_PVP}, DeathmatchEntry{.achievements = {7}},
    PartyDungeonEntry{.achievements = {23}, .guide = ENTER_MULTI_DUNGEON}, PartyDungeonClear{.goal = 106},
    DayDungeonEntry{.guide = ENTER_DAY_DUNGEON}, ExpDungeonEntry{.guide = ENTER_EXP_DUNGEON},
    EllyDungeonEntry{.guide = ENTER_ELLY_DUNGEON}, ExpDungeonClear{.goal = 113}, EllyDungeonClear{.goal = 114},
    DayDungeonClear{.goal = 115}, TowerFloor{.how = Deed::Set, .achievements = {53}};

// Other actions.
inline constexpr Deed FriendPoint{.achievements = {8}, .goal = 116, .guide = ITEM_SEND_BUDDYPOINT},
    BingoRegistration{.achievements = {34, 57}}, MonsterBookRegistration{.guide = REGISTER_MONSTER_BOOK},
    PotionUse{.achievements = {58}}, MarketRegistration{.guide = MARKET_ITEM_REGISTER},
    FurniturePurchase{.guide = FURNI_BUY}, FurnitureUpgrade{.guide = FURNI_UPGRADE};

// Money: diamonds bought with real money, diamonds spent, blue diamonds spent.
inline constexpr Deed Charge{.score = AccumulatedCharge}, DiaSpending{.score = Payback},
    BlueDiaSpending{.score = BlueDiaPayback};
} // namespace Deeds
