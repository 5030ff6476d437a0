#pragma once
#include "engine/SceneObject.h"

class CustomTextMesh;
class FieldPortalUI;
class Kit2dUIItem;
class MapUITemplate;
class MarkHolder;
class MonsterAI;
class NpcControl;
class SpriteCollection;
struct MAPDATA;
class PartyMember;

/// Shows the map's name while the minimap is closed.
class MapNameUI : public Component {
public:
    Ref<Kit2dUIItem> curMap, worldMap;
    Ref<CustomTextMesh> mapName;
    void NameFields(Fields& f) override;
};

/// The minimap over the field. All positions are in world units.
class MapUI : public Component {
public:
    static constexpr float Scale = 2.5f;          // minimap units per world unit
    static constexpr int _visiableCutLine = 2000; // in pixels; narrower maps have no minimap

    Ref<Kit2dUIItem> _touchButton;
    Ref<SceneObject> _dragArea, _playerMarkGO;
    Ref<MarkHolder> _npcMarkHolder, _portalMarkHolder, _monsterMarkHolder, _partyMarkHolder;

    bool CanOpenMiniMap() const;
    void SetActiveView(bool on) { _viewRoot->SetActive(on); }
    void SetMapData(const MAPDATA& map, const std::shared_ptr<SpriteCollection>& collection);
    void SetInvalid();
    /// Centres the minimap on this position, as far as the map's edges allow.
    void ShowPos(Vector2 position);

    // Each of these replaces all marks of its kind.
    void SetPlayerMark(Vector2 position);
    void SetNPCMark(const std::vector<Ref<NpcControl>>& npcs);
    void SetPortalMark(const std::vector<Ref<FieldPortalUI>>& portals);
    void SetMonsterMark(const std::vector<Ref<MonsterAI>>& monsters);
    void SetPartyMark(const std::vector<std::shared_ptr<PartyMember>>& members);
    void ClearAllMark();
    void UpdatePartyMonsterMarkPos();

    void NameFields(Fields& f) override;

private:
    Ref<SceneObject> _viewRoot, _mapHolder, _notiIcon;
    Ref<MapUITemplate> _mapUITemplateGO;
    Ref<CustomTextMesh> _mapNameText;
    Vector2 _visiablePixelSize, _totalMapSize;
    const MAPDATA* _currentMapData = nullptr;
    std::vector<std::pair<Ref<MonsterAI>, Ref<SceneObject>>> _monsterMarkPairs;
    std::vector<std::pair<std::shared_ptr<PartyMember>, Ref<SceneObject>>> partyMarks;
};
