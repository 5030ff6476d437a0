// Precompiled for every source file, only to save time: each file still includes what it uses.
#pragma once

#include <algorithm>
#include <array>
#include <atomic>
#include <chrono>
#include <cmath>
#include <cstddef>
#include <cstdint>
#include <coroutine>
#include <cstring>
#include <deque>
#include <functional>
#include <list>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <set>
#include <span>
#include <sstream>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <variant>
#include <vector>

// The engine layer's headers that nearly all include, and that seldom change.
#include "engine/Callback.h"
#include "engine/Errors.h"
#include "engine/Fields.h"
#include "engine/Format.h"
#include "engine/PerRun.h"
#include "engine/SceneObject.h"
#include "engine/Signal.h"
#include "engine/net/GSObject.h"
