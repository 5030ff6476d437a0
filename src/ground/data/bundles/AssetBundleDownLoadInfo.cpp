/*
 * Parses the server's list into one item per line, joining the listed version, hash and size with
 * the text that the preferences hold under the bundle's name. A single bad line throws, so no
 * partial list is returned.
 */
#include "ground/data/bundles/AssetBundleDownLoadInfo.h"

#include "engine/Numbers.h"
#include "engine/Text.h"
#include "engine/device/Preferences.h"

AssetBundleDownLoadInfo AssetBundleDownLoadInfo::FromText(std::string_view text) {
    AssetBundleDownLoadInfo info;
    for (const std::string& line : Text::Split(text, "\r\n", true)) {
        const std::vector<std::string> fields = Text::Split(line, ":", true);
        if (fields.size() != 4) throw CannotParseAssetPatchList();
        int version;
        int64_t size;
        if (!TryParse(fields[2], version) || !TryParse(fields[3], size))
            throw FormatError("The list of bundles has a version or size that is no number");
        // "Public@MONSTER@001" becomes "Public/MONSTER/001". The preferences are read with this
        // converted name, so it must be ready before the item is built.
        const std::string name = Text::Trim(Text::Replace(fields[0], "@", "/"));
        info.Items.push_back(
            {name, {version, Hash128::Parse(Text::Trim(fields[1])), size, Preferences::GetText(name)}});
    }
    return info;
}
