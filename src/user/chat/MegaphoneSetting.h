#pragma once
#include "engine/DataAsset.h"
#include "ground/core/config/CustomConfig.h"

/// The cooldowns of the megaphones, in seconds.
class IMegaphoneSetting {
public:
    virtual bool DoCoolSeparately() const = 0;
    virtual float BasicMegaphoneCoolTime() const = 0;
    virtual float LuxuryMegaphoneCoolTime() const = 0;

protected:
    ~IMegaphoneSetting() = default;
};

class MegaphoneSetting : public DataAsset, public IMegaphoneSetting {
public:
    bool DoCoolSeparately() const override { return doCoolSeparately; }
    float BasicMegaphoneCoolTime() const override { return basicMegaphoneCoolTime; }
    float LuxuryMegaphoneCoolTime() const override { return luxuryMegaphoneCoolTime; }

    /// Used if the asset is missing: separate cooldowns of one minute.
    static Ref<IMegaphoneSetting> GetNull();
    void NameFields(Fields& f) override;

private:
    bool doCoolSeparately = false;
    float basicMegaphoneCoolTime = 0, luxuryMegaphoneCoolTime = 0;
};

CONFIG_SETTING(IMegaphoneSetting, MegaphoneSettings);
