#pragma once
#include "engine/Observable.h"

/// Reads all tables again from the installed files, one load step after another. In each step, up to `workers` threads
/// read in parallel. Emits the progress as a number of managers, up to eDataManagerType::Count. When everything is
/// read, it raises OrvaneDataManager::OnDBReadComplete and completes. The first error ends it after the current step. A
/// new loading starts only when the last one has stopped.
///     ReadAllTables().Subscribe(this, [this](float read) { ShowProgress(read); }, failed, done);
Observable<float> ReadAllTables(size_t workers = 8);
