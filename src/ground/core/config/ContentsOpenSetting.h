#pragma once
#include "engine/DataAsset.h"
#include "ground/core/config/ContentsInfo.h"

/// The features that are announced when the character reaches the level for them.
class ContentsOpenSetting : public DataAsset {
public:
    struct Setting {
        ContentsInfo contentsInfo;
        /// Returns only the first entry for each type of content.
        std::vector<ContentsInfo::Data> GetEnumerable() const;
        std::vector<ContentsInfo::Data> GetContentsByLevel(int level) const;
        void NameFields(Fields& f);
    };
    Setting setting;
    void NameFields(Fields& f) override;
};
