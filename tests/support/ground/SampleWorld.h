#pragma once
#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/device/AppFolders.h"
#include "ground/core/Hook.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/edition/ProjectType.h"
#include "ground/core/settings/UserGameSettings.h"
#include "sample/files/SampleData.h"
#include "tests/support/ground/LoggedErrors.h"

#include <filesystem>
#include <gmock/gmock.h>

/// Turns off what the game starts automatically, such as guides.
inline constinit Hook<void()> QuietTheGame;
/// The notices that pass over the field. They are hidden in pictures, as they would be in some and not in others.
inline constinit Hook<Ref<SceneObject>()> PassingNotices;

/// A run in English with a stopped clock, with all bundles loaded and all tables read from the sample world
/// (sample/data/README.md). OnlineTest adds the server.
class SampleWorld : public testing::Test {
protected:
    struct Start {
        std::optional<ProjectType> edition; // default: the client's own
        bool installed = true;              // false: as at the first start, with no language chosen and no data
    };
    SampleWorld() : SampleWorld(Start{{}, true}) {}
    explicit SampleWorld(const Start& start);
    ~SampleWorld() override;

    /// Advances the clock by `seconds` and runs one frame.
    virtual void Frame(double seconds = 0);
    /// Ends the app and restarts it at that date on the same phone. `between` is called while no app is running.
    void StartAgain(long long utcMilliseconds, const std::function<void()>& between);

    const Start start;

private:
    void Prepare();
    struct Folder {
        std::string path;
        Folder();
        ~Folder();
    } saves; // outlives the engine, which saves when it ends

protected:
    const std::string& folder = saves.path;
    Engine engine;
};
