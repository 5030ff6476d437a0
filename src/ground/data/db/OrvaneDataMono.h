#pragma once
#include "ground/core/Singleton.h"
#include "ground/data/db/OrvaneDB.h"
#include "ground/data/db/OrvaneDataManager.h"
#include "ground/data/db/Table.h"
#include "ground/data/db/eDataManagerType.h"

/*
How to add a table to the game. Define its row as a plain struct in data/tables, with the exact type for each field:

    struct ItemShopData {
        int id, npc_id;
        uint8_t job_limit;
        std::string note;
        COLUMNS(id, npc_id, job_limit, note) // see Record.h, also for tables read by position

        bool ForEveryJob() const { return job_limit == 0; } // derived values are small functions
    };

A manager next to it reads the table and has the look-up functions; see data/tables/quests/MailContentsDataManager.

    Table<&ItemShopData::id> lines;       // the rows by key; a second argument sets the rule for duplicates
    Index<&ItemShopData::npc_id> byNpc;   // finds one or All rows by another key

    void ItemShopDataManager::ReadData(OrvaneDB& db) {
        lines.Read(db.GameDB()); // pass the table's name if it differs from the row's type
        byNpc.Build(lines.Rows());
    }

To change or convert the rows, read them with db.GameDB()->ReadSQLData<Row>() and pass the result to Set. A key can
also be a text or a const member function. ReadData runs on a worker thread and may use the managers of earlier load
steps (OrvaneDataManager.h). An error stops the loading with a message that names the table and column.

The client only downloads tables that are listed in OrvaneDataDBType.h. A new manager needs a value in
eDataManagerType.h, a row in OrvaneDataManager.h, and TABLE_MANAGER in its .cpp; otherwise its tables are never read.
Also add rows for the sample world: sample/data/EMAIN/ItemShopData.txt (sample/files/TextTable.h describes the format).
In tests, call SampleData::Load() to read all tables.
*/

/// The part of a table manager's base class that doesn't depend on the manager's type.
class TableManager {
public:
    explicit TableManager(eDataManagerType type) : type(type) {}
    const eDataManagerType type;

    /// Reads all of the manager's tables again. An exception stops the loading.
    virtual void ReadData(OrvaneDB& db) = 0;
    /// Calls ReadData, logs it, and reports the progress.
    void Load(OrvaneDB& db);

private:
    std::mutex loading; // only one thread at a time reads the manager's tables

protected:
    ~TableManager() = default;
    /// Reports how much of ReadData is done, from 0 to 1. Only needed if it takes long.
    void Report_Progress_Read(float progress) const;
};

/// Base of the table managers. They are components on OrvaneDataManager's object and live for the whole run.
template <class T, eDataManagerType Type = eDataManagerType::None>
class OrvaneDataMono : public SingletonMonoBehaviour<T, OrvaneDataManager>, public TableManager {
public:
    OrvaneDataMono() : TableManager(Type) {}
};

/// Registers a manager, so that OrvaneDataManager can create it. Put this line in the manager's .cpp file.
#define TABLE_MANAGER(Type)                                           \
    static const bool makes##Type = MakeTableManager<Type>.Implement( \
        []() -> Component* { return Type::Instance().Get(); });       \
    static_assert(std::is_base_of_v<TableManager, Type>)
