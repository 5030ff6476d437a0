#include "devtools/furniture/OrvaneFurnitureCreator.h"

#include "engine/Fields.h"
#include "engine/PerRun.h"
#include "ground/data/db/SQLDataBase.h"

COMPONENT(OrvaneFurnitureCreator);

static PerRun<Ref<OrvaneFurnitureCreator>> currentCreator;
Ref<OrvaneFurnitureCreator> OrvaneFurnitureCreator::Instance() { return *currentCreator; }

bool OrvaneFurnitureCreator::Init(std::shared_ptr<SQLDataBase> db) {
    if (*currentCreator && *currentCreator != this) {
        DestroyNow(Ref(&Object()));
        return false;
    }
    *currentCreator = this;
    furnitureDB = std::move(db);
    Object().name = "Furniture Creator";
    return true;
}

/// Builds each chain backwards, from the row where it ends to its start. If several rows lead to the same one, the
/// first in the table is used.
static std::vector<std::vector<FurnitureATR>> GroupFromTheirEnds(const std::vector<FurnitureATR>& rows) {
    std::vector<std::vector<FurnitureATR>> groups;
    for (const FurnitureATR& end : rows) {
        if (end.next_atr_id != 0) continue;
        std::vector<int> ids{end.id}; // in reverse order
        for (auto before = rows.begin(); before != rows.end();) {
            before = std::ranges::find(rows, ids.back(), &FurnitureATR::next_atr_id);
            if (before == rows.end() || std::ranges::count(ids, before->id)) break; // stops if an id is repeated
            ids.push_back(before->id);
        }
        auto& chain = groups.emplace_back();
        for (auto id = ids.rbegin(); id != ids.rend(); ++id)
            chain.push_back(*std::ranges::find(rows, *id, &FurnitureATR::id));
    }
    return groups;
}

void OrvaneFurnitureCreator::RefreshFurnitureData() {
    atrGroupList.clear();
    atrGroupList = GroupFromTheirEnds(furnitureDB->ReadDataList<FurnitureATR>("FurnitureATR"));
}

void OrvaneFurnitureCollectionIndex::NameFields(Fields& f) {
    f("name", name);
    f("furnitureCollectionGUID", furnitureCollectionGUID);
    f("furnitureIDs", furnitureIDs);
}
