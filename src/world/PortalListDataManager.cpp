/*
 * Loads the portal table and looks up each portal's name before storing the rows.
 */
#include "world/PortalListDataManager.h"

#include "data/db/cText.h"

TABLE_MANAGER(PortalListDataManager);

void PortalListDataManager::ReadData(OrvaneDB& db) {
    auto warps = db.GameDB()->ReadSQLData<PortalListData>();
    for (PortalListData& warp : warps) warp.PortalName = cText::GetText(warp.portal_lid);
    portalListDataDic.Set(std::move(warps));
}
