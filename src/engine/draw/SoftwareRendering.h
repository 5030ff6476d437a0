#pragma once

/// Drawing on the CPU, if there is no GPU. Draw calls are cheap then, but texture reads are expensive, and lower
/// precision is slower than full.
namespace SoftwareRendering {
bool IsOn();
}
