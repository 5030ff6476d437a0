#pragma once
#include "engine/draw/Picture.h"

#include <memory>

struct ResourceKind;

/// A picture that materials draw with. It goes to the graphics processor when it is first drawn, so one can be made
/// without a window and on any thread.
class Texture {
public:
    enum class Format : unsigned char { Color, Alpha }; // Alpha: one byte a pixel, which shaders read as red

    static const ResourceKind Kind; // Resources::Load<Texture>("Logo/Company"), from a .png file

    explicit Texture(Picture picture, std::string name = {});
    Texture(int width, int height, Format format = Format::Color); // all zero, to be written
    static std::shared_ptr<Texture> FromPng(std::string_view png, std::string name = {}); // throws as Picture's does
    /// From now on FromPng decodes each file once, for all runs of this process.
    static void KeepDecoded();
    Texture(const Texture&) = delete;
    virtual ~Texture();

    std::string name;
    bool smooth = true;  // else each texel shows as a sharp square
    bool repeat = false; // beyond its edges; else they go on

    int Width() const { return width; }
    int Height() const { return height; }

    /// Replaces a rectangle of a texture made from a size; `bytes` holds its rows in the texture's format. This and
    /// Grow throw OutOfRangeError where it doesn't fit.
    void Write(int x, int y, int partWidth, int partHeight, const unsigned char* bytes);
    /// Adds room on the right and on top.
    void Grow(int newWidth, int newHeight);
    /// Makes a texture made from a size all zero again.
    void Clear();
    /// Frees its pixels: whoever still draws with it shows nothing.
    void Discard();
    /// As it is now.
    Picture Pixels() const;

    static const std::shared_ptr<Texture>& White();

    /// For drawing: binds it, with everything written so far, and gives its name there.
    unsigned Bind() const;

protected:
    struct WithoutPixels {};
    Texture(int width, int height, WithoutPixels) : width(width), height(height) {}
    int width, height;

private:
    Format format = Format::Color;
    bool keepsBytes = false; // as it may be written again
    mutable std::vector<unsigned char> bytes;
    mutable int changedFrom = 0, changedTo = 0; // rows
    mutable unsigned glName = 0;
    mutable int boundAs = -1; // the sampling it has
    mutable const std::vector<unsigned char>* decoded = nullptr; // in place of its own bytes
};

/// A texture that cameras draw into.
class RenderTexture : public Texture {
public:
    static const ResourceKind Kind; // from a .target file: {"width": 512, "height": 512}

    RenderTexture(int width, int height) : Texture(width, height, WithoutPixels{}) {}
    ~RenderTexture() override;
    unsigned Framebuffer() const;

    /// One from the pool, with anything in it. It returns there once nobody holds it.
    static std::shared_ptr<RenderTexture> Temporary(int width, int height);

private:
    mutable unsigned framebuffer = 0, depthAndStencil = 0;
};
