#pragma once
#include "ground/ui/framework/windows/OrvaneUIBase.h"
#include "ground/ui/widgets/lists/RowList.h"

class CustomTextMesh;
class VilleageSlot;
class WorldMiniMap;
struct MAPDATA;

struct Window_WorldMap_Detail : UICreateData {
    Window_WorldMap_Detail(int group, int playerMark) : m_nGroupNumber(group), m_nPlayerMarkGroupIndex(playerMark) {}
    int m_nGroupNumber;
    int m_nPlayerMarkGroupIndex; // index of the player's map in its group; -1 if the player is elsewhere
};

/// Covers the world map with the maps of one group; shows the selected one's picture, monsters, drops and levels.
class WorldMapDetailUI : public OrvaneUIBase {
public:
    void SetScreen(const OpenRequest& data) override;
    void ShowUI() override { Object().SetActive(true); }
    void HideUI() override { Object().SetActive(false); }
    void NameFields(Fields& f) override;

private:
    void OnClickVilleageSlot(VilleageSlot& slot);
    void SelectVilleage(const MAPDATA& map);

    Ref<CustomTextMesh> m_textGroupName, m_textMonsterInfo, m_textItemInfo, m_recommendationLevel;
    RowList<VilleageSlot> maps;
    Ref<WorldMiniMap> m_MiniMap;
};
