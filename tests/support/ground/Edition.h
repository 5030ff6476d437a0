#pragma once
#include "engine/Fields.h"
#include "engine/device/AppFolders.h"
#include "engine/device/Files.h"
#include "ground/core/edition/Project.h"
#include "ground/core/edition/ProjectSettings.h"

#include <filesystem>
#include <gtest/gtest.h>

/// Sets the edition of this run, once. For a SampleWorld, pass the edition to its constructor instead.
inline void SetEdition(ProjectType edition) {
    FromJson(*ProjectSettings::Get(), Json::Map{{"projectIndex", EnumName(edition)}}, "ProjectSettings");
    Project::Init();
    ASSERT_EQ(Project::currentType(), edition);
}
