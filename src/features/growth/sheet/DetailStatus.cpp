/*
 * Writes names and formatted values into the rows of a stat list. A DetailStatus is one row and
 * offers a method for each format: whole numbers, pairs, tenths of a percent and item options.
 * ShowStats builds the character sheet's table in display order and hands each entry to the row
 * with the same index.
 */
#include "features/growth/sheet/DetailStatus.h"

#include "engine/Fields.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/constants/OptionValues.h"
#include "ground/data/tables/sets/JobType.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/character/CharacterStats.h"

COMPONENT(DetailStatus);

void DetailStatus::NameFields(Fields& f) {
    f("Name", Name);
    f("Value", Value);
}

void DetailStatus::SetName(const std::string& name) { Name->SetText(name); }
void DetailStatus::SetVisibleValue(int value) { Value->SetText(Format("{0:n0}", value)); }

void DetailStatus::SetStatus(const std::string& name, int value1, int value2) {
    SetName(name);
    Value->SetText(Format("{0:n0}/{1:n0}", value1, value2));
}

void DetailStatus::SetTenths(const std::string& name, int value) {
    SetName(name);
    Value->SetText(Format("{0}%", static_cast<float>(value) * 0.1f));
}

void DetailStatus::SetOption(OptionType option, int value) {
    SetName(Constants::GetOptionNameByOptionType(option));
    // The option type decides both the name and the way the value is written.
    Value->SetText(Constants::GetOptionValueText(option, value));
}

void ShowStats(const std::vector<Ref<DetailStatus>>& rows, const CharacterStats& stats, EnergyPoolType energy) {
    struct Row {
        int text, value;
        bool isTenths = false;
    };
    // Label and value of the energy row must switch together, so both use this flag.
    const bool hasFury = energy == EnergyPoolType::Fury;
    // The order here is the order on screen, and only the two critical stats are stored in tenths
    // of a percent.
    const Row all[] = {
        {261871, stats.m_BattlePower.m_nFinalBattlePower()},
        {260060, stats.attack},
        {260061, stats.physicalDefense},
        {260957, stats.magicalDefense},
        {260962, stats.criticalChance, true},
        {260963, stats.criticalDamagePoint, true},
        {260955, stats.hp},
        {hasFury ? 261894 : 261895, hasFury ? stats.fp : stats.mp},
        {260958, stats.strength},
        {260959, stats.intelligence},
        {260960, stats.dexterity},
        {260961, stats.luck},
        {261133, stats.dodge},
        {261132, stats.accuracy},
    };
    // The shorter list sets the limit. With ten rows, dexterity, luck, dodge and accuracy are
    // dropped; with twenty, the last six rows keep whatever they showed before.
    for (size_t i = 0; i < std::min(std::size(all), rows.size()); i++) {
        const auto& [text, value, isTenths] = all[i];
        isTenths ? rows[i]->SetTenths(cText::GetText(text), value) : rows[i]->SetStatus(cText::GetText(text), value);
    }
}
