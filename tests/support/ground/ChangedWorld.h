#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "tests/support/ground/LoggedErrors.h"
#include "tests/support/ground/SampleWorld.h"

/// The sample world, for tests that change its tables and check the logged errors.
class ChangedWorld : public SampleWorld {
protected:
    /// Runs SQL statements on the game database, then makes the manager read its tables again.
    static void Change(auto manager, const std::string& statements) {
        OrvaneDB::Instance().GameDB()->ExecQuery(statements);
        manager->ReadData(OrvaneDB::Instance());
    }
    static void ChangeClientDB(auto manager, const std::string& statements) {
        OrvaneDB::Instance().ClientDB()->ExecQuery(statements);
        manager->ReadData(OrvaneDB::Instance());
    }

    /// Returns an INSERT statement for rows such as "(1, 2), (3, 4)"; all other columns are 0.
    static std::string Insert(const std::string& table, const std::string& columns, const std::string& rows) {
        const SQLHelper::Names given = SQLHelper::SplitNames(columns);
        std::string values;
        for (const std::string& column : OrvaneDB::Instance().GameDB()->GetColumnNamesTable(table))
            values += (values.empty() ? "" : ", ") + (std::ranges::count(given, column) ? column : "0");
        return "WITH Given(" + columns + ") AS (VALUES" + rows + ") INSERT INTO " + table + " SELECT " + values +
               " FROM Given;";
    }

    /// Replaces all rows of a table of the game database. Read the manager afterwards.
    static void SetRows(const std::string& table, const std::string& columns, const std::string& rows) {
        OrvaneDB::Instance().GameDB()->ExecQuery("DELETE FROM " + table + ";" + Insert(table, columns, rows));
    }
    static void Read(auto manager) { manager->ReadData(OrvaneDB::Instance()); }

    LoggedErrors errors;
};
