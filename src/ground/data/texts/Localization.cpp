#include "ground/data/texts/Localization.h"

#include "engine/PerRun.h"
#include "ground/core/settings/UserGameSettings.h"

namespace {

PerRun<std::vector<ILocalize*>> localizeList;
PerRun<bool> listening;

void Broadcast() {
    for (ILocalize* item : std::vector(*localizeList)) try {
            if (std::ranges::count(*localizeList, item)) item->OnLocalize(); // an earlier item may have removed it
        } catch (...) {
            PlatformLog::CurrentException("language change");
        }
}

} // namespace

ILocalize::~ILocalize() { std::erase(*localizeList, this); }

void Localization::Add(ILocalize* item) {
    if (!std::exchange(*listening, true)) UserGameSettings::onChangedLanguage().Add(nullptr, Broadcast);
    localizeList->push_back(item);
    item->OnLocalize();
}

void Localization::Remove(ILocalize* item) {
    if (const auto found = std::ranges::find(*localizeList, item); found != localizeList->end())
        localizeList->erase(found);
}
