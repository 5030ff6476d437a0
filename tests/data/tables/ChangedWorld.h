#pragma once
#include "data/db/OrvaneDataMono.h"
#include "engine/Log.h"
#include "tests/SampleWorld.h"

/// The sample world for tests that change its tables and watch the errors in the log.
class ChangedWorld : public SampleWorld {
protected:
    ChangedWorld() {
        PlatformLog::SetReceiver([this](LogKind kind, std::string_view text) {
            if (kind == LogKind::Error) errors.emplace_back(text);
        });
    }
    ~ChangedWorld() override { PlatformLog::SetReceiver(nullptr); }

    /// Runs statements on the game data base, then lets the manager read again.
    static void Change(auto manager, const std::string& statements) {
        OrvaneDB::Instance().GameDB()->ExecQuery(statements);
        manager->ReadData(OrvaneDB::Instance());
    }

    std::vector<std::string> errors;
};
