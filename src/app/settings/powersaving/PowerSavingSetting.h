#pragma once
#include "engine/DataAsset.h"

#include <vector>

/// Whether this edition offers the power-saving mode, and the choices for how soon it starts.
class PowerSavingSetting : public DataAsset {
public:
    struct WaitTimeElement {
        int Minutes = 0; // without input; 0: never starts automatically
        int LangId = 0;  // text id of this choice
        bool IsDefault = false;
        void NameFields(Fields& f);
    };
    bool IsOpen() const { return isOpen; }
    const std::vector<WaitTimeElement>& Elements() const { return elements; }
    /// The choice for players who haven't made one.
    const WaitTimeElement& GetDefaultElement() const;

    /// A setting that doesn't offer the mode.
    static Ref<PowerSavingSetting> CreateDefault();
    void NameFields(Fields& f) override;

private:
    std::vector<WaitTimeElement> elements;
    bool isOpen = false;
};
