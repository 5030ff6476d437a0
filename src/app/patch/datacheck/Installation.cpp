#include "app/patch/datacheck/Installation.h"

#include "app/patch/datacheck/DataCheckSteps.h"
#include "engine/device/Preferences.h"
#include "ground/data/db/ResourceToDB.h"

#include <map>

namespace {

using Out = Observer<Installation::Progress>;
using Failures = std::vector<std::optional<Failure>>; // one entry per file
using Hashes = std::map<const OrvaneMainDBType*, std::string>;

PerRun<std::optional<Promise<>>> last;

Observable<std::optional<Failure>> Install(const std::shared_ptr<DBVersionInfo>& db, const std::string& key, Out out) {
    const auto bytes = std::make_shared<Bytes>(std::exchange(db->bytes, {}));
    return OnWorker([=, type = db->type, name = db->MakeFileName(), zipped = db->use_zip]() -> std::optional<Failure> {
        try {
            SQLHelper::ResourceToDB(key, *type, name, zipped, std::move(*bytes),
                                    [&](float fraction) { out.Next({db, fraction}); });
            return {};
        } catch (...) {
            return Failure::Current();
        }
    });
}

Hashes HashesOf(const DBVersionInfo::List& group) {
    Hashes hashes;
    for (const auto& db : group)
        if (const OrvaneMainDBType* file = db->type->mainDBType; !hashes.contains(file))
            hashes[file] = DBHashCheckState::HashText(*file).value_or("");
    return hashes;
}

void Save(const DBVersionInfo::List& group, const Failures& failures, const Hashes& hashes) {
    for (size_t i = 0; i < group.size(); i++) {
        if (failures[i]) continue;
        DBVersionInfo& db = *group[i];
        db.clientVersion = db.serverVersion;
        Preferences::SetInt(db.type->GetDataTypeKey(), db.clientVersion);
        Preferences::SetInt(db.type->GetLastVerKey(), db.clientVersion);
        if (db.IsLanguage()) Preferences::SetInt(db.type->GetLanguageKey(), db.language);
    }
    for (const auto& [file, hash] : hashes) Preferences::SetText(file->mdbHashKey(), hash);
    Preferences::Save();
}

} // namespace

Observable<Installation::Progress> Installation::Of(DBVersionInfo::List group, std::string key) {
    return Observable<Progress>([=](const Out& out) {
        const Promise<> idle;
        *last = idle;
        std::vector<Observable<std::optional<Failure>>> workers;
        for (const auto& db : group) workers.push_back(Install(db, key, out));

        WhenAll(workers).Subscribe(nullptr, [=](const Failures& failures) {
            const auto hashed = [=](const Hashes& hashes) {
                Save(group, failures, hashes);
                idle.Resolve();
                for (const auto& failure : failures)
                    if (failure) out.Fail(*failure);
                out.Complete();
            };
            OnWorker([group] { return HashesOf(group); }).Subscribe(nullptr, hashed, [=](const Failure& failure) {
                idle.Resolve();
                out.Fail(failure);
            });
        });
    });
}

Promise<> Installation::Idle() { return last->value_or(Promise<>::Resolved()); }
