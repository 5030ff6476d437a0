#pragma once
#include <optional>
#include <string>
#include <vector>

/// A map's entry on the world map.
struct WorldMapData {
    std::string m_strName;
    int m_nGroupType; // not 0: this map is the leader of its group
    int m_nPosX, m_nPosY;
    int m_nGroup, m_nMapIndex;
    int m_nGroupIndex; // position in the group
    int m_nChapterNumber;

    int m_nStageID() const { return m_nMapIndex / 100; }
    int m_nGroupID() const { return m_nMapIndex % 100; }
};

/// A button on the world map, and the maps that it opens.
struct WorldMapGroup {
    int m_nGroupNumber = 0, m_nChapterNumber = 0;
    std::optional<WorldMapData> m_GroupLeader{};
    std::vector<WorldMapData> m_GroupMemberList{};

    const WorldMapData* Member(int mapIndex) const {
        for (const WorldMapData& member : m_GroupMemberList)
            if (member.m_nMapIndex == mapIndex) return &member;
        return nullptr;
    }
};

struct WorldMapChapter {
    int m_nChapterNumber;
    std::vector<const WorldMapGroup*> m_WorldMapGroupList; // only groups that have a leader
};
