#pragma once
#include "engine/DataAsset.h"
#include "engine/PerRun.h"
#include "ground/core/config/CustomConfig.h"

/// How the tutorial runs.
class TutorialSetting : public DataAsset {
public:
    bool IsIgnoreGuide() const { return _isIgnoreGuide || *withoutGuides; } // none ever starts
    bool IsTutorialAutoExcute() const { return _isTutorialAutoExcute; }
    float HPPercentForSkillDirecting() const {
        return _hpPercentForSkillDirecting;
    } // the prologue's skills are due then
    void NameFields(Fields& f) override;

    /// For a run in which nobody is to be led: tests, and players who know the way.
    inline static PerRun<bool> withoutGuides;

private:
    bool _isIgnoreGuide = false, _isTutorialAutoExcute = false;
    float _hpPercentForSkillDirecting = 0.5f;
};

CONFIG_SETTING(TutorialSetting, TutorialSetting);
