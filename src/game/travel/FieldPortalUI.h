#pragma once
#include "game/travel/PortalManager.h"

class CustomTextMesh;

/// A portal in the field, with its name and the recommended levels for the map behind it.
class FieldPortalUI : public Component {
public:
    /// A map's recommended levels compared with the hero's level.
    enum class RecommendType : int { EASY, NORMAL, HARD };
    static RecommendType GetRecommendType(int characterLevel, const MAPDATA& mapData);
    static const MAPDATA* DestinationOf(const MAPEVENT& mapEvent); // null if the portal leads nowhere

    Ref<CustomTextMesh> portalText, portalLevelText; // portalLevelText may be null
    const MAPEVENT* MapEvent = nullptr;
    PortalManager::ePortalType portalType{};

    void SetData(const MAPEVENT& mapEvent, PortalManager::ePortalType type);
    void SetPortalName(const std::string& newName);
    bool isVisible() const;
    void SetVisible(bool isShow);
    // The portal's tile. As in the world, y is negative.
    int CurrentX() const { return currentX; }
    int CurrentY() const { return currentY + 1; }

    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    int currentX = 0, currentY = 0;
};
