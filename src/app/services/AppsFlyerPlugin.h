#pragma once
#include "engine/Pending.h"

#include <string>

/// The install-attribution service. Its calls do nothing where the edition doesn't use it.
namespace AppsFlyerPlugin {
inline void Intro(const std::string& step) { PENDING("install attribution"); }
inline void CompleteRegist(const std::string& step) { PENDING("install attribution"); }
inline void TutorialStart(const std::string& step) { PENDING("install attribution"); }
inline void LevelUp(int level) { PENDING("install attribution"); }
inline void Purchase(const std::string& currency, const std::string& contentType, const std::string& contentID,
                     float revenue, int quantity) {
    PENDING("install attribution");
}
} // namespace AppsFlyerPlugin
