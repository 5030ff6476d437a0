#pragma once
#include "engine/DataAsset.h"
#include "ground/core/config/ContentsInfo.h"

/// The contents that are announced when the character reaches a level.
class ContentsOpenSetting : public DataAsset {
public:
    struct Setting {
        ContentsInfo contentsInfo;
        /// Of entries with the same kind of content only the first.
        std::vector<ContentsInfo::Data> GetEnumerable() const;
        std::vector<ContentsInfo::Data> GetContentsByLevel(int level) const;
        void NameFields(Fields& f);
    };
    Setting setting;
    void NameFields(Fields& f) override;
};
