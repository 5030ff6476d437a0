#include "ground/data/db/ResumableReads.h"

Routine ResumableReads::SelectSQLInt(Observer<std::vector<int>> observer, std::string query) const {
    return Read({query, "SQLite Error!! new SelectSQLInt:", "SQLite Error!! step SelectSQLInt:",
                 SQLDataBase::AddValue<int>, false, true},
                connection, observer, std::make_shared<std::vector<int>>());
}

Routine ResumableReads::SelectSQLString(Observer<std::vector<std::string>> observer, std::string query) const {
    return Read({query, "SQLite Error!! new SelectSQLString:", "SQLite Error!! SelectSQLString:",
                 SQLDataBase::AddValue<std::string>, false, true},
                connection, observer, std::make_shared<std::vector<std::string>>());
}

Routine ResumableReads::Read(Plan plan, std::shared_ptr<SQLiteDB> db, AnyObserver observer,
                             std::shared_ptr<void> list) {
    const char* failure = plan.preparingFailed;
    try {
        if (!db) throw SqliteException("The database is not open!");
        SQLiteQuery rows(*db, plan.query);
        if (plan.pauseAfterPreparing) co_yield nullptr;
        failure = plan.readingFailed;
        while (rows.Step()) {
            plan.read(list.get(), rows);
            if (plan.pauseAfterRow) co_yield nullptr;
        }
    } catch (const std::exception& cause) {
        observer.Fail(Failure::Current());
        throw SqliteException(failure + std::string(cause.what()));
    }
    observer.core->Next(list.get());
}
