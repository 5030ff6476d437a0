#pragma once
#include "ground/core/NamedEnum.h"

#include <limits>

/// Constants of the level editor. The game has its own.
namespace OrvaneEditor::LevelEditor {

/// How a sprite is blended with what is behind it. The values stand for the three shaders below.
NAMED_ENUM(SpriteType, int, None, Opaque, Transparent, Gray)

namespace Constants {

inline constexpr char NullName[] = "";

namespace Editor {
inline constexpr char EditorName[] = "Orvane Level Editor";
inline constexpr float TexelSize = 0.01f; // in world units
inline constexpr float TexelSizeInverse = 100;
inline constexpr int TileUnitWidth = 32, TileUnitHeight = 16;
} // namespace Editor

namespace Path {
inline constexpr char StageRoot[] = "Assets/Sample/MapTest/";
inline constexpr char TestDBFile[] = "Assets/TestDB/TestDB.asset";
} // namespace Path

namespace ShaderName {
inline constexpr char OpaqueShader[] = "Solid", TransparentShader[] = "Sprite", GrayShader[] = "Particles/Additive";
} // namespace ShaderName

namespace Test {
inline constexpr int TestStageID = std::numeric_limits<int>::max();
inline constexpr LevelEditor::SpriteType SpriteType = LevelEditor::SpriteType::Opaque;
} // namespace Test

} // namespace Constants
} // namespace OrvaneEditor::LevelEditor
