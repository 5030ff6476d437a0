#pragma once
#include "ground/core/Singleton.h"
#include "ground/ui/widgets/lists/CommonPoolObject.h"

enum class E_LINE_TYPE : int { E_LINE_GOLD, E_LINE_GRAY, E_LINE_WHITE, E_LINE_SKILL_GREEN, E_LINE_SKILL_GRAY };
enum class E_LINE_OPTION : int { E_LINE_OPTION_NONE, E_LINE_OPTION_ARROW, E_LINE_OPTION_ARROW_ONLY };

/// Draws the lines of graphs with pooled sprites. The caller must return every piece with the same key that it passed
/// to DrawLine.
class LineManager : public SingletonGameObject<LineManager> {
public:
    static constexpr int g_nDemensionY_GOLD = 22, g_nDemensionY_GRAY = 10; // thickness in pixels
    static constexpr float g_fArrowSpaceValue_AccountBoard = 1.17f, g_fSizeHeight = 1.1f;

    /// Returns the line, followed by its arrows. Positions are in the holder's space.
    std::vector<Ref<CommonPoolObject>> DrawLine(E_LINE_TYPE eType, Vector3 StartPos, Vector3 EndPos,
                                                Ref<SceneObject> trHolder, E_LINE_OPTION eOption, int nDimenstionY,
                                                const std::string& strCustomKey = {}, float fCustomAngle = 0,
                                                float fOptionSpace = 2, float fArrowSpace = 13);
    void DestroyLine(Ref<CommonPoolObject> objTarget, const std::string& strCustomKey = {});
};
