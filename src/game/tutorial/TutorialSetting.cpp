/*
 * Registers a loader during static initialization, so that loading the bundled configs also
 * installs the TutorialSetting asset; the bool exists only to run that registration.
 */
#include "game/tutorial/TutorialSetting.h"

#include "engine/Fields.h"
#include "ground/data/bundles/BundledConfig.h"

void TutorialSetting::NameFields(Fields& f) {
    f("isIgnoreGuide", _isIgnoreGuide);
    f("isTutorialAutoExcute", _isTutorialAutoExcute);
    f("hpPercentForSkillDirecting", _hpPercentForSkillDirecting);
}

static const bool loadsTutorialSetting = CustomConfig::OnLoadBundled.Add(
    [] { CustomConfig::SetTutorialSetting(CustomConfig::LoadFromBundles<TutorialSetting>("TutorialSetting")); });
