#pragma once
#include <cstdint>
#include <string>

enum class OptionType : int;
struct OptionGameData;

/// One option line of an owned item. An empty line has empty texts and the value 0.
struct BasicOptionData {
    int16_t m_nOptionIndex = 0; // the option's id
    uint8_t m_nValue = 0;       // the step that was rolled
    const OptionGameData* option = nullptr;

    bool IsValidOption() const { return m_nOptionIndex > 0; }
    /// Whether it has no time limit, or an end date that the server's clock hasn't reached.
    bool IsOptionTimeValid() const;

    OptionType m_optionType() const;
    float m_nOptionValue() const;  // tenths as percent
    int m_nOptionValueInt() const; // as stored

    std::string m_strOption() const; // the whole line
    std::string m_strOptionName() const;
    std::string GetValueString() const;
};
