#include "user/services/AppsFlyerPlugin.h"

#include "engine/Format.h"
#include "engine/Text.h"
#include "ground/core/edition/Project.h"
#include "user/services/AttributionService.h"

namespace AppsFlyerPlugin {

static PerRun<bool> isInitialize;
bool IsInitialize() { return *isInitialize; }

void Init() {
    const auto edition = Project::curProjectInfo();
    if (!edition || !edition->IsCheckOption(ProjectOptionType::AppsFlyer)) return;
    RichEventService::Instance().Begin(edition->AppsFlyerDevKey, edition->AppsFlyerAppID);
    *isInitialize = true;
}

static void Track(const std::string& name, const std::map<std::string, std::string>& parameters) {
    if (IsInitialize()) RichEventService::Instance().Track(name, parameters);
}

static void TrackPaying(const std::string& name, const std::string& currency, const std::string& contentType,
                        const std::string& contentID, float revenue, int quantity) {
    Track(name, {{"af_currency", currency},
                 {"af_content_type", contentType},
                 {"af_content_id", contentID},
                 {"af_price", TextOf(revenue)},
                 {"af_revenue", TextOf(revenue)},
                 {"af_quantity", TextOf(quantity)}});
}
void Purchase(const std::string& currency, const std::string& type, const std::string& id, float revenue,
              int quantity) {
    TrackPaying("af_purchase", currency, type, id, revenue, quantity);
}
void InitiatedCheckOut(const std::string& currency, const std::string& type, const std::string& id, float revenue,
                       int quantity) {
    TrackPaying("af_initiated_checkout", currency, type, id, revenue, quantity);
}

static bool IsMilestone(int level) {
    return level <= 10 || (level <= 20 && level % 2 == 0) || (level <= 40 && level % 4 == 0) ||
           (level >= 42 && level % 5 == 0);
}
void LevelUp(int level) {
    const std::string name = "af_level_achieved_" + TextOf(level);
    if (IsMilestone(level)) Track(name, {{name, TextOf(level)}});
}

void TutorialStart(const std::string& step) {
    const std::string name = "af_" + Text::ToLower(step);
    Track(name, {{name, step}});
}
void CompleteRegist(const std::string& step) { Track("af_" + Text::ToLower(step), {{step, step}}); }
void Intro(const std::string& step) { Track("af_intro_" + Text::ToLower(step), {{step, step}}); }

void Share(const std::string& platform, const std::string& desc) {
    std::map<std::string, std::string> parameters{{"af_content_type", platform}};
    if (!desc.empty()) parameters["af_description"] = desc;
    Track("af_share", parameters);
}
void Invite(const std::string& desc) { Track("af_invite", {{"af_description", desc}}); }
void Login(const std::string& platform, bool success, const std::string& error) {
    Track("af_login", {{"af_content_type", platform}, {"af_success", TextOf(success)}, {"af_description", error}});
}

void SetUserID(const std::string& userID) {
    if (IsInitialize()) RichEventService::Instance().SetCustomerUserId(userID);
}
void UpdateServerUninstallToken(const std::string& pushToken) {
    if (IsInitialize()) RichEventService::Instance().UpdateUninstallToken(pushToken);
}

} // namespace AppsFlyerPlugin
