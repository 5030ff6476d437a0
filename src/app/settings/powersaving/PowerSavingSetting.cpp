#include "app/settings/powersaving/PowerSavingSetting.h"

#include "engine/Fields.h"

void PowerSavingSetting::WaitTimeElement::NameFields(Fields& f) {
    f("Minutes", Minutes);
    f("LangId", LangId);
    f("IsDefault", IsDefault);
}

void PowerSavingSetting::NameFields(Fields& f) {
    f("elements", elements);
    f("isOpen", isOpen);
}

const PowerSavingSetting::WaitTimeElement& PowerSavingSetting::GetDefaultElement() const {
    static const WaitTimeElement none;
    if (!isOpen || elements.empty()) return none;
    const auto chosen = std::find_if(elements.begin(), elements.end(), [](const auto& each) { return each.IsDefault; });
    return chosen == elements.end() ? elements.front() : *chosen;
}

Ref<PowerSavingSetting> PowerSavingSetting::CreateDefault() { return Resources::Create<PowerSavingSetting>(); }
