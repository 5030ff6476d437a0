// Precompiled for every source file, only to save time: each file still includes what it uses.
#pragma once

#include <algorithm>
#include <any>
#include <array>
#include <atomic>
#include <charconv>
#include <chrono>
#include <cmath>
#include <cstddef>
#include <cstdint>
#include <coroutine>
#include <cstring>
#include <deque>
#include <forward_list>
#include <functional>
#include <list>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <random>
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

// Headers of the engine layer that nearly all files include, and that seldom change.
#include "engine/Callback.h"
#include "engine/Errors.h"
#include "engine/Fields.h"
#include "engine/Format.h"
#include "engine/Numbers.h"
#include "engine/Observable.h"
#include "engine/PerRun.h"
#include "engine/SceneObject.h"
#include "engine/Signal.h"
#include "engine/net/GSObject.h"
#include "engine/sprites/Kit2dSprite.h"

// Most files above the engine layer use tables.
#include "ground/data/db/Table.h"
