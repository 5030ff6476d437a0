#include "engine/Clock.h"
#include "engine/DateTime.h"
#include "engine/device/Battery.h"
#include "engine/device/Device.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/friends/NearbyMsgManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

/// Shows the phone's clock, battery and signal, for screens that cover the phone's own status bar.
class ApplicationStateUI : public Component {
public:
    void OnStart() override {
        NearbyMsgManager::Instance()->g_OnChangeUsingNearby.Add(this, &ApplicationStateUI::UpdateBlueTooth);
    }
    void OnFrame() override {
        if (IsDue(clockDue, 1)) {
            timeText->SetText(DateTime::Now().ToString("HH:mm"));
            UpdateWifi(Device::NetworkReachability() == Device::Reachability::LocalNetwork);
        }
        if (IsDue(batteryDue, 60)) batterySprite->SetLocalScale({GetBatteryLevel(), 1, 1});
    }
    void NameFields(Fields& f) override {
        f("timeText", timeText);
        f("batterySprite", batterySprite);
        f("wifiSprite", wifiSprite);
        f("bluetoothSprite", bluetoothSprite);
    }

private:
    static bool IsDue(double& due, double period) {
        if (!Clock::Reached(due)) return false;
        due = Clock::RealTime() + period;
        return true;
    }
    static float GetBatteryLevel() {
        const std::optional<Battery>& battery = *deviceBattery;
        if (!battery) return 1;
        if (battery->level < 0 || battery->scale <= 0) return 0.5f;
        return static_cast<float>(battery->level) / static_cast<float>(battery->scale);
    }
    void UpdateBlueTooth(bool active) { bluetoothSprite->SetSprite(active ? "scene_icon_118" : "scene_icon_119"); }
    void UpdateWifi(bool active) { wifiSprite->SetSprite(active ? "scene_icon_120" : "scene_icon_121"); }

    Ref<CustomTextMesh> timeText;
    Ref<SceneObject> batterySprite;
    Ref<Kit2dSprite> wifiSprite, bluetoothSprite;
    double clockDue = 0, batteryDue = 0;
};

COMPONENT(ApplicationStateUI);
