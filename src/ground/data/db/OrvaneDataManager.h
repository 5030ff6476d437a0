#pragma once
#include "engine/Signal.h"
#include "ground/core/Hook.h"
#include "ground/core/Singleton.h"
#include "ground/data/db/eDataManagerType.h"

class OrvaneDB;

/// Every table manager in the order of creation: its name here, its class, and the load step in which it is read (-1:
/// never). While being read, a manager may use those of earlier steps.
#define TABLE_MANAGERS(ROW)                                             \
    ROW(mapDataManager, MapDataManager, 2)                              \
    ROW(accountBoardDataManager, AccountBoardDataManager, 4)            \
    ROW(achieveDataManager, AchieveDataManager, 6)                      \
    ROW(basisDataManager, BasisDataManager, 1)                          \
    ROW(bingoDataManager, BingoDataManager, 4)                          \
    ROW(buffDataManager, BuffDataManager, 2)                            \
    ROW(cashShopDataManager, CashShopDataManager, 3)                    \
    ROW(charDataManager, CharDataManager, 5)                            \
    ROW(dungeonDataManager, DungeonDataManager, 4)                      \
    ROW(effectGroupDataManager, EffectGroupDataManager, 1)              \
    ROW(etcDataManager, ETCDataManager, 4)                              \
    ROW(guildDataManager, GuildManager, 5)                              \
    ROW(housingDataManager, HousingDataManager, 2)                      \
    ROW(infiniteTowerDataManager, InfiniteTowerDataManager, 6)          \
    ROW(makeDataManager, MakeDataManager, 2)                            \
    ROW(itemDataManager, ItemDataManager, 3)                            \
    ROW(itemShopDataManager, ItemShopDataManager, 6)                    \
    ROW(jobBaseDataManager, JobBaseDataManager, 5)                      \
    ROW(languageDataManager, LanguageDataManager, 1)                    \
    ROW(mailContentsDataManager, MailContentsDataManager, 4)            \
    ROW(globalMobDataManager, GlobalMobDataManager, 1)                  \
    ROW(socialMotionDataManager, SocialMotionDataManager, 6)            \
    ROW(monsterDataManager, MonsterDataManager, 3)                      \
    ROW(monsterBookDataManager, MonsterBookDataManager, 6)              \
    ROW(npcDataManager, NPCDataManager, 2)                              \
    ROW(petDataManager, PetDataManager, 5)                              \
    ROW(portalListDataManager, PortalListDataManager, 4)                \
    ROW(questDataManager, QuestDataManager, 5)                          \
    ROW(randomDataManager, RandomDataManager, 5)                        \
    ROW(skillDataManager, SkillDataManager, 3)                          \
    ROW(soundDataManager, SoundDataManager, 1)                          \
    ROW(stageTileDataManager, StageTileDataManager, -1)                 \
    ROW(titleDataManager, TitleDataManager, 7)                          \
    ROW(pohibitedWordDataManager, ProhibitedWordDataManager, 5)         \
    ROW(connectRewardDataManager, ConnectRewardDataManager, 4)          \
    ROW(collectDataManager, CollectDataManager, 4)                      \
    ROW(powerValueDataManager, PowerValueDataManager, 6)                \
    ROW(skilltreeDataManager, SkillTreeDataManager, 3)                  \
    ROW(cashPaymentGoodsDataManager, CashPaymentGoodsDataManager, 7)    \
    ROW(mapThemeDataManager, MapThemeDataManager, 7)                    \
    ROW(boxDropDataManager, BoxDropDataManager, 7)                      \
    ROW(randomCharNameDataManager, RandomCharNameDataManager, 7)        \
    ROW(accountDataManager, AccountDataManager, 7)                      \
    ROW(advertisemenetDataManager, AdvertisementDataManager, 7)         \
    ROW(attackTimeDataManager, AttackTimeDataManager, 3)                \
    ROW(skillExtraDataManager, SkillExtraDataManager, 1)                \
    ROW(optionDataManager, OptionDataManager, 2)                        \
    ROW(mobArrangeManager, MobArrangeManager, 1)

#define DECLARE_CLASS(name, Class, step) class Class;
TABLE_MANAGERS(DECLARE_CLASS)
#undef DECLARE_CLASS

/// Creates a table manager (see TABLE_MANAGER). Managers that also keep the player's data are defined in the game.
template <class T>
inline constinit Hook<Component*()> MakeTableManager;

/// Gives access to a table manager by name; null until OrvaneDataManager exists.
template <class T>
struct TableManagerName {
    int place;
    Ref<T> Get() const;
    T* operator->() const { return Get().operator->(); }
    explicit operator bool() const { return static_cast<bool>(Get()); }
};

/// The root of the table managers: creates them, and defines what to read in which load step. To look something up, use
/// the manager itself:
///     ItemDataManager::Instance()->GetItemData(id)
/// The manager names here are for code that must check whether a manager exists yet, or that reads a table again.
class OrvaneDataManager : public SingletonGameObject<OrvaneDataManager> {
public:
    enum Place : int {
#define PLACE(name, Class, step) name##Place,
        TABLE_MANAGERS(PLACE)
#undef PLACE
            ManagerCount
    };
#define NAME(name, Class, step) static constexpr TableManagerName<Class> name{name##Place};
    TABLE_MANAGERS(NAME)
#undef NAME

    using ReadAction = std::function<void(OrvaneDB&)>;
    /// What to do in a load step, all in parallel on worker threads; empty after the last step. Step 0 opens the
    /// databases. ReadAllTables (TableLoading.h) runs these actions.
    static std::vector<ReadAction> GetReadDataActions(int step);

    /// Reports on the main thread how much of its tables a manager has read, from 0 to 1.
    static Signal<eDataManagerType, float>& readDataNotifier();
    Signal<> OnDBReadComplete; // all tables have been read

    void OnWake() override { Init(); }
    static Component* Manager(int place);

protected:
    void OnDestroyCall() override;

private:
    void Init();
};

template <class T>
Ref<T> TableManagerName<T>::Get() const {
    return static_cast<T*>(OrvaneDataManager::Manager(place));
}
