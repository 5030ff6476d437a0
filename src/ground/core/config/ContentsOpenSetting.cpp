/*
 * Picks the entries of the unlock list that belong to one level, after dropping repeated contents.
 */
#include "ground/core/config/ContentsOpenSetting.h"

#include "engine/Fields.h"

void ContentsOpenSetting::NameFields(Fields& f) { f("setting", setting); }
void ContentsOpenSetting::Setting::NameFields(Fields& f) { f("contentsInfo", contentsInfo); }

std::vector<ContentsInfo::Data> ContentsOpenSetting::Setting::GetEnumerable() const {
    std::vector<ContentsInfo::Data> first;
    for (const auto& each : contentsInfo.contentsSettingList)
        if (std::none_of(first.begin(), first.end(), [&](const auto& other) { return other.content == each.content; }))
            first.push_back(each);
    return first;
}

std::vector<ContentsInfo::Data> ContentsOpenSetting::Setting::GetContentsByLevel(int level) const {
    auto contents = GetEnumerable();
    // The level must match exactly: with entries at 5 and 10, level 7 gives nothing. A content
    // whose first entry is for 5 isn't found at 10, even if a later entry says 10.
    std::erase_if(contents, [level](const auto& each) { return each.activationLevel != level; });
    return contents;
}
