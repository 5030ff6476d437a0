#pragma once
#include <cstdint>
#include <string>

enum class OptionType : int;
struct OptionGameData;

/// One of the options of an owned item. An empty one has empty texts and the value 0.
struct BasicOptionData {
    int16_t m_nOptionIndex = 0; // the option's id
    uint8_t m_nValue = 0;       // the step that was rolled at random
    const OptionGameData* option = nullptr;

    bool IsValidOption() const { return m_nOptionIndex > 0; }
    /// True if it has no time limit, or the end date hasn't been reached by the server's clock.
    bool IsOptionTimeValid() const;

    OptionType m_optionType() const;
    float m_nOptionValue() const;  // as shown to the player: percentages are stored in tenths
    int m_nOptionValueInt() const; // the value as stored

    std::string m_strOption() const; // name and value
    std::string m_strOptionName() const;
    std::string GetValueString() const;
};
