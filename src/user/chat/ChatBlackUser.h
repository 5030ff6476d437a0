#pragma once
#include <string>
#include <vector>

/// A blocked player: the chat, invitations and broadcasts of this player are hidden. Players are recognized only by
/// name.
struct ChatBlackUser {
    std::string m_strName, m_strComment;
    int m_nCid = 0;
    bool operator==(const ChatBlackUser& other) const { return m_strName == other.m_strName; }
};

/// The block list as stored on the device, one for each account on each server.
namespace ChatBlackListFile {

void Save(const std::vector<ChatBlackUser>& users);
std::vector<ChatBlackUser> Load(); // empty if there is no file or it is damaged

} // namespace ChatBlackListFile
