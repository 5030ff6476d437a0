#pragma once
#include "engine/Component.h"

/// Sounds whose volume changes together, whatever their channels.
class AudioGroup : public Component {
public:
    Ref<AudioGroup> m_ParentGroup;
    float m_fVolume = 1, m_fFadeVolume = 1;
    float m_fVolumeTotal() const {
        return (m_ParentGroup ? m_ParentGroup->m_fVolumeTotal() : 1) * m_fVolume * m_fFadeVolume;
    }
    void FadeTo(float fFrom, float fTo, float fTime);
};
