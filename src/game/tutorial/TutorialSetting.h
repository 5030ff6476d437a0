#pragma once
#include "engine/DataAsset.h"
#include "engine/PerRun.h"
#include "ground/core/config/CustomConfig.h"

/// Settings for the tutorials.
class TutorialSetting : public DataAsset {
public:
    bool IsIgnoreGuide() const { return _isIgnoreGuide || *withoutGuides; } // if true, guide tutorials never start
    bool IsTutorialAutoExcute() const { return _isTutorialAutoExcute; }
    float HPPercentForSkillDirecting() const {
        return _hpPercentForSkillDirecting;
    } // the share of the monster's HP at which the prologue introduces skills
    void NameFields(Fields& f) override;

    /// Set this to skip all guide tutorials: for tests, and for players who know the game.
    inline static PerRun<bool> withoutGuides;

private:
    bool _isIgnoreGuide = false, _isTutorialAutoExcute = false;
    float _hpPercentForSkillDirecting = 0.5f;
};

CONFIG_SETTING(TutorialSetting, TutorialSetting);
