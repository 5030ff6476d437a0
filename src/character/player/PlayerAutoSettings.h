#pragma once
#include "core/Singleton.h"
#include "engine/Pending.h"

#include <array>

/// When auto play uses one skill.
struct SkillAutoSetting {
    void SetPriority(int priority) { PENDING("auto play's skill order"); }
};

/// One character's: four job skills, then three pet skills.
struct SkillAutoSettings {
    std::array<SkillAutoSetting, 7> m_AutoSettingList;
    void Rearrange(int changedPos) { PENDING("auto play's skill order"); }
};

class PlayerAutoSettings : public SingletonGameObject<PlayerAutoSettings> {
public:
    std::shared_ptr<SkillAutoSettings> m_CurrAutoSetting; // none while no character plays
    void LoadSettings() { PENDING("auto play's settings"); }
};
