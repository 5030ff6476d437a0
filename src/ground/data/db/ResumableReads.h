#pragma once
#include "engine/Observable.h"
#include "ground/data/db/SQLDataBase.h"

/// Typed database reads as routines, spread over several frames. At the end, each passes the whole list to the observer
/// once, but never completes it. An error is passed to the observer and then thrown as SqliteException.
///     StartRoutine(ResumableReads(*db).SelectSQLInt(observer, "SELECT data FROM RandomTableData"));
class ResumableReads {
public:
    explicit ResumableReads(const SQLDataBase& db) : connection(db.DB()) {}

    /// Prepares the query in the first step and reads all rows in the second.
    template <class T>
    Routine ReadSQLData(Observer<Records<T>> observer, std::string tableName = DefaultTableName(typeid(T))) const {
        return Read({SQLDataBase::SelectText<T>(tableName), "SQLite Error!! SelectSQL new SQLiteQuery:",
                     "SQLite Error!! SelectSQL step SQLiteQuery:", SQLDataBase::AddRecord<T>, true, false},
                    connection, observer, std::make_shared<Records<T>>());
    }
    /// Prepares the query in the first step and then reads one row per step.
    template <class T>
    Routine ReadSQLDataQuery(Observer<Records<T>> observer, std::string query) const {
        return Read({query, "SQLite Error!! new SelectSQLQuery:", "SQLite Error!! step SelectSQLQuery:",
                     SQLDataBase::AddRecord<T>, true, true},
                    connection, observer, std::make_shared<Records<T>>());
    }
    /// Read one row per step.
    Routine SelectSQLInt(Observer<std::vector<int>> observer, std::string query) const;
    Routine SelectSQLString(Observer<std::vector<std::string>> observer, std::string query) const;

private:
    struct Plan {
        std::string query;
        const char *preparingFailed, *readingFailed;
        SQLDataBase::RowReader read;
        bool pauseAfterPreparing, pauseAfterRow;
    };
    static Routine Read(Plan plan, std::shared_ptr<SQLiteDB> db, AnyObserver observer, std::shared_ptr<void> list);
    std::shared_ptr<SQLiteDB> connection;
};
