#pragma once
#include "ground/data/tables/maps/EVENTPORTAL.h"
#include "ground/data/tables/maps/MAPEVENT.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/ISlot.h"

class CustomTextMesh;
class Kit2dUIScrollableArea;
struct MAPDATA;

/// A map in the teleport popup.
class TeleportSlot : public Component, public ISlot {
public:
    Ref<CustomTextMesh> name;
    Ref<Kit2dUIItem> button;
    EVENTPORTAL portal{}; // the last one that leads to the map

    void Init(const MAPDATA& data);
    void SetCurrMap();
    void SendReq();
    std::vector<Ref<Kit2dUIItem>> GetPoolButtonList() override { return {button}; }
    void NameFields(Fields& f) override;

private:
    MAPEVENT mapEvent{}; // of no type, so the server is asked for nothing
};

/// A list of maps for those who build the world. Nothing in the game fills it.
class TeleportPopup : public OrvaneUIPopup {
public:
    Ref<Kit2dUIScrollableArea> scrollArea;
    Ref<TeleportSlot> slotTemplete;
    std::vector<const MAPDATA*> _mapList;

    void Repaint();
    void OnClickCurrMap();
    void RemoveSlotList();

    void SetScreen(const OpenRequest&) override;
    void ShowUI() override;
    void HideUI() override;
    void Close() override { HideUI(); } // it stays for the next time
    void NameFields(Fields& f) override;
    void OnDestroy() override;

private:
    std::vector<Ref<TeleportSlot>> _slotList;
    float m_CurrMapIndex = 0; // the number of rows up to the current map's
};
