#include "user/chat/FloodGuard.h"

#include "ground/data/tables/constants/SocialValues.h"

bool FloodGuard::AddFlooding(double now) {
    if (g_bPanalty) return false;
    m_fChatFlooding.push_back(now);
    if (m_fChatFlooding.size() < Constants::D_CHAT_FLOODING_CHECK_COUNT) return false;
    m_fPanaltyTimer = 0;
    return g_bPanalty = true;
}

bool FloodGuard::Update(double now, float gameSeconds) {
    if (!g_bPanalty) {
        while (!m_fChatFlooding.empty() && now - m_fChatFlooding.front() >= Constants::D_CHAT_FLOODING_CHECK_TIME)
            m_fChatFlooding.pop_front();
        return false;
    }
    m_fPanaltyTimer += gameSeconds;
    if (m_fPanaltyTimer < Constants::D_CHAT_FLOODING_PANALTY_TIME) return false;
    m_fChatFlooding.clear();
    g_bPanalty = false;
    return true;
}
