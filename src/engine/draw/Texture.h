#pragma once
#include "engine/draw/Picture.h"

#include <atomic>
#include <memory>

struct ResourceKind;

/// A picture that materials draw with. It is uploaded to the GPU when it is first drawn, so textures can be created
/// without a window and on any thread. The pixels of a texture from a file are in memory only while something enabled
/// uses it, and a few seconds longer. A worker decodes large files, and the texture isn't visible until that is done.
class Texture {
public:
    enum class Format : unsigned char { Color, Alpha }; // Alpha: one byte per pixel, for a font's glyphs

    static const ResourceKind Kind; // Resources::Load<Texture>("Logo/Company"), from a .png file

    explicit Texture(Picture picture, std::string name = {});
    // all pixels are zero until Write() sets them
    Texture(int width, int height, Format format = Format::Color);
    // throws a FormatError if it is no PNG file or the picture is too large
    static std::shared_ptr<Texture> FromPng(std::string_view png, std::string name = {});
    /// For screenshots and tests: from now on, every texture is complete when it is first drawn, instead of appearing
    /// some frames later. Each file is decoded and uploaded only once per process.
    static void KeepDecoded(bool on = true);
    Texture(const Texture&) = delete;
    virtual ~Texture();

    std::string name;
    bool smooth = true;  // false: each texel is a sharp square
    bool repeat = false; // whether the picture repeats beyond its edges; false: the colour at the edge continues

    int Width() const { return width; }
    int Height() const { return height; }
    bool HoldsGlyphs() const { return format == Format::Alpha; }

    /// Replaces a rectangle of a texture that was created with a size; `bytes` are its rows in the texture's format.
    /// Write and Grow throw an OutOfRangeError if the new part or size doesn't fit.
    void Write(int x, int y, int partWidth, int partHeight, const unsigned char* bytes);
    /// Adds space on the right and at the top.
    void Grow(int newWidth, int newHeight);
    /// Sets all texels to zero again, in a texture that was created with a size.
    void Clear();
    /// Frees its pixels: materials that still use it show nothing.
    void Discard();
    /// Its current pixels.
    Picture Pixels() const;

    static const std::shared_ptr<Texture>& White();

    /// How opaque a part of the texture is; Some if that isn't known. Parts are in texture coordinates, 0 to 1.
    enum class Cover : unsigned char { Nothing, Some, All };
    Cover CoverOf(const Rect& part) const;
    /// For drawing: uploads what was written, binds the texture and returns its OpenGL name.
    unsigned Bind() const;
    /// Call this regularly while an enabled object uses the texture, visible or not: then GiveBack() doesn't free its
    /// pixels.
    void Keep() const;
    /// Frees the pixels of textures that were neither kept nor drawn for a while.
    static void GiveBack();

    // For measuring how much memory textures take.
    static constexpr size_t Large = 1'000'000; // bytes of pixels
    // the name of each texture, and the bytes it takes in memory and on the GPU
    static std::vector<std::pair<std::string, size_t>> Held();
    // called on the thread that decoded the file
    static inline std::atomic<void (*)(const std::string& name, size_t bytes)> onDecoded;

protected:
    struct WithoutPixels {};
    Texture(int width, int height, WithoutPixels);
    int width, height;

private:
    struct File;
    size_t BytesHeld() const;
    void LeaveDriver() const;
    Format format = Format::Color;
    bool keepsBytes = false; // the pixels stay in memory, as more may be written
    mutable std::vector<unsigned char> bytes;
    mutable int changedFrom = 0, changedTo = 0; // the rows that must be uploaded
    mutable unsigned glName = 0;
    mutable int boundAs = -1;     // `smooth` and `repeat` as they were last set on the GPU
    std::shared_ptr<File> file;   // holds the pixels of a texture from a file
    mutable double neededAt = -1; // when it was last needed; -1: never yet
};

/// A texture that cameras draw into.
class RenderTexture : public Texture {
public:
    static const ResourceKind Kind; // from a .target file: {"width": 512, "height": 512}

    RenderTexture(int width, int height, bool hasDepth = true) // hasDepth: also has a depth buffer and a stencil
        : Texture(width, height, WithoutPixels{}), hasDepth(hasDepth) {}
    ~RenderTexture() override;
    unsigned Framebuffer() const;

    /// A texture from the pool, with arbitrary content. It returns to the pool when nobody uses it any more.
    static std::shared_ptr<RenderTexture> Temporary(int width, int height);

private:
    const bool hasDepth;
    mutable unsigned framebuffer = 0, depthAndStencil = 0;
};
