/*
 * Derives new sizes from a width and a height. Functions that take an orientation first decide
 * which side is the long axis, then pass the work to the matching width or height function.
 * Computed lengths go through NormalizeAxisLenF, while lengths given by the caller or kept from
 * the old size stay as they are, even if odd.
 */
#include "core/scene/ScreenSize.h"

#include <algorithm>
#include <cstdio>
#include <utility>

#include "core/text/Number.h"

namespace game {
using engine::DeviceOrientation;
using engine::ScreenOrientation;

ScreenSize ScreenSize::FromLengths(float width, float height) {
    return {NormalizeAxisLenF(width), NormalizeAxisLenF(height)};
}

ScreenOrientation ScreenSize::Orientation() const {
    return Landscape()  ? ScreenOrientation::LandscapeLeft
           : Portrait() ? ScreenOrientation::Portrait
                        : ScreenOrientation::AutoRotation;
}

// The ratio is the long side over the short one, so 720x1280 also shows 1.7778.
std::string ScreenSize::ToString() const {
    char text[64];
    std::snprintf(text, sizeof text, "%dx%d(%.4f)", width, height, LongAspect());
    return text;
}

// The orientation decides, not the size: 1280x720 held in portrait gives 720 / 1280 = 0.5625.
float ScreenSize::GetLongAxisAspect(ScreenOrientation orientation) const {
    return IsHorizontalDirection(orientation) ? WidthAspect() : IsVerticalDirection(orientation) ? HeightAspect() : 0;
}

float ScreenSize::GetShortAxisAspect(ScreenOrientation orientation) const {
    return IsHorizontalDirection(orientation) ? HeightAspect() : IsVerticalDirection(orientation) ? WidthAspect() : 0;
}

// Changes this object, unlike the Calc and Resize functions, which return a new size.
void ScreenSize::SwapAxis() {
    std::swap(width, height);
}

// 1280x720 with an aspect of 2 becomes 1440x720.
ScreenSize ScreenSize::CalcWithWidthAspect(float aspect) const {
    return {NormalizeAxisLenF(height * aspect), height};
}

// The aspect is height over width here: 720x1280 with 2 becomes 720x1440.
ScreenSize ScreenSize::CalcWithHeightAspect(float aspect) const {
    return {width, NormalizeAxisLenF(width * aspect)};
}

ScreenSize ScreenSize::CalcLongAxisWithAspect(float aspect, ScreenOrientation targetAxis) const {
    return IsHorizontalDirection(targetAxis) ? CalcWithWidthAspect(aspect)
           : IsVerticalDirection(targetAxis) ? CalcWithHeightAspect(aspect)
                                             : *this;
}

// The aspect is short over long: 1280x720 in landscape with 0.75 becomes 1280x960.
ScreenSize ScreenSize::CalcShortAxisWithAspect(float aspect, ScreenOrientation targetAxis) const {
    return IsHorizontalDirection(targetAxis) ? CalcWithHeightAspect(aspect)
           : IsVerticalDirection(targetAxis) ? CalcWithWidthAspect(aspect)
                                             : *this;
}

ScreenSize ScreenSize::CalcSizeWithAspect(const ScreenSize& shape, ScreenOrientation targetAxis,
                                          EnumAspectFit fit) const {
    // Take 1280x720 in landscape and a 1024x768 shape: 1.78 is above the wanted 1.33, so `Exactly`
    // cuts the width to 960x720, while `GrowOnly` goes on to raise the height to 1280x960. With a
    // 2:1 shape the long axis is too short, and both give 1440x720.
    const float own = GetLongAxisAspect(targetAxis), wanted = shape.GetLongAxisAspect(targetAxis);
    if (own < wanted || fit == EnumAspectFit::Exactly) return CalcLongAxisWithAspect(wanted, targetAxis);
    if (own == wanted) return *this;
    return CalcShortAxisWithAspect(shape.GetShortAxisAspect(targetAxis), targetAxis);
}

// 1280x720 resized to a width of 640 gets a height of 640 * 0.5625 = 360. A size without width has
// an aspect of 0, and so gets a height of 0.
ScreenSize ScreenSize::ResizeWidth(int length) const {
    return {length, NormalizeAxisLenF(length * HeightAspect())};
}

ScreenSize ScreenSize::ResizeHeight(int length) const {
    return {NormalizeAxisLenF(length * WidthAspect()), length};
}

ScreenSize ScreenSize::ResizeLongAxis(int length, ScreenOrientation targetAxis) const {
    return IsHorizontalDirection(targetAxis) ? ResizeWidth(length)
           : IsVerticalDirection(targetAxis) ? ResizeHeight(length)
                                             : *this;
}

ScreenSize ScreenSize::ResizeShortAxis(int length, ScreenOrientation targetAxis) const {
    return IsHorizontalDirection(targetAxis) ? ResizeHeight(length)
           : IsVerticalDirection(targetAxis) ? ResizeWidth(length)
                                             : *this;
}

// A scale of 0 or less leaves the size unchanged. 1366x768 at 0.5 gives 683 and 384, and the odd
// length goes up to 684.
ScreenSize ScreenSize::CalcScale(float scale) const {
    return scale > 0 ? FromLengths(width * scale, height * scale) : *this;
}

int ScreenSize::NormalizeAxisLenF(float length) {
    constexpr float kLongest = 1 << 30;  // far beyond any screen, and still even
    // Clamping keeps the value within the range of int, also after NormalizeAxisLen has added 1 to
    // an odd length.
    return NormalizeAxisLen(ToInteger<int>(std::clamp(length, -kLongest, kLongest)));
}

bool ScreenSize::ExistsDirection(ScreenOrientation orientation) {
    return IsHorizontalDirection(orientation) || IsVerticalDirection(orientation);
}

bool ScreenSize::IsHorizontalDirection(ScreenOrientation orientation) {
    return orientation == ScreenOrientation::LandscapeLeft || orientation == ScreenOrientation::LandscapeRight;
}

bool ScreenSize::IsVerticalDirection(ScreenOrientation orientation) {
    return orientation == ScreenOrientation::Portrait || orientation == ScreenOrientation::PortraitUpsideDown;
}

// Differs from the version for screens: FaceUp and FaceDown count as directions here, though they
// are neither horizontal nor vertical.
bool ScreenSize::ExistsDirection(DeviceOrientation orientation) {
    return orientation != DeviceOrientation::Unknown;
}

bool ScreenSize::IsHorizontalDirection(DeviceOrientation orientation) {
    return orientation == DeviceOrientation::LandscapeLeft || orientation == DeviceOrientation::LandscapeRight;
}

bool ScreenSize::IsVerticalDirection(DeviceOrientation orientation) {
    return orientation == DeviceOrientation::Portrait || orientation == DeviceOrientation::PortraitUpsideDown;
}

bool ScreenSize::IsInOutDirection(DeviceOrientation orientation) {
    return orientation == DeviceOrientation::FaceUp || orientation == DeviceOrientation::FaceDown;
}

}  // namespace game
