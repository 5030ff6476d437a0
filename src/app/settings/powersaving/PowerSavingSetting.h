#pragma once
#include "engine/DataAsset.h"

#include <vector>

/// Whether the edition offers the power-saving mode, and after how long it may start.
class PowerSavingSetting : public DataAsset {
public:
    struct WaitTimeElement {
        int Minutes = 0; // without input; 0: it never starts by itself
        int LangId = 0;  // text of the choice
        bool IsDefault = false;
        void NameFields(Fields& f);
    };
    bool IsOpen() const { return isOpen; }
    const std::vector<WaitTimeElement>& Elements() const { return elements; }
    /// The choice of a user who never chose.
    const WaitTimeElement& GetDefaultElement() const;

    /// Closed, without choices.
    static Ref<PowerSavingSetting> CreateDefault();
    void NameFields(Fields& f) override;

private:
    std::vector<WaitTimeElement> elements;
    bool isOpen = false;
};
