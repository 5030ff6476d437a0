#include "game/tutorial/TutorialSetting.h"

#include "engine/Fields.h"

void TutorialSetting::NameFields(Fields& f) {
    f("isIgnoreGuide", _isIgnoreGuide);
    f("isTutorialAutoExcute", _isTutorialAutoExcute);
    f("hpPercentForSkillDirecting", _hpPercentForSkillDirecting);
}
