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

/// A stat and what it means.
class StatDescTemplate : public Component {
public:
    void Init(const std::string& title, const std::string& desc, bool isLast);
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> tMesh;
    Ref<SceneObject> line; // below all but the last
};

/// Explains stats; without any it closes at once.
class StatDescPopup : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    RowList<StatDescTemplate> stats;
};
