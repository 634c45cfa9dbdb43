/*
 * Creates an icon and moves it along a bent path, with Place computing position, rotation and size
 * from the part of the way done. Fly runs the tween, waits as long as it lasts and then destroys
 * the object, so the icon must not be used afterwards.
 */
#include "ui/main/FlyingIcon.h"

#include "core/math/Random.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedSprite.h"
#include "engine/Frame.h"
#include "engine/Tween.h"

namespace game {

FlyingIcon& FlyingIcon::Make(SceneObject& parent, const ObjID& content) {
    FlyingIcon& icon = (new SceneObject("icon", &parent))->add<FlyingIcon>();
    Util::SetIcon(icon.sprite, content);
    return icon;
}

Routine FlyingIcon::Fly(Path path) {
    const Vec2 size(sprite->width, sprite->height);
    const float angle = static_cast<float>(RandomBelow(360));
    Place(path, size, angle, 0);
    tween(
        MOVE_TIME, [=, this](float part) { Place(path, size, angle, part); }, &object())
        .ease(Ease::InSine);
    co_await seconds(MOVE_TIME);
    destroy(object());
}

void FlyingIcon::Place(const Path& path, Vec2 startSize, float startAngle, float part) {
    const Vec3 way = path.to - path.from;
    const float length = glm::length(way);
    // The factor keeps the bend on one side: ways to the right and to the left both give (0, -1,
    // 0). A way of length 0 has no bend, which avoids dividing by zero.
    const Vec3 aside = length > 0 ? glm::cross(way / length, Vec3(0, 0, 1)) * (way.x > 0 ? 1.f : -1.f) : Vec3(0);
    object().localPosition = glm::mix(path.from, path.to, part) + aside * OFFSET_X.value * OFFSET_CURVE->at(part);
    object().localRotation = fromEuler({0, 0, startAngle + part * ROTATION});
    constexpr float kGrowth = 1.4f;
    // With width 100, endSize 50 and both part and curve at 0.5, a growing icon has base 70 and
    // size 60.
    const Vec2 base = path.grows ? startSize * kGrowth * part : startSize;
    const Vec2 size = glm::mix(base, path.endSize, std::clamp(SIZE_CURVE->at(part), 0.f, 1.f));
    sprite->width = static_cast<int>(size.x);
    sprite->height = static_cast<int>(size.y);
}

}  // namespace game
