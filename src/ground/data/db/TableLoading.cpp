/*
 * Loads the game's tables in numbered steps, each shared out among worker threads. ReadAllTables
 * chains a TablesLoading behind the one before it; Begin prepares the shared objects, and Run
 * starts a Step, waits for its workers and calls itself with the next number until a step has no
 * actions. Workers take actions from the Step by a shared counter and borrow their connections
 * from Connections. Begin or Stop resolves stopped at the end, since the next loading waits for
 * it.
 */
#include "ground/data/db/TableLoading.h"

#include "engine/Promise.h"
#include "engine/device/AppFolders.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/db/OrvaneDB.h"
#include "ground/data/db/OrvaneDataManager.h"
#include "ground/data/db/WorkersDB.h"

#include <map>

namespace {

PerRun<std::optional<Promise<>>> lastStopped;

/// Keeps the workers' connections open from one step to the next.
class Connections {
public:
    std::unique_ptr<WorkersDB> Take() {
        std::lock_guard guard(lock);
        // New connections share files, so the workers of a loading use the same bytes in memory.
        if (idle.empty()) return std::make_unique<WorkersDB>(files);
        auto taken = std::move(idle.back());
        idle.pop_back();
        return taken;
    }
    void GiveBack(std::unique_ptr<WorkersDB> db) {
        std::lock_guard guard(lock);
        idle.push_back(std::move(db));
    }

private:
    std::mutex lock;
    const std::shared_ptr<WorkersDB::Files> files = std::make_shared<WorkersDB::Files>();
    std::vector<std::unique_ptr<WorkersDB>> idle;
};

/// Returns the error that names a damaged file, if there is one. The shared connections read each file whole as they
/// open, while a worker's error names only the table.
std::optional<Failure> DamageOfFiles() try {
    OrvaneDB::Instance().GameDB();
    OrvaneDB::Instance().ClientDB();
    return {};
} catch (...) {
    return Failure::Current();
}

/// The actions of one load step. Several workers take the next one from here.
struct Step {
    std::shared_ptr<Connections> connections;
    std::vector<OrvaneDataManager::ReadAction> actions;
    std::atomic<size_t> next = 0;

    std::optional<Failure> Work() {
        try {
            auto own = connections->Take();
            {
                // The inner block ends Use before the connections go back; otherwise this thread
                // could still point to ones that another worker has taken.
                const WorkersDB::Use use(*own);
                for (size_t i; (i = next++) < actions.size();) actions[i](OrvaneDB::Instance());
            }
            connections->GiveBack(std::move(own));
            return {};
        } catch (...) {
            // Makes the other workers stop after their current action, as their next number is
            // past the end.
            next = actions.size();
            const Failure failure = Failure::Current();
            return DamageOfFiles().value_or(failure);
        }
    }
};

struct TablesLoading : std::enable_shared_from_this<TablesLoading> {
    TablesLoading(Observer<float> out, size_t workers) : out(std::move(out)), workers(std::max<size_t>(workers, 1)) {}
    const Observer<float> out;
    const size_t workers;
    const Promise<> stopped;
    const std::shared_ptr<Connections> connections = std::make_shared<Connections>();
    std::map<eDataManagerType, float> progressDic;
    int listener = 0;

    void Begin() {
        // Resolved even without any work, or the next loading would wait for ever.
        if (out.Ended()) return stopped.Resolve();
        // These are created on first use, which must happen before the workers start.
        OrvaneDataManager::Instance();
        AppFolders::Persistent();
        UserGameSettings::LanguageSetting();
        OrvaneDB::Instance().Clear();
        // The listener holds a pointer to this object and keeps it alive until Stop removes it.
        listener = OrvaneDataManager::readDataNotifier().Add(
            nullptr, [self = shared_from_this()](eDataManagerType type, float part) { self->Report(type, part); });
        out.Next(0);
        Run(0);
    }

    void Report(eDataManagerType type, float part) {
        // Replaces the manager's last value instead of adding to it: 0.5 and then 1 from one
        // manager count as 1.
        progressDic[type] = part;
        float sum = 0;
        for (const auto& [each, read] : progressDic) sum += read;
        out.Next(sum);
    }

    void Run(int number) {
        if (out.Ended()) return Stop();
        const auto step = std::make_shared<Step>(connections);
        step->actions = OrvaneDataManager::GetReadDataActions(number);
        if (step->actions.empty()) return Finish();
        const auto worker = OnWorker([step] { return step->Work(); });
        // No more workers than actions: 8 workers with 3 actions make 3.
        WhenAll(std::vector(std::min(workers, step->actions.size()), worker))
            .Subscribe(nullptr, [self = shared_from_this(), number](const std::vector<std::optional<Failure>>& ends) {
                for (const auto& failure : ends)
                    if (failure) self->out.Fail(*failure);
                // After a failure, this call finds the observer ended and stops.
                self->Run(number + 1);
            });
    }

    void Finish() {
        OrvaneDataManager::Instance()->OnDBReadComplete();
        out.Next(static_cast<float>(eDataManagerType::Count));
        out.Complete();
        Stop();
    }

    void Stop() {
        OrvaneDataManager::readDataNotifier().Remove(listener);
        stopped.Resolve();
    }
};

} // namespace

Observable<float> ReadAllTables(size_t workers) {
    return Observable<float>([workers](const Observer<float>& out) {
        const auto loading = std::make_shared<TablesLoading>(out, workers);
        // Each loading waits for the one directly before it. If A runs and B and C are requested,
        // C waits for B and B for A.
        const auto before = std::exchange(*lastStopped, loading->stopped);
        before.value_or(Promise<>::Resolved()).Then(nullptr, [loading] { loading->Begin(); });
    });
}
