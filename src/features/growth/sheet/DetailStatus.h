#pragma once
#include "engine/Component.h"

class CharacterStats;
class CustomTextMesh;
enum class EnergyPoolType : int;
enum class OptionType : int;

/// The name and value of a stat. Used on a Kit/Line.
class DetailStatus : public Component {
public:
    void SetName(const std::string& name);
    void SetVisibleValue(int value); // for example "1,234"
    void SetStatus(const std::string& name, int value) {
        SetName(name);
        SetVisibleValue(value);
    }
    void SetStatus(const std::string& name, int value1, int value2); // for example "1,234/5,678"
    void SetTenths(const std::string& name, int value);              // 155 is shown as 15.5%
    void SetOption(OptionType option, int value);
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> Name, Value;
};

/// Fills the fourteen rows of the character sheet, starting with the battle power.
void ShowStats(const std::vector<Ref<DetailStatus>>& rows, const CharacterStats& stats, EnergyPoolType energy);
