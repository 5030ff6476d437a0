#pragma once
#include "core/Singleton.h"
#include "data/db/OrvaneDataManager.h"
#include "data/db/OrvaneDB.h"
#include "data/db/Table.h"
#include "data/db/eDataManagerType.h"

/*
A table: its rows are one plain struct, its manager keeps and finds them. Header:

    /// What an NPC sells.
    struct ItemShopData {
        int id, npc_id, page, item_id;
        uint8_t job_limit;
        std::string note;

        COLUMNS(id, npc_id, page, item_id, job_limit, note)
        bool IsFree() const { return page == 0; } // derived values are small functions
    };

    class ItemShopDataManager : public OrvaneDataMono<ItemShopDataManager, eDataManagerType::ItemShopDataManager> {
    public:
        const ItemShopData* GetShopItem(int id) const { return lines.Find(id); }
        auto GetShopItems(int npc) const { return byNpc.All(npc); }
        void ReadData(OrvaneDB& db) override;

    private:
        Table<&ItemShopData::id> lines;
        Index<&ItemShopData::npc_id> byNpc;
    };

Source:

    TABLE_MANAGER(ItemShopDataManager);

    void ItemShopDataManager::ReadData(OrvaneDB& db) {
        lines.Read(db.GameDB());
        byNpc.Build(lines.Rows());
    }

ReadData runs on a worker thread. It may use the managers of earlier load steps (see OrvaneDataManager.h). To change rows
or turn them into something else first, take them with db.GameDB()->ReadSQLData<Row>() and hand the result to Set.
*/

/// A table manager without its type.
class TableManager {
public:
    explicit TableManager(eDataManagerType type) : type(type) {}
    const eDataManagerType type;

    /// Reads all of the manager's tables anew; what it throws ends the loading.
    virtual void ReadData(OrvaneDB& db) = 0;
    /// The same with its lines in the log and its progress.
    void Load(OrvaneDB& db);

protected:
    ~TableManager() = default;
    /// How much of ReadData is done, from 0 to 1; only long ones report between.
    void Report_Progress_Read(float progress) const;
};

/// Base of the table managers: components on the object of OrvaneDataManager, alive for the run.
template <class T, eDataManagerType Type = eDataManagerType::None>
class OrvaneDataMono : public SingletonMonoBehaviour<T, OrvaneDataManager>, public TableManager {
public:
    OrvaneDataMono() : TableManager(Type) {}
};

/// Lets OrvaneDataManager make the manager: one line in its .cpp.
#define TABLE_MANAGER(Type) \
    static const bool Type##Registered = OrvaneDataManager::Register(#Type, []() -> Component* { return Type::Instance().Get(); })
