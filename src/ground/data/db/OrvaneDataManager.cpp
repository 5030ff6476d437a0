#include "ground/data/db/OrvaneDataManager.h"

#include "ground/core/Debugs.h"
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/db/SQLManager.h"
#include "ground/data/tables/maps/TileNameDataManager.h"

COMPONENT(OrvaneDataManager);

namespace {

struct Row {
    Component* (*make)();
    int step;
};
constexpr Row rows[] = {
#define ROW(name, Class, step) {[] { return MakeTableManager<Class>(); }, step},
    TABLE_MANAGERS(ROW)
#undef ROW
};

constexpr int TileNamesStep = 7; // long after the maps, whose records it changes

PerRun<std::array<Ref<Component>, OrvaneDataManager::ManagerCount>> managers;
PerRun<Signal<eDataManagerType, float>> notifier;

} // namespace

void OrvaneDataManager::Init() {
    for (size_t i = 0; i < managers->size(); i++) (*managers)[i] = rows[i].make();
    Debugs::Log("Initialize logger");
}

Component* OrvaneDataManager::Manager(int place) { return (*managers)[static_cast<size_t>(place)].Get(); }

Signal<eDataManagerType, float>& OrvaneDataManager::readDataNotifier() { return *notifier; }

std::vector<OrvaneDataManager::ReadAction> OrvaneDataManager::GetReadDataActions(int step) {
    if (step == 0) return {[](OrvaneDB& db) { db.GameDB(); }, [](OrvaneDB& db) { db.ClientDB(); }};
    std::vector<ReadAction> actions;
    for (int i = 0; i < ManagerCount; i++)
        if (auto* manager = dynamic_cast<TableManager*>(Manager(i)); manager && step > 0 && rows[i].step == step)
            actions.push_back([manager](OrvaneDB& db) { manager->Load(db); });
    if (step == TileNamesStep) // this one has no table of its own, so no row lists it
        actions.push_back([names = TileNameDataManager::Instance().Get()](OrvaneDB& db) { names->Load(db); });
    return actions;
}

void OrvaneDataManager::OnDestroyCall() { SQLManager::Instance().RemoveAll(); }

void TableManager::Load(OrvaneDB& db) {
    std::lock_guard guard(loading);
    const std::string name = "[" + TextOf(type) + " : ReadData] ";
    Debugs::Log(name + "Start");
    Report_Progress_Read(0);
    ReadData(db);
    Debugs::Log(name + "End");
    Report_Progress_Read(1);
}

void TableManager::Report_Progress_Read(float progress) const {
    if (type != eDataManagerType::None)
        Engine::Post([type = type, progress] { OrvaneDataManager::readDataNotifier()(type, progress); });
}
