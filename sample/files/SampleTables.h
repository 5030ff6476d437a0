#pragma once
#include "ground/data/db/Table.h"

/// The game's tables as the server reads them: its own copy, because a client's managers are on another thread and may
/// not be loaded. Each table is read on first use, then kept.
///     const MonsterData* slime = SampleTable<&MonsterData::monster_id>().Find(5001);
template <auto Key>
const Table<Key, Duplicates::FirstWins>& SampleTable(const char* name = nullptr);

const std::shared_ptr<SQLDataBase>& SampleDataBase();

template <auto Key>
const Table<Key, Duplicates::FirstWins>& SampleTable(const char* name) {
    static const auto& table = *[name] {
        auto* read = new Table<Key, Duplicates::FirstWins>;
        name ? read->Read(SampleDataBase(), name) : read->Read(SampleDataBase());
        return read;
    }();
    return table;
}
