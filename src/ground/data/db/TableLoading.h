#pragma once
#include "engine/Observable.h"

/// Reads all tables anew from the installed files: step after step, the managers of a step at once on so many worker
/// threads at most. The values are its progress, in managers, up to eDataManagerType::Count. When all is read it fires
/// OrvaneDataManager::OnDBReadComplete and completes; the first failure ends it, once its step is over. A loading
/// begins only when the one before has stopped.
///     ReadAllTables().Subscribe(this, [this](float read) { ShowProgress(read); }, failed, done);
Observable<float> ReadAllTables(size_t workers = 8);
