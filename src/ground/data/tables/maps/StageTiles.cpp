/*
 * Works out how a background picture is drawn and lists its fields as text.
 */
#include "ground/data/tables/maps/StageTiles.h"

#include "ground/data/db/SQLHelper.h"

eBGSpriteType StageBGI::GetBGSpriteType() const {
    using enum eBGSpriteType;
    const auto stored = static_cast<eBGSpriteType>(SpriteType);
    if (stored == Opaque || stored == Transparent || stored == LightMap) return stored;
    // Other values, such as the default -1, fall back on iLightMap, which can't express Opaque.
    return iLightMap == 1 ? LightMap : Transparent;
}

std::string StageBGI::ToString() const {
    std::string text;
    SQLHelper::EachMember(
        *this, [&](const std::string& name, const auto& field) { text += Format("{0}:{1}\n", name, field); });
    return text;
}
