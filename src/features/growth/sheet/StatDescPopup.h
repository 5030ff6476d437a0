#pragma once
#include "features/growth/sheet/StatType.h"
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/RowList.h"

class CustomTextMesh;

struct StatDescPopupData : ScreenRequest {
    explicit StatDescPopupData(StatShowable setting);
    StatShowable setting;
};

/// The name and description of a stat.
class StatDescTemplate : public Component {
public:
    void Init(const std::string& title, const std::string& desc, bool isLast);
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> tMesh;
    Ref<SceneObject> line; // separator, hidden after the last stat
};

/// Explains stats; closes immediately if there are no stats to explain.
class StatDescPopup : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    RowList<StatDescTemplate> stats;
};
