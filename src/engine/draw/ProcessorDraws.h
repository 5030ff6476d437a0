#pragma once

/// Whether the processor draws, for want of a graphics card. What is dear differs then: a call costs little, a texel
/// much, and less precision more than full.
bool ProcessorDraws();
