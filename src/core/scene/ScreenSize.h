// A screen size in pixels, its aspect ratios, and sizes derived from it. Computed lengths are always even.
//
// Some functions take the orientation in which the screen is held. When it is neither portrait nor landscape, they
// return the size unchanged, or 0 for an aspect ratio.
#pragma once
#include <string>

#include "engine/Screen.h"

namespace game {

enum class EnumAspectFit { Exactly, GrowOnly };

struct ScreenSize {
    static constexpr float LONGASPECT_SUPERWIDE = 11.0f / 6;
    static const ScreenSize Zero;

    int width = 0;
    int height = 0;

    static ScreenSize FromLengths(float width, float height);

    int Long() const { return width > height ? width : height; }
    int Short() const { return width > height ? height : width; }
    float WidthAspect() const { return Ratio(width, height); }
    float HeightAspect() const { return Ratio(height, width); }
    float LongAspect() const { return Ratio(Long(), Short()); }
    float ShortAspect() const { return Ratio(Short(), Long()); }
    engine::ScreenOrientation Orientation() const;  // AutoRotation for a square
    bool Landscape() const { return width > height; }
    bool Portrait() const { return width < height; }
    bool SuperWideAspect() const { return LongAspect() > LONGASPECT_SUPERWIDE; }
    bool Valid() const { return width >= 1 && height >= 1; }
    bool IsEmpty() const { return *this == ScreenSize(); }
    bool operator==(const ScreenSize&) const = default;
    std::string ToString() const;  // 1280x720(1.7778)

    // The long axis is the one that is longer when the screen is held this way, whatever the size itself says.
    float GetLongAxisAspect(engine::ScreenOrientation orientation) const;
    float GetShortAxisAspect(engine::ScreenOrientation orientation) const;

    void SwapAxis();
    ScreenSize CalcWithWidthAspect(float aspect) const;   // keeps the height
    ScreenSize CalcWithHeightAspect(float aspect) const;  // keeps the width
    ScreenSize CalcLongAxisWithAspect(float aspect, engine::ScreenOrientation targetAxis) const;
    ScreenSize CalcShortAxisWithAspect(float aspect, engine::ScreenOrientation targetAxis) const;
    // Returns the size with the aspect ratio of `shape`. `Exactly` changes the long axis to fit; `GrowOnly` lengthens
    // the axis that is too short.
    ScreenSize CalcSizeWithAspect(const ScreenSize& shape, engine::ScreenOrientation targetAxis,
                                  EnumAspectFit fit) const;
    ScreenSize ResizeWidth(int length) const;  // keeps the aspect ratio
    ScreenSize ResizeHeight(int length) const;
    ScreenSize ResizeLongAxis(int length, engine::ScreenOrientation targetAxis) const;
    ScreenSize ResizeShortAxis(int length, engine::ScreenOrientation targetAxis) const;
    ScreenSize CalcScale(float scale) const;

    static int NormalizeAxisLen(int length) { return length + (length & 1); }
    static int NormalizeAxisLenF(float length);

    static bool ExistsDirection(engine::ScreenOrientation orientation);
    static bool IsHorizontalDirection(engine::ScreenOrientation orientation);
    static bool IsVerticalDirection(engine::ScreenOrientation orientation);
    static bool ExistsDirection(engine::DeviceOrientation orientation);
    static bool IsHorizontalDirection(engine::DeviceOrientation orientation);
    static bool IsVerticalDirection(engine::DeviceOrientation orientation);
    static bool IsInOutDirection(engine::DeviceOrientation orientation);  // lying on its back or face

private:
    static float Ratio(int length, int other) { return other < 1 ? 0 : static_cast<float>(length) / other; }
};
inline constexpr ScreenSize ScreenSize::Zero;

}  // namespace game
