#pragma once
#include "engine/DataAsset.h"
#include "ground/core/config/CustomConfig.h"

#include <vector>

/// Settings for individual maps.
class IMapSetting {
public:
    virtual const std::vector<int>& MapIndicesToIgnoreBGScaling() const = 0;
    virtual bool IsAutoMove(int mapIndex) const = 0;
    virtual bool IsAutoAttack(int mapIndex) const = 0;

protected:
    ~IMapSetting() = default;
};

class MapSetting : public DataAsset, public IMapSetting {
public:
    const std::vector<int>& MapIndicesToIgnoreBGScaling() const override { return mapIndicesToIgnoreBGScaling; }
    bool IsAutoMove(int mapIndex) const override;
    bool IsAutoAttack(int mapIndex) const override;

    /// Used if the asset is missing: allows everything on all maps.
    static Ref<IMapSetting> GetNull();
    void NameFields(Fields& f) override;

private:
    std::vector<int> mapIndicesToIgnoreBGScaling, mapIndexToIgnoreAutoMove{0}, mapIndexToIgnoreAutoAttack{0};
};

CONFIG_SETTING(IMapSetting, MapSetting);
