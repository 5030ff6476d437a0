#pragma once
#include "game/travel/PortalManager.h"

class CustomTextMesh;

/// A portal in the field, with its name and the levels that the map behind it suits.
class FieldPortalUI : public Component {
public:
    /// How a map's levels compare with a character's.
    enum class RecommendType : int { EASY, NORMAL, HARD };
    static RecommendType GetRecommendType(int characterLevel, const MAPDATA& mapData);
    static const MAPDATA* DestinationOf(const MAPEVENT& mapEvent); // null if it has none

    Ref<CustomTextMesh> portalText, portalLevelText; // the second may be absent
    const MAPEVENT* MapEvent = nullptr;
    PortalManager::ePortalType portalType{};

    void SetData(const MAPEVENT& mapEvent, PortalManager::ePortalType type);
    void SetPortalName(const std::string& newName);
    bool isVisible() const;
    void SetVisible(bool isShow);
    // Its tile, with rows counted upwards.
    int CurrentX() const { return currentX; }
    int CurrentY() const { return currentY + 1; }

    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    int currentX = 0, currentY = 0;
};
