#pragma once
#include "game/effects/EffectPoolTable.h"
#include "game/effects/EffectType.h"
#include "game/effects/eDmgTxt_DmgType.h"
#include "ground/core/FromAbove.h"
#include "ground/core/Singleton.h"
#include "ground/core/ValueSets.h"
#include "user/requests/ShowsOfDraws.h"

#include <map>

class CObjectPool;
class DamageTextData;
class EffectPlayer;
class EffectPoolData;
class GSArray;
class IEffectAsyncCallbackReciever;
class ParticleHandle;
class UserCharacterData;
struct CharacterAssemblyData;
struct DmgTxtNode;

enum class eTokenDropType : int { ExpWithElly = 0, Exp = 1 };
/// What a show opens: a draw, or a kind of box.
enum class eGachaType : int { None = 0, Pet = 1, Item = 2, Treasure = 3, RandomBox = 4, PackageBox = 5, MAX = 6 };

/// Shows the short visual effects. Their templates lie in the bundle Public/EFFECT; one that is missing is logged once
/// and shows nothing. The pools exist from the end of the download until the next return to the title.
class EffectManager : public SingletonGameObject<EffectManager> {
public:
    using EffectType = ::EffectType;
    using IEffectAsyncCallbackReciever = ::IEffectAsyncCallbackReciever;
    using Receiver = Ref<IEffectAsyncCallbackReciever>;

    Ref<SceneObject> worldEffectRoot, camMovePointRoot; // like all roots, at the world's origin
    Ref<SceneObject> dataRoot, dmgTxtRoot, itemDropRoot, playerAtkRoot, monsterAtkRoot, monsterEtcRoot;
    Ref<DamageTextData> dmgTxtData;
    Ref<EffectPoolData> objPoolData;

    // Effects by name. The player comes at once, its template in a later frame.

    Ref<EffectPlayer> CreateEffect(std::string_view effectResName, bool autoPlay, bool autoDestroy,
                                   Ref<SceneObject> parent);
    Ref<EffectPlayer> CreateEffect(const EffectType* type, bool autoPlay, bool autoDestroy, Ref<SceneObject> parent);
    Ref<EffectPlayer> CreateEffectPlayer(const EffectType* type, Ref<SceneObject> parent, bool autoPlay);
    Ref<EffectPlayer> CreateWorldEffect(const EffectType* type);
    void CreateEffect(Receiver caller, std::string_view effectName);
    void CreateEffect(Receiver caller, const EffectType* type);
    /// A receiver has one load at a time: a second request is dropped.
    void RequestAsyncEffectLoad(Receiver receiver, std::string_view effectName, bool autoPlay);
    Ref<SceneObject> LoadEffect(std::string_view effectName); // the template, at once
    void DeleteWorldEffect();

    // Pools (EffectPools.cpp).

#define ROW(type, ...) type,
    enum class eEffectPoolType : int { EFFECT_POOLS(ROW) };
#undef ROW
    enum class ePlayerAtkPoolType : int { NORMAL = 0, SKILL = 1, CRITICAL = 2 };

    bool CanPopEffectPool(eEffectPoolType type) const;
    /// Inactive, and placed as it last was; absent if the pool is spent. Deactivate it and push it back.
    Ref<SceneObject> PopEffectPool(eEffectPoolType type);
    /// Plays one and takes it back by itself. With a parent it follows that, `pos` being the offset but for its z.
    void PopEffectPool(eEffectPoolType type, Vector3 pos, Vector3 rot, float scale, Ref<SceneObject> parent = nullptr);
    void PushEffectPool(eEffectPoolType type, Ref<SceneObject> object);
    static eEffectPoolType GetPlayerAtkPoolType(ePlayerAtkPoolType atkType, WeaponType weaponType);
    static eEffectPoolType GetMonsterAtkPoolType(AttributeType attribute);
    static eEffectPoolType GetMonsterSkillAreaPoolType(std::string_view resourceName);

    // Floating numbers, in real time (game/character/effects/DamageNumbers.cpp).

    static constexpr float m_fDefaultFontSize = 1, m_fMinDamageFontSize = 1, m_fMaxDamageFontSize = 1;
    /// `onStart` runs when it shows, after `waitTime`. Where the pools are short it is dropped.
    void CreateDmgTxt(eDmgTxt_DmgType dmgType, Faction attackerFaction, Faction targetFaction,
                      Ref<SceneObject> targetTrans, Vector3 startPos, int dmgAmount, float fScale,
                      std::function<void()> onStart = {}, float waitTime = 0);
    void CreateHealText(int targetCID, int amount);
    void RemoveDmgTxt();

    // Gains (game/monster/drops/Drops.cpp).

    /// ExpWithElly takes the gold, then the experience; Exp only the first amount.
    void StartTokenDropEffect(eTokenDropType droppedTokenType, int amount, int amount2, Vector3 pos);
    /// An item (type 0) or a pet (1) flies from the monster to the own character.
    void StartItemDropEffect(int cid, int monsterID, int dropItemType, int itemGrade);
    void StartResourceDropEffect(Vector3 ResPos, int type = 0);

    // Events of characters (game/character/effects/EventEffects.cpp).

    void CharacterLevelUp(int cid); // -1 is the own character
    void PetLevelUpEffect(Ref<SceneObject> petTr, bool isMaxLevel);
    void CreateTeleportEffect(int cid, const EffectType* effectType = EffectType::EffectType_Teleport);
    static Routine CallBackAfter(float afterCallbackTime, std::function<void()> callBack); // of game time

    // The glow of good weapons (game/character/effects/WeaponEffects.cpp).

    void InitWeapon(CharacterAssemblyData& buildData, const UserCharacterData& ucd);
    std::vector<ParticleHandle> CreateWeaponEffect(bool rightHand, Ref<SceneObject> targetWeapon, int weaponID,
                                                   WeaponType weaponType, int grade, int grind);

    // In windows (UIEffects.cpp).

    /// With the pool the caller gives it back to the SlotPoolManager, under the template's name.
    Ref<SceneObject> CreateUIEffect(const std::string& uiEffectPath, Ref<SceneObject> parent, bool bUsePoolMng);
    Ref<SceneObject> CreateUIEffectIncludingAssets(const std::string& path, Ref<SceneObject> parent, bool bUsePoolMng);
    void DestroyUIEffect(Ref<SceneObject> effect) { Destroy(effect); }
    void ClearUIEffect(); // and the pools
    /// The shows of what a draw gave, or a box (features/gacha/show/ShowsOfDraws.cpp). The callback runs when the show
    /// is over, and at once if its window can't be opened.
    static constexpr const auto &CreateItemGachaUI = ::CreateItemGachaUI, &CreatePetGachaUI = ::CreatePetGachaUI;
    static inline constinit FromAbove<void(int exp, int gold, std::shared_ptr<GSArray> data,
                                           std::function<void()> afterWork, eGachaType type, int customIcon,
                                           bool forceSkip)>
        CreateTreasureUI;

    // For the players themselves.

    static void AddEffectPlayer(EffectPlayer* player);
    static void RemoveEffectPlayer(EffectPlayer* player);
    static void AddEffectUpdate(EffectPlayer* player); // ends it at its endTime, if that is still to come
    static void RemoveEffectUpdate(EffectPlayer* player);

    void Init();        // after each download
    void OnGameStart(); // back at the title

    EffectManager();
    ~EffectManager() override;
    void OnWake() override;
    void OnFrame() override;

private:
    struct EffectLoader;
    void InitEffectData();
    void InitObjPool();
    void ClearPools();
    CObjectPool* Pool(eEffectPoolType type) const;
    Routine PushAfter(eEffectPoolType type, Ref<SceneObject> object, float dt, Ref<SceneObject> parent, Vector3 pos);
    void UpdateDmgTxt();
    void RunEffects();
    void RunEffectLoader();
    void CleanseEffectLoaders();
    void OnChangeEffectSetting();
    void ReportMissing(std::string_view effectName);
    Ref<SceneObject> PlaceUIEffect(Ref<SceneObject> original, Ref<SceneObject> parent, std::string_view poolKey);

    std::vector<std::unique_ptr<CObjectPool>> effectPool; // by type; none where the template is missing
    std::vector<Ref<SceneObject>> effectObjectPool;       // the effects of windows
    std::map<const EffectType*, std::vector<Ref<EffectPlayer>>> effectPlayerPool;
    std::vector<EffectLoader> loaders;
    std::vector<std::shared_ptr<DmgTxtNode>> dmgTxtNodeList; // oldest first
    std::vector<std::string> reported;
};
