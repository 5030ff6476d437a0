#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CustomTextMesh;
struct DungeonData;

/// Suggests the party dungeon that a quest leads into.
class DungeonRecommendationUI : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override; // closes immediately if the map isn't in a party dungeon
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void OnClickOk();
    const DungeonData* dungeonData = nullptr;
    Ref<CustomTextMesh> dungeonName;
};
