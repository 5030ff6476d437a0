#pragma once
#include "game/effects/EffectPoolTable.h"
#include "game/effects/EffectType.h"
#include "game/effects/eDmgTxt_DmgType.h"
#include "ground/core/Hook.h"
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
/// What an opening animation shows: a gacha draw, or a kind of box.
enum class eGachaType : int { None = 0, Pet = 1, Item = 2, Treasure = 3, RandomBox = 4, PackageBox = 5, MAX = 6 };

/// Shows short visual effects. Their templates are in the bundle Public/EFFECT; a missing one is logged once, and
/// nothing is shown. The pools exist from the end of the download until the game returns to the title.
class EffectManager : public SingletonGameObject<EffectManager> {
public:
    using EffectType = ::EffectType;
    using IEffectAsyncCallbackReciever = ::IEffectAsyncCallbackReciever;
    using Receiver = Ref<IEffectAsyncCallbackReciever>;

    Ref<SceneObject> worldEffectRoot, camMovePointRoot; // at the world's origin, like all roots
    Ref<SceneObject> dataRoot, dmgTxtRoot, itemDropRoot, playerAtkRoot, monsterAtkRoot, monsterEtcRoot;
    Ref<DamageTextData> dmgTxtData;
    Ref<EffectPoolData> objPoolData;

    // Effects by name. The player is created immediately, its template is loaded in a later frame.

    Ref<EffectPlayer> CreateEffect(std::string_view effectResName, bool autoPlay, bool autoDestroy,
                                   Ref<SceneObject> parent);
    Ref<EffectPlayer> CreateEffect(const EffectType* type, bool autoPlay, bool autoDestroy, Ref<SceneObject> parent);
    Ref<EffectPlayer> CreateEffectPlayer(const EffectType* type, Ref<SceneObject> parent, bool autoPlay);
    Ref<EffectPlayer> CreateWorldEffect(const EffectType* type);
    void CreateEffect(Receiver caller, std::string_view effectName);
    void CreateEffect(Receiver caller, const EffectType* type);
    /// A receiver can have only one request at a time: a second one is ignored.
    void RequestAsyncEffectLoad(Receiver receiver, std::string_view effectName, bool autoPlay);
    Ref<SceneObject> LoadEffect(std::string_view effectName); // loads the template synchronously
    void DeleteWorldEffect();

    // Pools (EffectPools.cpp).

#define ROW(type, ...) type,
    enum class eEffectPoolType : int { EFFECT_POOLS(ROW) };
#undef ROW
    enum class ePlayerAtkPoolType : int { NORMAL = 0, SKILL = 1, CRITICAL = 2 };

    bool CanPopEffectPool(eEffectPoolType type) const;
    /// Returns an inactive object at its last position, or null if the pool is used up. After use, deactivate the
    /// object and return it to the pool.
    Ref<SceneObject> PopEffectPool(eEffectPoolType type);
    /// Plays an effect and returns it to the pool afterwards. With a parent, the effect follows the parent's x and y,
    /// and `pos` is added to them; z is always that of `pos`.
    void PopEffectPool(eEffectPoolType type, Vector3 pos, Vector3 rot, float scale, Ref<SceneObject> parent = nullptr);
    void PushEffectPool(eEffectPoolType type, Ref<SceneObject> object);
    static eEffectPoolType GetPlayerAtkPoolType(ePlayerAtkPoolType atkType, WeaponType weaponType);
    static eEffectPoolType GetMonsterAtkPoolType(AttributeType attribute);
    static eEffectPoolType GetMonsterSkillAreaPoolType(std::string_view resourceName);

    // Floating numbers, in real time (game/character/effects/DamageNumbers.cpp).

    static constexpr float m_fDefaultFontSize = 1, m_fMinDamageFontSize = 1, m_fMaxDamageFontSize = 1;
    /// `onStart` is called when the number appears, after `waitTime`. If the pools are used up, nothing appears.
    void CreateDmgTxt(eDmgTxt_DmgType dmgType, Faction attackerFaction, Faction targetFaction,
                      Ref<SceneObject> targetTrans, Vector3 startPos, int dmgAmount, float fScale,
                      std::function<void()> onStart = {}, float waitTime = 0);
    void CreateHealText(int targetCID, int amount);
    void RemoveDmgTxt();

    // Rewards (game/monster/drops/Drops.cpp).

    /// ExpWithElly: `amount` is gold, `amount2` experience. Exp: only `amount` is used.
    void StartTokenDropEffect(eTokenDropType droppedTokenType, int amount, int amount2, Vector3 pos);
    /// Lets an item (type 0) or a pet (type 1) fly from the monster to the hero.
    void StartItemDropEffect(int cid, int monsterID, int dropItemType, int itemGrade);
    void StartResourceDropEffect(Vector3 ResPos, int type = 0);

    // Character events (game/character/effects/EventEffects.cpp).

    void CharacterLevelUp(int cid); // cid -1: the hero
    void PetLevelUpEffect(Ref<SceneObject> petTr, bool isMaxLevel);
    void CreateTeleportEffect(int cid, const EffectType* effectType = EffectType::EffectType_Teleport);
    static Routine CallBackAfter(float afterCallbackTime, std::function<void()> callBack); // in game time

    // The glow of good weapons (game/character/effects/WeaponEffects.cpp).

    void InitWeapon(CharacterAssemblyData& buildData, const UserCharacterData& ucd);
    std::vector<ParticleHandle> CreateWeaponEffect(bool rightHand, Ref<SceneObject> targetWeapon, int weaponID,
                                                   WeaponType weaponType, int grade, int grind);

    // In windows (UIEffects.cpp).

    /// With bUsePoolMng, the caller must return the effect to the SlotPoolManager, under the template's name.
    Ref<SceneObject> CreateUIEffect(const std::string& uiEffectPath, Ref<SceneObject> parent, bool bUsePoolMng);
    Ref<SceneObject> CreateUIEffectIncludingAssets(const std::string& path, Ref<SceneObject> parent, bool bUsePoolMng);
    void DestroyUIEffect(Ref<SceneObject> effect) { Destroy(effect); }
    void ClearUIEffect(); // also clears the pools
    /// Opening animations for draws and boxes (features/gacha/show/ShowsOfDraws.cpp). The callback is called when the
    /// animation is over, or immediately if its window can't be opened.
    static constexpr const auto &CreateItemGachaUI = ::CreateItemGachaUI, &CreatePetGachaUI = ::CreatePetGachaUI;
    static inline constinit Hook<void(int exp, int gold, std::shared_ptr<GSArray> data, std::function<void()> afterWork,
                                      eGachaType type, int customIcon, bool forceSkip)>
        CreateTreasureUI;

    // Functions that only the effect players call.

    static void AddEffectPlayer(EffectPlayer* player);
    static void RemoveEffectPlayer(EffectPlayer* player);
    // the player will be ended at its endTime, unless that has passed
    static void AddEffectUpdate(EffectPlayer* player);
    static void RemoveEffectUpdate(EffectPlayer* player);

    void Init();        // called after each download
    void OnGameStart(); // called when the game returns to the title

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

    std::vector<std::unique_ptr<CObjectPool>> effectPool; // the pools, by type; null if the template is missing
    std::vector<Ref<SceneObject>> effectObjectPool;       // effects that are shown in windows
    std::map<const EffectType*, std::vector<Ref<EffectPlayer>>> effectPlayerPool;
    std::vector<EffectLoader> loaders;
    std::vector<std::shared_ptr<DmgTxtNode>> dmgTxtNodeList; // oldest first
    std::vector<std::string> reported;
};
