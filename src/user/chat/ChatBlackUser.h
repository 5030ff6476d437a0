#pragma once
#include <string>
#include <vector>

/// A player whose lines, invitations and broadcasts the player doesn't want. His name alone tells him.
struct ChatBlackUser {
    std::string m_strName, m_strComment;
    int m_nCid = 0;
    bool operator==(const ChatBlackUser& other) const { return m_strName == other.m_strName; }
};

/// The list as it is kept on the device, one for each account on each server.
namespace ChatBlackListFile {

void Save(const std::vector<ChatBlackUser>& users);
std::vector<ChatBlackUser> Load(); // empty where there is none, or a damaged one

} // namespace ChatBlackListFile
