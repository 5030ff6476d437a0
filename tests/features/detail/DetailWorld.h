#pragma once
#include "engine/Json.h"
#include "engine/Template.h"
#include "features/detail/CommonDetail.h"
#include "ground/data/bundles/BundledConfig.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "tests/support/ground/Player.h"
#include "user/slots/CommonSlot.h"

/// The item details panel in an empty window.
template <class World>
class DetailWorld : public Playing<World> {
protected:
    using Player::Read;
    template <class... Args>
    explicit DetailWorld(const Args&... args) : Playing<World>(args...) {
        CustomConfig::Init();
        OrvaneUIManager::Instance()->g_bCanLoad = true;
        const Ref window = BuildTemplate(Json::Parse(R"({"like": "Kit/Window", "OrvaneUIWindow": {}})"), "Host");
        const auto host = Instantiate(window)->template Get<OrvaneUIControl>();
        host->UIType = UIControlType::WINDOW_ITEM;
        host->Init(nullptr, true);
    }
    static CommonDetail& Panel() { return *CommonDetail::Instance(); }
    /// Returns any part of the panel by its name.
    static SceneObject& Part(std::string_view name) {
        for (SceneObject* each : Panel().Object().Tree(true))
            if (each->name == name) return *each;
        throw std::runtime_error("the panel has no " + std::string(name));
    }
    CommonDetailHandler Noting() {
        return [this](const CommonDetailEvent& e) { events.push_back(e); };
    }
    std::vector<CommonDetailEvent> events;
};
